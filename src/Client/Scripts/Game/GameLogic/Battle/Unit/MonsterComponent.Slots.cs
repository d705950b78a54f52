/*
 * Hands out and looks up places for attackers. GetAttackSlot returns the place an attacker holds
 * already, or drops those of the dead and books the first free one, trying the attacker's own side
 * first. Between two melee units it also books the mirrored place at the attacker, so that both
 * count on the same meeting point. The entries live in attackSlots, which MoveIn empties.
 */
namespace Pembra;

// The five places around a unit that its melee attackers take, so that they don't all run to one point.
public partial class MonsterComponent
{
    /// <summary>
    /// Degrees off the X axis: index 1 at a range of 2 lies at about (1.53, 0, -1.29).
    /// </summary>
    static readonly float[] slotDegrees = [0, -40, 40, -80, 80];
    static readonly int[] oppositeSlot = [0, 2, 1, 4, 3];
    /// <summary>
    /// Both try 0 first. Indices 2 and 4 lie towards greater Z, so an attacker from there takes
    /// them before it has to cross over.
    /// </summary>
    static readonly int[] slotsFromBehind = [0, 2, 4, 1, 3], slotsFromBefore = [0, 1, 3, 2, 4];

    public static Vector3 GetSlotPostion(MonsterComponent caster, int index)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(slotDegrees[index]));
        return new Vector3(cos, 0, sin) * caster.casterRange;
    }

    public static void ChangeSlotData(AttackSlot frontSlot, AttackSlot changeSlot)
    {
        (frontSlot.slotIndex, changeSlot.slotIndex) = (changeSlot.slotIndex, frontSlot.slotIndex);
        (frontSlot.offset, changeSlot.offset) = (changeSlot.offset, frontSlot.offset);
    }

    /// <summary>Gives an attacker its place at this unit.</summary>
    public AttackSlot GetAttackSlot(MonsterComponent caster)
    {
        // A ranged attacker's slot is not stored here, so it uses up none of the five.
        if (!caster.isMeleeAttack) return AttackSlot.Create(caster, this, new(caster.casterRange, 0, 0), melee: false);
        if (GetMonsterSlot(caster) is { } held) return held;

        foreach (var (taken, slot) in attackSlots)
        {
            if (slot.caster.Dead) attackSlots.Remove(taken);
        }
        int[] order = caster.Position.Z >= Position.Z ? slotsFromBehind : slotsFromBefore;
        // Gives 0 when all five are taken; AddAttackSlot then keeps the earlier holder, and the
        // newcomer shares that place unrecorded.
        int index = order.FirstOrDefault(free => !attackSlots.ContainsKey(free));
        var place = AttackSlot.Create(caster, this, GetSlotPostion(caster, index), melee: true, index);
        AddAttackSlot(place);
        if (isMeleeAttack) caster.AddAttackSlot(AttackSlot.Create(this, caster, place.offset, melee: true, oppositeSlot[index]));
        return place;
    }

    public void AddAttackSlot(AttackSlot slot) => attackSlots.TryAdd(slot.slotIndex, slot);

    public AttackSlot? GetMonsterSlot(MonsterComponent caster)
    {
        foreach (var slot in attackSlots.Values)
        {
            if (slot.caster == caster) return slot;
        }
        return null;
    }

    /// <summary>
    /// Compares slotIndex, not the key, because ChangeSlotData swaps the indices and leaves the
    /// entries under their old keys.
    /// </summary>
    public AttackSlot? GetSlotByIndex(int index) => attackSlots.Values.FirstOrDefault(slot => slot.slotIndex == index);

    public void ChangeSlot(MonsterComponent enemy, int index)
    {
        nearestSlot = AttackSlot.Create(this, enemy, GetSlotPostion(this, index), melee: true, index);
        MoveToTargetSlot(nearestSlot);
    }

    /// <summary>Sends attackers that stand on top of the first one to their own places.</summary>
    public void CheckSlotInOnePosition()
    {
        if (GetSlotByIndex(0) is not { } front) return;

        foreach (var slot in attackSlots.Values)
        {
            if (slot != front && Vector3.DistanceSquared(slot.caster.Position, front.caster.Position) < Tiny * Tiny)
                slot.caster.DoForceMove();
        }
    }

    /// <summary>Whether the unit faces into the field's depth more than across it.</summary>
    public bool IsMeleeRowIn90() => float.RadiansToDegrees(MathF.Atan2(MathF.Abs(Forward.Z), MathF.Abs(Forward.X))) > 60;
}
