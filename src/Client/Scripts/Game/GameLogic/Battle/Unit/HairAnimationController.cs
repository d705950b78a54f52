/*
 * Keeps a looping hair clip in step with what the unit does: a request goes through PlayState,
 * which records the new state once its clip has started, while stopping, resuming and speed
 * changes act on the clips' speed.
 */
namespace Pembra;

public enum HairAnimState { Idle, Attack, Skill }

/// <summary>Plays the clips of a second, smaller model on a unit, such as a mane.</summary>
public class HairAnimationController : BaseComponent, ILogicUpdateComponent
{
    Animation? anmi;
    HairAnimState currentState;

    public ClipState? CurrentClipState => anmi?.Current;

    protected override void Created()
    {
        anmi = Node.Get<Animation>();
        foreach (var clip in anmi?.Clips ?? []) clip.Wrap = WrapMode.Loop;
    }

    public override void OnStop() => CurrentClipState?.Speed = 0;

    public override void Resume()
    {
        base.Resume();
        OnSpeedChange();
    }

    public override void OnSpeedChange()
    {
        foreach (var clip in anmi?.Clips ?? []) clip.Speed = battleSpeed;
    }

    public virtual void DoForceUpdate(bool force) => forcePlay = force;

    public void PlayState(HairAnimState state)
    {
        // The enum's names serve as clip names. A repeated request doesn't restart the clip, and a
        // failed one leaves currentState as it was, so it can be tried again.
        if (state != currentState && anmi?.Play(Enum.GetName(state)) == true) currentState = state;
    }

    public void PlayIdel() => PlayState(HairAnimState.Idle);

    public void PlayAttack() => PlayState(HairAnimState.Attack);

    public void PlaySkill() => PlayState(HairAnimState.Skill);
}
