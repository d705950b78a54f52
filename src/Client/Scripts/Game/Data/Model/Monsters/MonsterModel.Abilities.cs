/*
 * Gathers the abilities a card has in battle from four sources: its own ids, ids lent by slotted
 * cards, event abilities and those from assistants. ParseAbility sets up the ids, the Add and
 * Equip methods fill the other sources, and GetAbilities joins them, testing the open state on
 * each call. Own abilities are built once and cached until ClearAllAbilities or ParseAbility drops
 * them, while lent ones are built anew each time, so changes made to a lent ability are lost by
 * the next call.
 */
namespace Pembra;

// The card's own abilities and those it is lent by slots, events and team mates.
public partial class MonsterModel
{
    public List<string> MonsterAbilityIDList => abilityIDList;

    /// <param name="getActiveFlag">Leaves out own and lent abilities that are still closed.</param>
    public List<AbilityModel> GetAbilities(bool getActiveFlag)
    {
        // Ids missing from the table are left out.
        abilityList ??= [.. abilityIDList.Select(AbilityModel.Create).OfType<AbilityModel>()];
        foreach (var ability in abilityList) CheckAbilityActive(ability, useDesID: true, "");

        // A copy, so that RemoveAll below doesn't thin out the cache.
        List<AbilityModel> abilities = [.. abilityList];
        foreach (var (id, lender) in equipAbilityIDList)
        {
            if (AbilityModel.Create(id) is not { } lent) continue;

            lent.IsEquipAbility = true;
            lent.EquipAbilityCastName = lender.Name;
            lent.EquipAbilityPro = lender.prof;
            // Tested with the lender's kind, as it is the lender that has to have opened it.
            CheckAbilityActive(lent, useDesID: false, lender.DesID);
            abilities.Add(lent);
        }
        // Done before the event and assistant abilities are joined, so those come back whatever
        // their state.
        if (getActiveFlag) abilities.RemoveAll(ability => !ability.IsActive);
        return [.. abilities, .. eventAbilities ?? [], .. assistantAbilities ?? []];
    }

    public List<AbilityModel> GetBattleAbilities() => [.. GetSlotAblities() ?? [], .. GetAbilities(true)];

    /// <summary>What this card hands to the team's leader when it stands in the assistant line.</summary>
    public List<AbilityModel> GetTeamAssistantAbilities(bool inclueServer) => GetAbilities(true).FindAll(ability =>
        !ability.IsEventAbility && ability.GetAbilityRange() != nameof(AbilityType.entry_leader) && ability.GetAbilityTarget() switch
        {
            nameof(TargetStragetyType.none) => false,
            nameof(TargetStragetyType.self_ime) => inclueServer && ability.IsSeverAbility(),
            _ => true,
        });

    /// <summary>
    /// Event abilities have no id and drop out here.
    /// </summary>
    public List<string> GetOpenAbilityList() => [.. GetAbilities(true).Select(ability => ability.AbilityID).OfType<string>()];

    /// <summary>Enemies have all but what a side story teaches: that is the player's to win.</summary>
    public void CheckAbilityActive(AbilityModel ability, bool useDesID, string otherID)
    {
        // Player asks MonsterCache; Other looks in the list from SetOtherPlayerAbilityList, so
        // without that call all of them are closed. In the last branch, owner types besides
        // Monster get false.
        if (OwnerType == MonsterOwnerType.Player) ability.CheckPlayerMonsterOpenState(useDesID ? DescId : otherID);
        else if (OwnerType == MonsterOwnerType.Other) ability.SetAbilityOpenState(CheckOtherPlayerAbilityOpen(ability.AbilityID));
        else ability.SetAbilityOpenState(OwnerType == MonsterOwnerType.Monster && ability.AbilityData?.openType != AbilityOpenType.SubStory);
    }

    /// <summary>
    /// Replaces the earlier list. Own and lent ids share it, as the check makes no difference
    /// between them.
    /// </summary>
    public void SetOtherPlayerAbilityList(List<string>? openList, List<string>? equipList) =>
        openAbilityList = [.. openList ?? [], .. equipList ?? []];

    public bool CheckOtherPlayerAbilityOpen(string? abilityID) => abilityID != null && openAbilityList?.Contains(abilityID) == true;

    /// <summary>
    /// Adds one on each call, so adding the same config twice makes the ability count twice.
    /// </summary>
    public void AddEventAbility(EventHelpersConfig config) =>
        (eventAbilities ??= []).Add(AbilityModel.CreateEventAbility(config.AbilityRange, config.AbilityStrategy, config.AbilityEffect));

    public void AddTowerEventAbility(EventHelpersConfig config) => AddEventAbility(config);

    public void AddAlbumEventAbility(EventHelpersConfig config, int level)
    {
        // Forces the entry range whatever the config says, which makes it an aura. Event abilities
        // are open from the start, so the level below takes hold at once.
        var ability = AbilityModel.CreateEventAbility(nameof(AbilityType.entry), config.AbilityStrategy, config.AbilityEffect);
        ability.SetAblityLevel(level);
        (eventAbilities ??= []).Add(ability);
    }

    public void AddAssistantAbilitiy(List<AbilityModel>? assistantList)
    {
        // The ability objects are taken over as they are, so this card and the list's owner share
        // them.
        if (assistantList is { Count: > 0 }) (assistantAbilities ??= []).AddRange(assistantList);
    }

    /// <summary>The assistants' abilities stay: a revive builds its units from the same cards.</summary>
    public void ClearAllAbilities()
    {
        // The next GetAbilities parses the own abilities again, which undoes levels and slot
        // bonuses set on them.
        abilityList = null;
        eventAbilities = null;
    }

    /// <summary>Only Savers lend; of two that have the same ability, the first does.</summary>
    public void ChangeEquipAbility(List<MonsterModel> monsters)
    {
        // Starts from nothing each time, so a card taken out of its slot stops lending.
        ClearEquipAbility();
        foreach (var saver in monsters.Where(monster => monster.IsSaverType))
        {
            var lender = EquipAbilityMonsterVO.Create(saver.DescId, saver.Config.NameStr, saver.Profession);
            // Lends closed abilities too; GetAbilities tests them later. TryAdd keeps the first
            // lender of an id.
            foreach (string id in saver.abilityIDList) equipAbilityIDList.TryAdd(id, lender);
        }
    }

    public void UpdateEquipAbility() => ChangeEquipAbility(GetSlotMosterList());

    /// <summary>
    /// Lends from the slotted cards except this one, so it works while the card is still in its
    /// slot.
    /// </summary>
    public void RemoveEquipAbility(MonsterModel monster) => ChangeEquipAbility(GetSlotMosterList().FindAll(slotted => slotted != monster));

    public void ClearEquipAbility() => equipAbilityIDList.Clear();

    void ParseAbility()
    {
        // An Npc gets no abilities of its own, whatever its row says.
        bool hasNone = OwnerType == MonsterOwnerType.Npc || string.IsNullOrEmpty(Config.AbilityIds);
        abilityIDList = hasNone ? [] : [.. Config.AbilityIds!.Split(';')];
        // Also drops what was lent, so UpdateEquipAbility has to run after this.
        equipAbilityIDList = [];
        abilityList = null;
    }
}
