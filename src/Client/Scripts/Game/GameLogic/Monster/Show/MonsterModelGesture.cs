/*
 * Plays out the player's touches on one displayed model as pokes, spins, walks, faints and changes
 * of size. SetUI and SetModel supply the controls and the model; until modelData is set, pokes and
 * drags are ignored. The handlers set the state and Frame carries it on: Rotate spins the model,
 * Walk moves or turns it, and FollowClipEnd picks the next clip. moveState, deathState and
 * isZooming together make IsBusy, which refuses pokes, drags and zooms until the running action
 * has ended.
 */
using static Pembra.MonsterAnimationState;

namespace Pembra;

/// <summary>Lets the player play with a model: spin it until it is dizzy, poke it until it leaves, or have it come closer.</summary>
public class MonsterModelGesture : Component, IPressHandler, IClickHandler, IDragHandler
{
    public enum ClickAnimation { Attack, SpecialAttack, Win, Push_Back, Move, Dead }
    /// <summary>
    /// A walk runs through WaitPushBack, ForwardOut, MoveOut, MoveIn and ForwardBack, then returns
    /// to None; the two Forward states are turns on the spot.
    /// </summary>
    public enum MoveState { None, WaitPushBack, ForwardOut, MoveOut, MoveIn, ForwardBack }
    public enum DeathState { None, Death, ForwardBack }
    public enum ZoomState { Forward, Back }

    const float LongPressDurationThreshold = 0.5f, NoramlScale = 155, MaxScale = 225, MaxPosY = -116;
    const float bufferSpeedBase = 0.05f, rotateSpeedBase = 5, rotateSpeedRange = 2000, acceleratedSpeed = 10, LongestCoast = 2;
    const float moveOut = 1140, moveOutTime = 1.5f, moveInTime = 3.5f, deadStayTime = 2, DeathSpeed = 0.7f, ZoomSeconds = 1;
    const float FacingCamera = 180;
    const int rotateStun = 3;   // full turns that it takes without getting dizzy
    const int clickMax = 10;    // pokes that it takes in good humour

    // Running sums of the odds of each ClickAnimation, in thousandths.
    static readonly int[] random1 = [250, 500, 750, 1000], random2 = [125, 250, 375, 500, 750, 1000];
    static readonly Vector3 ShadowAngles = new(20, 0, 0);
    static SoundEffectComponent? currentVoice;

    CanvasGroup baseInfoGroup = null!, btnGroup = null!, titleBarGroup = null!;
    SceneObject btnMask = null!, clickRect = null!;
    Button zoomInBtn = null!, zoomOutBtn = null!;
    SceneObject model = null!, shadow = null!, dizzyStars = null!;
    MonsterModel? modelData;
    Animation anim = null!;

    bool isRotating, isInDraging, endDrag;
    float rotateSpeed, rotateBuffTimes, rotateTimeFromBuffStart, totalRot;
    Vector3 start, target;
    float stepTime, deadTime, forwardAngle, forwardStep, targetForward;
    bool forceDead, isPointerDown, longPressTriggered, isZooming;
    int stunTimes, clickCount;
    double timePressStarted;
    ZoomState zoomState;

    public MonsterAnimationState currentstate { get; private set; } = Idle;
    public MoveState moveState { get; private set; }
    public DeathState deathState { get; private set; }
    public bool isNormalSize { get; private set; } = true;

    /// <summary>It walks, lies or changes its size, and minds no touch meanwhile.</summary>
    bool IsBusy => moveState != MoveState.None || deathState != DeathState.None || isZooming;

    Vector3 Home => new(0, isNormalSize ? 0 : MaxPosY, 0);

    float Yaw
    {
        get => model.LocalAngles.Y;
        set => model.LocalAngles = new(0, Geometry.Wrap(value), 0);
    }

    public static void ClearVoice()
    {
        if (currentVoice.IsAlive()) currentVoice.FinishNoCallback();
        currentVoice = null;
    }

    protected override void Enabled() => reset();

    protected override void Frame()
    {
        if (modelData == null) return;

        if (isRotating) Rotate();
        Walk();
        if (anim.Current.Time >= anim.Current.Length) FollowClipEnd();
        // The shadow hangs on the model and would turn with it, so its world angles are set anew
        // after the frame's turns.
        shadow.Angles = ShadowAngles;
    }

    protected override void LateFrame()
    {
        if (!isPointerDown || longPressTriggered || Clock.Time - timePressStarted <= LongPressDurationThreshold) return;

        // Set even if the zoom is then refused, so that one press tries once and the click on its
        // release is ignored.
        longPressTriggered = true;
        if (isNormalSize) doZoomOut();
        else doZoomIn();
    }

    protected override void Destroyed() => ClearVoice();

    public void SetModel(SceneObject instance, MonsterModel monster)
    {
        model = instance;
        modelData = monster;
        anim = instance.Get<Animation>()!;
        model.Scale = NoramlScale;
        // The one-shot clips hold their last frame, so a fainted model stays down while
        // FollowClipEnd counts the seconds.
        foreach (var clip in anim.Clips) clip.Wrap = clip.Name is "Idle" or "Move" ? WrapMode.Loop : WrapMode.ClampForever;
        shadow = Template.Load("Monsters/MonsterDetailShadow").Instantiate(model);
        shadow.Scale = 2;
        dizzyStars = Template.Load("Monsters/MonsterDetailStars").Instantiate(model.Child("bone_head") ?? model);
        // Play switches dizzyStars on or off, so the reset must wait until they exist; it also
        // turns the model, so the shadow is straightened afterwards.
        reset();
        shadow.Angles = ShadowAngles;
    }

    public void SetUI(
        CanvasGroup titleBar, CanvasGroup baseInfo, CanvasGroup buttons, SceneObject mask, SceneObject area, Button zoomIn, Button zoomOut)
    {
        titleBarGroup = titleBar;
        baseInfoGroup = baseInfo;
        btnGroup = buttons;
        btnMask = mask;
        clickRect = area;
        zoomInBtn = zoomIn;
        zoomOutBtn = zoomOut;
        zoomInBtn.Click += doZoomIn;
        zoomOutBtn.Click += doZoomOut;
        zoomOutBtn.Node.SetActive(true);
    }

    /// <summary>It faints at the thought of being sold, and stays down until <see cref="ForceIdle"/>.</summary>
    public void ForceDead()
    {
        if (modelData == null || moveState != MoveState.None || deathState != DeathState.None) return;

        forceDead = true;
        Faint();
    }

    public void ForceIdle()
    {
        if (modelData == null || moveState != MoveState.None) return;

        forceDead = false;
        GetUp();
    }

    public bool canClick() => modelData != null && !isInDraging && !IsBusy;

    public void PointerDown(PointerEvent pointer)
    {
        timePressStarted = Clock.Time;
        isPointerDown = true;
        longPressTriggered = false;
    }

    public void PointerUp(PointerEvent pointer) => isPointerDown = false;

    public void PointerClick(PointerEvent pointer)
    {
        if (longPressTriggered || !canClick()) return;

        switch (currentClick())
        {
            case ClickAnimation.Attack: Perform(Attack, null); break;
            case ClickAnimation.SpecialAttack: Perform(SpecialAttack, MonsterVoiceType.Skill); break;
            case ClickAnimation.Win: Perform(Win, MonsterVoiceType.Awaken); break;
            case ClickAnimation.Push_Back: Perform(Push_Back, null); break;
            case ClickAnimation.Dead: Faint(); break;
            // While the model still spins this draw does nothing, because Rotate and the walk
            // would both write Yaw; the poke has been counted all the same.
            case ClickAnimation.Move when !isRotating:
                moveState = MoveState.WaitPushBack;
                Play(Push_Back);
                break;
        }
    }

    public void DragBegin(PointerEvent pointer)
    {
        if (modelData == null || IsBusy) return;

        resetRotate();
        isInDraging = isRotating = true;
        Drag(pointer);
    }

    /// <summary>Within one drag the spin only gets faster.</summary>
    public void Drag(PointerEvent pointer)
    {
        // With no time elapsed the division would give an infinite speed, which the clamp would
        // turn into the full 2000.
        if (!isInDraging || Clock.Thirtieths <= 0) return;

        float speed = Math.Clamp(rotateSpeedBase * pointer.Delta.X / Clock.Thirtieths, -rotateSpeedRange, rotateSpeedRange);
        if (Math.Abs(speed) > Math.Abs(rotateSpeed)) rotateSpeed = speed;
    }

    public void DragEnd(PointerEvent pointer)
    {
        if (!isInDraging) return;

        endDrag = true;
        isInDraging = false;
        // The coast lasts 0.05 seconds for each degree per second: a speed of 20 gives 1 second,
        // and from 40 up it is capped at 2.
        rotateBuffTimes = Math.Min(Math.Abs(rotateSpeed) * bufferSpeedBase, LongestCoast);
    }

    /// <summary>
    /// Returns the first index whose running sum exceeds the roll, and currentClick casts it to
    /// ClickAnimation, so the tables follow that enum's order. In random1 a roll of 250 fails
    /// against 250 and gives 1, SpecialAttack.
    /// </summary>
    static int GetRandomIdx(int[] table)
    {
        int roll = RandomUtil.Range(0, 1000);
        return Array.FindIndex(table, sum => roll < sum);
    }

    /// <summary>
    /// Pokes 1 to 10 draw from random1, with 250 in 1000 for each of the first four animations.
    /// From the 11th on, random2 gives those four 125 each, and Move and Dead 250 each. reset
    /// starts the count again.
    /// </summary>
    ClickAnimation currentClick()
    {
        clickCount++;
        return (ClickAnimation)GetRandomIdx(clickCount <= clickMax ? random1 : random2);
    }

    void Perform(MonsterAnimationState state, MonsterVoiceType? voice)
    {
        if (currentstate == state) return;

        Play(state);
        if (voice is { } type) playVoice(type);
    }

    void Play(MonsterAnimationState state, bool cross = false)
    {
        currentstate = state;
        var clip = anim[MonsterAnimationController.GetStateName(state)] ?? anim["Idle"]!;
        if (state == Dead) clip.Speed = DeathSpeed;
        if (cross) anim.CrossFade(clip.Name);
        else anim.Play(clip.Name);
        clip.Time = 0;
        if (state != Stun) stunTimes = 0;
        dizzyStars.SetActive(state == Stun);
    }

    void playVoice(MonsterVoiceType type)
    {
        if (currentVoice.IsAlive()) return;

        MonsterDetailsView.ClearVoice();
        currentVoice = MusicManager.PlayMonsterVoice(modelData!.DescId, type);
    }

    void FollowClipEnd()
    {
        switch (currentstate)
        {
            case Push_Back when moveState == MoveState.WaitPushBack: WalkOff(); break;
            case Attack or SpecialAttack or Win or Push_Back: Play(Idle); break;
            // The count is raised first: the first end gives 1 and replays Stun, the second gives
            // 2 and returns to Idle.
            case Stun: Play(++stunTimes < 2 ? Stun : Idle); break;
            case Dead:
                // Counts from the end of the fall, since this case is reached only once the clip
                // has run out; forceDead holds the model down past the 2 seconds.
                deadTime += Clock.FrameTime;
                if (deadTime >= deadStayTime && !forceDead) GetUp();
                break;
        }
    }

    void Faint()
    {
        resetRotate();  // a spin that ended in dizziness would replace the clip, and nothing would wake the model
        deathState = DeathState.Death;
        Play(Dead);
    }

    /// <summary>
    /// deathState stays set until Walk has turned the model to the camera, so touches are still
    /// refused while it gets up.
    /// </summary>
    void GetUp()
    {
        deadTime = 0;
        deathState = DeathState.ForwardBack;
        Play(Idle, cross: true);
        startForward(FacingCamera);
    }

    /// <summary>
    /// Also runs from Enabled before there is a model, when just the fields are cleared. The size
    /// isn't reset, and Home places the model to suit it.
    /// </summary>
    void reset()
    {
        resetRotate();
        moveState = MoveState.None;
        deathState = DeathState.None;
        forceDead = false;
        deadTime = 0;
        stepTime = 0;
        clickCount = 0;
        isPointerDown = false;
        if (modelData == null) return;

        model.LocalPosition = Home;
        Yaw = FacingCamera;
        Play(Idle);
    }

    void resetRotate()
    {
        isRotating = isInDraging = endDrag = false;
        rotateSpeed = rotateBuffTimes = rotateTimeFromBuffStart = totalRot = 0;
    }

    void Rotate()
    {
        if (endDrag)
        {
            rotateTimeFromBuffStart += Clock.FrameTime;
            rotateSpeed = Math.Sign(rotateSpeed) * Math.Max(0, Math.Abs(rotateSpeed) - acceleratedSpeed * Clock.Thirtieths);
        }
        if (!endDrag || rotateTimeFromBuffStart < rotateBuffTimes)
        {
            totalRot += Math.Abs(Clock.FrameTime * rotateSpeed);
            Yaw -= Clock.FrameTime * rotateSpeed;
            return;
        }

        // totalRot adds up absolute angles, so turning back and forth counts too; exactly 1080
        // degrees is not yet enough.
        if (totalRot > rotateStun * 360)
        {
            Yaw = FacingCamera;
            Play(Stun);
        }
        resetRotate();
    }

    void Walk()
    {
        if (moveState == MoveState.MoveOut) doMoveOut();
        else if (moveState == MoveState.MoveIn) doMoveIn();
        else if (moveState is MoveState.ForwardOut or MoveState.ForwardBack || deathState == DeathState.ForwardBack || isZooming)
            doForwardTarget();
    }

    void WalkOff()
    {
        Play(MonsterAnimationState.Move);
        start = Home;
        target = Home with { X = RandomUtil.Range(0, 2) == 0 ? moveOut : -moveOut };
        moveState = MoveState.ForwardOut;
        stepTime = 0;
        startForward(Math.Sign(target.X) * 90);
    }

    void doMoveOut()
    {
        if (!StepAlong(moveOutTime)) return;

        start = target;
        target = Home;
        stepTime = 0;
        moveState = MoveState.MoveIn;
        // The heading is exactly 90 or -90 after the turn, so flipping its sign faces the model
        // home.
        Yaw = -Yaw;
    }

    void doMoveIn()
    {
        if (!StepAlong(moveInTime)) return;

        moveState = MoveState.ForwardBack;
        startForward(FacingCamera);
    }

    /// <summary>True on arrival.</summary>
    bool StepAlong(float seconds)
    {
        // stepTime must be zero when a leg begins. After 0.75 of 1.5 seconds the model is halfway,
        // at X 570 or -570; Min keeps a long last frame from overshooting.
        stepTime += Clock.FrameTime;
        model.LocalPosition = Vector3.Lerp(start, target, Math.Min(1, stepTime / seconds));
        return stepTime >= seconds;
    }

    void startForward(float yaw)
    {
        targetForward = yaw;
        forwardAngle = Math.Abs(Geometry.TurnBetween(Yaw, yaw));
        forwardStep = 0;
    }

    /// <summary>
    /// forwardStep grows while the remaining angle shrinks, so the turn isn't linear. For 90
    /// degrees with Thirtieths at 1, the first step turns 40/90 of 90, which is 40, the second
    /// 80/90 of the remaining 50, about 44, and the third, 120, snaps to the target. An angle of 0
    /// ends at once, before the division.
    /// </summary>
    void doForwardTarget()
    {
        forwardStep += (forwardAngle >= 90 ? 40 : 20) * Clock.Thirtieths;
        if (forwardStep < forwardAngle)
        {
            Yaw += Geometry.TurnBetween(Yaw, targetForward) * forwardStep / forwardAngle;
            return;
        }

        Yaw = targetForward;
        // An enlarged model has isNormalSize false and zoomState Forward all the time, so the zoom
        // branch must stay last: tested earlier, it would mark the model as normal-sized after any
        // turn that ends a walk or a faint.
        if (moveState == MoveState.ForwardBack)
        {
            moveState = MoveState.None;
            Play(Idle);
        }
        else if (moveState == MoveState.ForwardOut) moveState = MoveState.MoveOut;
        else if (deathState == DeathState.ForwardBack) deathState = DeathState.None;
        else if (!isNormalSize && zoomState == ZoomState.Forward)
        {
            isZooming = false;
            isNormalSize = true;
        }
    }

    /// <summary>The model walks up to the player, and the view's controls make way.</summary>
    void doZoomOut()
    {
        if (!canClick()) return;

        zoomOutBtn.Node.SetActive(false);
        btnMask.SetActive(true);
        Zoom(ZoomState.Forward, MaxScale, MaxPosY, controlsAlpha: 0).OnComplete(() =>
        {
            isZooming = false;
            isNormalSize = false;
            clickRect.AnchoredPosition = new(0, 25);
            clickRect.Size = new(600, 800);
            Play(Win, cross: true);
            zoomInBtn.Node.SetActive(true);
            modelData!.PlayMeetVoice();
        });
    }

    /// <summary>
    /// Returns the model to its normal size, from scale 225 to 155, while it walks away with its
    /// back to the camera.
    /// </summary>
    void doZoomIn()
    {
        if (!canClick()) return;

        zoomInBtn.Node.SetActive(false);
        Zoom(ZoomState.Back, NoramlScale, 0, controlsAlpha: 1).OnComplete(() =>
        {
            btnMask.SetActive(false);
            clickRect.AnchoredPosition = new(0, 162);
            clickRect.Size = new(600, 550);
            Play(Idle);
            zoomOutBtn.Node.SetActive(true);
            zoomState = ZoomState.Forward;
            // isZooming is still true here, so Walk goes on to this last turn; at its end
            // doForwardTarget clears isZooming and sets isNormalSize. That is why zoomState has to
            // be Forward by now.
            startForward(FacingCamera);
        });
    }

    /// <summary>
    /// Stops any spin first, as Rotate and the turn would both write Yaw. The turn runs in Walk
    /// beside the sequence, not inside it.
    /// </summary>
    Sequence Zoom(ZoomState way, float scale, float y, float controlsAlpha)
    {
        resetRotate();
        isZooming = true;
        zoomState = way;
        Play(MonsterAnimationState.Move);
        startForward(way == ZoomState.Forward ? FacingCamera : 0);
        return this.Sequence()
            .Join(model.TweenScale(scale, ZoomSeconds))
            .Join(model.TweenLocalY(y, ZoomSeconds))
            .Join(baseInfoGroup.TweenAlpha(controlsAlpha, ZoomSeconds))
            .Join(btnGroup.TweenAlpha(controlsAlpha, ZoomSeconds))
            .Join(titleBarGroup.TweenAlpha(controlsAlpha, ZoomSeconds));
    }
}
