/*
 * Runs one camera motion at a time: mtype names it, Begin switches to it and restarts stepTime,
 * and Frame advances it until it ends or another takes its place. Created stores the rest position
 * and size, which it must do before any motion starts. Looks blend from the current pose to a
 * target pose, while shakes swing between the rest position and a random point around it.
 */
namespace Pembra;

/// <summary>Slides with the waves, closes in on a caster and on the winners, and shakes at heavy hits, all at the battle's speed.</summary>
public class BattleCameraController : Component
{
    enum UpdateType { NONE, LOOK_MONSTER, LOOK_CENTER, SHAKE_DAMAGE, MOVE_OUT, MOVE_IN }

    const float max_cam_size = 6.5f, min_cam_size = 4.5f, WinSize = 5.4f;
    const float MaxLookX = 1.25f, max_z = 1.5f, center_z = 6;
    const float anim_duration = 0.5f, MoveInTime = 0.8f, LookBackTime = 0.3f;
    const float MoveInDelta = 1, MoveOutSpeed = 1.2f;
    static readonly Vector3 zdirect = new(0, 0.9396926f, 0.34202015f); // the screen's up: the camera is pitched by 20°

    Camera battleCam = null!;
    Vector3 positionTemp, moveInStartPos, initPos, targetPos;
    float camSizeTemp, initSize, targetSize;
    UpdateType mtype;
    float duration, stepTime;
    Action? m_callback;
    int shakeTimes;
    bool shakeForward;
    float shakeStepTime, damage;

    // The size as at the design height. A tall screen shows more sky and ground instead of less of the field's width.
    public float Size
    {
        get => battleCam.HalfHeight / Tallness;
        set => battleCam.HalfHeight = value * Tallness;
    }

    static float Tallness => BattleManager.isLoad ? Globals.LScale : 1;

    protected override void Created()
    {
        battleCam = Node.Get<Camera>()!;
        positionTemp = Node.Position;
        // Read raw, without Tallness, because ResetCamera writes it back through Size, which
        // applies that factor.
        camSizeTemp = battleCam.HalfHeight;
        moveInStartPos = positionTemp - Vector3.UnitX * MoveInDelta;
    }

    protected override void Frame()
    {
        if (mtype == UpdateType.NONE) return;

        float step = BattleManager.Exists ? BattleManager.Instance.DeltaTime : Clock.FrameTime;
        stepTime += step;
        switch (mtype)
        {
            case UpdateType.LOOK_MONSTER or UpdateType.LOOK_CENTER: Look(stepTime / duration); break;
            case UpdateType.SHAKE_DAMAGE: Shake(step); break;
            case UpdateType.MOVE_OUT: Node.Position += Vector3.UnitX * step * MoveOutSpeed; break;
            // Tested ahead of the plain case, so the move ends exactly on the rest position
            // instead of overshooting it.
            case UpdateType.MOVE_IN when stepTime >= MoveInTime: moveInEnd(); break;
            case UpdateType.MOVE_IN: Node.Position = Geometry.Slerp(moveInStartPos, positionTemp, stepTime / MoveInTime); break;
        }
    }

    public void InitPosition() => Node.Position = moveInStartPos;

    public void MoveIn()
    {
        InitPosition();
        Begin(UpdateType.MOVE_IN);
    }

    /// <summary>Drifts to the right until it is told something else.</summary>
    public void MoveOut()
    {
        resetShake();
        Begin(UpdateType.MOVE_OUT);
    }

    public void ResetCamera()
    {
        moveInEnd();
        Size = camSizeTemp;
    }

    public void LookAtMonster(Vector3 monsterPos, Action? callback)
    {
        resetShake();
        // How far the unit stands from the field's centre line, measured along the screen's up: Z
        // 7 gives about 0.94, while Z 8 would give 1.88 and is held at 1.5.
        float depth = Math.Clamp((monsterPos.Z - center_z) * zdirect.Y, -max_z, max_z);
        var target = (positionTemp + zdirect * depth) with { X = Math.Clamp(monsterPos.X, -MaxLookX, MaxLookX) };
        // The time shrinks with the zoom still to do: from size 6.5 it takes 0.5 seconds, from 5.5
        // only 0.25.
        BeginLook(UpdateType.LOOK_MONSTER, target, min_cam_size, (Size - min_cam_size) / 2 * anim_duration);
        // Set after BeginLook, which clears it, and before Look(1), which may already call it.
        m_callback = callback;
        // When the camera is already this close the duration is zero or negative, and a negative
        // one would never bring the progress to 1 in Frame.
        if (duration <= 0) Look(1);
    }

    public void LookAtCenter() => BeginLook(UpdateType.LOOK_CENTER, positionTemp, max_cam_size, LookBackTime);

    public void LookAtWinMonster() => BeginLook(UpdateType.LOOK_CENTER, positionTemp, WinSize, anim_duration);

    /// <summary>Shows the winners so many canvas units higher.</summary>
    public void LiftWinners(float height) =>
        BeginLook(UpdateType.LOOK_CENTER, positionTemp - zdirect * height * 2 * WinSize / Globals.Height, WinSize, anim_duration);

    public void ShakeDamage(float damage, bool isSkill)
    {
        bool heavy = damage != 0 && damage >= (isSkill ? GameConst.CamShakeSkillDamageMin : GameConst.CamShakeCRITMin);
        // Leaving the field is not interrupted, and a hit whose first swing would not exceed the
        // minimum is ignored.
        if (!heavy || mtype == UpdateType.MOVE_OUT || Amplitude(damage, 0) <= GameConst.CamShameMin) return;

        if (mtype == UpdateType.LOOK_CENTER) Look(1); // or the picture would stay half zoomed
        this.damage = damage;
        // Must come before the target is worked out, since the amplitude depends on shakeTimes
        // being back at 0.
        resetShake();
        calculateShakeTarget();
        Begin(UpdateType.SHAKE_DAMAGE);
    }

    /// <summary>
    /// The cap applies after the decay, so a huge hit can stay at full strength for several swings:
    /// with a raw 0.8, a decrease of 0.5 and a cap of 0.3, the swings are 0.3, 0.3 and 0.2.
    /// </summary>
    static float Amplitude(float damage, int swing) =>
        MathF.Min(GameConst.CamShakePerDMG * damage * (float)Math.Pow(GameConst.CamShakeDecreasePerShake, swing), GameConst.CamShameMax);

    void Begin(UpdateType motion)
    {
        mtype = motion;
        stepTime = 0;
    }

    void BeginLook(UpdateType look, Vector3 position, float size, float seconds)
    {
        // Starting from the present pose lets a look take over from another without a jump.
        initPos = Node.Position;
        initSize = Size;
        targetPos = position;
        targetSize = size;
        duration = seconds;
        m_callback = null;
        Begin(look);
    }

    void Look(float progress)
    {
        float share = Math.Min(progress, 1);
        // Eases in and out: a quarter of the time covers about 0.16 of the way, half of it 0.5.
        // Looks back to the centre stay linear.
        if (mtype == UpdateType.LOOK_MONSTER) share = share * share * (3 - 2 * share);
        Node.Position = Geometry.Slerp(initPos, targetPos, share);
        Size = float.Lerp(initSize, targetSize, share);
        if (progress < 1) return;

        // Cleared before the callback, so that a motion which the callback starts is not wiped
        // out.
        mtype = UpdateType.NONE;
        m_callback?.Invoke();
    }

    void moveInEnd()
    {
        Node.Position = positionTemp;
        Begin(UpdateType.NONE);
    }

    void resetShake()
    {
        shakeTimes = 0;
        shakeForward = true;
        shakeStepTime = 0;
        Node.Position = positionTemp;
    }

    // False when the swings have died away.
    bool calculateShakeTarget()
    {
        float amplitude = Amplitude(damage, shakeTimes);
        var (sin, cos) = MathF.SinCos(RandomUtil.Range(0, MathF.Tau));
        // Both axes are of length one and at right angles, so the point lies exactly one amplitude
        // away, in any direction on the screen.
        targetPos = positionTemp + (Vector3.UnitX * sin + zdirect * cos) * amplitude;
        return amplitude > GameConst.CamShameMin;
    }

    void Shake(float step)
    {
        shakeStepTime += step;
        // The factor 2 gives half of the shake's time to the way out and half to the way back.
        float shakePercent = Math.Clamp(2 * shakeStepTime / GameConst.CamShakeTimePerShake, 0, 1);
        Node.Position = Geometry.Slerp(positionTemp, targetPos, shakeForward ? shakePercent : 1 - shakePercent);
        if (shakePercent < 1) return;

        shakeStepTime = 0;
        shakeForward = !shakeForward;
        // Only a swing that has come back counts as done; after the way out the same target serves
        // for the return.
        if (!shakeForward) return;

        shakeTimes++;
        // The camera is at the rest position at this moment, so the shake can stop here without a
        // jump.
        if (!calculateShakeTarget()) mtype = UpdateType.NONE;
    }
}
