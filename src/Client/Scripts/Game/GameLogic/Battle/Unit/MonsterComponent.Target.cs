namespace Pembra;

// Finding a target, keeping within reach of it and turning towards it.
public partial class MonsterComponent
{
    const float SmallestTurn = 5;

    /// <summary>Takes a place at the nearest enemy and sets off for it. True when the enemy is within reach already.</summary>
    public bool SearchNearestTarget()
    {
        if (commonAction?.SearchNearestTarget() is not { } target) return false;

        nearestSlot = target.GetAttackSlot(this);
        ForwardTarget();
        return CheckTargetDistanceThenMove(nearestSlot);
    }

    public bool CheckTargetDistanceThenMove(AttackSlot slot)
    {
        var way = slot.target.Position - Position;
        float distance = isMeleeAttack ? way.Length() : MathF.Abs(way.X);
        bool inReach = (int)(distance * 10000) / 10000f <= casterRange; // a unit on its slot is in reach, whatever the rounding
        if (inReach) TurnAlong(way);
        else MoveToTargetSlot(slot);
        return inReach;
    }

    public void CaucalteMoveTarget()
    {
        if (LiveTarget == null) SearchNearestTarget();
        if (LiveTarget != null) moveTarget = nearestSlot!.GetMoveTarget();
    }

    /// <summary>A melee unit keeps its target.</summary>
    public MonsterComponent? GetMomerTarget() => LiveTarget ?? GetRangeTarget();

    public MonsterComponent? GetRangeTarget() => SearchNearestTarget() ? LiveTarget : null;

    public MonsterComponent? GetCurrentMeleeNearestTarget() => Target is { isMeleeAttack: true } target ? target : null;

    public void ForwardTarget()
    {
        if (Target is { } target) ForwardTarget(target);
    }

    public void ForwardTarget(MonsterComponent target) => TurnAlong(target.Position - Position);

    public void DoForwardTarget(MonsterComponent target) => Node.Forward = (target.Position - Position).Direction();

    /// <summary>Faces left or right, whichever way it is going.</summary>
    public void ChangeForward()
    {
        var goal = isInBattle && Target is { } target ? target.Position : moveTarget;
        float across = goal.X - Position.X;
        Node.Forward = new(across == 0 ? -SidePValue : MathF.Sign(across), 0, 0);
    }

    public void DoSearch()
    {
        SetInBattle();
        if (SearchNearestTarget()) SetActionState();
        else SetMoveState();
    }

    void TurnAlong(Vector3 way)
    {
        Vector3 direction = way.Direction(), forward = Forward;
        if (direction == Vector3.Zero || Vector3.DistanceSquared(direction, forward) < Tiny * Tiny) return;

        float angle = Geometry.AngleBetween(forward, direction);
        needStepForward = angle >= SmallestTurn;
        if (needStepForward)
        {
            forwardAngle = angle;
            targetForward = direction;
            forwardStep = 0;
        }
        else Node.Forward = direction;
    }

    // True while a turn takes up the frame.
    bool KeepUpWithTarget()
    {
        if (LiveTarget != null) CheckTargetDistanceThenMove(nearestSlot!);
        else if (nearestSlot != null) SearchNearestTarget();
        if (!needStepForward || !CanAction) return false;

        forwardStep += battleSpeed * Clock.Thirtieths * (forwardAngle >= 90 ? 20 : 10);
        needStepForward = forwardStep < forwardAngle;
        Node.Forward = Geometry.Slerp(Forward, targetForward, forwardStep / forwardAngle);
        return needStepForward;
    }
}
