namespace Pembra;

public class ActionLinkerManager : Component
{
    readonly Dictionary<string, BaseActionLinker> linkers = [];

    public void RegisterLinker(BaseActionLinker linker) => linkers.TryAdd(linker.GetKey(), linker);

    public BaseActionLinker? GetLinker(string type) => linkers.GetValueOrDefault(type);
}

/// <summary>Builds the actions of one kind of turn. A turn with nobody to act or to be hit is passed over.</summary>
public class BaseActionLinker
{
    protected Entity? attackEntity;
    protected BaseTurnData? currentData;
    protected List<BaseTurnTarget> targets = [];

    public virtual string GetKey() => "Base";

    public void LinkActions(BaseTurnData turnData)
    {
        attackEntity = TurnBattleManager.Instance.GetEntity(turnData.AttackKey);
        currentData = turnData;
        targets = turnData.GetTargets();
        if (attackEntity != null && targets.Count > 0) Link();
        else RunNextTurn();
    }

    /// <summary>Attaches the turn's tree to <see cref="attackEntity"/>. Without a round-complete action in it the battle stands still.</summary>
    protected virtual void Link() { }

    protected virtual ApplyTargetComponentDef LinkTarget(Entity target, BaseTurnTarget targetData) =>
        ApplyTargetComponentDef.Create(target, DamageComponentDef.Create(targetData.damage, DamageType.ATTACK_DAMAGE, 0), 0);

    protected void RunNextTurn()
    {
        ClearTurnData();
        TurnBattleManager.Instance.Battle.StartNextTurn();
    }

    void ClearTurnData()
    {
        attackEntity = null;
        currentData = null;
        targets = [];
    }
}
