/*
 * Compares its level with the highest one that the guild has beaten, and shows the state and the
 * reward accordingly.
 */
namespace Pembra;

/// <summary>One level's reward, marked as won, next or still to come.</summary>
public class GuildRaidRewardItemRender : ItemRender
{
    public SceneObject RewardGo = null!, PassedGo = null!, NextGo = null!, FutureGo = null!;
    public LocText LevelRewardInfo = null!;
    public RaidBossMainViewReward levelReward = null!;

    public int BossLevel { get; private set; }

    public override void setData(object? d)
    {
        base.setData(d);
        BossLevel = (int)d!;
        // With 3 levels beaten, next is 4: level 3 is passed, 4 is next and 5 lies ahead.
        int next = GuildRaidRewardScreen.Reached + 1;
        PassedGo.SetActive(BossLevel < next);
        NextGo.SetActive(BossLevel == next);
        FutureGo.SetActive(BossLevel > next);
        LevelRewardInfo.SetLocale("level_reward_info", "level", BossLevel);
        levelReward.SetData(GuildRaidRewardScreen.RewardOf(BossLevel), null, showCount: true);
        // Set in both directions, so a row reused for a later level loses its grey.
        foreach (var part in RewardGo.GetAllInChildren<Graphic>()) part.Grey = BossLevel < next;
    }
}
