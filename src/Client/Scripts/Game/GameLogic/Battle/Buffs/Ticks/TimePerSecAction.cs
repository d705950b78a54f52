namespace Pembra;

/// <summary>Acts in ticks, the first at once. The item's time is their number, not seconds.</summary>
public class TimePerSecAction : BuffAction
{
    /// <summary>Seconds between two ticks.</summary>
    public float timeUnit = 2;

    /// <summary>Ticks to come, the running one included.</summary>
    protected int count = 1;
    float current;

    public override void OnEnter() => StartTicking((int)BuffData.time);

    public override void OnUpdate()
    {
        current += DeltaTime;
        if (current < timeUnit) return;

        current -= timeUnit;
        Tick();
    }

    protected void StartTicking(int ticks)
    {
        count = ticks;
        current = 0;
        if (BuffData.timeBase) Tick();
        else Remove();
    }

    protected void HealOwner() => Owner.AddHp((int)ValueOrShareOf(Owner.Data.HP), CriticleType.NONE, useSFX: true);

    void Tick()
    {
        Excute();
        if (--count <= 0) Remove();
    }
}
