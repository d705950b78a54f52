namespace Pembra;

/// <summary>
/// The root of an effect: plays its parts at the battle's speed each time it is placed, and goes back to its pool when it is over.
/// </summary>
public class VisualEffectComponent : BaseComponent, IPoolMessages
{
    /// <summary>As long as its longest emitter, as long as its duration says, or until its user ends it.</summary>
    public enum EffectDuration { Auto, Timed, ScriptControlled }

    public EffectDuration durationType;
    public float duration = 1;

    List<ParticleEmitter> particleSystems = [];
    List<TrailRenderer> trailRenderers = [];
    List<Animator> animators = [];
    List<ParticleRotateComponent> particleNeedRoateList = [];

    /// <summary>Called once, when it finishes.</summary>
    public event Action? CompleteAction;

    public float timeLeft { get; set; }
    public bool isPlaying { get; private set; }
    public bool isFinishing { get; private set; }
    public List<DelayComponent> DelayList { get; private set; } = [];

    protected override void Created()
    {
        particleSystems = Node.GetAllInChildren<ParticleEmitter>();
        trailRenderers = Node.GetAllInChildren<TrailRenderer>();
        animators = Node.GetAllInChildren<Animator>();
        particleNeedRoateList = Node.GetAllInChildren<ParticleRotateComponent>();
        DelayList = Node.GetAllInChildren<DelayComponent>();
        if (durationType == EffectDuration.Auto) duration = particleSystems.Select(emitter => emitter.Duration).DefaultIfEmpty().Max();
        timeLeft = duration;
    }

    public override void OnUpdate()
    {
        if (durationType == EffectDuration.ScriptControlled) return;
        timeLeft -= DeltaTime;
        if (timeLeft <= 0) Finish();
    }

    public override void OnStop() => PlayAt(0);

    public override void Resume()
    {
        base.Resume();
        OnSpeedChange();
    }

    public override void OnSpeedChange() => PlayAt(battleSpeed);

    public static void CheckInit(SceneObject? effect) => effect?.Get<VisualEffectComponent>()?.InitVisualEffect();

    public void InitVisualEffect()
    {
        timeLeft = duration;
        ResumeVfx();
    }

    /// <summary>Plays every part from its start.</summary>
    public virtual void ResumeVfx()
    {
        isPlaying = true;
        isFinishing = false;
        forcePlay = BattleManager.Exists && IsBattleStop; // placed during a pause: like a new one, it plays on
        foreach (var emitter in particleSystems) emitter.Restart();
        foreach (var trail in trailRenderers) trail.Clear();
        foreach (var animator in animators) animator.Play();
        foreach (var delayed in DelayList) delayed.Reset();
        OnSpeedChange();
    }

    public virtual void FadeOutVfx()
    {
        isPlaying = false;
        foreach (var emitter in particleSystems)
        {
            emitter.Stop();
            emitter.Clear();
        }
    }

    public virtual void Finish()
    {
        isPlaying = false;
        isFinishing = true;
        var completed = CompleteAction;
        CompleteAction = null;
        completed?.Invoke();
        EntityPool.Destory(Node);
    }

    /// <param name="angle">In radians.</param>
    /// <param name="isAttackSide">The player's side, which attacks to the right.</param>
    public void SetParticleRotation(float angle, bool isAttackSide)
    {
        foreach (var turning in particleNeedRoateList) turning.SetParticleRotate(angle, isAttackSide);
    }

    void IPoolMessages.OnFreeToPool() => FadeOutVfx();

    void PlayAt(float speed)
    {
        foreach (var emitter in particleSystems) emitter.PlaybackSpeed = speed;
        foreach (var animator in animators) animator.Speed = speed;
    }
}
