namespace Pembra;

/// <summary>What the player's rank is worth, monsters first. Claimed, the rewards fly into the pop-up one by one.</summary>
public class ClaimEventRankRewardView : BaseView
{
    public EventSimpleRewardList RewardList = null!;

    List<ItemRender> items = [];
    int itemIndex;
    Action? completeCallBack;

    public void Setup(ClaimEventRankRewardModel model) =>
        RewardList.Show([.. model.RewardList.OrderBy(reward => reward.Type != RewardType.Monster)], model.Parent);

    public void PlayClaimRewardAnim(Action callback)
    {
        items = RewardList.UsedItems();
        completeCallBack = callback;
        playNext();
    }

    public void playNext()
    {
        if (!this.IsAlive()) return;
        if (itemIndex < items.Count) ((EventSimpleRewardItemRender)items[itemIndex++]).PlayClaimRewardAnim(playNext);
        else completeCallBack?.Invoke();
    }
}
