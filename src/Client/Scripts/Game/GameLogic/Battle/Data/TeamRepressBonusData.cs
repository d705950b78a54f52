/*
 * Applies one bonus to a team's monsters, where config.Type decides whether config.Value is a
 * number of balls, a number of levels or a share of a stat.
 */
namespace Pembra;

/// <summary>The random bonus of a team whose one attribute beats the boss's.</summary>
public record TeamRepressBonusData(RandomRaceOverBonusConfig config, bool IsPureTeam)
{
    /// <summary>
    /// Also true for a card level bonus, which goes through ApplyMonsterLevelBonus and is passed
    /// over by ApplyBonus.
    /// </summary>
    public bool IsMonsterEffectBonus() => !IsSkillBallBonus();

    public bool IsSkillBallBonus() => config.Type == RaceOverBonusType.RandomBonusSkillBall;

    public int GetSkillBallBonusCout() => (int)config.Value;

    public bool IsCardLevelBonus() => config.Type == RaceOverBonusType.RandomBonusCardLevel;

    public void ApplyMonsterLevelBonus(MonsterModel monster) => monster.ResetLevel(monster.Level + (int)config.Value, checkLimit: false);

    public void ApplyBonus(MonsterComponent playerMonster)
    {
        // A share becomes percent points: 0.15 gives +15 for critical and damage, but -15 for
        // shield, where a lower percent means less damage taken.
        float percent = (float)(config.Value * 100);
        var stat = playerMonster.Stat;
        switch (config.Type)
        {
            case RaceOverBonusType.RandomBonusCRI:
                stat.CritModifer.AddModify(StatModify.Create(ModifyType.MODIFY_ABS, percent));
                break;
            case RaceOverBonusType.RandomBonusShield:
                stat.ShieldModifer.AddModify(StatModify.Create(ModifyType.MOFIFY_PERCENT, -percent));
                break;
            case RaceOverBonusType.RandomBonusDMG:
                stat.DamageModifer.AddModify(StatModify.Create(ModifyType.MOFIFY_PERCENT, percent));
                break;
            case RaceOverBonusType.RandomBonusSPD:
                stat.SpeedModifer.AddModify(StatModify.Create(ModifyType.MOFIFY_PERCENT, -percent));
                // Called after AddModify, when Stat.Speed already holds the new value.
                playerMonster.ChangeSpeed();
                break;
        }
    }
}
