namespace Pembra;

/// <summary>A monster as a reward: its small card and how many there are.</summary>
public class MonsterSDItemRender3WithCount : ItemRender
{
    public SceneObject CardHolder = null!;
    public Text CountTxt = null!;

    public MonsterSDItemRender3 itemRender =>
        field ??= SceneObjectHelper.CreateStretchUI<MonsterSDItemRender3>("UI/Monster/MonsterSDItemRender3", CardHolder)!;

    public override void setData(object? d)
    {
        base.setData(d);
        var reward = (BattleReward)d!;
        CountTxt.text = Numbers.Count(reward.RewardCount);
        CountTxt.Node.SetActive(reward.RewardCount > 1);
        itemRender.setData(GameConfig.MonsterMap.findById(reward.RewardItem));
    }
}
