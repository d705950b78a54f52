namespace Pembra;

public enum AbilityDataLogicType { HP = 1, CHIT_ATK, SKILL_ATK, LEVEL, SKILLPTS_CD, NORM_ATK }

/// <summary>Changes HP, level, a kind of damage or the pace of skill points. Unlike the others it acts as soon as it is made.</summary>
public class AbilityDataLogicBuffAction : TimedBuffAction
{
    public AbilityDataLogicType abilityType = AbilityDataLogicType.HP;

    StatModify modify = null!;
    bool isDebuff;

    StatModifers? Stat => abilityType switch
    {
        AbilityDataLogicType.HP => Owner.Stat.HPModifer,
        AbilityDataLogicType.CHIT_ATK => Owner.Stat.CHitDamageModifer,
        AbilityDataLogicType.SKILL_ATK => Owner.Stat.SkillDamageModifer,
        AbilityDataLogicType.NORM_ATK => Owner.Stat.NomrDamageModifer,
        _ => null,
    };

    public override bool IsDebuff() => isDebuff;

    public override void InitBuffData(MonsterComponent owner, string key, EffectTypeItemData item)
    {
        base.InitBuffData(owner, key, item);
        ApplyData();
    }

    public void ApplyData()
    {
        hasEntered = true;
        duration = BuffData.timeBase ? BuffData.time : Forever;
        isDebuff = abilityType is AbilityDataLogicType.CHIT_ATK or AbilityDataLogicType.SKILL_ATK && BattleValue < 0;
        modify = StatModify.Create(BuffData.isPercent, BattleValue);
        modify.isAura = IsAura && !BuffData.abilityChecker;
        Stat?.AddModify(modify);
        Change(modify.value);
        if (IsPermanent) Remove();
    }

    public override void OnExit()
    {
        if (IsPermanent || IsTornDown) return; // a unit that goes restores its card itself

        Stat?.RemoveModify(modify);
        Change(-(float)modify.value);
    }

    void Change(float value)
    {
        if (abilityType == AbilityDataLogicType.HP) Owner.UpdateMonsterHPModify();
        else if (abilityType == AbilityDataLogicType.SKILLPTS_CD) manager.ControllerOf(Owner.Side)?.MinusWaveAddPointTime(value);
        else if (abilityType == AbilityDataLogicType.LEVEL) AddLevels((int)value);
    }

    // A new level works the attack out afresh; what an event's aura added must survive that, since the aura takes it back later.
    void AddLevels(int levels)
    {
        var card = Owner.Data;
        int added = (int)card.Attack - MonsterModel.CalculateAttackFromSimData(card.SimLvAttack);
        Owner.AddMonsterLevel(levels);
        card.Attack = MonsterModel.CalculateAttackFromSimData(card.SimLvAttack) + added;
    }
}
