namespace Pembra;

public class ItemCountingIconItemRenderModel
{
    public BattleReward Reward = null!;
}

/// <summary>A reward's picture with its count.</summary>
public class ItemCountingIconItemRender : ItemRender
{
    public SceneObject ItemHolder = null!;
    public Text RewardCountTxt = null!;

    public ItemCountingIconItemRenderModel? Model { get; private set; }

    public ShopItemIconItemRender itemRender =>
        field ??= SceneObjectHelper.CreateStretchUI<ShopItemIconItemRender>(ShopItemIconItemRender.TemplatePath, ItemHolder)!;

    public override void setData(object? data)
    {
        base.setData(data);
        Model = (ItemCountingIconItemRenderModel)data!;
        RewardCountTxt.text = $"{Model.Reward.RewardCount}";
        itemRender.UseShopAndInventoryBG();
        itemRender.setData(Model.Reward);
    }

    public void showCount(bool show) => RewardCountTxt.Node.SetActive(show);
}
