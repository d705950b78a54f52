using Pembra.Rpc;
using Pembra.Server;
using static Pembra.Rpc.Methods;

namespace Pembra.Bench;

/// <summary>
/// A player who has just left the tutorial, and the things that they do between battles.
/// It books what their wallet gains and loses.
/// </summary>
public sealed class Keeper
{
    const int Ten = 10;
    // Each call that is taken stands for a screen opened and looked at, or a choice made and its animation watched.
    const int SecondsPerCall = 6;

    readonly Sandbox land;
    int unclocked;

    public Keeper(Sandbox land)
    {
        this.land = land;
        var console = land.Server.Console;
        Self = new(() => land.Server, console.NewPlayer(tutorial: true));
        while (Newcomers.IsInTutorial(Account = console.Account))
        {
            var (method, parameters) = TutorialCalls.CallOf(int.Parse(Account.Tutorial[FTUEData.FirstSeries]), Account);
            Self.Call(method, parameters);
        }
        Earned = new(Account.Wallet);
    }

    public OtherPlayer Self { get; }
    /// <summary>As it stood after their last call.</summary>
    public Account Account { get; private set; }
    public Dictionary<Currency, int> Earned { get; }
    public Dictionary<Currency, int> Spent { get; } = [];

    public DateTimeOffset Now => land.Now;
    public Calendar Calendar => land.Server.Get<Calendar>();
    public int Level => GameConfig.Tables.UserLevels.LevelOf(Account.Xp);
    public int Energy => land.Server.Get<Energies>().Current(Account);
    public int MostEnergy => land.Server.Get<Energies>().Max(Account);
    public int Room => Account.BagCapacity - Bags.Used(Account);
    static string TicketId => GameConfig.Tables.ItemsMap.allValue.First(item => item.Type == ItemType.GachaTicket).DescId;
    public static GachaConfig RareSummon => GameConfig.Tables.GachaMap.findById(GameConfig.Tables.Const.RareGachaDescId)!;

    public int Has(Currency currency) => Account.Wallet.GetValueOrDefault(currency);

    /// <summary>The event of this kind, if one is running and admits them.</summary>
    public Turn? Event(EventType type)
    {
        var turn = Calendar.Event();
        return land.Server.Get<Events>().Admits(Account, turn, type) && turn.IsRunning(Now.ToUnixTimeSeconds()) ? turn : null;
    }

    /// <summary>Adds the time that their calls took. Until then the world stands still, so a boss is still there when they attack it.</summary>
    public void Pass(double seconds = 0)
    {
        land.Now += TimeSpan.FromSeconds(seconds + unclocked);
        unclocked = 0;
    }

    /// <summary>A call that must be taken.</summary>
    public RawResponse Call(string method, Dictionary<string, object?>? parameters = null) => Booked(Self.Call(method, parameters));

    public T Call<T>(string method, Dictionary<string, object?>? parameters = null) => Call(method, parameters).DataAsObject<T>();

    /// <summary>A call that may be refused, as a button may be grey.</summary>
    public bool Try(string method, Dictionary<string, object?>? parameters = null) => Self.Try(method, parameters) is { Success: true } answer
        && Booked(answer).Success;

    public Dictionary<string, AchievementState> Trophies() =>
        Call<Dictionary<string, AchievementState>>(Achieve.LoadAchievement_MethodName);

    public void ClaimTrophies()
    {
        foreach (var (id, _) in Trophies().Where(trophy => trophy.Value.ClaimableCount > 0))
            Try(Achieve.Claim_MethodName, new() { ["id"] = id, ["claimAll"] = true });
    }

    /// <summary>Spends all tickets, and the gems on ten at a time, while the bag has room.</summary>
    public void Summon()
    {
        while (Room > 0 && Account.Items.GetValueOrDefault(TicketId) > 0)
            Call(Gacha.CouponGachaV3_MethodName, new() { ["multi"] = Math.Min(Account.Items[TicketId], Ten) });
        while (Room > 0 && Has(Currency.Gold) >= RareSummon.PriceMultiCurrency!.Count)
            Call(Gacha.GachaV2_MethodName, new() { ["gachaId"] = RareSummon.DescId, ["multi"] = Ten, ["free"] = false });
    }

    /// <param name="team">Card ids, for a player who feeds only these.</param>
    public void Merge(List<string>? team = null)
    {
        foreach (var meal in new Coach(Account).Meals(team))
        {
            var magas = meal.Magas.CountBy(kind => kind).ToDictionary();
            Call(Card.Merge_MethodName, new() { ["id"] = meal.Target, ["monsters"] = meal.Cards, ["magas"] = magas });
        }
    }

    /// <summary>Makes the coach's choice the first team.</summary>
    public List<string> Field(string? bossId)
    {
        var team = new Coach(Account).Team(bossId);
        if (!team.SequenceEqual(Account.Parties[0]))
            Call(Methods.User.UpdatePartyAll_MethodName, new() { ["parties"] = First(team), ["backs"] = First([]) });
        return team;
    }

    /// <summary>The strongest of those who offer to come along.</summary>
    public (string Id, MonsterBattleData Monster) ChooseHelper() =>
        HelpersOnOffer().MaxBy(offer => Coach.Might(offer.Monster.BasicData!.DescId!, offer.Monster.BasicData.Level));

    /// <summary>The one at the top of a newcomer's list, where strangers stand by their level.</summary>
    public MonsterBattleData FirstHelper() => HelpersOnOffer().MinBy(offer => offer.Monster.BasicData!.Level).Monster;

    public bool MayEnter(MainEpisodeConfig sideEpisode)
    {
        var section = GameConfig.SubSectionMap.findById(sideEpisode.SecDescId)!;
        return Account.Album.GetValueOrDefault(section.MonsterDescId) is { } best
            && section.Conditions.Eval(section.MonsterDescId, Account.Album.ContainsKey, best.Level);
    }

    public static Dictionary<int, List<string>> First(List<string> team) => new() { [0] = team };

    IEnumerable<(string Id, MonsterBattleData Monster)> HelpersOnOffer() =>
        Call<Dictionary<string, FriendInList>>(Methods.Friend.GetBattleHelperList_MethodName)
            .Select(offer => (offer.Key, offer.Value.Avatar!));

    RawResponse Booked(RawResponse answer)
    {
        unclocked += SecondsPerCall;
        var before = Wallets.Balances(Account);
        var store = land.Server.Get<Store>();
        Account = store.Transact(() => store.Peek<Account>(Self.Id)!);
        foreach (var (number, change) in Wallets.Differences(Account, before))
        {
            var book = change > 0 ? Earned : Spent;
            book[(Currency)number] = book.GetValueOrDefault((Currency)number) + Math.Abs(change);
        }
        return answer;
    }
}
