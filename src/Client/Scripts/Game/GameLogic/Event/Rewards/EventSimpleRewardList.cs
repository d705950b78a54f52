namespace Pembra;

/// <summary>The rewards of one row of the tables.</summary>
public class ClaimEventRankRewardModel
{
    public List<BattleReward> RewardList { get; } = [];

    /// <summary>The scroll view around the strip, which gets the drags that aren't sideways.</summary>
    public object? Parent { get; set; }

    public bool HasMonster => RewardList.Exists(reward => reward.Type == RewardType.Monster);

    /// <summary>What can't be read is left out.</summary>
    public virtual ClaimEventRankRewardModel ParseReward(string rewards)
    {
        RewardList.AddRange(BattleReward.ParseList(rewards));
        return this;
    }
}

/// <summary>Rewards side by side: centred while they fit, scrolling when they don't. A tap tells what one is.</summary>
public class EventSimpleRewardList : BaseList
{
    object? parent;

    protected override void Created()
    {
        base.Created();
        ListInitedAction = () => tableView!.SnapParent = parent;
        ItemClickedEvent += cell => EventRankRewardDetailView.Show(((EventSimpleRewardItemRender)cell).Model);
    }

    /// <param name="around">The scroll view that gets the drags up and down.</param>
    public void Show(IReadOnlyCollection<BattleReward> rewards, object? around)
    {
        parent = around;
        float room = Node.Parent!.Width, needed = rewards.Count * CellItemSize.X;
        Node.Width = Math.Min(room, needed);
        MoveType = needed <= room ? MovementType.Clamped : MovementType.Elastic;
        tableView?.m_MovementType = MoveType;
        SetListData(rewards);
    }
}
