namespace Pembra;

/// <summary>Heals a number of times.</summary>
public class HealBuffAction : TimePerSecAction
{
    public override void Excute() => HealOwner();
}
