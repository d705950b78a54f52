/*
 * Each tracker answers one question about one battle through its Complete flag. AchievementManager
 * creates the trackers through AchievementFactory, hands each its table row with Init, and puts
 * them back with Reset. In between, the Trigger methods move the flag, and at the end the manager
 * collects the DescId of those that are complete.
 */
namespace Pembra;

/// <summary>The achievements that only the client can see happen, in the order of their rows in the table.</summary>
public enum AchievementClient
{
    /// <summary>
    /// The manager pairs these names with the rows by position, so a name put in the middle shifts
    /// the later ones onto other rows. The name also picks the tracker's class.
    /// </summary>
    BattleNoSkillWin, BattleSameSkill, BattleQuickWin, BattleOneCardWin,
    BattleRevive2Times, BattleRevive5Times, BattleRevive10Times, BattleRevive20Times, BattleKillFullHPEnemy,
}

/// <summary>Follows one achievement through one battle.</summary>
public abstract class AchievementBase
{
    public bool Complete { get; protected set; }
    public AchievementConfig Config { get; private set; } = null!;

    public virtual void Init(AchievementConfig config)
    {
        // Set before Reset, so that an override may read the row.
        Config = config;
        Reset();
    }

    public virtual void Reset() => Complete = false;
}

public abstract class AchievementBattle : AchievementBase
{
    /// <summary>
    /// Sets the flag outright, so false takes back a completion, which the |= in the other triggers
    /// can't do.
    /// </summary>
    public void TriggerFix(bool fix) => Complete = fix;
}

/// <summary>Complete until the first skill is cast.</summary>
public class AchievementBattleNoSkillWin : AchievementBattle
{
    public override void Reset() => Complete = true;
}

public class AchievementBattleSameSkill : AchievementBattle
{
    readonly Dictionary<string, int> skillTimes = [];

    public override void Reset()
    {
        base.Reset();
        skillTimes.Clear();
    }

    public void TriggerSkill(string monsterId)
    {
        // Counts per monster: with a Max of 3, the casts A, B, A, A complete it on the fourth.
        skillTimes[monsterId] = skillTimes.GetValueOrDefault(monsterId) + 1;
        Complete |= skillTimes[monsterId] >= Config.Max;
    }
}

public class AchievementBattleQuickWin : AchievementBattle
{
    public void TriggerTimeOut(float battleTime) => Complete |= battleTime <= Config.Max;
}

public class AchievementBattleOneCardWin : AchievementBattle;

public class AchievementBattleKillFullHPEnemy : AchievementBattle;

public class AchievementBattleRevive2Times : AchievementBattle
{
    int times;

    public override void Reset()
    {
        base.Reset();
        times = 0;
    }

    /// <summary>
    /// Counts first, then compares: with a Max of 2, the second revive completes it.
    /// </summary>
    public void TriggerRevive() => Complete |= ++times >= Config.Max;
}

/// <summary>
/// Exists so that the factory finds a class of this name; the number of revives needed comes from
/// Config.Max.
/// </summary>
public class AchievementBattleRevive5Times : AchievementBattleRevive2Times;

public class AchievementBattleRevive10Times : AchievementBattleRevive2Times;

public class AchievementBattleRevive20Times : AchievementBattleRevive2Times;
