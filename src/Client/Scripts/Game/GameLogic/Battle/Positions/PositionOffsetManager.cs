namespace Pembra;

/// <summary>Shifts the points where melee units stop when the two front rows differ in size.</summary>
public class PositionOffsetManager
{
    // By the sizes of the left and right front row, then the unit's side and seat.
    static readonly Dictionary<(int Left, int Right, BattleSide Side, int Seat), (float X, float Z)> offsetsDic = new()
    {
        [(1, 2, BattleSide.LEFT, 0)] = (-0.3f, 0),
        [(1, 2, BattleSide.RIGHT, 1)] = (0, 0.1f),
        [(2, 1, BattleSide.RIGHT, 0)] = (0.3f, 0),
        [(2, 1, BattleSide.LEFT, 1)] = (0, 0.1f),
        [(1, 3, BattleSide.LEFT, 0)] = (-0.5f, 0),
        [(3, 1, BattleSide.RIGHT, 0)] = (0.5f, 0),
        [(2, 3, BattleSide.LEFT, 0)] = (-0.3f, -0.1f),
        [(2, 3, BattleSide.RIGHT, 0)] = (0, 0.1f),
        [(2, 3, BattleSide.RIGHT, 1)] = (0, -0.2f),
        [(3, 2, BattleSide.RIGHT, 0)] = (0.3f, -0.1f),
        [(3, 2, BattleSide.LEFT, 0)] = (0, 0.1f),
        [(3, 2, BattleSide.LEFT, 1)] = (0, -0.2f),
    };

    int currentPlayerNum;

    public static PositionOffsetManager Create() => new();

    /// <param name="isInit">The player's row is counted only once a battle.</param>
    public void SetMonsterPositionOffSet(bool isInit)
    {
        var units = MonsterManager.Instance;
        if (isInit) currentPlayerNum = FrontRowSize(units.LeftMonsters.Values);
        int enemies = FrontRowSize(units.RightMonsters.Values);
        foreach (var unit in units.Monsters.Values)
        {
            var (x, z) = offsetsDic.GetValueOrDefault((currentPlayerNum, enemies, unit.Side, unit.Seq));
            unit.SetMoveTargetOffset(x, z);
        }
    }

    static int FrontRowSize(ICollection<MonsterComponent> side)
    {
        int front = side.Count(unit => unit.IsSimFront);
        return front > 0 ? front : side.Count;
    }
}
