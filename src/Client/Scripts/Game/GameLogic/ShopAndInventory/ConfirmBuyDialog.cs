namespace Pembra;

/// <summary>The last question before gold is spent on goods.</summary>
public class ConfirmBuyDialog : BaseDialog, IHardwareBackButtonHandler
{
    public const string TemplatePath = "UI/ShopAndInventory/ConfirmBuyDialog";

    public Button ConfirmBtn = null!, CloseBtn = null!;
    public SceneObject ShopItemHolder = null!;
    public Text MessageTxt = null!;

    ShopItemIconItemRender itemRender = null!;
    Action? callback;

    protected override void Created()
    {
        ConfirmBtn.Click += Confirm;
        CloseBtn.Click += () => PopupManager.RemoveDialog(this);
        itemRender = ShopItemIconItemRender.CreateFramed(ShopItemHolder);
    }

    public void SetData(GoodsItemModel model, int price, Action? callback) => SetData(model.Config, price, callback);

    public void SetData(GoodsConfig goods, int price, Action? callback)
    {
        this.callback = callback;
        itemRender.setData(goods.Contents);
        MessageTxt.text = LocText.WithLineBreaks(
            VLoc.T2("dialog", "are_you_sure_to_buy_label", "pricie_num", price, "item_name", LocManager.GoodsName(goods.DescId)));
    }

    public void OnHardwareBackButtonPressed() => CloseBtn.Press();

    void Confirm()
    {
        if (IsRemoved) return;
        PopupManager.RemoveDialog(this);
        callback?.Invoke();
    }
}
