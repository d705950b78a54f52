namespace Pembra;

/// <summary>One reward of the pop-up: a monster's card or an icon, with its count and its name.</summary>
public class CustomRewardItemRender : ItemRender
{
    public SceneObject CardItemHolder = null!, ItemHolder = null!;
    public Text CountTxt = null!, NameTxt = null!;

    MonsterCountingSDItemRender2 Card => field ??=
        SceneObjectHelper.CreateScaleToParentUI<MonsterCountingSDItemRender2>("UI/Monster/MonsterCountingSDItemRender2", CardItemHolder)!;

    ShopItemIconItemRender Icon => field ??= ShopItemIconItemRender.CreateFramed(ItemHolder);

    public override void setData(object? data)
    {
        base.setData(data);
        var reward = (BattleReward)data!;
        bool isMonster = reward.Type == RewardType.Monster;
        CardItemHolder.SetActive(isMonster);
        ItemHolder.SetActive(!isMonster);
        if (isMonster)
        {
            Card.setData(new MonsterCountingSDItemRender2Model { Reward = reward, Data = GameConfig.MonsterMap.findById(reward.RewardItem) });
            Card.showCount(false);
        }
        else Icon.setData(reward);

        NameTxt.text = reward.GetItemLocName();
        CountTxt.text = $"{reward.RewardCount}";
        CountTxt.Node.SetActive(reward.RewardCount > 1);
    }
}
