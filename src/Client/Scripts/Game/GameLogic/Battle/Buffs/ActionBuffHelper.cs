namespace Pembra;

/// <summary>The gate that every lasting effect passes: one roll to hit, then immunity, resistance and the rank of controls.</summary>
public static class ActionBuffHelper
{
    /// <summary>One roll decides for all items.</summary>
    public static void CaucalActionBuff(MonsterComponent caster, MonsterComponent target, DelayEffectData buff)
    {
        if (!RandomUtil.Percent(buff.GetBattleHitData())) return;

        foreach (var item in buff.Values)
        {
            if (CheckControlBuff(item, target)) ApplyBuff(caster, item, target);
        }
    }

    public static BuffAction? CaucalMainActionBuff(MonsterComponent caster, MonsterComponent target, float hit, EffectTypeItemData item) =>
        RandomUtil.Percent(hit) && CheckControlBuff(item, target) ? ApplyBuff(caster, item, target) : null;

    /// <summary>Whether the item may land. A control that may, ends the one that the target bears.</summary>
    public static bool CheckControlBuff(EffectTypeItemData item, MonsterComponent target)
    {
        var type = (DelayEffectType)item.type;
        if (CheckDotExitDebuff(item, target) || IsDebuffImmuned(type, target) || IsDebuffResist(item, target)) return false;

        int level = ControlDebuffAction.GetControlDebuffLevel(type);
        if (level == 0) return true;
        if (!target.InBattle) return false;
        if (target.GetBuffs().Values.FirstOrDefault(buff => buff.IsControlDebuff()) is not { } present) return true;
        if (level < ControlDebuffAction.GetControlDebuffLevel(present.EffectType)) return false;

        present.Remove();
        return true;
    }

    public static BuffAction? ApplyBuff(MonsterComponent caster, EffectTypeItemData item, MonsterComponent target)
    {
        int exceeds = caster.Data.GetExceedTime();
        if (exceeds > 0 && !item.isAura && AttrBuffAction.CheckExceedRandomBuff((DelayEffectType)item.type)) item.SetCasterExceed(exceeds);
        return CreateBUFF(caster, item, target, BuffAction.CreateBuffKey(caster, item));
    }

    /// <summary>Null when nothing stays: the blow has felled the target, the buff was over at once, or the target refused it.</summary>
    public static BuffAction? CreateBUFF(MonsterComponent caster, EffectTypeItemData item, MonsterComponent target, string buffKey)
    {
        if (AbilityModel.IsServerEffect((DelayEffectType)item.type)) return null; // settled after the battle: it has no buff
        if (target.Dead || Assets.Optional<Template>(BuffAction.CreateTemplateKey(item.name)) is not { } template) return null;

        var buff = template.Instantiate<BuffAction>(target.Spot.Node);
        buff.Node.Position = target.GetAttackPoint(buff.AttackPoint);
        buff.CasterKey = caster.Key;
        buff.CasterRarity = caster.Data.Rarity;
        buff.CasterStat = caster.Stat;
        buff.InitBuffData(target, buffKey, item);
        if (!buff.isRemoved && target.AddBuff(buff)) return buff;

        buff.ClearBuff();
        return null;
    }

    public static bool CheckDotExitDebuff(EffectTypeItemData item, MonsterComponent target) =>
        (DelayEffectType)item.type is DelayEffectType.POISON or DelayEffectType.BURN && target.ContainsBuffType(item.type);

    /// <summary>Only the first immunity against the type is asked.</summary>
    public static bool IsDebuffImmuned(DelayEffectType type, MonsterComponent target) => IsImmuneType(type)
        && target.GetBuffs().Values.OfType<ImmuneBuffAction>()
            .FirstOrDefault(immunity => immunity.ImmuneType == type)?.IsImmuneDebuff() == true;

    public static bool IsDebuffResist(EffectTypeItemData item, MonsterComponent target) => BattleManager.InPvPBattle
        ? IsPVPDebuffResist(item, target)
        : ResistBuffAction.IsResistDebuff((DelayEffectType)item.type) && IsResistDebuff((DelayEffectType)item.type, target);

    public static bool IsPVPDebuffResist(EffectTypeItemData item, MonsterComponent target) =>
        ResistBuffAction.IsPVPResistDebuff(item) && IsResistDebuff((DelayEffectType)item.type, target);

    public static bool IsResistDebuff(DelayEffectType type, MonsterComponent target) => RandomUtil.Percent(target.GetResistData((int)type));

    public static bool IsImmuneType(DelayEffectType type) => ControlDebuffAction.IsControlType(type);

    /// <summary>Damage that is no blow: it passes no shield and wakes no revenge.</summary>
    public static void Hurt(MonsterComponent target, string casterKey, int casterRarity, int damage,
        DamageColorType color = DamageColorType.Common, bool isSkill = false)
    {
        if (damage > 0 && !target.Dead)
            BattleDamageHelper.DoBattleAction(target, $"{casterKey};{damage};{casterRarity};{(isSkill ? 1 : 0)};0", color);
    }
}
