/*
 * Draws a reward's card and count from one model. SetReward builds that model from a plain reward,
 * looking the monster up in the config, and passes it to setData, which also takes a ready model.
 */
namespace Pembra;

public class MonsterCountingSDItemRender2Model
{
    public BattleReward Reward = null!;
    public object? Data;    // what the card shows: a monster or its table row
}

/// <summary>A reward as a card with its count.</summary>
public class MonsterCountingSDItemRender2 : RewardIcon
{
    public MonsterCountingSDItemRender2Model? Model { get; private set; }
    /// <summary>
    /// The card is made on first use and kept.
    /// </summary>
    public ItemRender? itemRender => field ??= SceneObjectHelper.CreateStretchUI<ItemRender>("UI/Monster/MonsterSDItemRender3", ItemHolder);

    public override void setData(object? d)
    {
        base.setData(d);
        Model = (MonsterCountingSDItemRender2Model)d!;
        // A single item shows no number.
        showCount(Model.Reward.RewardCount > 1);
        RewardCountTxt.text = Numbers.Count(Model.Reward.RewardCount);
        itemRender?.setData(Model.Data);
    }

    protected override void SetReward(BattleReward reward) =>
        setData(new MonsterCountingSDItemRender2Model { Reward = reward, Data = GameConfig.GetMonster(reward.RewardItem) });
}
