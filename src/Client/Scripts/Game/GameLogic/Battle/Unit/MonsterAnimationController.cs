/*
 * Turns a unit's states into clips and runs the listeners hung on their frames. SetupAnim must
 * come first: it fills clips, from which AddEventListener works out a listener's time once, when
 * it is added. Play sets the state and points watched at that state's listeners; OnLateUpdate then
 * compares the clip's time with theirs and, when the clip is over, sends the unit back to Idle.
 * Speed is the battle's, times attackSpeed for attack clips, and while isFrozen is set neither
 * Play nor ChangeAnimSpeed has an effect.
 */
namespace Pembra;

public enum MonsterAnimationState
{
    /// <summary>
    /// GetStateName makes most clip names from these names, so renaming a member can change the
    /// clip that is looked for.
    /// </summary>
    None, Idle, Attack, SpecialAttack, Dead, Push_Back, Win, PreAction, Move, Stun,
    Skill1, Skill2, Skill3 = 14, Skill4, Skill5, Skill6,
    Bersek = 20, Boom, Charge,
}

/// <summary>Plays a unit's clips at the battle's speed and calls back at their frames, at most once a frame.</summary>
public class MonsterAnimationController : BaseComponent, ILogicUpdateComponent
{
    public delegate void MonsterAnimationCallback();

    sealed class FrameData(int frame, float time, MonsterAnimationCallback callback)
    {
        public readonly int frame = frame;
        public readonly float time = time;
        public readonly MonsterAnimationCallback callback = callback;
        public bool hasCalled;
    }

    /// <summary>The frame number that stands for a clip's end.</summary>
    public const int ClipEnd = -1;

    readonly Dictionary<MonsterAnimationState, List<FrameData>> scriptDict = [];
    readonly Dictionary<MonsterAnimationState, ClipState> clips = [];
    Animation anim = null!;
    MonsterModelComponent modelComponent = null!;
    MonsterAnimationState currentstate = MonsterAnimationState.Idle;
    /// <summary>
    /// The very list that scriptDict holds for the current state, so listeners added or cleared
    /// while the state runs count at once; null when the state has no list.
    /// </summary>
    List<FrameData>? watched;
    float attackSpeed = 1;
    bool isFrozen;
    float? tempTime;

    public MonsterAnimationState CurrentAnimState => currentstate;
    public ClipState CurrentClipState => clips.GetValueOrDefault(currentstate) ?? anim.Current;

    public static string? GetStateName(MonsterAnimationState state) => state switch
    {
        MonsterAnimationState.None or MonsterAnimationState.PreAction => null,
        MonsterAnimationState.SpecialAttack => "Skill",
        MonsterAnimationState.Dead => "Death",
        MonsterAnimationState.Push_Back => "Pushback",
        _ => Enum.GetName(state),
    };

    /// <summary>
    /// Boom is named here because its clip name fails the name test; SpecialAttack passes it, as
    /// its clip is "Skill".
    /// </summary>
    public static bool IsAttackState(MonsterAnimationState state) =>
        state == MonsterAnimationState.Boom || IsAttakStateName(GetStateName(state));

    public static bool IsAttakStateName(string? name) => name == "Attack" || name?.StartsWith("Skill", StringComparison.Ordinal) == true;

    public void SetupAnim(Animation animation, MonsterModelComponent model)
    {
        anim = animation;
        modelComponent = model;
        foreach (var state in Enum.GetValues<MonsterAnimationState>())
        {
            if (anim[GetStateName(state)] is not { } clip) continue;

            bool loops = state is MonsterAnimationState.Idle or MonsterAnimationState.Push_Back or MonsterAnimationState.Move
                or MonsterAnimationState.Stun or MonsterAnimationState.Charge;
            clip.Wrap = loops ? WrapMode.Loop : WrapMode.ClampForever;
            clips[state] = clip;
        }
    }

    // A clip that the model lacks has no length: its callbacks come in the next frames, so that nobody waits for ever.
    public override void OnLateUpdate()
    {
        // A state without listeners stops here, so the end of its clip doesn't send it back to
        // Idle.
        if (isFrozen || watched is not { Count: > 0 }) return;

        var clip = clips.GetValueOrDefault(currentstate);
        float playTime = clip?.Time ?? 0;
        foreach (var due in watched)
        {
            if (due.hasCalled || due.time > playTime) continue;

            // Marked before the call, since the callback may play the same state again and the
            // re-arming in Play must then have the last word. The return that follows also keeps
            // the loop off a list the callback may have changed.
            due.hasCalled = true;
            due.callback();
            return;
        }
        // Without a clip the comparison with null is false, so the state counts as over. Two
        // listeners are then called in two successive frames, and the third frame goes on to Idle.
        if (playTime < clip?.Length) return;

        Rearm();
        // These two hold their last pose instead of going back to Idle.
        if (currentstate is MonsterAnimationState.Dead or MonsterAnimationState.Win) return;

        Play(MonsterAnimationState.Idle);
        modelComponent.PlayHairIdel();
    }

    public override void OnStop() => anim.Current.Speed = 0;

    public override void Resume()
    {
        base.Resume();
        if (isFrozen) return;

        ChangeAnimSpeed();
        ResetCurrentSpeed();
        // Takes up the clip that a flinch broke into: if PlayHit came at 0.4 s, the clip goes on
        // from 0.4 s.
        if (tempTime is { } time) Show(CurrentClipState, time, fade: false);
    }

    public override void OnSpeedChange() => ChangeAnimSpeed();

    public virtual void DoForceUpdate(bool force)
    {
        forcePlay = force;
        ChangeAnimSpeed();
    }

    public bool HasAnimState(MonsterAnimationState state) => clips.ContainsKey(state);

    public void Play(MonsterAnimationState state, bool forceCross = false)
    {
        if (isFrozen) return;

        bool fade = forceCross || (currentstate == MonsterAnimationState.Move && state == MonsterAnimationState.Idle);
        currentstate = state;
        watched = scriptDict.GetValueOrDefault(state);
        Rearm();
        // The state and its listeners have changed even when there is no clip to show;
        // OnLateUpdate deals with that case.
        if (clips.TryGetValue(state, out var clip)) Show(clip, 0, fade);
    }

    /// <summary>A flinch that leaves the state alone.</summary>
    public void PlayHit()
    {
        // A second flinch before Show has cleared tempTime keeps the time of the first.
        tempTime ??= CurrentClipState.Time;
        anim.Play(GetStateName(MonsterAnimationState.Push_Back));
    }

    public void SetStateAndLoop(MonsterAnimationState state)
    {
        // With its listeners gone, OnLateUpdate leaves the state alone, and the loop runs until
        // another state is played.
        ClearEventListener(state);
        clips.GetValueOrDefault(state)?.Wrap = WrapMode.Loop;
        Play(state);
    }

    /// <summary>Each frame of a state has room for one listener; the first keeps it.</summary>
    public void AddEventListener(MonsterAnimationState state, int frame, MonsterAnimationCallback callback)
    {
        if (!scriptDict.TryGetValue(state, out var listeners)) scriptDict[state] = listeners = [];
        // When the state was played before it had any listener, watched is still null and has to
        // be set here.
        if (state == currentstate) watched = listeners;
        if (listeners.Exists(listener => listener.frame == frame)) return;

        listeners.Add(new(frame, TimeOf(state, frame), callback));
    }

    public void RemoveEventListener(MonsterAnimationState state, int frame) =>
        scriptDict.GetValueOrDefault(state)?.RemoveAll(listener => listener.frame == frame);

    public void ClearEventListener(MonsterAnimationState state) => scriptDict.GetValueOrDefault(state)?.Clear();

    public void SetFrozen(bool frozen)
    {
        // Must be set before the speed: ChangeAnimSpeed returns at once while the flag is up,
        // which also keeps a change of battle speed from thawing the unit.
        isFrozen = frozen;
        if (frozen) OnStop();
        else ChangeAnimSpeed();
    }

    public void ChangeAnimSpeed()
    {
        if (isFrozen) return;

        // At battle speed 2 and attackSpeed 1.2 an attack clip runs at 2.4 and Idle at 2.
        foreach (var clip in clips.Values) clip.Speed = IsAttakStateName(clip.Name) ? battleSpeed * attackSpeed : battleSpeed;
    }

    /// <param name="a">0.2 makes attacks a fifth faster.</param>
    public void ChangeAttackSpeed(float a)
    {
        attackSpeed = a + 1;
        ChangeAnimSpeed();
    }

    public void ResetCurrentSpeed() => CurrentClipState.Speed = IsAttackState(currentstate) ? battleSpeed * attackSpeed : battleSpeed;

    float TimeOf(MonsterAnimationState state, int frame)
    {
        // Frame 60 at 30 frames a second gives 2 s, and ClipEnd the whole length. A state without
        // a clip gives 0, so its listeners are due at once.
        if (!clips.TryGetValue(state, out var clip)) return 0;
        return frame == ClipEnd ? clip.Length : frame / clip.FrameRate;
    }

    void Show(ClipState clip, float time, bool fade)
    {
        anim.CrossFade(clip.Name, fade ? Animation.FadeLength : 0);
        clip.Time = time;
        tempTime = null;
    }

    void Rearm() => watched?.ForEach(static listener => listener.hasCalled = false);
}
