namespace Pembra;

/// <summary>A healer's common action: heals the weakest ally when one needs it, else throws a weak shard of ice.</summary>
public class CommonHPAttackAction : CommonAttackAction
{
    const float WoundedShare = 0.7f;
    const float AttackShare = 0.7f;

    TargetStrategy addHpStrategy = null!;
    Template? preAttackVFXTemp, attackVFXTemp, hitVFXTemp;
    bool addHPFlag;

    public override void Initialize()
    {
        base.Initialize();
        addHpStrategy = TargetStrategyManager.GetTargetStrategy(TargetStrategyManager.BASIC_HP, caster, 1);
        preAttackVFXTemp = preAttackVFX;
        attackVFXTemp = attackVFX;
        hitVFXTemp = hitVFX;
    }

    public override bool IsHPAttackAction() => true;

    /// <summary>Decides between healing and attacking, and takes the effects for it.</summary>
    public bool IsAddHPAction()
    {
        if (!Candidates(enemies: false).Exists(NeedsHealing))
        {
            preAttackVFX = Ice("preatk");
            attackVFX = Ice("atk");
            hitVFX = Ice("hit");
            return false;
        }
        preAttackVFX = preAttackVFXTemp;
        attackVFX = attackVFXTemp;
        hitVFX = hitVFXTemp;
        targets = GetTargetsByStrategy(addHpStrategy, isActionEnemy: false);
        return true;

        static Template? Ice(string part) => Assets.Load<Template>("VFX/fx_share_ice_" + part);
    }

    public override void Execute()
    {
        addHPFlag = IsAddHPAction();
        if (addHPFlag)
        {
            Attack();
            return;
        }
        GetCastTargets();
        base.Execute();
    }

    // By the target's side, not by the flag: a shard may still be flying when the next cast heals.
    public override DamageData? DoAttackActionValue(MonsterComponent target) =>
        target.Side == caster.Side ? DoCalHealActionHP(caster) : DoCalActionDamage(caster, target, AttackShare);

    public override void CaucalActionBuff(MonsterComponent target)
    {
        if (target.Side != caster.Side) base.CaucalActionBuff(target);
    }

    bool NeedsHealing(MonsterComponent ally) =>
        ally.CurrentHPPercent < WoundedShare || (int)ally.Data.HP - ally.CurrentHP > (int)caster.Data.Attack;
}
