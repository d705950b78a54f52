namespace Pembra;

public class RoundCompleteComponentDef : ActionComponentDef
{
    public static RoundCompleteComponentDef Create(float delay) => new() { Delay = delay };

    protected override ActionGroupComponent CreateComponent() => ActionComponent.Create<RoundCompleteComponent>(this);
}

/// <summary>The last action of a turn: it starts the next.</summary>
public class RoundCompleteComponent : ActionGroupComponent
{
    protected override void Excute()
    {
        TurnBattleManager.Instance.Battle.StartNextTurn();
        OnExit();
    }
}
