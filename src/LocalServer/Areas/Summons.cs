/*
 * Handles summons from the request to the monsters in the player's hands, and reports the state of
 * the summon screen. GachaV2 takes a free chance or a price and CouponGachaV3 takes tickets; both
 * then go through Summon, which draws the cards and has Deliver grant them. Deliver is public
 * because the tutorial gives fixed kinds through it, without a draw. The account keeps which free
 * chances were used on which day and which intros were watched.
 */
using Pembra.Rpc;

namespace Pembra.Server;

public sealed partial class Account
{
    /// <summary>The day on which each free chance was last used, by summon and by the second its period starts.</summary>
    public Dictionary<string, Dictionary<int, DateOnly>> FreeSummons { get; set; } = [];

    public List<string> SummonIntros { get; set; } = [];
}

/// <summary>Summons for gems, points, tickets or nothing. The wallets of the answers hold balances.</summary>
sealed class Summons(
    GameTables tables, Calendar calendar, ServerClock clock, Draws draws, SummonTrades trades, Wallets wallets,
    Rewards rewards, Deeds deeds)
{
    const int Ten = 10;

    /// <summary>
    /// Tickets have no summon of their own and draw from this one.
    /// </summary>
    GachaConfig Rare => Find(tables.Const.RareGachaDescId);

    /// <summary>
    /// The ticket is found by its type, so the table must hold at least one such item, or First
    /// throws.
    /// </summary>
    public static string TicketId(GameTables tables) => tables.ItemsMap.allValue.First(item => item.Type == ItemType.GachaTicket).DescId;

    [Method(Methods.Gacha.State_MethodName)]
    public GachaState State(Account player)
    {
        // State reports the guarantee of the rare summon only, whereas Summon reports that of the
        // summon just made. Without a guarantee the id is null and the count 0.
        var guarantee = calendar.Guarantee(tables.Const.RareGachaDescId);
        return new()
        {
            GaranteeId = guarantee?.DescId,
            GaranteeCount = guarantee is null ? 0 : Draws.Left(player, guarantee),
            FreeChance = player.FreeSummons.ToDictionary(summon => summon.Key, summon => new FreeChance
            {
                TimeStamp = clock.Seconds,
                Used = [.. summon.Value.Where(use => use.Value == clock.DayOf(player)).Select(use => $"{use.Key}")],
            }),
            GachaTradeTimes = trades.MonstersBought(player),
            GachaTradeItemTimes = trades.ItemsBought(player),
            GachaIntroWatched = player.SummonIntros,
        };
    }

    [Method(Methods.Gacha.GachaV2_MethodName)]
    public GachaResult GachaV2(Account player, string gachaId, int multi, bool free)
    {
        var summon = Find(gachaId);
        // A free chance is good for a single summon, so any other count is refused before the
        // chance is used up.
        Check(player, multi, most: free ? 1 : MostAtOnce(summon));

        if (free) UseFreeChance(player, summon);
        else if (summon.PriceOf(multi) is { } price) wallets.Pay(player, price.Type, price.Count, Reason(summon));
        else throw new GameError(GameErrorCodes.BadRequest, "this summon is not for sale");
        return Summon(player, summon, multi);
    }

    [Method(Methods.Gacha.CouponGachaV3_MethodName)]
    public GachaResult CouponGachaV3(Account player, int multi)
    {
        Check(player, multi, most: Ten);
        // Each summon costs one ticket, so multi is both the number of tickets taken and the
        // number of cards drawn.
        Bags.Take(player.Items, TicketId(tables), multi);
        return Summon(player, Rare, multi);
    }

    [Method(Methods.Gacha.AddGachaIntro_MethodName)]
    public void AddGachaIntro(Account player, string dramaId)
    {
        if (!calendar.IsIntro(dramaId)) throw new GameError(GameErrorCodes.BadRequest, "no such intro");
        // An intro reported again is ignored, so the list holds no id twice.
        if (!player.SummonIntros.Contains(dramaId)) player.SummonIntros.Add(dramaId);
    }

    /// <summary>Gives these kinds as summoned ones, in this order. Whoever calls has taken the price.</summary>
    public UserPropertiesChange Deliver(Account player, List<string> kinds, ChangeReason reason)
    {
        // The kinds a and b become "monster_a[1];monster_b[1]", which keeps their order within a
        // single grant.
        var change = rewards.Grant(player, string.Join(';', kinds.Select(kind => $"monster_{kind}[1]")), reason);
        deeds.Tell(player, Deed.Summoned, kinds.Count);
        change.WalletChange = Wallets.Balances(player);
        return change;
    }

    GachaResult Summon(Account player, GachaConfig summon, int count)
    {
        // The draw comes before Draws.Left is read, so the count in the answer is the one after
        // these cards.
        var drawn = draws.Draw(player, summon, count);
        var guarantee = calendar.Guarantee(summon.DescId);
        return new()
        {
            GachaContent = Deliver(player, drawn.ConvertAll(card => card.Kind), Reason(summon)),
            GaranteeId = guarantee?.DescId,
            GaranteeCount = guarantee is null ? 0 : Draws.Left(player, guarantee),
            GaranteeTrigger = drawn.Exists(card => card.IsGuaranteed),
        };
    }

    /// <summary>The hours are those of the player's own clock.</summary>
    void UseFreeChance(Account player, GachaConfig summon)
    {
        var now = clock.Zoned.convertTo(TimeSpan.FromMinutes(player.UtcOffsetMinutes));
        // The entry may be a new dictionary, which is why it is stored again at the end.
        var used = player.FreeSummons.GetValueOrDefault(summon.DescId) ?? [];
        // A period never used yields the default date, 1 January of year 1, which matches no
        // current day. A summon with two periods can thus be used free once in each on the same
        // day.
        if (summon.findAnyFreeChance(now) is not { } period || used.GetValueOrDefault(period.start) == clock.DayOf(player))
            throw new GameError(GameErrorCodes.FreeGachaNotAvailable);

        used[period.start] = clock.DayOf(player);
        player.FreeSummons[summon.DescId] = used;
    }

    static void Check(Account player, int count, int most)
    {
        // The limit travels with the error as a placeholder. Counts of 0 and below are refused
        // here too, so no later step sees them.
        if (count < 1 || count > most)
            throw new GameError(GameErrorCodes.CheaterActionWarning) { Placeholders = new() { ["most"] = $"{most}" } };
        Bags.RequireRoom(player);
    }

    GachaConfig Find(string id) => tables.GachaMap.findById(id) ?? throw new GameError(GameErrorCodes.BadRequest, "no such summon");

    bool IsForPoints(GachaConfig summon) => summon.DescId == tables.Const.FreeGachaDescId;

    /// <summary>
    /// Only the summon for points has its limit in the constants. The others allow ten at once.
    /// </summary>
    int MostAtOnce(GachaConfig summon) => IsForPoints(summon) ? tables.Const.GachaFreePointSummonMultiLimit : Ten;

    ChangeReason Reason(GachaConfig summon) => IsForPoints(summon) ? ChangeReason.FreeGacha : ChangeReason.RareGacha;
}
