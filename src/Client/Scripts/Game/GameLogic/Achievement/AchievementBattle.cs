namespace Pembra;

/// <summary>The achievements that only the client can see happen.</summary>
public enum AchievementClient
{
    BattleNoSkillWin, BattleSameSkill, BattleQuickWin, BattleOneCardWin,
    BattleRevive2Times, BattleRevive5Times, BattleRevive10Times, BattleRevive20Times, BattleKillFullHPEnemy,
}

/// <summary>Stand-in until achievements are built: something to do or avoid in a battle.</summary>
public abstract class AchievementBattle
{
    public abstract void TriggerFix(bool done);
}

/// <summary>Stand-in until achievements are built: counts the casts of one skill.</summary>
public abstract class AchievementBattleSameSkill : AchievementBattle
{
    public abstract void TriggerSkill(string id);
}

/// <summary>Stand-in until achievements are built: counts revives.</summary>
public abstract class AchievementBattleRevive2Times : AchievementBattle
{
    public abstract void TriggerRevive();
}

/// <summary>Stand-in until achievements are built: a win within so many seconds.</summary>
public abstract class AchievementBattleQuickWin : AchievementBattle
{
    public abstract void TriggerTimeOut(float seconds);
}
