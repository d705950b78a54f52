namespace Pembra;

/// <summary>A hit that is worked out now and lands later, when its caster may be gone.</summary>
public record DelayDamage(string castKey, int castRatity, int Damage, MonsterComponent target)
{
    public static DelayDamage Create(MonsterComponent caster, MonsterComponent target, int damage) =>
        new(caster.Key, caster.Data.Rarity, damage, target);
}

/// <summary>How a unit with a burst buff explodes; it only holds data.</summary>
public class BurstAttackAction : Component
{
    public Template? BurstVFX;
    public float delay = 0.3f;
}

/// <summary>Deals stored hits after a short delay, or at once when its object ends before that.</summary>
public class DelayAttackAction : BaseComponent
{
    const float ShakeDamage = 2000;

    public float Delay = 0.3f;

    List<DelayDamage>? damages;
    float currentTime;

    public override void OnUpdate()
    {
        if (damages == null) return;
        currentTime += DeltaTime;
        if (currentTime >= Delay) TakeDamage();
    }

    protected override void Destroyed()
    {
        base.Destroyed();
        if (BattleManager.isLoad && manager.IsLive) TakeDamage(); // not when the whole battle goes
    }

    public void StartDamage(List<DelayDamage> delays)
    {
        damages = delays;
        currentTime = 0;
    }

    void TakeDamage()
    {
        if (damages is not { } hits) return;

        damages = null;
        manager.ShakeDamage(ShakeDamage, isSkill: true);
        foreach (var hit in hits)
        {
            if (hit.target.IsAlive() && !hit.target.Dead)
                BattleDamageHelper.DoBattleAction(hit.target, hit.castKey, hit.castRatity, new() { Damage = hit.Damage });
        }
    }
}
