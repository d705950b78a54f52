namespace Pembra;

/// <summary>A card's formulas as plain functions of table rows, so that client and server compute alike.</summary>
public static class CardRules
{
    /// <summary>A stat on the straight line from level 1 to the row's highest level, and on beyond it.</summary>
    public static int AtLevel(int first, int last, int level, int maxLevel)
    {
        if (level == maxLevel) return last;
        if (level == 1 || maxLevel == 1) return first;

        float gain = (float)(last - first) / (maxLevel - 1) * (level - 1);
        return first + (int)Math.Round(gain);
    }

    /// <summary>1 when the first attribute beats the second (Divina, Phantom, Anima, Divina), 0 when they are equal, else -1.</summary>
    public static int CompareAttributes(int own, int other)
    {
        if (own == other) return 0;
        bool beatsNext = other == own + 1, lastBeatsFirst = own - other == 2;
        return beatsNext || lastBeatsFirst ? 1 : -1;
    }

    /// <summary>The damage of a common attack, from the attack value that screens show.</summary>
    public static int Attack(int shown, float power, float factor, float offset)
    {
        float attack = MathF.Pow(shown, power) + factor * shown + offset;
        return float.IsFinite(attack) ? (int)attack : int.MinValue;
    }

    /// <summary>The level that an experience gives, and the experience kept: none beyond the start of the limit's level.</summary>
    public static (int Level, long Experience) LevelOfExperience(long experience, int levelLimit, LevelIndex levels)
    {
        if (experience <= 0) return (1, experience);

        int level = levels.LevelOf(experience), top = Math.Min(levelLimit, levels.MaxLevel);
        return level < top ? (level, experience) : (top, levels.Ranges[top].First);
    }

    /// <summary>A skill's share of its card's strength.</summary>
    /// <param name="targetFactors">By number of targets, from one.</param>
    public static double SkillPoints(MonsterSkillConfig skill, int level, bool hasLinkEffect, IReadOnlyList<double> targetFactors)
    {
        return Points(skill.SkillBasePoint, skill.SkillPointPerLevel, skill.TargetNumber)
            + (hasLinkEffect ? Points(skill.SkillBasePointSub, skill.SkillPointPerLevelSub, (int)skill.TargetNumberSub) : 0);

        double Points(int first, int perLevel, int targets) =>
            (first + perLevel * (level - 1)) * (targets >= 1 && targets <= targetFactors.Count ? targetFactors[targets - 1] : 1);
    }

    public static int Strength(int shownAttack, int hp, double skillPoints, float slotShare = 0, float slotPoints = 0) =>
        (int)((skillPoints + shownAttack / 10 * 4) * hp / 5000 * (1 + slotShare) + slotPoints);

    /// <summary>Whether level and exceed count raise the price: true for all but the plain magatamas.</summary>
    public static bool SellsAsMonster(MonsterConfig row) => !row.IsMaga() || row.IsExceedCard();

    public static (int Coins, int GoldApples) SellPrice(MonsterConfig row, int level, int exceedTime, GameTables tables)
    {
        string[] prices = tables.Const.SellMagaRarityReward;
        if (SellsAsMonster(row)) prices = tables.Const.SellMonsterRarityReward;
        else if (row.IsProNone()) prices = tables.Const.SellCoinMagaReward;
        int extraCoins = tables.CardExpLevelMap.findById($"{level}")?.ExtraSell ?? 0;
        return SellPrice(row, level, exceedTime, prices[row.Rarity - 1], tables.Const.SellCardCoinsPerLevel, extraCoins);
    }

    /// <param name="basePrice">The reward texts of the card's kind and rarity, joined by ';'.</param>
    /// <param name="extraCoins">What the card level table adds at this level.</param>
    public static (int Coins, int GoldApples) SellPrice(
        MonsterConfig row, int level, int exceedTime, string? basePrice, int coinsPerLevel, int extraCoins)
    {
        var rewards = BattleReward.ParseList(basePrice);
        int coins = rewards.Where(reward => reward.Type == RewardType.Coin).Sum(reward => reward.RewardCount);
        int apples = rewards.Where(reward => reward.Type == RewardType.GoldApple).Sum(reward => reward.RewardCount);
        if (!SellsAsMonster(row)) return (coins + extraCoins, apples);

        return ((coins + coinsPerLevel * level) * (exceedTime + 1) + extraCoins, apples * (exceedTime + 1));
    }

    /// <summary>The gold apples for buying a sold card back: two for each star.</summary>
    public static int Ransom(MonsterConfig row) => 2 * row.Rarity;

    public static int TeamEnergyCost(int cardCosts, int min, int max, bool triple) =>
        (cardCosts < min ? min : Math.Min(cardCosts, max)) * Runs(triple);

    /// <summary>How many times a battle is paid for, and pays.</summary>
    public static int Runs(bool triple) => triple ? 3 : 1;
}
