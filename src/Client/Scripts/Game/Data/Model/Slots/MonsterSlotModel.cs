/*
 * Turns the entanglement rows of a slotted card into effects and descriptions for its owner.
 * CreateEquipSlot calls EquipSlot, which handles plain rows itself and passes rows with a target
 * to CreateSpecialSlot; Dispose lets the card go again.
 */
namespace Pembra;

/// <summary>One filled entanglement slot and what its card gives to the owner.</summary>
public class MonsterSlotModel
{
    public MonsterModel slotMonster = null!;
    public List<SlotModify> slotEffectList = [];
    public List<SlotConfigDescData> configList = [];

    /// <summary>Counted from 1.</summary>
    public int Index { get; private set; }
    public bool HasSlotAbilityFlag { get; private set; }

    public static MonsterSlotModel CreateEquipSlot(MonsterModel owner, MonsterModel slot, int slotIndex)
    {
        var model = new MonsterSlotModel();
        model.EquipSlot(owner, slot, slotIndex);
        return model;
    }

    public void EquipSlot(MonsterModel owner, MonsterModel slot, int slotIndex)
    {
        slotEffectList = [];
        configList = [];
        Index = slotIndex;
        slotMonster = slot;
        if (slot.OwnerType == MonsterOwnerType.Player) slot.ClearSlotFromOwner();

        var rows = slot.GetSlotAbilityList() ?? [];
        // Counts rows before their targets are checked, so it can be true while no effect applies
        // to this owner.
        HasSlotAbilityFlag = rows.Count > 0;
        bool same = SlotRules.IsSameType(owner.Config, slot.Config);
        foreach (var row in rows)
        {
            if (!string.IsNullOrEmpty(row.Target))
            {
                CreateSpecialSlot(owner, slot, row);
                continue;
            }
            slotEffectList.Add(SlotModify.CreateModify(row.DelayEffect, same));
            // Put in front, so plain rows stand before targeted ones and in reverse: plain A and B
            // with targeted C end as B, A, C.
            configList.Insert(0, new(row, same));
        }
    }

    /// <summary>A row that works only for the owners it names.</summary>
    public void CreateSpecialSlot(MonsterModel owner, MonsterModel slot, MonsterEntanglementConfig config)
    {
        if (!config.Target.Split(';').Contains(owner.DescId)) return;

        // One row may list several effects; they share a single description and get no same-type
        // bonus.
        foreach (string effect in config.DelayEffect.Split(';', StringSplitOptions.RemoveEmptyEntries))
            slotEffectList.Add(SlotModify.CreateModify(effect, sameType: false));
        configList.Add(new(config, IsSame: false));
    }

    public void Dispose()
    {
        slotEffectList.Clear();
        configList.Clear();
        HasSlotAbilityFlag = false;
        // The owner's id is cleared while the card can still be reached; a second call finds null
        // and skips this.
        slotMonster?.SlotOwnerID = "";
        slotMonster = null!;
    }
}
