namespace Pembra;

/// <summary>Stand-in until the tutorial is built: a battle whose sides enter one after the other.</summary>
public abstract class FTUEOrderMoveInBattle : Battle
{
    public bool IsSameMoveOrder() => MonsterMoveInOrder == MoveInOrder.Same;

    public abstract void DoMonsterMoveInTarget();
}
