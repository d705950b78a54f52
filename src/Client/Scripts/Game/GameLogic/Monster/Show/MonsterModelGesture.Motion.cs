/*
 * Moves the model step by step: spinning under a drag, walking off and back, and zooming. A drag
 * sets rotateSpeed, which Rotate spends and lets run out after release. WalkOff starts the chain
 * ForwardOut, MoveOut, MoveIn, ForwardBack, None, and each call of Walk advances it. Turns share
 * one set of fields: startForward sets the goal, and doForwardTarget turns towards it and then
 * moves on whichever state was waiting. Zooming tweens size and height while Walk does the
 * turning.
 */
using static Pembra.MonsterAnimationState;

namespace Pembra;

// Spinning, walking off and back, and coming closer.
public partial class MonsterModelGesture
{
    Vector3 Home => new(0, isNormalSize ? 0 : MaxPosY, 0);

    float Yaw
    {
        get => model.LocalAngles.Y;
        set => model.LocalAngles = new(0, Geometry.Wrap(value), 0);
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
        if (!isInDraging || Clock.Thirtieths <= 0) return;

        // Dividing by the time passed keeps the speed independent of frame length; the check above
        // rules out a zero divisor.
        float speed = Math.Clamp(rotateSpeedBase * pointer.Delta.X / Clock.Thirtieths, -rotateSpeedRange, rotateSpeedRange);
        if (Math.Abs(speed) > Math.Abs(rotateSpeed)) rotateSpeed = speed;
    }

    public void DragEnd(PointerEvent pointer)
    {
        if (!isInDraging) return;

        (endDrag, isInDraging) = (true, false);
        // A faster spin coasts for longer, up to LongestCoast.
        rotateBuffTimes = Math.Min(Math.Abs(rotateSpeed) * bufferSpeedBase, LongestCoast);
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

        // totalRot adds up turns both ways, in degrees. With a rotateStun of 2, more than 720
        // degrees would stun the monster. It must be read before resetRotate clears it.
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
        (moveState, stepTime) = (MoveState.ForwardOut, 0);
        startForward(Math.Sign(target.X) * 90);
    }

    void doMoveOut()
    {
        if (!StepAlong(moveOutTime)) return;

        (start, target, stepTime, moveState) = (target, Home, 0, MoveState.MoveIn);
        // Turns about on the spot for the way home: 90 degrees becomes -90.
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
        stepTime += Clock.FrameTime;
        model.LocalPosition = Vector3.Lerp(start, target, Math.Min(1, stepTime / seconds));
        return stepTime >= seconds;
    }

    /// <summary>
    /// Records the full angle once, as doForwardTarget measures its progress against it.
    /// </summary>
    void startForward(float yaw) => (targetForward, forwardAngle, forwardStep) = (yaw, Math.Abs(Geometry.TurnBetween(Yaw, yaw)), 0);

    void doForwardTarget()
    {
        // Wide turns go twice as fast. At one thirtieth per call, a turn of 90 steps through 40
        // and 80 and arrives at 120. Each call covers that share of what is left, so yaw goes from
        // 0 to 40, to about 84, then to 90. An angle of 0 arrives at once and never reaches the
        // division.
        forwardStep += (forwardAngle >= 90 ? 40 : 20) * Clock.Thirtieths;
        if (forwardStep < forwardAngle)
        {
            Yaw += Geometry.TurnBetween(Yaw, targetForward) * forwardStep / forwardAngle;
            return;
        }

        Yaw = targetForward;
        if (moveState == MoveState.ForwardBack)
        {
            moveState = MoveState.None;
            Play(Idle);
        }
        else if (moveState == MoveState.ForwardOut) moveState = MoveState.MoveOut;
        else if (deathState == DeathState.ForwardBack) deathState = DeathState.None;
        else if (!isNormalSize && zoomState == ZoomState.Forward) (isZooming, isNormalSize) = (false, true);
    }

    /// <summary>The model walks up to the player, and the view's controls make way.</summary>
    void doZoomOut()
    {
        if (!canClick()) return;

        zoomOutBtn.Node.SetActive(false);
        // Stays on for as long as the model is close, until doZoomIn has finished.
        btnMask.SetActive(true);
        Zoom(ZoomState.Forward, MaxScale, MaxPosY, controlsAlpha: 0).OnComplete(() =>
        {
            (isZooming, isNormalSize) = (false, false);
            (clickRect.AnchoredPosition, clickRect.Size) = (new(0, 25), new(600, 800));
            Play(Win, cross: true);
            zoomInBtn.Node.SetActive(true);
            modelData!.PlayMeetVoice();
        });
    }

    void doZoomIn()
    {
        if (!canClick()) return;

        zoomInBtn.Node.SetActive(false);
        Zoom(ZoomState.Back, NoramlScale, 0, controlsAlpha: 1).OnComplete(() =>
        {
            btnMask.SetActive(false);
            (clickRect.AnchoredPosition, clickRect.Size) = (new(0, 162), new(600, 550));
            Play(Idle);
            zoomOutBtn.Node.SetActive(true);
            // The zoom isn't over yet: isZooming is still true and isNormalSize false. Together
            // with this state, that lets doForwardTarget end it once the model faces the camera.
            zoomState = ZoomState.Forward;
            startForward(FacingCamera);
        });
    }

    Sequence Zoom(ZoomState way, float scale, float y, float controlsAlpha)
    {
        resetRotate();
        (isZooming, zoomState) = (true, way);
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
