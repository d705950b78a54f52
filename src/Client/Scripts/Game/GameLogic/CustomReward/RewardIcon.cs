namespace Pembra;

/// <summary>The picture of a reward wherever one is promised or won: a monster's card or a framed icon, with the count in its corner.</summary>
public abstract class RewardIcon : ItemRender
{
    public SceneObject ItemHolder = null!;
    public Text RewardCountTxt = null!;

    /// <summary>Draws the reward as large as the holder, on the icon that is there already if it is of the right kind.</summary>
    /// <param name="counted">False where a text beside it tells the count. One of a thing is never counted.</param>
    public static RewardIcon Show(BattleReward reward, SceneObject holder, bool counted = true)
    {
        var card = holder.GetInChildren<MonsterSDItemRender3WithCount>();
        var item = holder.GetInChildren<ItemCountingIconItemRender>();
        card?.Node.SetActive(false);
        item?.Node.SetActive(false);
        RewardIcon? held = reward.Type == RewardType.Monster ? card : item;
        return (held ?? Empty(reward, holder)).Draw(reward, counted);
    }

    /// <summary>For a template that gives cards and icons a place each: the other place is hidden.</summary>
    public static RewardIcon Show(BattleReward reward, SceneObject cardHolder, SceneObject itemHolder, bool counted = true)
    {
        bool isMonster = reward.Type == RewardType.Monster;
        cardHolder.SetActive(isMonster);
        itemHolder.SetActive(!isMonster);
        return Show(reward, isMonster ? cardHolder : itemHolder, counted);
    }

    /// <summary>Gives the icon's object; none for a text that names no reward.</summary>
    public static SceneObject? Show(string rewardText, SceneObject cardHolder, SceneObject itemHolder) =>
        BattleReward.ParseList(rewardText) is [var reward, ..] ? Show(reward, cardHolder, itemHolder).Node : null;

    /// <summary>A new icon without a count, whatever the holder has in it.</summary>
    public static RewardIcon Create(BattleReward reward, SceneObject holder) => Empty(reward, holder).Draw(reward, counted: false);

    public void showCount(bool show) => RewardCountTxt.Node.SetActive(show);

    protected abstract void SetReward(BattleReward reward);

    static RewardIcon Empty(BattleReward reward, SceneObject holder) => SceneObjectHelper.CreateScaleToParentUI<RewardIcon>(
        reward.Type == RewardType.Monster ? "UI/Monster/MonsterSDItemRender3WithCount" : "UI/Monster/ItemCountingIconItemRender",
        holder, forceSquare: true)!;

    RewardIcon Draw(BattleReward reward, bool counted)
    {
        Node.SetActive(true);
        SetReward(reward);
        showCount(counted && reward.RewardCount > 1);
        return this;
    }
}
