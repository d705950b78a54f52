namespace Pembra;

/// <summary>The unit shrinks until it can neither hit nor be hit.</summary>
public class DisappearDebuffAction : ControlDebuffAction
{
    const float Shrunk = 0.2f;

    protected override void Seize()
    {
        Owner.Model.Scale = Owner.monsterScale * Shrunk;
        Owner.CanTarget = false;
        Owner.EnergyAddRate = 0;
        StopAttacks();
    }

    protected override void Release()
    {
        Owner.Model.Scale = Owner.monsterScale;
        Owner.CanTarget = !Owner.Dead;
        Owner.EnergyAddRate = 1;
        ResumeAttacks();
    }
}
