using System.Security.Cryptography;

namespace Pembra.Server;

public sealed partial class Account
{
    /// <summary>By the store's product id; written by Offers.</summary>
    public Dictionary<string, LastPurchase> LastPurchases { get; set; } = [];
}

/// <summary>When a product was last bought.</summary>
public sealed record LastPurchase(long Seconds)
{
    /// <summary>The game days that its purchases have used up; for a product that comes once a week, each week's first.</summary>
    public GameDays Days { get; init; } = [];
}

/// <summary>Which of the store's products a player may buy now, and with which promotion.</summary>
public sealed class Offers(GameTables tables, ServerClock clock)
{
    /// <summary>The store's key, by which its receipts are known. Without it nothing is sold and nothing verified.</summary>
    public ECDsa? StoreKey { get; set; } = ReadKey(Deployment.Current.StorePublicKey);

    public IapItemConfig? Product(string sku) => tables.IapItemMap.allValue.FirstOrDefault(row => row.Sku == sku);

    public bool IsOnSale(Account player, string sku)
    {
        if (StoreKey is null || Product(sku) is not { } product) return false;
        return Interval.ParseWithServerZone(product.Start, product.End).contains(clock.Zoned)
            && IsTheDay(player, product.DaysOfWeek) && !IsUsedUp(player, product, clock.Seconds);
    }

    public IapPromotionConfig? PromotionOf(Account player, IapItemConfig product) => tables.IapPromotionMap.allValue.FirstOrDefault(row =>
        row.ItemId == product.DescId && row.IsOpen(clock.Zoned) && IsTheDay(player, row.DaysOfWeek)
        && !(row.FirstOnly && player.LastPurchases.ContainsKey(product.Sku)));

    /// <summary>When each product that comes once a day was last bought, in unix seconds.</summary>
    public Dictionary<string, long> DailyPurchases(Account player) => player.LastPurchases
        .Where(last => Product(last.Key)?.Variation == IapVariation.DailyOnce).ToDictionary(last => last.Key, last => last.Value.Seconds);

    /// <summary>
    /// What a payment brings. Orders can be placed ahead, but what is to be had once comes with the first that is paid:
    /// the others bring the product's usual goods, or the gems that their price buys.
    /// </summary>
    public string Due(Account player, IapItemConfig product, string promised, long paidAt)
    {
        if (IsUsedUp(player, product, paidAt)) return GemsFor(product.Price);
        if (!player.LastPurchases.ContainsKey(product.Sku)) return promised;

        bool wasForFirst = tables.IapPromotionMap.allValue.Any(row => row.ItemId == product.DescId && row.FirstOnly && row.Reward == promised);
        return wasForFirst ? product.Reward : promised;
    }

    /// <summary>A purchase uses up the day on which it was paid, however late its receipt comes.</summary>
    public void Count(Account player, string sku, long paidAt)
    {
        var last = player.LastPurchases.GetValueOrDefault(sku) ?? new(paidAt);
        last.Days.Begin(DayUsedUp(player, Product(sku), paidAt));
        player.LastPurchases[sku] = last with { Seconds = Math.Max(last.Seconds, paidAt) }; // receipts come in any order
    }

    static ECDsa? ReadKey(string text)
    {
        if (text == "") return null;
        try
        {
            var key = ECDsa.Create();
            key.ImportSubjectPublicKeyInfo(Convert.FromBase64String(text), out _);
            return key;
        }
        catch (Exception error) when (error is FormatException or CryptographicException)
        {
            Log.Error($"Server: {nameof(Deployment.StorePublicKey)} can't be used, so nothing is sold: {error.Message}");
            return null;
        }
    }

    // By the smallest of the packs that are always on sale.
    string GemsFor(int price)
    {
        var pack = tables.IapItemMap.Where(row => row is { Variation: IapVariation.None, ShowInList: true }).MinBy(row => row.Price)!;
        int gems = Pembra.BattleReward.Parse(pack.Reward)!.RewardCount;
        return $"gold[{gems * price / pack.Price}]";
    }

    /// <summary>How often a product may be bought; none for one without a limit.</summary>
    static RefreshableUnit? Period(IapItemConfig? product) => product?.Variation switch
    {
        IapVariation.Once => RefreshableUnit.Never,
        IapVariation.DailyOnce => RefreshableUnit.Daily,
        IapVariation.WeeklyOnce => RefreshableUnit.Weekly,
        _ => null,
    };

    bool IsTheDay(Account player, List<int> daysOfWeek) =>
        daysOfWeek.Count == 0 || daysOfWeek.Contains((int)ServerClock.DateOf(player, clock.Seconds).DayOfWeek);

    bool IsUsedUp(Account player, IapItemConfig product, long paidAt)
    {
        if (Period(product) is not { } period || !player.LastPurchases.TryGetValue(product.Sku, out var last)) return false;
        var wanted = GameDays.FirstOf(period, DayUsedUp(player, product, paidAt));
        return last.Days.Exists(day => GameDays.FirstOf(period, day) == wanted);
    }

    // By the game's own day only today: of others nobody knows which of a player's days they were.
    DateOnly DayUsedUp(Account player, IapItemConfig? product, long paidAt)
    {
        var day = ServerClock.DateOf(player, paidAt);
        bool isToday = day == ServerClock.DateOf(player, clock.Seconds);
        return isToday && Period(product) is { } period ? clock.PeriodOf(player, period) : day;
    }
}
