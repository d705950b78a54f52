namespace Pembra;

/// <summary>What client and server both have to know about guilds.</summary>
public static class GuildRules
{
    /// <summary>Widths are those of <see cref="TextRules"/>.</summary>
    public const int NameWidth = 20, TextWidth = 80;

    public const int RenameRestDays = 30;

    /// <summary>The coins for so many more donations, after those already made today. It stops at the most that a wallet holds.</summary>
    public static int DonationPrice(Tunables tunables, int madeToday, int times = 1)
    {
        double step = tunables.GuildDonateCoinFloorFactor;
        double sum = Enumerable.Range(madeToday, times)
            .Sum(made => Math.Floor(Math.Pow(tunables.GuildDonateCoinIncrease, made) * tunables.GuildDonateCoinBase / step) * step);
        return (int)Math.Min(int.MaxValue, sum);
    }
}
