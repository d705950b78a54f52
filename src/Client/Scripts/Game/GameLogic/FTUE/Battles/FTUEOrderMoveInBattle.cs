namespace Pembra;

/// <summary>A battle whose sides may walk in one after the other, with time for a word in between.</summary>
public abstract class FTUEOrderMoveInBattle : FTUEBattle
{
    int moveCount;
    bool firstMoveComplete;

    BattleSide FirstSide => MonsterMoveInOrder == MoveInOrder.PlayerFirst ? BattleSide.LEFT : BattleSide.RIGHT;
    BattleSide SecondSide => FirstSide == BattleSide.LEFT ? BattleSide.RIGHT : BattleSide.LEFT;

    static List<MonsterComponent> Everybody => [.. MonsterManager.Instance.Monsters.Values];

    public bool IsSameMoveOrder() => MonsterMoveInOrder == MoveInOrder.Same;

    public override void StartNextWavePlayerMonstersMoveIn()
    {
        if (IsSameMoveOrder())
        {
            base.StartNextWavePlayerMonstersMoveIn();
            return;
        }
        moveCount = 0;
        firstMoveComplete = false;
        foreach (var unit in Everybody) unit.SetWaitState();
        MoveIn(FirstSide);
    }

    /// <summary>A unit has reached its place. Others may have fallen on their way, so more can have reported than are left.</summary>
    public void DoMonsterMoveInTarget()
    {
        if (IsSameMoveOrder()) return;

        if (++moveCount >= Everybody.Count)
        {
            moveCount = 0;
            checkFinishSecondMoveIn();
        }
        else if (!firstMoveComplete && moveCount >= Everybody.Count(unit => unit.Side == FirstSide))
        {
            firstMoveComplete = true;
            checkFinishFirstMoveIn();
        }
    }

    protected virtual void checkFinishFirstMoveIn()
    {
        StartBattleController();
        MoveIn(SecondSide);
    }

    protected virtual void checkFinishSecondMoveIn()
    {
        foreach (var unit in Everybody) unit.DoSearch();
    }

    static void MoveIn(BattleSide side)
    {
        foreach (var unit in Everybody.Where(unit => unit.Side == side).OrderBy(unit => unit.Seq)) unit.MoveIn();
    }
}

/// <summary>The enemies arrive and have their say, and then the team.</summary>
public class FTUESecondBattle : FTUEOrderMoveInBattle
{
    string firstDrama = "", secondDrama = "";

    public override void SetExtraData(object? data)
    {
        base.SetExtraData(data);
        string[] dramas = extraData.InBattleDramas.Split(',');
        firstDrama = dramas[0];
        secondDrama = dramas[1];
    }

    protected override void SetMoveInOrder() => MonsterMoveInOrder = MoveInOrder.EnemyFirst;

    protected override void checkFinishFirstMoveIn() => OpenOrderDrama(firstDrama, base.checkFinishFirstMoveIn);

    protected override void checkFinishSecondMoveIn() => OpenOrderDrama(secondDrama, base.checkFinishSecondMoveIn);
}
