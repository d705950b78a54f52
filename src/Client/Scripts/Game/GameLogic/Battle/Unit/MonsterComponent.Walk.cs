/*
 * Moves a unit step by step towards moveTarget and decides what its arrival means. MoveIn, MoveOut
 * and MoveToTargetSlot set the goal and the moving state; DoMoveAction then takes a step per call,
 * by DoMeleeMove or DoRangeMove, after a check of the bounds. Arrival goes through
 * SetMeleeTargetActionDone to CheckMoveState, where isMoveOut and isMoveIn choose between
 * reporting the exit, joining the fight and facing the target. Two melee units that meet work
 * together: the one on its last steps makes the other wait, and frees it on arrival.
 */
namespace Pembra;

// Walking in, up to a target and out again, within the field's bounds.
public partial class MonsterComponent
{
    const float ExitX = 6.5f;
    const float MeleeBoundX = 4.2f, RangedBoundX = 3.6f, NearBoundZ = -1, FarBoundZ = 13;

    public Vector3 InitedPositionTemp => positionTemp;
    public bool IsBoundaryMeleeWaitState => currentState == MonsterActionState.Melee_Wait_Action;

    static FTUEOrderMoveInBattle? OrderedEntry => manager.GetCurrentBattle() as FTUEOrderMoveInBattle;

    public void SetMonsterInitPosition(Vector3 pos)
    {
        // The unit's home place, from which MoveIn works out both its start and its goal, so it
        // has to be set before the walk in.
        positionTemp = pos;
        ResetMoveInPosition();
    }

    public void SetMoveTargetOffset(float x, float z) => MoveTargetOffset = new(x, 0, z);

    /// <summary>Off the screen, on its own side.</summary>
    public void ResetMoveInPosition() => Node.Position = positionTemp + Vector3.UnitX * SidePValue * (OrderedEntry != null ? 5 : 2.5f);

    public void SetInBattle() => isInBattle = true;

    public void SetMoveEndAction(Action? callback) => moveEndAction = callback;

    /// <summary>Its walk out times the HUD's fade.</summary>
    public void SetBattleDarkFlag() => isBattleDarkFlag = true;

    public virtual void MoveIn()
    {
        isMoveIn = true;
        isMoveOut = false;
        isInBattle = false;
        moveToTarget = false;
        // Cleared before the interruption, so that the end of a cast cannot start the common
        // attack again.
        interuptActionBySkill = false;
        InterruptCurrentAction(); // after a revive, an enemy may be in the middle of a cast
        moveSpeed = moveInSpeed;
        moveTarget = IsAutoSummon ? positionTemp : MoveInTarget();
        ResetMoveInPosition();
        // Places from the last fight no longer hold, neither those given at this unit nor its own
        // at a target.
        attackSlots.Clear();
        nearestSlot = null;
        SetMoveState();
    }

    public virtual void MoveOut()
    {
        isMoveIn = false;
        // Set before the action is forced to end: a skill that reaches its attack moment then
        // reads this to keep the battle locked.
        isMoveOut = true;
        isInBattle = false;
        interuptActionBySkill = false;
        moveSpeed = moveOutSpeed;
        // Just X changes, so the unit walks straight across at its own depth.
        moveTarget = Position with { X = ExitX };
        currentAction?.ForceActionDone();
        // Comes after the forced end, which may have put the unit back into its action state.
        SetMoveState();
        ModelComponent.ClearVFX();
    }

    public void MoveToTargetSlot(AttackSlot slot)
    {
        moveTarget = slot.GetMoveTarget();
        SetMoveState();
    }

    public void DoForceMove()
    {
        if (LiveTarget == null) return;

        moveTarget = nearestSlot!.GetMoveTarget();
        // StopMeleeBoundaryMove halts Move_Action alone, so an opponent cannot stop this walk.
        Enter(MonsterActionState.Force_Move_Action, MonsterAnimationState.Move);
    }

    /// <summary>Ends the walk where the unit stands.</summary>
    public void SetMeleeTargetActionDone()
    {
        // Standing by comes first because CheckMoveState may go on to a waiting or moving state,
        // which this would overwrite.
        SetStandBy();
        CheckMoveState();
    }

    public void StopMeleeBoundaryMove(MonsterComponent attacker)
    {
        // A unit waits just for the attacker it is walking to itself; with another target it would
        // stand there for nothing.
        if (currentState == MonsterActionState.Move_Action && isInBattle && Target == attacker)
            Enter(MonsterActionState.Melee_Wait_Action, MonsterAnimationState.Idle);
    }

    public void CheckMeleeBoundaryMove(MonsterComponent attacker)
    {
        if (IsBoundaryMeleeWaitState && Target == attacker) SetActionState();
    }

    public void FreeBoundaryMeleeTarget() => GetCurrentMeleeNearestTarget()?.CheckMeleeBoundaryMove(this);

    public void StopOtherMeleeMove() => GetCurrentMeleeNearestTarget()?.StopMeleeBoundaryMove(this);

    public void DoCheckRangeOutBoundary()
    {
        if (!isMeleeAttack) CheckRangeMoveOutBoundary();
    }

    // The opponent was knocked back, stunned or turned elsewhere on its last steps, and will never report its arrival.
    void StopWaitingInVain()
    {
        bool isComing = LiveTarget is { CanDoAction: true, currentState: MonsterActionState.Move_Action } other && other.Target == this;
        if (!isComing) SetActionState();
    }

    Vector3 MoveInTarget()
    {
        // Ranged units stay at their home place, except that a front one comes up to 0.75 from the
        // middle.
        if (!isMeleeAttack) return IsSimFront ? positionTemp with { X = 0.75f * SidePValue } : positionTemp;

        // Half the range from the middle: with a range of 2 the unit stops at 1, and an equal
        // opponent opposite is exactly in reach.
        var place = positionTemp with { X = casterRange / 2 * SidePValue } + MoveTargetOffset;
        if (IsSimFront) return place;

        float lane =
            Seq switch { 3 => BattlePositionHelper.GetUpZPosition(), 4 => BattlePositionHelper.GetDownZPostion() + 0.5f, _ => place.Z };
        // A quarter nearer than the front place, 0.75 instead of 1 at a range of 2. The offset's X
        // is not used here.
        return new((casterRange - 0.5f) / 2 * SidePValue, place.Y, lane);
    }

    /// <summary>
    /// The bonus counts in battle with a target: a MonsterSpeedPercent of 0.5 gives 1.2 times the
    /// speed. Walks in and out go without it.
    /// </summary>
    float GetCurrentSpeed() => moveSpeed * DeltaTime * (isInBattle && Target != null ? 1 + MonsterSpeedPercent * 0.4f : 1);

    void DoMoveAction()
    {
        // Distance over speed gives the time: 6 to go at a speed of 3 and a battle speed of 2
        // takes 1. The flag is cleared next, so this is handed over once.
        if (isBattleDarkFlag) manager.HUD?.WaveMoveOut(MathF.Abs(moveTarget.X - Position.X) / (moveOutSpeed * battleSpeed));
        isBattleDarkFlag = false;
        if (isMeleeAttack) DoMeleeMove();
        else DoRangeMove();
        hpBar?.UpdateBarPosition();
    }

    void DoMeleeMove()
    {
        if (CheckMeleeMoveOutBoundary()) return;

        var way = moveTarget - Position;
        float step = GetCurrentSpeed();
        // Within about three steps of the goal, 0.34 for a step of 0.1, the opponent is told to
        // stand so that the meeting point stops shifting.
        if (isInBattle && way.Length() < step * 3.4f) StopOtherMeleeMove();

        // The camera shortens the field's depth, so a walk into it is faster.
        float slant = MathF.Atan2(MathF.Abs(way.Z), MathF.Abs(way.X));
        // At 45 degrees the step grows by 0.71 * 0.45, to about 1.32 times; straight into the
        // depth it is 1.8 times.
        Walk(moveTarget, step * (1 + MathF.Sin(slant) * (slant >= 80 * Geometry.ToRadians ? 0.8f : 0.45f)));
    }

    void DoRangeMove()
    {
        if (CheckRangeMoveOutBoundary()) return;

        // A ranged unit has arrived once the distance along X is within range, even short of its
        // goal; depth does not count, and it walks along X alone.
        if (isInBattle && LiveTarget is { } target && MathF.Abs(target.Position.X - Position.X) <= casterRange) SetMeleeTargetActionDone();
        else Walk(Position with { X = moveTarget.X }, GetCurrentSpeed());
    }

    void Walk(Vector3 goal, float step)
    {
        var next = Geometry.MoveTowards(Position, goal, step);
        Node.Position = next;
        // Exact equality works because the last step lands on the goal itself.
        if (next == goal) SetMeleeTargetActionDone();
    }

    bool CheckRangeMoveOutBoundary() => KeepInside(Position with { X = Math.Clamp(Position.X, -RangedBoundX, RangedBoundX) });

    bool CheckMeleeMoveOutBoundary()
    {
        var at = Position;
        if (!KeepInside(new(Math.Clamp(at.X, -MeleeBoundX, MeleeBoundX), at.Y, Math.Clamp(at.Z, NearBoundZ, FarBoundZ)))) return false;

        // This unit has just been shifted, so an opponent whose place is at this unit must be
        // moved along with it.
        if (GetCurrentMeleeNearestTarget() is { nearestSlot: { } slot } && slot.target == this)
        {
            JumpTo(slot);
            AdjustNearMeleeAction(slot);
        }
        return true;
    }

    bool KeepInside(Vector3 inside)
    {
        // Outside battle the bounds do not apply, or walks from beyond the edge and out to ExitX
        // could not be made.
        if (!isInBattle || inside == Position) return false;

        Node.Position = inside;
        // A unit in the middle of an action is shifted but goes on with it.
        if (currentAction == null) SetMeleeTargetActionDone();
        return true;
    }

    void AdjustNearMeleeAction(AttackSlot placed)
    {
        // Goes through a copy, as ending a walk can lead to a new search that books places while
        // the loop runs.
        foreach (var slot in attackSlots.Values.ToList())
        {
            // The 0.3 is leeway: at a range of 2, attackers up to 2.3 away are taken along.
            if (slot != placed && Vector3.Distance(slot.caster.Position, Position) - 0.3f <= casterRange) JumpTo(slot);
        }
    }

    static void JumpTo(AttackSlot slot)
    {
        var unit = slot.caster;
        if (unit.Dead || !unit.isInBattle) return;

        unit.Node.Position = slot.GetMoveTarget();
        if (unit.currentAction == null && unit.CanDoAction) unit.SetMeleeTargetActionDone();
    }

    // A walk has ended.
    void CheckMoveState()
    {
        if (isMoveOut)
        {
            var arrived = moveEndAction;
            isMoveOut = false;
            // Emptied before the call, so that a callback which sets the next one does not have it
            // wiped.
            moveEndAction = null;
            arrived?.Invoke();
            return;
        }
        if (!isMoveIn)
        {
            // An ordinary approach in battle ends here: the unit turns to its target and frees a
            // melee opponent that stood waiting for it.
            ForwardTarget();
            if (isMeleeAttack) Target?.CheckMeleeBoundaryMove(this);
            return;
        }

        isMoveIn = false;
        if (OrderedEntry is { } tutorial && !tutorial.IsSameMoveOrder() && !moveToTarget)
        {
            // Marks that the tutorial has already held this unit once; MoveIn clears it.
            moveToTarget = true;
            SetWaitState();
            tutorial.DoMonsterMoveInTarget();
            return;
        }
        SetInBattle();
        SearchNearestTarget();
        // A summoned unit joins a fight under way, so its arrival is not announced as the start of
        // an attack.
        if (!IsAutoSummon) NotificationCenter.RaiseMonsterStartAttack();
    }
}
