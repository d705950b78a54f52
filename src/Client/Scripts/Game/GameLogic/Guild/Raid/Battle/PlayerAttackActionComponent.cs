/*
 * Wraps the whole flight of the cards in one action, so that what the linker puts after it waits
 * until they have struck.
 */
namespace Pembra;

public class PlayerAttackComponentDef : ActionComponentDef
{
    public List<GuildRaidTurnTarget> Targets { get; init; } = [];

    public static PlayerAttackComponentDef Create(List<GuildRaidTurnTarget> targets, float delay) => new() { Targets = targets, Delay = delay };

    protected override ActionGroupComponent CreateComponent() => ActionComponent.Create<PlayerAttackActionComponent>(this);
}

/// <summary>Lasts as long as the cards' attack.</summary>
public class PlayerAttackActionComponent : ActionGroupComponent
{
    /// <summary>
    /// OnExit goes along as the callback; when no card is found for the blows, it is called before
    /// DoCardStartMove returns.
    /// </summary>
    protected override void Excute() => ((PlayerEntity)entity!).DoCardStartMove(((PlayerAttackComponentDef)m_def).Targets, OnExit);
}
