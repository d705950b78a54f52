/*
 * Pairs a reward's framed picture with its formatted count, both set in setData from a small model
 * around the reward.
 */
namespace Pembra;

public class ItemCountingIconItemRenderModel
{
    public BattleReward Reward = null!;
}

/// <summary>A reward's picture with its count.</summary>
public class ItemCountingIconItemRender : RewardIcon
{
    public ItemCountingIconItemRenderModel? Model { get; private set; }

    public ShopItemIconItemRender itemRender => field ??= ShopItemIconItemRender.CreateFramed(ItemHolder);

    public override void setData(object? data)
    {
        base.setData(data);
        Model = (ItemCountingIconItemRenderModel)data!;
        RewardCountTxt.text = Numbers.Amount(Model.Reward.RewardCount);
        itemRender.setData(Model.Reward);
    }

    /// <summary>
    /// Wraps the bare reward, so that both ways in end in setData and Model is set in either case.
    /// </summary>
    protected override void SetReward(BattleReward reward) => setData(new ItemCountingIconItemRenderModel { Reward = reward });
}
