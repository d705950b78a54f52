/*
 * Picks the unit's abilities by type and hands them to AbilityActionHelper at three moments.
 * ApplayBattleAbility lays the entry abilities, ApplyBattleSecAbility those of the wave and then
 * the second group of entry abilities, and ApplyBattleLastWaveAbility those of the last wave. Two
 * flags, shared with RestoreAuras, keep entry abilities from being laid again in later waves.
 */
namespace Pembra;

// The unit's abilities, and when they are laid: on entry once, every wave, or in the last wave.
public partial class MonsterComponent
{
    public bool IsEventBattle => manager.Kind.IsEvent;

    bool UsesOwnAbilities => !Data.IsStrangerMonster && !IsRaidBoss;

    /// <summary>
    /// Replaces the whole list, so it has to run before AddAttackLinkAbility adds to it.
    /// </summary>
    public void InitAbilities() => abilities = Data.GetBattleAbilities();

    public void AddAttackLinkAbility(AbilityModel ability) => abilities.Add(ability);

    /// <summary>Like the other lists here, null for a unit without abilities.</summary>
    public List<AbilityModel>? GetAbilities(AbilityType type)
    {
        // Null means no abilities at all; a unit that has some, but none of this type, gets an
        // empty list.
        if (abilities.Count == 0) return null;
        bool isAttack = type is AbilityType.attack_normal or AbilityType.attack_skill;
        // An attack_all ability answers a request for either kind of attack, but a request for
        // attack_all doesn't bring the other two.
        return abilities.FindAll(ability => ability.type == type || (isAttack && ability.type == AbilityType.attack_all));
    }

    public List<AbilityModel>? GetEventAbilities(AbilityType type) => GetAbilities(type)?.FindAll(ability => ability.IsEventAbility);

    public List<AbilityModel>? GetEntryAbilities() => EntryAbilities(ability => !ability.IsAbilitySecApplyOrder);

    public List<AbilityModel>? GetEntrySecAbilities() => EntryAbilities(ability => ability.IsAbilitySecApplyOrder);

    public List<AbilityModel>? GetEntryEventAbilities() => EntryAbilities(ability => ability.IsEventAbility);

    /// <summary>A stranger lends only its event abilities, and only in events.</summary>
    public void ApplayBattleAbility()
    {
        bool isFirstWave = canApplyEntryAbilityFlag;
        // Cleared for strangers and raid bosses too, whether or not anything is laid. A stranger
        // in an event gets its entry event abilities and the entry_wave ones in the first call,
        // and just the entry_wave ones in the second.
        canApplyEntryAbilityFlag = false;
        if (UsesOwnAbilities && isFirstWave) ApplyBattleEntryAbility();
        if (!Data.IsStrangerMonster || !IsEventBattle) return;

        if (isFirstWave) AbilityActionHelper.ApplyAbilities(this, GetEntryEventAbilities());
        AbilityActionHelper.ApplyAbilities(this, GetEventAbilities(AbilityType.entry_wave));
    }

    public void ApplyBattleSecAbility()
    {
        if (!UsesOwnAbilities) return;

        // The wave's abilities come first in each call; the second entry group follows in the
        // first call alone.
        ApplyWaveAbility();
        if (canApplyEntrySecAbilityFlag) ApplyBattleEntrySecAbility();
        canApplyEntrySecAbilityFlag = false;
    }

    public void ApplyBattleLastWaveAbility()
    {
        if (UsesOwnAbilities) ApplyLastWaveAbility();
    }

    /// <summary>A revived unit has made its entry already: it gets back what lay on it before.</summary>
    public void RestoreAuras()
    {
        // With both flags down, the next wave's calls don't lay the entry abilities on top of the
        // restored auras.
        canApplyEntryAbilityFlag = canApplyEntrySecAbilityFlag = false;
        manager.TeamAuras.Restore(this);
    }

    public void ApplyBattleEntryAbility() => AbilityActionHelper.CaucalateEntryAbilityActionBuff(this);

    public void ApplyBattleEntrySecAbility() => AbilityActionHelper.CaucalateEntrySecAbilityActionBuff(this);

    public void ApplyWaveAbility() => AbilityActionHelper.CaucalateWaveEntryAbilityActionBuff(this);

    public void ApplyLastWaveAbility() => AbilityActionHelper.CaucalateLastWaveEntryAbilityActionBuff(this);

    /// <summary>
    /// A leader's entry abilities count as entry abilities here; the predicate then narrows the
    /// choice.
    /// </summary>
    List<AbilityModel>? EntryAbilities(Predicate<AbilityModel> wanted) => abilities.Count == 0 ? null
        : abilities.FindAll(ability => ability.type is AbilityType.entry or AbilityType.entry_leader && wanted(ability));
}
