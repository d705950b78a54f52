namespace Pembra.Server;

public sealed partial class Account
{
    /// <summary>The purchases of limited goods, by goods id; written by Rations.</summary>
    public Dictionary<string, Ration> Rations { get; set; } = [];
}

/// <summary>How many were bought, and on which of the player's game days last. A longer period goes by its first day.</summary>
public sealed record Ration(int Bought, DateOnly Day)
{
    public Ration On(DateOnly today) => Day == today ? this : new(0, today);
}

/// <summary>The limits of goods: so many a day or so many ever, and only while they are on sale.</summary>
public sealed class Rations(GameTables tables, ServerClock clock)
{
    /// <summary>How many of each limited goods the player may still buy. The others are not listed.</summary>
    public Dictionary<string, int> Left(Account player) => tables.GoodsMap.allValue
        .Where(goods => goods.DailyLimitCount > 0 || !IsOnSale(goods))
        .ToDictionary(goods => goods.DescId,
            goods => IsOnSale(goods) ? Math.Max(0, goods.DailyLimitCount - Used(player, goods).Bought) : 0);

    /// <summary>Refuses the call when fewer are left.</summary>
    public void Take(Account player, GoodsConfig goods, int count)
    {
        if (!Left(player).TryGetValue(goods.DescId, out int left)) return;
        if (count > left) throw new GameError(GameErrorCodes.CanNotBuyAgain);

        var used = Used(player, goods);
        player.Rations[goods.DescId] = used with { Bought = used.Bought + count };
    }

    Ration Used(Account player, GoodsConfig goods)
    {
        var used = player.Rations.GetValueOrDefault(goods.DescId) ?? new(0, clock.DayOf(player));
        return goods.DailyReset ? used.On(clock.DayOf(player)) : used;
    }

    bool IsOnSale(GoodsConfig goods) =>
        (goods.Start == "" || ZonedDateTime.ParseWithServerZone(goods.Start) <= clock.Zoned)
        && (goods.End == "" || clock.Zoned <= ZonedDateTime.ParseWithServerZone(goods.End));
}
