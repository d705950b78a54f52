namespace Pembra;

/// <summary>Asks before a card leaves its slot by a sale, a merge or a move. A callback is told whether the player backed out.</summary>
public static class MonsterSlotChecker
{
    public static void CheckSlot(MonsterModel monster, Action<bool> Callback) => CheckSlotList([monster], Callback);

    public static void CheckSlotDic(Dictionary<string, MonsterModel> monsterDic, Action<bool> Callback) =>
        CheckSlotList([.. monsterDic.Values], Callback);

    public static void CheckSlotList(List<MonsterModel> monsterList, Action<bool> Callback)
    {
        var slotted = monsterList.FindAll(monster => monster.IsEquiped);
        if (slotted.Count == 0) Callback(false);
        else ShowSlotWarning(slotted, Callback);
    }

    public static void ShowSlotWarning(List<MonsterModel> monsterList, Action<bool> Callback)
    {
        var dialog = MonsterSaleNoticeDialog.Ask(monsterList, [], Callback);
        if (monsterList.Count > 1)
            dialog.NoticeTxt.text = VLoc.T("dialog", "monster_remove_slot_list_label");
        else if (MonsterCache.Get(monsterList[0].SlotOwnerID) is { } owner)
            dialog.NoticeTxt.text = VLoc.T2("dialog", "monster_remove_slot_label", "target", owner.Config.NameStr);
    }

    /// <summary>Takes the card out of its owner's slots, first on the server. A failed call doesn't call back.</summary>
    public static void CheckSlotRemoveOwner(MonsterModel monster, Action callback)
    {
        if (!monster.IsEquiped || MonsterCache.Get(monster.SlotOwnerID) is not { } owner)
        {
            callback();
            return;
        }

        var remaining = owner.GetSlotIDList().FindAll(id => id != monster.Id);
        Entanglement.Save(owner, remaining, () => Entanglement.ReportStrength([owner.Id], callback));
    }
}
