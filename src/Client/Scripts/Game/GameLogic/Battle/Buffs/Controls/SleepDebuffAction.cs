/*
 * Drains energy once a second and ends on time through the base class, or early when the unit's
 * MonsterDamage event calls DamageRemove.
 */
namespace Pembra;

/// <summary>The unit dreams its energy away until any damage wakes it.</summary>
public class SleepDebuffAction : ControlDebuffAction
{
    const int EnergyPerSecond = 10;

    float currentTime;

    public override void OnUpdate()
    {
        currentTime += DeltaTime;
        if (currentTime >= 1)
        {
            // Keeps the remainder: at 1.2 seconds, 0.2 counts towards the next drain.
            currentTime--;
            Owner.ReduceEnergy(EnergyPerSecond);
        }
        // Last, because it may end the buff, and a removed buff has no Owner.
        base.OnUpdate();
    }

    public void DamageRemove() => Remove();

    protected override void Seize()
    {
        Owner.MonsterDamage += DamageRemove;
        Daze();
    }

    protected override void Release()
    {
        Owner.MonsterDamage -= DamageRemove;
        ResumeAttacks(fromDaze: true);
    }
}
