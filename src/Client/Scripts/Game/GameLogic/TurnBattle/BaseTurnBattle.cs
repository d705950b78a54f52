namespace Pembra;

public class BaseTurnTarget
{
    public string targetkey { get; init; } = "";
    public int damage { get; init; }
}

public class BaseTurnData
{
    /// <summary>The entity that acts.</summary>
    public string AttackKey { get; init; } = "";

    public virtual List<BaseTurnTarget> GetTargets() => [];
}

/// <summary>
/// Replays a battle that the server has decided. A linker makes a tree of actions of each turn, and the last action of every tree
/// starts the next turn.
/// </summary>
public class BaseTurnBattle : Component
{
    protected TurnBattleManager manager = null!;
    protected ActionLinkerManager actionManager = null!;
    protected BaseTurnData? currentData;
    protected object? battleData;

    List<BaseTurnData>? TurnList;
    bool BattleFlag;

    protected override void Frame()
    {
        if (BattleFlag) manager.UpdateEntity();
    }

    public virtual void SetData(object data) => battleData = data;

    /// <summary>The list is used up as the battle goes.</summary>
    public virtual void SetTurnData(List<BaseTurnData> listData) => TurnList = listData;

    public void SetTurnData<T>(List<T> listData) where T : BaseTurnData => TurnList = [.. listData];

    public virtual void StartBattle() => DoStartBattle();

    public void DoStartBattle()
    {
        BattleFlag = true;
        StartNextTurn();
    }

    public virtual void StartNextTurn()
    {
        if (TurnList is not [var next, ..])
        {
            RunComplete();
            return;
        }
        currentData = next;
        TurnList.RemoveAt(0);
        RunPreTurn();
        RunNextTurn();
        RunPostTurn();
    }

    protected void InitBattleData()
    {
        manager = Node.Add<TurnBattleManager>();
        manager.Battle = this;
        BattleFlag = false;
        SetActionLinker();
        RegisterActionLinkers();
        CreateEntities();
    }

    protected virtual void SetActionLinker() => manager.ActionManager = actionManager = Node.Add<ActionLinkerManager>();
    protected virtual void RegisterActionLinkers() { }
    protected virtual void CreateEntities() { }
    protected virtual void RunPreTurn() { }

    /// <summary>Hands <see cref="currentData"/> to its linker.</summary>
    protected virtual void RunNextTurn() { }

    protected virtual void RunPostTurn() { }
    protected virtual void RunComplete() { }
}
