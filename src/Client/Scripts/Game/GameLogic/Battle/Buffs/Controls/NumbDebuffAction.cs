namespace Pembra;

/// <summary>The unit fumbles half of its common attacks.</summary>
public class NumbDebuffAction : ControlDebuffAction
{
    protected override void Seize() => Owner.IsNumbState = true;

    protected override void Release() => Owner.IsNumbState = false;
}
