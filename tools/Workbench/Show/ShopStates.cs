namespace Pembra.Bench;

/// <summary>The shop and its dialogs in a running game.</summary>
public static class ShopStates
{
    [State("UI/ShopAndInventory/ShopAndIvyScreen")]
    static void Goods(Play play) => ShopAndIvyScreen.Show(ivyView: false);

    [State("UI/ShopAndInventory/ShopAndIvyScreen", "inventory")]
    static void Inventory(Play play) => ShopAndIvyScreen.Show(ivyView: true);

    [State("UI/ShopAndInventory/ConfirmBuyDialog")]
    static void Confirmation(Play play) => new ItemUseOrBuyLogic("2").DoBuy();

    [State("UI/ShopAndInventory/EnergyNotEnoughDialog")]
    static void Shortage(Play play) => EnergyNotEnoughDialog.Show(needed: 90);

    [State("UI/ShopAndInventory/EnergyAddDialog")]
    static void TopUp(Play play) => EnergyAddDialog.Show();

    [State("UI/CustomReward/CustomRewardView")]
    static void Rewards(Play play) => CustomRewardView.Show(new()
    {
        TitleStr = LocManager.DialogString("buy_success_title"),
        Reward = ["gold[300]", "monster_6", "item_3[2]", "coin[10000]", "gApple[5]"],
    });

    [State("UI/ShopAndInventory/CashAndBuyItemRender")]
    static void GoldPacks(Play play)
    {
        foreach (var (index, pack) in GameConfig.IapItemMap.allValue.Index())
        {
            SceneObjectHelper.CreateUI<CashAndBuyItemRender>(
                "UI/ShopAndInventory/CashAndBuyItemRender", SceneManager.Instance.tipsLayer, new(0, 380 - 130 * index, 0))!.setData(pack);
        }
    }
}
