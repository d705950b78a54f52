/*
 * Moves and animates one starter on the meadow. The manager calls SetData, which places the model
 * and, for slot 0, starts its entry. A touch on a side model goes back to the manager, which sends
 * every starter through ChangePlace; each reports its arrival, and touches count again once all
 * have done so. Only the model in front gives a cry.
 */
namespace Pembra;

/// <summary>A starter on offer: it walks to its place, turns to the player and shows off.</summary>
public class MonsterSelectComponent : Component
{
    const string Idle = "Idle", Attack = "Attack", Skill = "Skill", Move = "Move";
    const float initMoveTime = 1, scaleMax = 1.5f, scaleMin = 1.1f;
    const float TurnSpeed = 900, FacingPlayer = 180; // degrees

    static readonly Vector2 TouchSize = new(2, 2.4f);

    MonsterModel data = null!;
    Animation anim = null!;
    SoundEffectComponent? currentVoice;
    /// <summary>
    /// Seconds of idling left before an unprompted Attack. Play draws a new time between 3 and 6
    /// with each clip.
    /// </summary>
    float idleLoopTime;

    /// <summary>The slot that it stands on.</summary>
    public int index { get; private set; }

    static MonsterSelectManager Scene => MonsterSelectManager.Instance;

    protected override void Created() => anim = Node.Get<Animation>()!;

    protected override void Enabled() => Play(Idle);

    protected override void Frame()
    {
        var clip = anim.Current;
        // Attack and Skill return to Idle at their end. Move is left alone, because the routine
        // that started the walk also replaces its clip.
        if (clip.Name is Attack or Skill && clip.Time >= clip.Length) Play(Idle);
        if (clip.Name != Idle || !Scene.CanClick) return;

        idleLoopTime -= Clock.FrameTime;
        if (idleLoopTime <= 0) Play(Attack);
    }

    protected override void Destroyed() => Hush();

    public void SetData(MonsterModel starter, int slot)
    {
        data = starter;
        index = slot;
        Node.Position = slot == 0 ? Scene.StartPos.Position : PlaceOf(slot);
        Node.LocalAngles = new(0, FacingPlayer, 0);
        Node.Scale = slot == 0 ? 1 : scaleMin;
        if (slot == 0) StartRoutine(Enter());
    }

    public bool IsAt(Vector2 point)
    {
        // Turns world units into canvas units, as HalfHeight covers half the display. With a
        // display 1000 high, a HalfHeight of 5 and a scale of 1.5, the box of 2 by 2.4 becomes 300
        // by 360, centred sideways on the model and reaching up from its position.
        var size = TouchSize * Node.WorldScale.X * Display.Size.Y / 2 / Camera.Main.HalfHeight;
        return new Rect(Camera.Main.WorldToCanvas(Node.Position) - new Vector2(size.X / 2, 0), size).Contains(point);
    }

    public void Touch()
    {
        if (index != 0) Scene.SelectMonster(index);
        else if (anim.Current.Name != Skill) Perform(Skill, MonsterVoiceType.Skill);
    }

    /// <param name="touched">The slot of the one that comes to the front.</param>
    public void SelectMonster(int touched) => StartRoutine(ChangePlace(MonsterSelectManager.SlotAfterTurn(index, touched)));

    static Vector3 PlaceOf(int slot) => Scene.PosSlots[slot].Position;

    IEnumerator Enter()
    {
        yield return WalkTo(0);
        Scene.InitMoveComplete();
        Perform(Attack, MonsterVoiceType.Meet);
    }

    IEnumerator ChangePlace(int targetIndex)
    {
        var way = PlaceOf(targetIndex) - Node.Position;
        // The heading is measured from the Z axis: a way of (-3, 0, 0) gives -90 and one of (0, 0,
        // -3) gives 180.
        yield return TurnTo(MathF.Atan2(way.X, way.Z) * Geometry.ToDegrees);
        yield return WalkTo(targetIndex);
        // The old slot holds until the walk ends. The manager takes no touches before that, so no
        // turn is reckoned from a slot that is about to change.
        index = targetIndex;
        Play(Idle);
        yield return TurnTo(FacingPlayer);
        Scene.FinishMoveAndForward();
        if (index == 0) Perform(Attack, MonsterVoiceType.Meet);
    }

    Tween WalkTo(int slot)
    {
        Play(Move);
        return this.Sequence()
            .Append(Node.TweenPosition(PlaceOf(slot), initMoveTime).Eased(Ease.Linear))
            .Join(Node.TweenScale(slot == 0 ? scaleMax : scaleMin, initMoveTime));
    }

    Tween TurnTo(float heading)
    {
        float from = Node.LocalAngles.Y, turn = Geometry.TurnBetween(from, heading);
        // The time grows with the angle: 90 degrees take 0.1 seconds and 180 take 0.2.
        return Tween.Between(this, from, from + turn, MathF.Abs(turn) / TurnSpeed, angle => Node.LocalAngles = new(0, angle, 0));
    }

    void Perform(string clipName, MonsterVoiceType cry)
    {
        Play(clipName);
        Hush();
        currentVoice = MusicManager.PlayMonsterVoice(data.DescId, cry);
    }

    void Play(string clipName)
    {
        // Without the rewind, an Attack or Skill left at its end would count as finished in Frame.
        anim[clipName]!.Time = 0;
        anim.CrossFade(clipName, 0.1f);
        idleLoopTime = RandomUtil.Range(3f, 6f);
    }

    void Hush()
    {
        if (currentVoice.IsAlive()) currentVoice.FinishNoCallback();
    }
}
