/*
 * Plays a long random run of merges, sales, slot changes and the like on one account, and compares
 * client and server after each step. Every deed picks its cards through Any and Some and receives
 * a count action, which it calls only when the deed went through. Receive refills the bag
 * beforehand so that the deeds have something to work on. At the end each kind of deed must have
 * succeeded at least once, and a restart must change nothing.
 */
using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>The client books merges, sales and slots by itself: both ends must agree after any run of them, refusals included.</summary>
public class CollectionRandomJourney
{
    const int SmallestBag = 40;
    static readonly string[] Kinds = ["2", "3", "7", "9", "13", "17", "18", "24", "43", "52", "54"];
    /// <summary>
    /// Repeated values are weights: level 1 comes up in three of eight draws.
    /// </summary>
    static readonly int[] Levels = [1, 1, 1, 12, 50, 50, 70, 90];

    /// <summary>
    /// The fixed seed repeats the same choices in each run. One more or one fewer draw anywhere
    /// shifts all that follow.
    /// </summary>
    readonly Random random = new(7);
    readonly Dictionary<string, int> done = [];
    /// <summary>
    /// A buy-back reports through RefreshHistory, not through a callback of its own, so the action
    /// waits here.
    /// </summary>
    Action? boughtBack;

    static MonsterCache Bag => MonsterCache.Instance;

    [Fact]
    public void Client_and_server_hold_the_same_monsters_and_wallet_after_every_step()
    {
        using var play = Play.Start(server => server.Edit(player =>
        {
            player.Parties[0] = [server.Monster("3", 90), server.Monster("18", 80)];
            player.Parties[1] = [server.Monster("7", 70)];
            server.Give("coin[2000000];gApple[60]");
        }));
        NotificationCenter.RefreshHistory += () => boughtBack?.Invoke();
        // Merge and Place stand twice to be drawn twice as often.
        Action<Action>[] deeds = [Merge, Merge, Enhance, Unmerge, Sell, BuyBack, Place, Place, Fill, FillTeams, EmptyAll];
        for (int step = 0; step < Runs.Count(120, 1000); step++)
        {
            while (MonsterCache.Count < SmallestBag) Receive(play);
            var deed = Any(deeds);
            deed(() => done[deed.Method.Name] = done.GetValueOrDefault(deed.Method.Name) + 1);
            // The steps give the calls time to be answered before both ends are compared.
            play.Step(6).AssertSameCollection();
            PopupManager.ClearAllDialogs();
        }

        // Without this, a deed that was refused every time would pass unnoticed.
        Assert.Equal(deeds.Select(deed => deed.Method.Name).Distinct().Order(), done.Keys.Order());
        // The strengths worked out during the run must equal those computed from freshly loaded
        // data.
        var strengths = Strengths();
        play.Restart().AssertSameCollection();
        Assert.Equal(strengths, Strengths());
    }

    static Dictionary<string, int> Strengths() => Bag.MonstersList.ToDictionary(monster => monster.Id, monster => monster.GetStrength());

    void Receive(Play play)
    {
        if (random.Next(4) == 0)
        {
            // The upper bounds are exclusive: draws of 4 and 2 give three of monster_30042.
            var gift = play.Console.Grant($"monster_300{random.Next(1, 6)}{random.Next(1, 4)}[3];coin[30000];gApple[3]");
            Player.Instance.HandlerRewards(gift, null, "", isFree: true);
            return;
        }

        string id = play.Console.Monster(Any(Kinds), Any(Levels));
        // The client's copy is built from the server's own record, so both start out equal.
        MonsterCache.AddMonsterFromRPC(play.Account.Cards[id], isNew: true);
    }

    void Merge(Action count)
    {
        var target = Any(Bag.MonstersList);
        var materials =
            Some(Spare().Where(card => card != target && MergeRules.Feeds(target.Config, card.Config)), MergeRules.MaxMaterials / 2);
        // The list is empty when no spare card feeds the target.
        MergeCalls.Merge(target, materials, new MergeResultModel().calculateMergeResultModel(target, materials), count);
    }

    void Enhance(Action count)
    {
        // The largest group of one rarity gives the best chance of enough materials; its first
        // member becomes the target. With nothing to enhance, MaxBy gives null, the pattern fails
        // and the step passes idly.
        var alike = Bag.MagatamasList.Where(maga => MergeRules.IsEnhanceable(maga.Config)).GroupBy(maga => maga.Rarity).MaxBy(group => group.Count());
        if (alike?.Take(MergeRules.MagaMaterials + 1).ToList() is [var target, .. var materials])
            MergeCalls.EnhanceMaga(target, materials, _ => count());
    }

    void Unmerge(Action count) => MergeCalls.Unmerge(Any(Bag.MonstersList, card => card.ExceedTime > 0), _ => count());

    void Sell(Action count) => MonsterSale.Sell(Some(Spare(), 4), sold => (sold ? count : null)?.Invoke());

    void BuyBack(Action count) => JRPC.Call("card.getRecentAwayMonsters", [], (_, answer) =>
    {
        var sold = answer.DataAsObject<Rpc.RecentMonsters>().List!.FindAll(record => record.AwayReason == Rpc.ChangeReason.SellCard);
        if (sold.Count == 0) return;

        // Set before the call, so that the refresh it brings about finds the action.
        boughtBack = count;
        MonsterHistoryData.Create(Any(sold), getHistory: false)!.BuyBack();
    });

    void Place(Action count)
    {
        var owner = Owner();
        var placed = owner.GetSlotIDList();
        var chosen = Any(Bag.MonstersList, card => card != owner && card.Level >= GameConst.MonsterSlotMinLV);
        // A draw beyond the filled slots gives null instead of a card to replace.
        Entanglement.Save(owner, Entanglement.AfterChoice(placed, placed.ElementAtOrDefault(random.Next(3)), chosen.Id), count);
    }

    void Fill(Action count) => Entanglement.Fill(Owner(), _ => count());

    void FillTeams(Action count) => Entanglement.FillTeams(count);

    void EmptyAll(Action count) => Entanglement.EmptyAll(count);

    MonsterModel Owner() => Any(Bag.MonstersList, card => card.Level >= GameConst.MonsterMainSlotLV);

    /// <summary>The captain is among them, so that some calls are refused.</summary>
    static IEnumerable<MonsterModel> Spare() => Bag._Values.Where(card => !Player.Instance.Team.IsTeamMember(card.Id));

    /// <summary>
    /// Shuffles, then takes 1 to most cards, or fewer if there are not that many.
    /// </summary>
    List<MonsterModel> Some(IEnumerable<MonsterModel> cards, int most) =>
        [.. cards.OrderBy(_ => random.Next()).Take(random.Next(most) + 1)];

    T Any<T>(IReadOnlyList<T> choices) => choices[random.Next(choices.Count)];

    /// <summary>
    /// Falls back to the whole list when no card is preferred, so a deed may be tried on an unfit
    /// card and refused.
    /// </summary>
    MonsterModel Any(List<MonsterModel> cards, Predicate<MonsterModel> preferred) =>
        Any(cards.FindAll(preferred) is [_, ..] some ? some : cards);
}
