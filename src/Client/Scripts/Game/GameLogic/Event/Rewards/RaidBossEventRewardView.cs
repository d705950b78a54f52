/*
 * Fills one list with the reward rows of the chosen tab. CreateChildren reads the current event
 * kind and selects tab 0. Each selection builds the list anew, from the event's own progress
 * rewards or from the config of the chosen ranking.
 */
namespace Pembra;

/// <summary>The reward tab of a raid or tower: what each of the three rankings pays, and the prizes along the way.</summary>
public class RaidBossEventRewardView : BaseToggleView
{
    public BaseList RewardList = null!;
    public Text LevelLabel = null!;

    IEventKind currentEvent = null!;

    public EventRewardType currentReward { get; private set; }

    public override void Init()
    {
        base.Init();
        RewardList.CellSizeCallback = (row, size, _) => size with { Y = RaidBossEventRewardItemRender.HeightOf((RaidBossRewardModel)row) };
        RewardList.SlideInWhenFilled();
    }

    public override void CreateChildren()
    {
        currentEvent = EventManager.Kind;
        LevelLabel.text = LocManager.DialogString(currentEvent.ProgressRewardsTitle);
        Select(0);
    }

    public override void OnSelectHandler(int idx)
    {
        currentReward = (EventRewardType)idx;
        var rewards = currentReward == EventRewardType.Level ? currentEvent.ProgressRewards : RankRewards();
        // Rows without a reward are dropped, since the height and the drawing of a level row read
        // its first one.
        List<RaidBossRewardModel> rows = [.. rewards.Where(row => row.RewardList.Count > 0)];
        // Set before the list is filled, because a cell passes it on as the target for drags when
        // it draws.
        rows.ForEach(row => row.Parent = RewardList);
        RewardList.SetListData(rows);
    }

    IEnumerable<RaidBossRewardModel> RankRewards() => EventManager.GetRankRewardConfig(currentReward).Select(row =>
        new RaidBossRewardModel { IsRankReward = true, From = row.From, To = row.To }.ParseReward(row.Reward));
}
