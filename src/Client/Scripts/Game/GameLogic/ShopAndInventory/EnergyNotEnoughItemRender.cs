namespace Pembra;

/// <summary>One energy item in a dialog. Its button uses the item, or buys it when the player has none.</summary>
public class EnergyNotEnoughItemRender : Component
{
    public SceneObject ItemHolder = null!;
    public Text ItemTxt = null!, GainTxt = null!, UserOrBuyBtnTxt = null!;
    public Button UseOrBuyBtn = null!;

    ItemUseOrBuyLogic userOrBuyLogic = null!;

    public Action? AfterItemUsedCallback { get; set; }

    /// <summary>Takes the place of the usual way to use the item, and runs the given action when it is done.</summary>
    public Action<ItemsConfig, Action>? UseItemCallback { get; set; }

    public bool IsOwned => userOrBuyLogic.ItemsOwnded > 0;

    ShopItemIconItemRender itemRender => field ??= ShopItemIconItemRender.CreateFramed(ItemHolder);

    protected override void Created() => UseOrBuyBtn.Click += UseOrBuy;

    public void SetItem(ItemsConfig item)
    {
        userOrBuyLogic = new(item)
        {
            AfterItemBuyCallback = AfterBuy,
            LeavingCallback = () => Node.GetInParents<BaseDialog>()?.CancelDialog(),
        };
        int owned = userOrBuyLogic.ItemsOwnded;
        itemRender.setData($"item_{item.DescId}");
        ItemTxt.text = $"{LocManager.ItemName(item.DescId)} x {(IsOwned ? $"{owned}" : $"<color=red>{owned}</color>")}";
        GainTxt.text = item.Recovery(1) is var (amount, isPercent) ? $"+{amount}{(isPercent ? "%" : "")}" : "";
        UserOrBuyBtnTxt.text = LocManager.DialogString(IsOwned ? "use_item_with_space_label" : "buy_item_with_space_label");
    }

    void UseOrBuy()
    {
        if (!IsOwned) userOrBuyLogic.DoBuy();
        else if (UseItemCallback != null) UseItemCallback(userOrBuyLogic.ItemConfig, () => AfterBuy(used: true));
        else userOrBuyLogic.DoUse();
    }

    void AfterBuy(bool used)
    {
        if (!this.IsAlive()) return;
        SetItem(userOrBuyLogic.ItemConfig);
        if (used) AfterItemUsedCallback?.Invoke();
    }
}
