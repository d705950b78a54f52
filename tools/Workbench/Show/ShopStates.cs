/*
 * Opens the shop, its dialogs and the store's sheet through the game's own calls instead of taps.
 * The states that depend on the store wait for it to open before they go on.
 */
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

    /// <summary>
    /// Each entry is a reward text with the amount in brackets, and monster_6 goes without one.
    /// Currencies, a monster and an item are mixed to show how they look side by side.
    /// </summary>
    [State("UI/CustomReward/CustomRewardView")]
    static void Rewards(Play play) => CustomRewardView.Show(new()
    {
        TitleStr = LocManager.DialogString("buy_success_title"),
        Reward = ["gold[300]", "monster_6", "item_3[2]", "coin[10000]", "gApple[5]"],
    });

    [State("UI/ShopAndInventory/CashBuyScreen")]
    static void GemShop(Play play)
    {
        play.UntilStoreOpens();
        CashBuyScreen.Show();
    }

    [State("UI/ShopAndInventory/SimulatedStoreSheet")]
    static void StoreSheet(Play play)
    {
        play.UntilStoreOpens();
        // Starting to buy the starter pack brings up the sheet. The state stops there and leaves
        // the purchase unanswered.
        IapHelper.Instance.BuyMarketItem(IapHelper.StarterPackConfig()!, null);
    }
}
