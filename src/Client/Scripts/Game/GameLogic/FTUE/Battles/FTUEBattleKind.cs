namespace Pembra;

/// <summary>The battles of the tutorial, of which each has a mode of its own.</summary>
public class FTUEBattleKind(BattleType type, Func<Battle> createMode) : BattleKind(type, createMode)
{
    public override BattleRules Rules => new() { SkillPointSeconds = GameConst.SkillPointFtueTimeCD };
}
