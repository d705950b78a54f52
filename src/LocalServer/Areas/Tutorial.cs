/*
 * Leads a new player through the tutorial, with one method for each step. Nearly all of them go
 * through Take, which asks Due whether the step's turn has come, runs the step's own action, moves
 * the series to its next step and stores the answer. A step asked for again gets the stored answer
 * and gives nothing twice. The account's Tutorial holds the current step of each series, and
 * TutorialAnswers holds what was answered.
 */
using System.Text.Json;
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Ftue2;

namespace Pembra.Server;

public sealed partial class Account
{
    /// <summary>What the tutorial's finished steps were answered, for whoever asks again.</summary>
    public Dictionary<FtueAction, JsonElement> TutorialAnswers { get; set; } = [];
}

/// <summary>The tutorial's steps, each once and in its turn. Which monsters they give stands in the steps' table.</summary>
sealed class Tutorial(GameTables tables, Bags bags, Wallets wallets, Rewards rewards, Summons summons, Merges merges, Teams teams, LoginGifts gifts)
{
    const string BattlePrize = "coin[200]";

    [Method(UserForward_MethodName)]
    public JsonElement UserForward(Account player) => Pass(player, FtueAction.None);

    [Method(RaceForward_MethodName)]
    public JsonElement RaceForward(Account player) => Pass(player, FtueAction.RaceRepress);

    [Method(HelperForward_MethodName)]
    public JsonElement HelperForward(Account player) => Pass(player, FtueAction.FriendAssistant);

    [Method(FirstCard_MethodName)]
    public JsonElement FirstCard(Account player, string id) => Take(player, FtueAction.SelectCard, step =>
    {
        // Only kinds listed in the step's own row can be chosen, whatever id the client sends.
        if (!Kinds(step).Contains(id)) throw new GameError(GameErrorCodes.BadRequest, "this is no starter");

        var team = Recruit(player, [id]);
        // One kind was recruited, so there is exactly one card, and it becomes the captain.
        player.AvatarCardId = team[0].Id!;
        return team;
    });

    [Method(FirstName_MethodName)]
    public JsonElement FirstName(Account player, string name) => Take(player, FtueAction.EnterNickName, _ =>
    {
        // A name that the check refuses throws inside Take, so the step stays open and can be
        // tried again.
        player.Name = Preferences.CheckedName(name);
        return true;
    });

    /// <summary>The starters that weren't chosen come along all the same.</summary>
    [Method(GetTeamMember_MethodName)]
    public JsonElement GetTeamMember(Account player) =>
        Take(player, FtueAction.GetTeamMember, step => Recruit(player, [.. Kinds(step).Except(player.Cards.Values.Select(card => card.DescId!))]));

    [Method(StartBattle_MethodName)]
    public void StartBattle(Account player, FtueAction action)
    {
        CheckBattle(action);
        // Changes nothing and only checks the turn. A battle already finished may be started
        // again, since its end will get the stored answer.
        if (Due(player, action) is null && !player.TutorialAnswers.ContainsKey(action)) throw TooEarly();
    }

    /// <summary>It is sent for a loss too. The two battles that end in a drama have no moment at which a prize could be taken.</summary>
    [Method(EndBattle_MethodName)]
    public JsonElement EndBattle(Account player, FtueAction action)
    {
        // Without this check the client could name the action of another step, and Take would
        // finish it with a battle's prize.
        CheckBattle(action);
        return Take(player, action, _ => action is FtueAction.DreamBattle or FtueAction.FirstBattle
            ? new PveFinish()
            : new PveFinish { RewardsInfo = new() { RewardChange = rewards.Grant(player, BattlePrize, ChangeReason.PveBattleReward) } });
    }

    [Method(FirstFreeGacha_MethodName)]
    public JsonElement FirstFreeGacha(Account player) => Take(player, FtueAction.GachaFreeOne, step =>
    {
        // The price is taken from the wallet even though the reason says free, and the kinds come
        // from the step's row instead of a draw.
        var price = Newcomers.FreeSummonPrice(tables);
        wallets.Pay(player, price.Type, price.Count, ChangeReason.FreeGacha);
        return summons.Deliver(player, Kinds(step), ChangeReason.FreeGacha);
    });

    [Method(FirstRareGacha_MethodName)]
    public JsonElement FirstRareGacha(Account player) => Take(player, FtueAction.GachaRareOne, step =>
    {
        // Taking the ticket comes first, as Deliver expects the price to be paid already.
        Bags.Take(player.Items, Summons.TicketId(tables), 1);
        return summons.Deliver(player, Kinds(step), ChangeReason.RareGacha);
    });

    /// <param name="party">None for an empty place.</param>
    [Method(UpdateFirstParty_MethodName)]
    public JsonElement UpdateFirstParty(Account player, List<string?> party) => Take(player, FtueAction.SetTeamMember, _ =>
    {
        // OfType drops the empty places, so a, none, b becomes a, b. The empty backs are needed
        // because UpdatePartyAll refuses a team without an entry there, and the nulls leave the
        // PvP teams and strengths alone.
        teams.UpdatePartyAll(player, parties: new() { [0] = [.. party.OfType<string>()] }, backs: new() { [0] = [] },
            pvpParties: null, pvpBacks: null, pvpStr: null, str: null);
        return true;
    });

    [Method(FirstEnhance_MethodName)]
    public JsonElement FirstEnhance(Account player, string id, Dictionary<string, int> magas) =>
        Take(player, FtueAction.Enhance, _ => merges.Merge(player, id, null, magas));

    /// <summary>
    /// The reverse of the other steps: it is refused as long as the tutorial lasts and keeps no
    /// answer of its own.
    /// </summary>
    [Method(FirstLoginBonus_MethodName)]
    public LoginBonus FirstLoginBonus(Account player) => Newcomers.IsInTutorial(player) ? throw TooEarly() : gifts.AutoLoad(player);

    static GameError TooEarly() => new(GameErrorCodes.PreconditionFail, "the tutorial hasn't come to this step");

    /// <summary>
    /// The row lists its kinds in one text, so "a;b" gives a and b in that order.
    /// </summary>
    static List<string> Kinds(TutorialConfig step) => [.. step.ActionParam.Split(';')];

    /// <summary>
    /// For steps that do nothing but move on. The client gets true.
    /// </summary>
    JsonElement Pass(Account player, FtueAction action) => Take(player, action, _ => true);

    // Does the step and moves its series on, or answers as it did then.
    JsonElement Take(Account player, FtueAction action, Func<TutorialConfig, object> deed)
    {
        // Due finds no step when the action lies ahead, is already done, or belongs to a series
        // that must still wait. A stored answer tells the second case from the others.
        if (Due(player, action) is not { } step)
            return player.TutorialAnswers.TryGetValue(action, out var given) ? given : throw TooEarly();

        // The deed runs before the series moves, so if it throws, the step is still due and no
        // answer is stored. Turning the result into JSON here fixes it as it is now, whatever
        // later happens to the cards it describes.
        var answer = JsonSerializer.SerializeToElement(deed(step), Json.Options);
        player.Tutorial[step.SeryId] = step.NextStep;
        return player.TutorialAnswers[action] = answer;
    }

    // The other series wait until the first is over.
    TutorialConfig? Due(Account player, FtueAction action) => player.Tutorial
        .Where(series => series.Key == FTUEData.FirstSeries || !Newcomers.IsInTutorial(player))
        .Select(series => tables.Tutorial2Map.findById(series.Value))
        .FirstOrDefault(step => step?.FtueAction == action);

    void CheckBattle(FtueAction action)
    {
        // The steps' table decides what counts as a battle, so an action of another type is
        // refused even when it is due.
        if (!tables.Tutorial2Map.allValue.Any(step => step.FtueAction == action && step.FtueStepType == FtueStepType.Battle))
            throw new GameError(GameErrorCodes.BadRequest, "this is no battle");
    }

    List<Monster> Recruit(Account player, List<string> kinds)
    {
        var cards = kinds.ConvertAll(kind => bags.AddCard(player, kind, ChangeReason.UserInit));
        // The new cards go behind those already in team 0, so the starter chosen first keeps the
        // leading place when the others join.
        player.Parties[0] = [.. player.Parties.GetValueOrDefault(0) ?? [], .. cards.Select(card => card.Id!)];
        return cards;
    }
}
