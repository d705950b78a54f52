/*
 * Shows one reward with its count and shortened name, and on a claim hands its icon to a
 * RewardClaimView whose CloseDelegate gets the callback, so a caller can play the next reward from
 * there.
 */
namespace Pembra;

/// <summary>One reward of a strip, which can fly into the pop-up when it is claimed.</summary>
public class EventSimpleRewardItemRender : CustomRewardItemRender
{
    const int LongestName = 10;

    public BattleReward Model => (BattleReward)data!;

    SceneObject animationRect => Icon.Node;

    public override void setData(object? data)
    {
        base.setData(data);
        CountTxt.text = Numbers.Count(Model.RewardCount);
        Icon.showCount(true);
        NameTxt.text = GameUtils.formatLimitString(LongestName, Model.GetItemLocName());
    }

    public void PlayClaimRewardAnim(Action callback)
    {
        // Emptied because just the icon's node is handed over; the texts would stay behind in the
        // strip.
        NameTxt.text = CountTxt.text = "";
        var monster = Model.Type == RewardType.Monster ? MonsterModel.CreateLv1MonsterModel(Model.RewardItem, "claim", MonsterOwnerType.Npc) : null;
        var view = RewardClaimView.OpenDialog();
        view.CloseDelegate = callback;
        view.MoveRewardItem(animationRect, new() { FirstReward = Model, MonsterReward = monster }, duplicate: false, showDetail: false);
    }
}
