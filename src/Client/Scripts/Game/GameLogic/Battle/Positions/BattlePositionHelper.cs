/*
 * Gives the units of a team their places and seat numbers. LayOut does the seating for a new team
 * and after a revival, but only CaucalateDynamicPositonAndSeq writes the seats into Seq. Places
 * are worked out for the right side and mirrored in X for the left. Summoned units bypass the rows
 * and draw their numbers from the shared SummonIndex, which InitSummonIndex sets back.
 */
namespace Pembra;

/// <summary>Seats a team: melee fighters ahead, everyone else behind, no more than three abreast.</summary>
public static class BattlePositionHelper
{
    /// <summary>The depth of a row's middle place.</summary>
    public const float InitZ = 6;
    const float InitX = 1.5f;
    const float HDistance = 1.5f;
    const float VDistance = 5;
    const int RowMaxNum = 3;
    const int LastSeat = 6;

    static int SummonIndex = LastSeat;

    public static float GetUpZPosition() => InitZ + VDistance / 2;

    public static float GetDownZPostion() => InitZ - VDistance / 2;

    public static void InitSummonIndex() => SummonIndex = LastSeat;

    /// <summary>The places of a row on the right side.</summary>
    public static List<Vector3> GetRowPositon(int count, bool isFront)
    {
        float x = isFront ? InitX : InitX + HDistance - (Globals.LScreenFlag ? 0.4f : 0);
        // The middle comes first in an odd row: three units stand at depths 6, 11 and 1, two at
        // 8.5 and 3.5.
        float[] depths = count % 2 == 1 ? [InitZ, InitZ + VDistance, InitZ - VDistance] : [GetUpZPosition(), GetDownZPostion()];
        return [.. depths.Take(count).Select(z => new Vector3(x, 0, z))];
    }

    public static void CaucalateDynamicPositonAndSeq(List<MonsterComponent> units, bool isLeft)
    {
        foreach (var (seat, unit) in LayOut(units, isLeft).Index()) unit.Data.Seq = seat;
    }

    /// <summary>New places, the same seats.</summary>
    public static void ReCaucalateRevivePosition(List<MonsterComponent> units, bool isLeft) => LayOut(units, isLeft);

    public static void CaucalateSummonPosition(List<MonsterComponent> units)
    {
        foreach (var unit in units)
        {
            // Summoned units get 8, 10, 12 and so on, clear of the formation's seats 0 to 5.
            SummonIndex += 2;
            unit.Data.Seq = SummonIndex;
            unit.Data.Side = BattleSide.RIGHT;
            unit.IsSimFront = unit.isMeleeAttack;
            float x = unit.isMeleeAttack ? 2.8f : RandomUtil.Range(2, 3.5f);
            unit.SetMonsterInitPosition(new(x, 0, RandomUtil.Range(1, 11)));
        }
    }

    public static void SortRangeAttackOnTop(List<MonsterComponent> units)
    {
        if (BattleManager.Instance.IsDreamBattle()) return;
        // Only the first match moves to the head of the caller's list; the others keep their
        // order, and units without a skill are passed over.
        if (units.Find(unit => unit.Data.Skill?.TargetStragety.IsRangeAttack == true) is not { } first) return;

        units.Remove(first);
        units.Insert(0, first);
    }

    // Answers the units in the order of their seats.
    static List<MonsterComponent> LayOut(List<MonsterComponent> units, bool isLeft)
    {
        // The sort is stable, so units of the same kind keep the order of the list.
        List<MonsterComponent> ordered = [.. units.OrderByDescending(unit => unit.isMeleeAttack)];
        int melee = units.Count(unit => unit.isMeleeAttack);
        int beyondBackRow = units.Count - RowMaxNum;
        // The front takes whoever the back row can't hold: five units with one melee fighter give
        // max(1, 2) = 2 in front and 3 behind. The two rows have places for six units at most.
        int front = Math.Max(Math.Min(melee, RowMaxNum), beyondBackRow);
        List<Vector3> places = [.. GetRowPositon(front, isFront: true), .. GetRowPositon(units.Count - front, isFront: false)];
        foreach (var (seat, unit) in ordered.Index())
        {
            // Set by row, so a ranged unit moved ahead counts as front too; PositionOffsetManager
            // sizes the rows by this flag.
            unit.IsSimFront = seat < front;
            unit.SetMonsterInitPosition(places[seat] with { X = isLeft ? -places[seat].X : places[seat].X });
        }
        return ordered;
    }
}
