using System.Globalization;

namespace Pembra.Server;

public sealed partial class Account
{
    /// <summary>The summons left until a guarantee, by its group, or by its own id when it has none; written by Draws.</summary>
    public Dictionary<string, int> Guarantees { get; set; } = [];
}

/// <summary>Who comes out of the box: first the stars by the published rates, then any monster with those stars.</summary>
public sealed class Draws(GameTables tables, Calendar calendar, ServerClock clock, Chance chance)
{
    /// <summary>The kinds in the order in which they came. Counts the guarantee down, and gives nothing yet.</summary>
    public List<(string Kind, bool IsGuaranteed)> Draw(Account player, GachaConfig summon, int count)
    {
        var tiers = Pool(player, summon)
            .GroupBy(kind => kind.Rarity, kind => kind.DescId)
            .Select(tier => (Kinds: tier.ToList(), Rate: Rate(summon, tier.Key)))
            .Where(tier => tier.Rate > 0).ToList();
        if (tiers.Count == 0) throw new GameError(GameErrorCodes.BadRequest, "nobody can be summoned here");

        var guarantee = calendar.Guarantee(summon.DescId);
        List<(string, bool)> drawn = [];
        while (drawn.Count < count)
        {
            bool isGuaranteed = guarantee != null && CountDown(player, guarantee);
            var kinds = isGuaranteed ? guarantee!.MonsterIds : chance.Pick(tiers, tier => tier.Rate).Kinds;
            drawn.Add((chance.Pick(kinds), isGuaranteed));
        }
        return drawn;
    }

    public static int Left(Account player, GachaGuaranteeConfig guarantee) =>
        Math.Min(guarantee.Step, player.Guarantees.GetValueOrDefault(Counter(guarantee), guarantee.Step));

    /// <summary>True for the summon that keeps the promise; the count then begins anew.</summary>
    static bool CountDown(Account player, GachaGuaranteeConfig guarantee)
    {
        int left = Left(player, guarantee) - 1;
        player.Guarantees[Counter(guarantee)] = left > 0 ? left : guarantee.Step;
        return left <= 0;
    }

    static string Counter(GachaGuaranteeConfig guarantee) => guarantee.GroupId != "" ? guarantee.GroupId : guarantee.DescId;

    /// <summary>The very text that the player reads, so that the two can't drift apart.</summary>
    static double Rate(GachaConfig summon, int rarity) =>
        double.Parse(summon.MonsterSummonRates.GetValueOrDefault(rarity, "0").TrimEnd('%'), CultureInfo.InvariantCulture);

    IEnumerable<MonsterConfig> Pool(Account player, GachaConfig summon)
    {
        var now = clock.Zoned;
        var groups = tables.GachaProbabilityMap.Where(row => row.GachaId == summon.DescId).Select(row => row.SubGroupId).ToHashSet();
        return tables.GachaContentsMap
            .Where(row => groups.Contains(row.SubGroupId) && row.IsOpen(now) && HasSeen(player, row.ChapterFinish))
            .Select(row => row.MonsterId).Distinct().Select(tables.MonsterMap.findById).OfType<MonsterConfig>();
    }

    bool HasSeen(Account player, int chapter) => chapter == 0 || tables.HasFinished(chapter, player.LastEpisode);
}
