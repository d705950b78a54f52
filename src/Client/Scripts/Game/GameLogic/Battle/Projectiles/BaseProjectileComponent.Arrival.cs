/*
 * Applies the attack once a carrier reaches its point. HitTargets is the entry: it deals either
 * the pieces stored in preCalDamages or values asked from currentAction on the spot, and both ways
 * pass through TargetDamage, which changes the target and then shows the hit. The code relies on
 * targets, caster and currentAction having been set at launch. CutDamage stands apart and needs no
 * carrier: it prepares rising pieces that can be dealt strike by strike.
 */
namespace Pembra;

// What happens where a carrier arrives.
public partial class BaseProjectileComponent
{
    public static readonly Vector3 HitEffectOffset = new(0, 0.6f, -1); // a little above the point, and in front of the unit

    /// <summary>Splits a hit into uneven pieces that add up to it, the smallest first.</summary>
    public static List<DamageData> CutDamage(DamageData hit, int count)
    {
        if (count <= 1) return [hit];

        int share = 100 / count, whole = Math.Max(hit.Damage, 1);
        List<int> percents = count % 2 == 1 ? [share] : [];
        while (percents.Count < count) percents.AddRange(CutData(share));

        var pieces = RandomUtil.GetRandomList(percents).ConvertAll(percent => hit.CutDamage((int)(percent / 100f * whole)));
        // Truncation and the percentages leave a remainder, which goes to one piece to keep the
        // sum exact: a hit of 10 in three pieces of 33, 23 and 43 percent gives 3, 2 and 4, so 1
        // is added. This has to come before the sort, or the order could break.
        pieces[^1].Damage += whole - pieces.Sum(piece => piece.Damage);
        pieces.Sort((a, b) => a.Damage.CompareTo(b.Damage));
        return pieces;
    }

    /// <summary>Two values equally far below and above this one.</summary>
    public static int[] CutData(int value)
    {
        int apart = RandomUtil.Range((int)(value / 3.5f), (int)(value / 1.5f));
        return [value - apart, value + apart];
    }

    public virtual void ShowHitTargetEffect(MonsterComponent target)
    {
        if (EntityPool.Instantiate(onHitTemplate) is { } effect)
        {
            var place = effect.Get<HitEffectSetting>();
            // An effect without a HitEffectSetting goes to the common layer and keeps the position
            // it came with.
            BattleManager.AddVFX(effect, place is { useSingleEffect: false } ? target.Spot.Node : manager.VFXLayer);
            if (place != null) effect.Position = target.GetAttachPoint(place.attachPoint) + HitEffectOffset;
            if (place?.hasDirection == true) effect.Forward = new(target.SidePValue, 0, 0);
        }

        string? sound = currentAction.IsSkillAction ? caster.Data.Config.SkillHitSFX : caster.Data.Config.CommonHitSFX;
        if (!string.IsNullOrEmpty(sound)) MusicManager.PlayBattleSFX(sound, manager.VFXLayer, needClear: true);
    }

    /// <summary>The action's value for a target, which is left to the caller to apply.</summary>
    public virtual DamageData? HitTarget(MonsterComponent target, bool withBuffs)
    {
        if (withBuffs) currentAction.CaucalActionBuff(target);
        return currentAction.CaucalActionValue(target);
    }

    public virtual void TargetDamage(MonsterComponent target, DamageData? value, bool isCombo = false)
    {
        // Without a value nothing is applied, yet the hit effect and its sound still appear.
        value?.CasterKey = caster.Key;
        if (value?.hitType == HitType.ADD_HP) target.AddHp(value, useSFX: true);
        else if (value?.hitType == HitType.DAMAGE)
        {
            BattleDamageHelper.DoBattleAction(target, caster.Key, caster.Data.Rarity, value);
            NotificationCenter.RaiseAttackDamage(caster, target, value);
        }
        if (value != null && currentAction.IsPVPSkill)
            PVPManager.Instance.SetSkillDamageTime(caster, PVPSkillActionIndex, value.Type == CriticleType.CRITICLE);
        ShowHitTargetEffect(target);
    }

    protected void HitTargets()
    {
        if (usePreCalDamage) DealPieces();
        else DealValues();
        if (currentAction.IsSkillAction && isMainProjectile) currentAction.FinishAttackProjectile();
    }

    static bool CanBeHit(MonsterComponent target) => target.IsAlive() && !target.Dead && target.CanTarget;

    // Only the player's blows shake the camera: skills, and common attacks when they are critical.
    void DealValues()
    {
        int totalDamage = 0;
        bool hasHit = false;
        foreach (var target in targets)
        {
            // Targets were picked at launch and may have died or become untouchable during the
            // flight.
            if (!CanBeHit(target)) continue;

            hasHit = true;
            var value = currentAction.CaucalActionValue(target);
            TargetDamage(target, value);
            if (value?.hitType == HitType.DAMAGE && (value.isSkillAttack || value.Type == CriticleType.CRITICLE))
                totalDamage += value.Damage;
            // Buffs follow the damage, so they cannot change the value of the hit that brings
            // them.
            currentAction.CaucalActionBuff(target);
        }
        if (!caster.IsEnemy && currentAction.IsSkillAction) currentAction.AddSkillDamage(totalDamage);
        else if (!caster.IsEnemy) manager.ShakeDamage(totalDamage, isSkill: false);

        // Energy is gained once per arrival, however many targets were hit.
        if (hasHit && !currentAction.IsSkillAction && !caster.Dead) caster.CalculateAttackEnergy();
    }

    void DealPieces()
    {
        foreach (var target in targets)
        {
            // A target without a piece is passed over entirely, without even a hit effect.
            if (!CanBeHit(target) || !preCalDamages.TryGetValue(target.Seq, out var piece)) continue;

            TargetDamage(target, piece);
            if (piece.useShakeDamge && !caster.IsEnemy) manager.ShakeDamage(piece.shakeDamage, isSkill: true);
            if (piece.needCalBuff) currentAction.CaucalActionBuff(target);
        }
    }
}
