namespace Pembra;

/// <summary>The reward that a cell of the story promises: a monster's card, or an item with its count.</summary>
public static class RewardIcon
{
    /// <summary>Gives the icon shown; none for a text that names no reward.</summary>
    public static SceneObject? Show(string rewardText, SceneObject monsterHolder, SceneObject itemHolder)
    {
        if (rewardText == "" || BattleReward.Parse(rewardText) is not { } reward) return null;
        bool isMonster = reward.Type == RewardType.Monster;
        monsterHolder.SetActive(isMonster);
        itemHolder.SetActive(!isMonster);
        if (isMonster)
        {
            var card = Held<MonsterSDItemRender3>(monsterHolder, "UI/Monster/MonsterSDItemRender3");
            card.setData(GameConfig.MonsterMap.findById(reward.RewardItem));
            return card.Node;
        }
        var itemRender = Held<ItemCountingIconItemRender>(itemHolder, "UI/Monster/ItemCountingIconItemRender");
        itemRender.setData(new ItemCountingIconItemRenderModel { Reward = reward });
        itemRender.showCount(reward.RewardCount > 1);
        return itemRender.Node;
    }

    // An icon that has flown into the reward view is gone for good, or was hidden in favour of its copy.
    static T Held<T>(SceneObject holder, string template) where T : ItemRender
    {
        var icon = holder.GetInChildren<T>() ?? SceneObjectHelper.CreateScaleToParentUI<T>(template, holder)!;
        icon.Node.SetActive(true);
        return icon;
    }
}
