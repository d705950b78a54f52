/*
 * Answers each hit on its unit by hurting the living attacker, with a prick on the attacker and a
 * loop of thorns on the unit. The handler starts the thorns, and OnUpdate only times them, so that
 * further hits do not stack a second loop.
 */
namespace Pembra;

/// <summary>Whoever strikes the unit is pricked in return.</summary>
public class RevengeBuffAction : BuffAction
{
    bool isRevenging;
    float durTime, curTime;

    public override void OnEnter() => NotificationCenter.MonsterAttackDamage += RevengeAttackHandler;

    public override void OnUpdate()
    {
        if (!isRevenging) return;
        curTime += Clock.FrameTime;
        if (curTime < durTime) return;
        isRevenging = false;
        curTime = 0;
    }

    public override void OnExit() => NotificationCenter.MonsterAttackDamage -= RevengeAttackHandler;

    /// <summary>
    /// The sign of the value is dropped: a percentage of 15, or of -15, answers a hit of 200 with
    /// 30 damage.
    /// </summary>
    public void RevengeAttackHandler(MonsterComponent caster, MonsterComponent target, DamageData hit)
    {
        if (target != Owner || !caster.IsAlive() || caster.Dead) return;

        if (!isRevenging) ShowThorns();
        if (TakePicture("fx_share_Buff_AttackerTakesDamageOf_Hit") is { } prick && prick.Get<HitEffectSetting>() is { } place)
            Show(prick, caster.Spot.Node, caster.GetAttachPoint(place.attachPoint) + BaseProjectileComponent.HitEffectOffset);

        // Last: the attacker's fall may end this buff.
        ActionBuffHelper.Hurt(caster, Owner.Key, Owner.Data.Rarity, (int)MathF.Abs(ValueOrShareOf(hit.Damage)));
    }

    void ShowThorns()
    {
        isRevenging = true;
        if (TakePicture("fx_share_Buff_AttackerTakesDamageOf_Loop") is not { } thorns) return;

        if (thorns.Get<AttackEffectSetting>() is { } place) Show(thorns, Owner.Spot.Node, Owner.GetAttachPoint(place.attackPoint));
        // Without a visual effect the time is 0, so the next update already lets a new hit show
        // thorns.
        durTime = thorns.Get<VisualEffectComponent>()?.duration ?? 0;
    }
}
