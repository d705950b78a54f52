namespace Pembra;

/// <summary>A card or maga that is fed to a monster.</summary>
public readonly record struct MergeMaterial(MonsterConfig Kind, int Level = 1, int Exceed = 0);

/// <summary>What a meal of materials brings and costs, before any great success and before the level cap.</summary>
public readonly record struct MergeGain(long Experience, double Value, int Cost, int Exceed);

/// <summary>What a monster would be too young for after losing an exceed step.</summary>
public enum UnmergeObstacle { None, PvpTeam, SitsInSlot, OwnSlots }

/// <summary>The gains and costs of merging, enhancing magas and unmerging. Client and server both compute with these.</summary>
public static class MergeRules
{
    public const int MaxMaterials = 10, MagaMaterials = 4;
    const int HighestRarity = 5;

    /// <summary>Coins are charged by this, whoever eats the material.</summary>
    public static double Value(Tunables rates, MergeMaterial material)
    {
        var kind = material.Kind;
        int row = kind.Rarity - 1;
        if (!kind.IsMaga()) return Grown(material.Level) * rates.MergeMultiCardMultiplier[row] + rates.MergeMultiCardMultiplier2[row];
        if (kind.IsExceedCard()) return rates.ExceedCardMergeExps[row];
        if (kind.IsProNone()) return Grown(1) * rates.MergeMultiCoinMegaExp[row] + rates.MergeMultiCoinMegaExp2[row];
        return Grown(1) * rates.MergeMultiMagaMultiplier[row] + rates.MergeMultiMagaMultiplier2[row];

        double Grown(int level) => Math.Pow(rates.MergeParam1, Math.Pow(rates.MergeParam2, level));
    }

    public static double Experience(Tunables rates, MonsterConfig target, MergeMaterial material) => Value(rates, material)
        * (IsTwin(target, material.Kind) ? rates.MergeUpSameCardMultiplier : 1)
        * (material.Kind.Attr == target.Attr ? rates.MergeUpSameAttrMultiplier : 1);

    public static int ExceedAfter(MonsterConfig target, int exceed, MergeMaterial material) =>
        IsTwin(target, material.Kind) || material.Kind.IsExceedCard()
            ? Math.Min(exceed + material.Exceed + 1, MonsterModel.ExceedTimeLimit)
            : exceed;

    public static MergeGain Gain(Tunables rates, MonsterConfig target, int exceed, IReadOnlyCollection<MergeMaterial> materials)
    {
        // Summed from the smallest up: a call doesn't carry the player's order, and both ends must round alike.
        double value = materials.Select(material => Value(rates, material)).Order().Sum();
        double experience = materials.Select(material => Experience(rates, target, material)).Order().Sum();
        foreach (var material in materials) exceed = ExceedAfter(target, exceed, material);
        return new((long)experience, value, (int)(value * rates.MergeCoinsPerExp), exceed);
    }

    /// <summary>Coin magas are for selling, and an exceed card fits only its own rarity.</summary>
    public static bool Feeds(MonsterConfig target, MonsterConfig material)
    {
        if (!material.IsMaga()) return true;
        if (material.IsProNone()) return false;
        return !material.IsExceedCard() || material.Rarity == target.Rarity;
    }

    public static bool IsEnhanceable(MonsterConfig kind) =>
        kind.IsMaga() && !kind.IsProNone() && !kind.IsExceedCard() && kind.Rarity < HighestRarity;

    public static bool Enhances(MonsterConfig target, MonsterConfig material) =>
        IsEnhanceable(material) && material.Rarity == target.Rarity;

    public static int MagaCost(Tunables rates, MonsterConfig target) => rates.MagaMergeCoin[target.Rarity - 1];

    /// <summary>The maga of the same attribute with one more star.</summary>
    public static MonsterConfig? NextMaga(GameTables tables, MonsterConfig target) =>
        tables.GetMonsterConfigs(CardType.Magatama).FindLast(kind => kind.Rarity == target.Rarity + 1 && kind.Attr == target.Attr);

    /// <summary>In gold apples.</summary>
    public static int UnmergeCost(Tunables rates, MonsterConfig target) => target.Rarity == HighestRarity ? rates.MonsterUnmergeCost : 1;

    public static int LevelAfterUnmerge(GameTables tables, MonsterConfig target, long experience, int exceed) =>
        CardRules.LevelOfExperience(experience, MonsterModel.GetCardLevelLimit(target.MaxLevel, exceed - 1), tables.CardLevels).Level;

    public static UnmergeObstacle Obstacle(Tunables rates, int level, int newLevel, bool inPvpTeam, bool sitsInSlot, int filledSlots)
    {
        if (inPvpTeam && FallsBelow(rates.PvpMinCardLevelInTeam)) return UnmergeObstacle.PvpTeam;
        if (sitsInSlot && FallsBelow(rates.MonsterSlotMinLV)) return UnmergeObstacle.SitsInSlot;

        bool losesSlot = filledSlots > 0 && newLevel < SlotRules.OpeningLevel(filledSlots, rates.MonsterMainSlotLV);
        return losesSlot ? UnmergeObstacle.OwnSlots : UnmergeObstacle.None;

        bool FallsBelow(int least) => level >= least && newLevel < least;
    }

    static bool IsTwin(MonsterConfig target, MonsterConfig material) => !material.IsMaga() && material.DescId == target.DescId;
}
