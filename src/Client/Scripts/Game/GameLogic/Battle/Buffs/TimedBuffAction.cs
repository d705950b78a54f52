namespace Pembra;

/// <summary>A buff that counts its seconds and ends when they are up.</summary>
public abstract class TimedBuffAction : BuffAction
{
    protected const float Forever = -1;

    protected float duration = 1, current;

    /// <summary>It has no end and no checker to take it back, so its change stays for the rest of the battle.</summary>
    protected bool IsPermanent => duration == Forever && !BuffData.abilityChecker;

    public override void OnUpdate()
    {
        if (duration == Forever) return;
        current += DeltaTime;
        if (current >= duration) Remove();
    }

    /// <param name="kind">The <see cref="TimeModifyType"/> by which the caster may stretch it.</param>
    protected void LastFor(float seconds, int kind)
    {
        current = 0;
        duration = seconds == Forever || CasterStat == null ? seconds : MathF.Max(0, CasterStat.DoTimeModifer(kind, seconds));
    }
}
