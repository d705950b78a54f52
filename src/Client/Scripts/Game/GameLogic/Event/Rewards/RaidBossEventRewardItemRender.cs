/*
 * Holds the data of one reward row and draws it in one of two layouts. A row of ranks gets the
 * strip with its whole reward list, a boss level or chapter gets the detailed panel with its first
 * reward. HeightOf chooses by the same IsRankReward flag as setData, so the two must change
 * together.
 */
namespace Pembra;

/// <summary>A row of the reward tab: a range of ranks, a raid's boss level or a tower's chapter.</summary>
public class RaidBossRewardModel : ClaimEventRankRewardModel
{
    public int From { get; init; }
    public int To { get; init; }
    public int BossLv { get; init; }
    public bool IsRankReward { get; init; }
    public bool IsTower { get; init; }

    public override RaidBossRewardModel ParseReward(string rewards) => (RaidBossRewardModel)base.ParseReward(rewards);
}

public class RaidBossEventRewardItemRender : ItemRender
{
    const float Margins = 84, StripHeight = 150;

    public Text RankTxt = null!;
    public EventSimpleRewardList rewardList = null!;
    public RaidBossMainViewReward rankReward = null!;

    /// <summary>
    /// A strip row takes 84 + 150 = 234. The other kind reads RewardList[0], so it must hold at
    /// least one reward.
    /// </summary>
    public static float HeightOf(RaidBossRewardModel row) =>
        Margins + (row.IsRankReward ? StripHeight : RaidBossMainViewReward.HeightOf(row.RewardList[0]));

    public override void setData(object? d)
    {
        base.setData(d);
        var model = (RaidBossRewardModel)d!;
        object? list = ((BaseList?)model.Parent)?.tableView;
        rewardList.Node.SetActive(model.IsRankReward);
        rankReward.Node.SetActive(!model.IsRankReward);
        SetHightlightScaleFactor(model.IsRankReward ? 0.97f : 1);
        RankTxt.text = Headline(model);
        if (model.IsRankReward) rewardList.Show(model.RewardList, list);
        else rankReward.SetData(model.RewardList[0], null, showCount: false);
        rankReward.SkillSnap.SnapParent = list;
    }

    string Headline(RaidBossRewardModel row)
    {
        if (row.IsTower) return VLoc.T2("dialog", "tower_chapter_reward", "level", idx + 1);
        if (!row.IsRankReward) return VLoc.T2("dialog", "raid_level_reward", "level", row.BossLv);
        // A To of 0 or less is an open end: From 101, To 0 takes the end text, while 4 to 10 takes
        // the range and 1 to 1 the single rank.
        string key = row.To <= 0 ? "raid_rank_reward_end" : "raid_rank_reward";
        return VLoc.T2("dialog", row.From == row.To ? "raid_rank_reward_one" : key, "from", row.From, "to", row.To);
    }
}
