namespace Pembra;

/// <summary>The unit fights on, but without its skill.</summary>
public class SilenceDebuffAction : ControlDebuffAction
{
    protected override void Seize() => Owner.DisableSkillAction();

    protected override void Release() => Owner.EnableSkillAction();
}
