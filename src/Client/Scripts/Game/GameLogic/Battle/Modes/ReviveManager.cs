/*
 * Leads from a lost battle through up to two dialogs to a revival or a refusal. ShowRevive stores
 * the two callbacks, Offer sets the number of items needed, and OnReviveCheck either uses them or
 * offers to buy the missing ones first. A failed purchase or use returns to Offer, which starts
 * the count again. The index carries over between revivals until Reset.
 */
namespace Pembra;

/// <summary>The second chance after a loss: paid with revive items, more of them each time, and gold buys those that are missing.</summary>
public class ReviveManager : SceneSingleton<ReviveManager>
{
    Action? reviveOK, reviveCancel;
    int index, needCount, leftCount;

    static ItemsConfig? Item => GameConfig.ItemsMap.allValue.FirstOrDefault(item => item.Type == ItemType.ReviveItem);

    /// <summary>
    /// Needs an Item, so ShowRevive tests Item first.
    /// </summary>
    static GoodsConfig? Goods => GameConfig.GoodsMap.allValue.FirstOrDefault(goods => goods.SellsOne(Item!.DescId));

    int Price => Goods!.Price * leftCount;

    public void ShowRevive(Action reviveOK, Action reviveCancel)
    {
        this.reviveOK = reviveOK;
        this.reviveCancel = reviveCancel;
        if (Item == null || Goods == null) reviveCancel();
        else Offer();
    }

    public void Reset() => index = needCount = leftCount = 0;

    void Offer()
    {
        if (!this.IsAlive()) return;
        // With counts of 1, 2 and 4, the first revival takes 1 item, the second 2, and each later
        // one 4.
        needCount = GameConst.reviveTimes[index];
        var dialog = SceneObjectHelper.CreateUI<BattleReviveDialog>("UI/Battle/BattleReviveDialog")!;
        dialog.SetData(new(needCount));
        dialog.Ask(OnReviveCheck, reviveCancel);
    }

    void OnReviveCheck()
    {
        // With 4 needed and 1 held, 3 must be bought. Zero or less means that the player has
        // enough.
        leftCount = needCount - ItemCache.GetItemCountByType(ItemType.ReviveItem);
        if (leftCount <= 0)
        {
            UseItems();
            return;
        }
        var dialog = SceneObjectHelper.CreateUI<BattleReviveCashDialog>("UI/Battle/BattleReviveCashDialog")!;
        dialog.SetData(new(leftCount, Price));
        dialog.Ask(OnBuyAndRevive, reviveCancel);
    }

    void OnBuyAndRevive()
    {
        if (Player.Instance.Wallet.Gold >= Price)
        {
            ShopAndIvyManager.Instance.BuyGoodsNew(Goods!.DescId, leftCount, Price, _ => UseItems(), showReward: false, failed: Offer);
            return;
        }
        Notices.Insistent("", "not_enough_money", "yes_label").SetButtonCallbacks(reviveCancel);
        StatNotification.SendSingerEvent(StatsEventNames.DLG_NO_GOLD);
    }

    void UseItems() => ShopAndIvyManager.Instance.UseItem(Item!.DescId, needCount, OnReviveOK, failed: Offer);

    void OnReviveOK()
    {
        if (!this.IsAlive()) return;
        // The count rises only after the items were used, and stops at the last entry so that the
        // index stays inside the list.
        index = Math.Min(index + 1, GameConst.reviveTimes.Count - 1);
        reviveOK?.Invoke();
    }
}
