namespace Pembra;

/// <summary>A world boss's health as bars.</summary>
/// <param name="bossUnitNum">The bars, a partly filled one counted.</param>
/// <param name="bossUnitHp">What the top bar holds.</param>
public readonly record struct WorldBossHPData(int bossUnitNum, int bossUnitHp, long bossTotalHP)
{
    public float bossCurrentHPPercent => (float)bossUnitHp / WorldBossHPHelper.BOSS_UNIT_HP;

    /// <summary>What its unit fights with, in place of a pool that may not fit 32 bits.</summary>
    public int bossCurrentVHP { get; init; }
}

public static class WorldBossHPHelper
{
    public const int BOSS_UNIT_HP = 2_500_000, BOSS_MAX_INT_HP = 1_000_000_000;
    const int BOSS_RANDOM_MIN_HP = 10_000, BOSS_RANDOM_MAX_HP = 1_000_010;

    /// <summary>The top bar of a whole number of bars is full.</summary>
    public static WorldBossHPData UpdateBossCurrentHP(long hp)
    {
        if (hp <= 0) return default;
        var (beneath, rest) = Math.DivRem(hp - 1, BOSS_UNIT_HP);
        return new((int)beneath + 1, (int)rest + 1, hp);
    }

    public static WorldBossHPData SetWorldBossHP(long hp) => UpdateBossCurrentHP(hp) with { bossCurrentVHP = GetCurrentVirtualHP(hp) };

    public static int GetCurrentVirtualHP(long hp) =>
        hp < BOSS_MAX_INT_HP ? (int)hp : BOSS_MAX_INT_HP - RandomUtil.Range(BOSS_RANDOM_MIN_HP, BOSS_RANDOM_MAX_HP);
}
