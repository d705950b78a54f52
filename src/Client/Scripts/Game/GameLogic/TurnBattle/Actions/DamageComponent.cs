/*
 * Carries the amount and kind of a hit in a def until the delay is over, then passes them to the
 * entity's Damage and exits in the same step, without waiting for the bar to shrink.
 */
namespace Pembra;

public class DamageComponentDef : ActionComponentDef
{
    public int Damage { get; init; }
    public DamageType HitType { get; init; }

    public static DamageComponentDef Create(int damage, DamageType damageType, float delay) =>
        new() { Damage = damage, HitType = damageType, Delay = delay };

    protected override ActionGroupComponent CreateComponent() => ActionComponent.Create<DamageComponent>(this);
}

/// <summary>Hurts the entity that it runs on.</summary>
public class DamageComponent : ActionGroupComponent
{
    protected override void Excute()
    {
        // Holds because CreateComponent above makes the component with its own def; any other def
        // would throw here.
        var hit = (DamageComponentDef)m_def;
        entity?.Damage(hit.Damage, hit.HitType);
        OnExit();
    }
}
