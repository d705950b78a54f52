namespace Pembra;

/// <summary>The reward tab of a raid or tower: what each of the three rankings pays, and the prizes along the way.</summary>
public class RaidBossEventRewardView : BaseToggleView
{
    public BaseList RewardList = null!;
    public Text LevelLabel = null!;

    EventType currentEvent;

    public EventRewardType currentReward { get; private set; }

    public override void Init()
    {
        base.Init();
        RewardList.CellSizeCallback = (row, size, _) => size with { Y = RaidBossEventRewardItemRender.HeightOf((RaidBossRewardModel)row) };
        RewardList.SlideInWhenFilled();
    }

    public override void CreateChildren()
    {
        currentEvent = EventManager.GetCurrentEventType();
        LevelLabel.text = LocManager.DialogString(currentEvent == EventType.Raid ? "raid_tag_level" : "tower_tag_chapter");
        Select(0);
    }

    public override void OnSelectHandler(int idx)
    {
        currentReward = (EventRewardType)idx;
        RewardList.SetListData(Rows().Where(row => row.RewardList.Count > 0));
    }

    IEnumerable<ClaimEventRankRewardModel> Rows()
    {
        if (currentReward != EventRewardType.Level)
            return EventManager.GetRankRewardConfig(currentReward).Select(row =>
                new RaidBossRewardModel { IsRankReward = true, From = row.From, To = row.To, Parent = RewardList }.ParseReward(row.Reward));
        if (currentEvent == EventType.Raid)
            return RaidEventManager.GetLevelMonsterRewardConfig().Select(row =>
                new RaidBossRewardModel { BossLv = ConfigNumber.Parse(row.DescId), Parent = RewardList }.ParseReward(row.LevelReward));
        return GameConfig.GetTowerChapters().Select(row =>
            new RaidBossRewardModel { IsTower = true, BossLv = ConfigNumber.Parse(row.DescId), Parent = RewardList }
                .ParseReward(GameConfig.GetLastTowerEpisodeConfigByChapterId(row.DescId)?.RewardF ?? ""));
    }
}
