/*
 * Turns the abilities of a unit into buffs on its targets. The entry and wave methods each pick a
 * list for ApplyAbilities, which filters it, finds targets by the ability's rule and lays the
 * effect through ActionBuffHelper; what lasts is also noted in TeamAuras together with the
 * callback that lays it. A hit takes the shorter path of CaucalateAbilityActionBuff, where the
 * target is given. The team queries need no battle, but they share IsOpen with it, so a change
 * there alters both.
 */
namespace Pembra;

/// <summary>Lays the passive effects of monsters in battle, and tells outside it which of them a team has open.</summary>
public static class AbilityActionHelper
{
    const string DesperateMonster = "511", DesperateAbility = "51101";

    public static void CaucalateEntryAbilityActionBuff(MonsterComponent unit) => ApplyAbilities(unit, unit.GetEntryAbilities());

    public static void CaucalateEntrySecAbilityActionBuff(MonsterComponent unit) => ApplyAbilities(unit, unit.GetEntrySecAbilities());

    public static void CaucalateWaveEntryAbilityActionBuff(MonsterComponent unit) =>
        ApplyAbilities(unit, unit.GetAbilities(AbilityType.entry_wave));

    public static void CaucalateLastWaveEntryAbilityActionBuff(MonsterComponent unit) =>
        ApplyAbilities(unit, unit.GetAbilities(AbilityType.last_wave));

    public static void CaucalateAssistantWaveAbilityActionBuff(MonsterComponent unit, List<AbilityModel>? abilities) =>
        ApplyAbilities(unit, abilities);

    /// <summary>
    /// A null list counts as empty. An ability that fails a filter is skipped together with its
    /// linked effect, and the ones behind it still get their turn.
    /// </summary>
    public static void ApplyAbilities(MonsterComponent caster, List<AbilityModel>? abilities)
    {
        foreach (var ability in abilities ?? [])
        {
            if (!CanOpenAbility(caster, ability)) continue;
            if (ability.IsEquipAbility && ability.EquipAbilityPro != Profession.Saver) continue;
            // Asked last, so an ability that is closed or meant for another profession never
            // reaches the overlay check.
            if (!ability.OverlayFlag && !BattleManager.Instance.CanApplyOverlayAbility(ability, caster)) continue;

            if (ability.IsAttackLinkAbility) ApplyMonsterAttackAbility(caster, ability);
            else ApplyMonsterAbility(caster, ability.TargetStragety, ability.DelayEffect);
            // The linked effect has a target rule of its own and comes on top of whichever branch
            // ran above.
            if (ability.LinkEffect is { } link) ApplyMonsterAbility(caster, link.TargetStragety, link.DelayEffect);
        }
    }

    /// <summary>What a hit leaves on its target. A closed ability also stops those behind it.</summary>
    public static void CaucalateAbilityActionBuff(MonsterComponent caster, MonsterComponent target, AbilityType type)
    {
        if (caster.Data.IsStrangerMonster || caster.IsRaidBoss || caster.GetAbilities(type) is not { } abilities) return;

        foreach (var ability in abilities)
        {
            if (!CanOpenAbility(caster, ability)) return;
            // Skips just this one, while a closed ability ends the loop.
            if (type == AbilityType.attack_normal && Fix511CommonActionBuffBUG(caster, ability)) continue;
            if (ability.DelayEffect is { } effect) ActionBuffHelper.CaucalActionBuff(caster, target, effect);
        }
    }

    public static int CalculMonsterAbilitySTR(MonsterModel monster, List<string> team) =>
        CalculAssistantAbilitySTR(monster, monster.GetAbilities(true), team);

    /// <summary>
    /// Adds up the strength of the open abilities only: open ones of 100 and 50 beside a closed one
    /// of 70 give 150.
    /// </summary>
    public static int CalculAssistantAbilitySTR(MonsterModel monster, List<AbilityModel> abilities, List<string> team) =>
        abilities.Where(ability => IsMonsterAbilityOpen(monster, ability, team)).Sum(ability => ability.Config.AbilityStr);

    public static bool IsMonsterAbilityOpen(MonsterModel monster, AbilityModel ability, List<string> team) =>
        IsOpen(ability, monster.IsCaptain, team);

    /// <summary>
    /// The leader is whoever stands first in the team, whatever IsCaptain says. Assistants are
    /// never leaders, so their entry_leader abilities stay out.
    /// </summary>
    public static List<PairStruct<MonsterModel, AbilityModel>> GetTeamAllOpenAbilityBySub(
        List<MonsterModel> team, List<MonsterModel> subTeam)
    {
        // Both groups count towards the activation conditions, so an assistant can open the
        // ability of a team member.
        var kinds = GetIDList([.. team, .. subTeam]);
        return
        [
            .. team.SelectMany((member, place) => Open(member, member.GetAbilities(true), isLeader: place == 0)),
            .. subTeam.SelectMany(member => Open(member, member.GetTeamAssistantAbilities(inclueServer: true), isLeader: false)),
        ];

        IEnumerable<PairStruct<MonsterModel, AbilityModel>> Open(MonsterModel member, List<AbilityModel> abilities, bool isLeader) =>
            abilities.Where(ability => IsOpen(ability, isLeader, kinds))
                .Select(ability => new PairStruct<MonsterModel, AbilityModel>(member, ability));
    }

    /// <summary>The names of the team's abilities that these monsters open, and of the assistants' open ones.</summary>
    public static List<string> GetMonsterAbilityOpenBySub(List<MonsterModel> team, List<MonsterModel> subTeam, List<string> kinds)
    {
        // Abilities without activation data are open regardless of the team, so they are dropped
        // here; for assistants they stay in.
        var ofTeam = team.SelectMany(member => member.GetAbilities(true)).Where(ability => ability.MonsterActiveData != null);
        var ofAssistants = subTeam.SelectMany(member => member.GetTeamAssistantAbilities(inclueServer: true));
        var open = ofTeam.Concat(ofAssistants).Where(ability => IsOpen(ability, isLeader: true, kinds));
        return [.. open.Select(ability => ability.Config.NameStr)];
    }

    /// <summary>Always empty: drops are the server's business.</summary>
    public static string CalculMonsterDropAbility(List<MonsterModel> team) => "";

    /// <summary>
    /// Keeps order and duplicates: two monsters of one kind give their DescId twice.
    /// </summary>
    public static List<string> GetIDList(List<MonsterModel> monsters) => monsters.ConvertAll(monster => monster.DescId);

    public static bool HasAbilities(List<AbilityModel>? abilities) => abilities is { Count: > 0 };

    /// <summary>
    /// Such an item is a condition for the others in its effect, which is why it is laid on a
    /// separate path.
    /// </summary>
    public static bool IsMainBuffChecker(EffectTypeItemData item) => item.type == (int)DelayEffectType.HPP_IN;

    /// <summary>
    /// Comparing with false lets null through, so an ability without activation data is open. An
    /// entry_leader ability is closed for anyone but the leader, even when its team condition
    /// holds.
    /// </summary>
    static bool IsOpen(AbilityModel ability, bool isLeader, List<string> team) =>
        (ability.type != AbilityType.entry_leader || isLeader) && ability.MonsterActiveData?.IsAbilityActive(team) != false;

    static bool CanOpenAbility(MonsterComponent caster, AbilityModel ability) =>
        IsMonsterAbilityOpen(caster.Data, ability, BattleManager.Instance.GetTeamDesID(caster.Side));

    // True while this one ability is held back: it only works below half of its monster's HP.
    static bool Fix511CommonActionBuffBUG(MonsterComponent caster, AbilityModel ability) =>
        caster.Data.DescId == DesperateMonster && ability.AbilityID == DesperateAbility && caster.CurrentHPPercent >= 0.5f;

    /// <summary>
    /// Sides are relative to the caster: SELF means its own team, for an enemy too. The list may
    /// come back empty.
    /// </summary>
    static List<MonsterComponent> GetAbilityTargets(MonsterComponent caster, TargetStragetyData rule)
    {
        // Answered before the candidates are fetched, so the caster is the target whether or not
        // that list would hold it.
        if (rule.Target == TargetStragetyData.TargetSide.SELF_ONLY) return [caster];

        var side = rule.Target == TargetStragetyData.TargetSide.SELF ? caster.Side : MonsterManager.Opposite(caster.Side);
        var candidates = MonsterManager.Instance.GetMonsterList(side, doTarget: true);
        // A rule with an ID takes every candidate of that kind and bypasses the strategy.
        if (rule.IsAbilityIDTarget) return candidates.FindAll(unit => unit.Data.DescId == $"{rule.TargetID}");

        List<MonsterComponent> targets = [];
        TargetStrategyManager.GetSkillTargetStrategy(caster, rule).FindTargets(candidates, targets);
        return targets;
    }

    static void ApplyMonsterAbility(MonsterComponent caster, TargetStragetyData rule, DelayEffectData? effect)
    {
        if (effect?.GetDefaultData() is not { } first) return;

        // One passing item makes the whole effect passing: an attack bonus that comes with a HEAL
        // is laid now but not noted, since laying it again would heal again.
        bool lasts = !effect.Values.Any(IsPassing);
        foreach (var target in GetAbilityTargets(caster, rule))
        {
            Lay(target);
            if (lasts) BattleManager.Instance.TeamAuras.Note(target, Lay);
        }

        void Lay(MonsterComponent target)
        {
            // The noted callback can run after the caster has died, so this is checked at each
            // laying and not once outside.
            if (caster is { IsEnemy: true, Dead: true } && first.isDeathClear) return;

            if (!IsMainBuffChecker(first))
            {
                ActionBuffHelper.CaucalActionBuff(caster, target, effect);
                return;
            }
            if (effect.GetApplyData(first) is not { Count: > 0 } items) return;
            // Only the condition is rolled for and laid here; the other items are handed to it. If
            // the roll misses or the target refuses it, condition is null and the items are
            // dropped with it.
            var condition = ActionBuffHelper.CaucalMainActionBuff(caster, target, effect.GetBattleHitData(), first);
            (condition as CheckerApplyBuffAction)?.ApplyData = items;
        }
    }

    static void ApplyMonsterAttackAbility(MonsterComponent caster, AbilityModel ability)
    {
        foreach (var target in GetAbilityTargets(caster, ability.TargetStragety))
        {
            Lay(target);
            // Noted without a test for passing items, because a link ability stays with its unit.
            BattleManager.Instance.TeamAuras.Note(target, Lay);
        }

        // A new clone is asked for at each call, so that targets don't share one instance.
        void Lay(MonsterComponent target) => target.AddAttackLinkAbility(ability.GetCloneAttackLinkAbility());
    }

    /// <summary>
    /// Heals and controls act in the moment, so they must not be repeated as part of a lasting
    /// aura.
    /// </summary>
    static bool IsPassing(EffectTypeItemData item) =>
        item.type == (int)DelayEffectType.HEAL || ControlDebuffAction.IsControlType((DelayEffectType)item.type);
}
