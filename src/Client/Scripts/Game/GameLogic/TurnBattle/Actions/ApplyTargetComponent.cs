/*
 * Passes a turn from the entity that the action runs on to another one. Once the delay is over,
 * the component links the plan in its def, attaches the result to the target and exits at once, so
 * its own followers don't wait for the target's actions.
 */
namespace Pembra;

public class ApplyTargetComponentDef : ActionComponentDef
{
    public Entity? Target { get; init; }
    public IComponentDef? LinkDef { get; init; }

    public static ApplyTargetComponentDef Create(Entity? target, IComponentDef? targetDef, float delay) =>
        new() { Target = target, LinkDef = targetDef, Delay = delay };

    protected override ActionGroupComponent CreateComponent() => ActionComponent.Create<ApplyTargetComponent>(this);
}

/// <summary>Moves play to another entity.</summary>
public class ApplyTargetComponent : ActionGroupComponent
{
    protected override void Excute()
    {
        // Linking uses up the plan's children, so it is done only now. With no target or no plan
        // nothing is attached, but OnExit still runs and the chain goes on.
        if (m_def is ApplyTargetComponentDef { Target: { } target, LinkDef: { } next }) target.AddEntityComponent(next.Link());
        OnExit();
    }
}
