namespace Pembra;

/// <summary>When skill points drop, and how much a heal is worth just now.</summary>
public static class SkillPointHelper
{
    const int RollingMembers = 3;

    public static int InitWavePoints() => FTUEManager.IsNewUser
        ? RandomUtil.Range(3, 5)
        : BattleManager.Instance.Rules.WaveSkillPoints ?? Enumerable.Range(0, RollingMembers).Count(InitWavePoint);

    /// <summary>The first member always brings a point, the others with luck.</summary>
    public static bool InitWavePoint(int index) => index == 0 || RandomUtil.Percent(GameConst.SkillPointMemberRate);

    /// <param name="raritySub">The killer's rarity less that of the fallen.</param>
    /// <param name="damageShare">The last blow as a share of the fallen one's whole HP.</param>
    public static bool MonsterDeadCanDropSkillPoint(int raritySub, float damageShare, bool isSkillKill)
    {
        if (BattleManager.InPvPBattle) return RandomUtil.Percent(GameConst.PVPKillEnemyPointDropRate);

        float force = MathF.Min(GameConst.SkillPointDropRateDamageOver * damageShare, GameConst.SkillPointDropRateDamageOverMax);
        float chance = (GameConst.GetRaritySubRate(raritySub) + force) * 100;
        return RandomUtil.Percent(isSkillKill ? chance * (1 + GameConst.SkillPointDropRateSkillKilled / 100) : chance);
    }

    /// <summary>The factor on a heal's priority: high when an ally is in danger, low when all are well.</summary>
    public static float GetHealActionPoint(MonsterComponent caster)
    {
        bool allWell = true;
        foreach (var ally in (caster.IsEnemy ? MonsterManager.Instance.RightMonsters : MonsterManager.Instance.LeftMonsters).Values)
        {
            if (ally.CurrentHPPercent <= GameConst.HP_Danger) return GameConst.SkillEffectHealAnyDanger;

            allWell &= ally.CurrentHPPercent >= GameConst.HP_Full;
        }
        return allWell ? GameConst.SkillEffecthealAllFull : 1;
    }
}
