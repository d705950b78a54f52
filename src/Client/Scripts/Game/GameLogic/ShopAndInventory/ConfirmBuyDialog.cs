/*
 * Shows goods with their price and runs the caller's action on a yes; the spending itself is left
 * to that action. The static Ask creates the dialog and passes on the goods' own price, while
 * callers of SetData may name another.
 */
namespace Pembra;

/// <summary>The last question before gold is spent on goods.</summary>
public class ConfirmBuyDialog : QuestionDialog
{
    public Button ConfirmBtn = null!, CloseBtn = null!;
    public SceneObject ShopItemHolder = null!;
    public Text MessageTxt = null!;

    ShopItemIconItemRender itemRender = null!;

    public static void Ask(GoodsConfig goods, Action confirmed) =>
        SceneObjectHelper.CreateUI<ConfirmBuyDialog>("UI/ShopAndInventory/ConfirmBuyDialog")!.SetData(goods, goods.Price, confirmed);

    protected override void Created()
    {
        ConfirmBtn.Click += Confirm;
        CloseBtn.Click += CancelDialog;
        // Must exist before SetData, which fills it without a null check.
        itemRender = ShopItemIconItemRender.CreateFramed(ShopItemHolder);
    }

    public void SetData(GoodsItemModel model, int price, Action callback) => SetData(model.Config, price, callback);

    /// <summary>Fills it and shows it.</summary>
    public void SetData(GoodsConfig goods, int price, Action callback)
    {
        itemRender.setData(goods.Contents);
        MessageTxt.text = LocText.WithLineBreaks(
            VLoc.T2("dialog", "are_you_sure_to_buy_label", "pricie_num", price, "item_name", LocManager.GoodsName(goods.DescId)));
        // This is the inherited Ask with one argument, not the static one above.
        Ask(callback);
    }
}
