/*
 * Hosts the tabbed shop view and picks its tab from the screen's data, both when the children are
 * created and when new data arrives: true opens the items, anything else, null included, opens the
 * goods. A click on a row is handed to the row, which knows whether to buy or use.
 */
namespace Pembra;

/// <summary>Marlo's stall: goods for gold, and the player's own items. Its data says whether it opens on the items.</summary>
public class ShopAndIvyScreen : SceneScreen
{
    const string OwnTitle = "shop_screen_title";

    public ShopAndIvySelectView selectView = null!;

    public static ShopAndIvyScreen? Show(bool ivyView) => CreateRoot<ShopAndIvySceneType>(ivyView) as ShopAndIvyScreen;

    public override void Init()
    {
        base.Init();
        SetRoot(true);
        IsContentScreen = true;
        ShowTitleBar(true);
        SetTitle(LocManager.DialogString(VLoc.Exists("dialog", OwnTitle) ? OwnTitle : "show_monsters_label"));
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        selectView.ItemList.ItemClickedEvent += cell => ((ShopAndIvyItemRender)cell).doBuyOrUse();
        selectView.ChooseTab(m_data is true);
    }

    public override void ReSetData(object? data)
    {
        base.ReSetData(data);
        selectView.ChooseTab(data is true);
    }

    public override void OnExit()
    {
        // Leaving the shop clears the half-price alert, whether or not the offer was bought.
        if (AlertManager.Exists) AlertManager.ClearHalfPriceItemAlert();
    }

    public override void OnHardwareBackButtonPressed() => Game.ShowHome();
}
