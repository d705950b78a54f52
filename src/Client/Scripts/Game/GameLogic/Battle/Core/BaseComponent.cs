namespace Pembra;

/// <summary>A part of a unit that can go on while the battle stands still for that unit's skill.</summary>
public interface ILogicUpdateComponent
{
    void DoForceUpdate(bool force);
}

/// <summary>
/// Anything that acts in a battle: it runs at the battle's speed and stands still during its pauses. When it starts it gets
/// <see cref="DoStartOther"/>, <see cref="ConfigListeners"/>, <see cref="Initialize"/> and <see cref="OnSpeedChange"/>, in this order.
/// </summary>
public class BaseComponent : Component
{
    protected float battleSpeed = 1;
    protected bool forcePlay;

    /// <summary>Runs on during a pause, until the battle resumes.</summary>
    public bool ForcePlay
    {
        get => forcePlay;
        set => forcePlay = value;
    }

    public float Speed => battleSpeed;
    /// <summary>This frame in battle seconds.</summary>
    public float DeltaTime => Clock.FrameTime * battleSpeed;
    public bool IsBattleStop => !BattleManager.Exists || manager.IsBattleStop;
    public bool IsPVPFlag => BattleManager.InPvPBattle;
    protected static BattleManager manager => BattleManager.Instance;

    protected sealed override void Started()
    {
        DoStartOther();
        ConfigListeners();
        Initialize();
        OnSpeedChange();
    }

    protected override void Frame()
    {
        if (canExcute()) OnUpdate();
    }

    protected override void LateFrame()
    {
        if (canExcute()) OnLateUpdate();
    }

    protected override void Destroyed()
    {
        RemoveListeners();
        DoDestroyOther();
    }

    public virtual void DoStartOther()
    {
        if (!BattleManager.Exists) return;

        manager.AddBaseComponent(this);
        battleSpeed = manager.Speed;
        forcePlay |= manager.IsBattleStop && manager.IsEnabled; // born during a pause: plays on until the battle resumes
    }

    public virtual void DoDestroyOther()
    {
        if (BattleManager.Exists) manager.RemoveBaseComponent(this);
    }

    public virtual void ConfigListeners() { }

    public virtual void RemoveListeners() { }

    public virtual void Initialize() { }

    public virtual bool canExcute() => forcePlay || !IsBattleStop;

    public virtual void OnUpdate() { }

    public virtual void OnLateUpdate() { }

    public virtual void OnStop() { }

    public virtual void Resume() => forcePlay = false;

    public virtual void OnSpeedChange() { }

    public void Stop()
    {
        if (!forcePlay) OnStop();
    }

    public void ChangeBattleSpeed(float speed)
    {
        battleSpeed = speed;
        OnSpeedChange();
    }
}
