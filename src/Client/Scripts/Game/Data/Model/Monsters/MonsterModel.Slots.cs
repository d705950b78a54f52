/*
 * Puts other cards into this card's slots, takes them out again and works out the numbers that
 * result. Cards come from stored IDs, from server data or as copies for a battle; these ways meet
 * in FillSlots, which calls AddMonsterSlot for each usable card and refreshes the numbers once at
 * the end. monsterSlots, slotStat and HasSlotFlag describe the same slots and have to change
 * together, while the slotted card points back through SlotOwnerID.
 */
using Pembra.Rpc;

namespace Pembra;

// Entanglement: other cards that sit in this card's slots and strengthen it.
public partial class MonsterModel
{
    public void AddMonsterSlot(MonsterModel monster, int slotIndex, bool UpdateDataFlag)
    {
        // A second card of the same kind is refused, even with another Id, and so is a card that
        // is already slotted here.
        if (HasSameDesMonster(monster.DescId) || monsterSlots?.ContainsKey(monster.Id) == true) return;

        var slot = MonsterSlotModel.CreateEquipSlot(this, monster, slotIndex);
        HasSlotFlag = true;
        (monsterSlots ??= []).Add(monster.Id, slot);
        (slotStat ??= MonsterSlotDataStat.CreateSlotStat()).AddSlotData(slot);
        monster.SlotOwnerID = Id;
        // FillSlots passes false and updates once after its last card.
        if (UpdateDataFlag) UpdateMonsterData();
    }

    public void RemoveMonsterSlot(MonsterModel monster)
    {
        if (monsterSlots == null || !monsterSlots.Remove(monster.Id, out var slot)) return;

        slotStat?.RemoveSlotData(slot);
        slot.Dispose();
        // After the last card slotStat has to go as well, so that UpdateMonsterData falls back to
        // the plain level numbers.
        if (monsterSlots.Count == 0) ClearMonsterSlot();
        else UpdateMonsterData();
    }

    public void ClearMonsterSlot()
    {
        // GetSlotList returns a new list, so the loop doesn't run over the dictionary itself.
        foreach (var slot in GetSlotList() ?? []) slot.Dispose();
        monsterSlots = null;
        slotStat = null;
        HasSlotFlag = false;
        // Comes after slotStat is dropped; before that, the slots would still count in SimAttack
        // and SimHP.
        UpdateMonsterData();
    }

    public void SetMonsterSlotIDS(List<string>? idlist)
    {
        // Null keeps the earlier IDs, so AddAutoSlots(null) fills the slots from them again; an
        // empty list replaces them and leaves the slots empty.
        if (idlist != null) slotIDS = [.. idlist];
    }

    public void AddMonsterSlotFromList()
    {
        if (slotIDS is { Count: > 0 }) FillSlots(slotIDS.Select(MonsterCache.Get));
    }

    public void AddAutoSlots(List<string>? idlist)
    {
        ClearMonsterSlot();
        ClearEquipAbility();
        SetMonsterSlotIDS(idlist);
        AddMonsterSlotFromList();
    }

    public void AddRPCMonsterSlot(List<MonsterBasicData>? monsterList, List<string>? etaAblityList)
    {
        if (monsterList is not { Count: > 0 }) return;

        // ConvertAll builds the cards once, so the loop below and FillSlots work on the same
        // objects. A lazy Select would create new cards, without the abilities, at the second
        // pass.
        var cards = monsterList.ConvertAll(CreateMonsterFromBasicData);
        foreach (var card in cards) card.SetOtherPlayerAbilityList(etaAblityList, null);
        FillSlots(cards);
    }

    /// <summary>Gives a battle's copy of a card copies of the slots that the player's own card has.</summary>
    public void CloneBattleSlotFromCache()
    {
        var original = MonsterCache.Exists && Id != null ? MonsterCache.Get(Id) : null;
        if (original == this) return; // clearing would empty the player's real slots

        ClearMonsterSlot();
        var copies = original?.GetSlotMosterList().ConvertAll(slotted => slotted.Clone()) ?? [];
        // Clone also copies SlotOwnerID; it is blanked here, and AddMonsterSlot sets it for the
        // cards it accepts.
        foreach (var copy in copies) copy.SlotOwnerID = "";
        FillSlots(copies);
    }

    public void ClearSlotFromOwner()
    {
        // Does nothing for a card that sits in no slot or whose owner isn't in the cache.
        if (!IsEquiped || MonsterCache.Get(SlotOwnerID) is not { } owner) return;

        owner.RemoveMonsterSlot(this);
        owner.RemoveEquipAbility(this);
    }

    public void ClearAllSlot()
    {
        ClearSlotFromOwner();
        ClearMonsterSlot();
        ClearEquipAbility();
    }

    public List<MonsterSlotModel>? GetSlotList()
    {
        var slots = monsterSlots?.Values.ToList();
        // A dictionary promises no order, so the slots are sorted by Index; the result is a new
        // list, or null without slots.
        slots?.Sort(SortIndexCompare);
        return slots;
    }

    public List<string> GetSlotIDList() => GetSlotMosterList().ConvertAll(monster => monster.Id);

    public List<MonsterModel> GetSlotMosterList() => GetSlotList()?.ConvertAll(slot => slot.slotMonster) ?? [];

    /// <summary>What this card gives to the owner of the slot it sits in.</summary>
    public List<MonsterEntanglementConfig>? GetSlotAbilityList() => Config.EntanglementIds is { Count: > 0 } ids
        ? slotAbilityList ??= [.. ids.Select(GameConfig.MonsterEntanglementMap.findById).OfType<MonsterEntanglementConfig>()]
        : null;

    public bool HasSameDesMonster(string mDesID) => monsterSlots?.Values.Any(slot => slot.slotMonster.DescId == mDesID) == true;

    /// <summary>The numbers on screens. In battle the slots act through <see cref="GetSlotAblities"/> instead.</summary>
    public void UpdateMonsterData()
    {
        // Starts from the level's numbers each time, so repeated calls don't pile up the slots'
        // effect.
        SimAttack = SimLvAttack;
        SimHP = SimLvHP;
        if (slotStat == null) return;

        float attack = (int)slotStat.AttackModifer.ChangeBaseValueAndModify((int)SimLvAttack);
        // Works on the attack that AttackModifer has already changed, not on SimLvAttack.
        SimAttack = (int)slotStat.NormDamageModifer.ChangeBaseValueAndModify(attack);
        SimHP = (int)slotStat.HPModifer.ChangeBaseValueAndModify((int)SimLvHP);
    }

    /// <summary>
    /// Builds new abilities at each call; null when no card is slotted.
    /// </summary>
    public List<AbilityModel>? GetSlotAblities() => slotStat?.BattleAbilityList.ConvertAll(effect =>
    {
        var ability = AbilityModel.CreateEventAbility(nameof(AbilityType.entry), nameof(TargetStragetyType.self_ime), effect.DelayEffect);
        ability.SetSlotAbilityData(effect.IsSameType);
        return ability;
    });

    static int SortIndexCompare(MonsterSlotModel a, MonsterSlotModel b) => a.Index.CompareTo(b.Index);

    // A missing card leaves its position empty.
    void FillSlots(IEnumerable<MonsterModel?> cards)
    {
        foreach (var (position, card) in cards.Index())
        {
            // Slots count from 1, so the first and third card of a list whose second is missing go
            // to slots 1 and 3.
            if (card is { IsMonsterExsit: true }) AddMonsterSlot(card, position + 1, UpdateDataFlag: false);
        }
        UpdateMonsterData();
        UpdateEquipAbility();
    }
}
