namespace Pembra;

/// <summary>A reward with its name below it: in the pop-up, on an event's strip, among a battle's loot.</summary>
public class CustomRewardItemRender : ItemRender
{
    public SceneObject CardItemHolder = null!, ItemHolder = null!;
    public Text NameTxt = null!;

    public RewardIcon Icon { get; private set; } = null!;
    public Text CountTxt => Icon.RewardCountTxt;

    public override void setData(object? data)
    {
        base.setData(data);
        var reward = (BattleReward)data!;
        Icon = RewardIcon.Show(reward, CardItemHolder, ItemHolder);
        NameTxt.text = reward.GetItemLocName();
    }
}
