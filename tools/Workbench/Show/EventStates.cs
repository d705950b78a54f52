/*
 * Brings up event screens and battle results on demand. The raid and tower states move time into
 * the second half of the next event of their type, then sync and show it; the daily ones prepare
 * the account and restart instead. States for single tabs start from one of these and tap further.
 * The result views are shown directly with made-up figures, so no battle has to be fought.
 */
using Pembra.Server;

namespace Pembra.Bench;

/// <summary>The events on their days, and the results of their battles without the battles.</summary>
public static class EventStates
{
    /// <summary>
    /// Lands 60 past the half rather than on the boundary, so the second half has surely begun. The
    /// date comes from the server's own calendar.
    /// </summary>
    public static Play SkipToSecondHalf(this Play play, EventType type) => play.SkipTo(play.Server.Get<Calendar>().NextEvent(type).Half + 60);

    [State("UI/Event/Raid/RaidBossEventMainView"), State("UI/Event/Raid/RaidBossEventScreen")]
    public static void EnterRaid(this Play play)
    {
        play.SkipToSecondHalf(EventType.Raid);
        RaidEventManager.Instance.SyncAndShow();
        play.Find<RaidBossEventMainView>();
    }

    [State("UI/Event/Raid/RaidBossEventRankView")]
    static void RaidRanking(Play play) => OpenRaidTab(play, "RankTab");

    [State("UI/Event/Raid/RaidBossEventRewardView")]
    static void RaidPrizes(Play play) => OpenRaidTab(play, "RewardTab");

    [State("UI/Event/Raid/RaidBossEventIntroView")]
    static void RaidRules(Play play) => OpenRaidTab(play, "IntroTab");

    [State("UI/Event/Tower/TowerEventMainView"), State("UI/Event/Tower/TowerEventScreen")]
    [State("UI/Event/Tower/TowerEventTradeView"), State("UI/Event/Tower/Parts/Screen")]
    public static void EnterTower(this Play play)
    {
        play.SkipToSecondHalf(EventType.Tower);
        TowerEventManager.Instance.SyncAndShow();
        play.Find<TowerEventMainView>();
    }

    [State("UI/Event/Tower/TowerStoryScreen")]
    static void TowerChapters(Play play)
    {
        play.EnterTower();
        play.Tap("StoryTab").Wait(1);
    }

    [State("UI/Event/Tower/TowerChapterScreen"), State("UI/Event/Tower/TowerEpisodeItemRender")]
    static void TowerFloors(Play play)
    {
        play.EnterTower();
        play.Tap("EpisodeBtn").Wait(1);
    }

    /// <summary>
    /// Returns the play so that the tab states can tap on from here; Exhibit ignores the value when
    /// it opens this state itself.
    /// </summary>
    [State("UI/Event/Routine/RoutineEventScreen")]
    static Play Daily(Play play)
    {
        // Level and dramas are changed on the server's account, so the restart follows both and
        // comes before the activity is shown.
        play.Console.Level(20);
        play.Console.Edit(player => player.WorldBossDramas = ["5001", "5002", "5003"]);
        play.Restart();
        Game.ShowActivity(0);
        return play.Wait(1);
    }

    [State("UI/Event/Routine/Parts/WorldBossTab")]
    static void WorldBossTab(Play play) => Daily(play).Tap("WorldBossTab").Wait(1);

    [State("UI/Event/Routine/EndlessView")]
    static void EndlessTab(Play play) => Daily(play).Tap("EndlessTab").Wait(1);

    [State("UI/Battle/TowerBattleEndView")]
    static void Tower(Play play)
    {
        // The view wants handled rewards, not the raw strings. The 90 points here and the 90
        // passed to the view below describe the same win, so change them together.
        var won = Player.Instance.HandlerRewards(new() { Reward = ["coin[1200]", "eventSummonPt[90]"] }, null, "", isFree: true);
        TowerBattleEndView.ShowBattleEndView(won, 90, firstHalf: true);
        play.Wait(2.2f);
    }

    [State("UI/Battle/WorldBossBattleEndView")]
    static void WorldBoss(Play play)
    {
        WorldBossBattleEndView.Show(new() { BossLevel = 12, Damage = 1_234_567, OldRank = 140, NewRank = 36 });
        play.Wait(2);
    }

    [State("UI/Battle/GuildRaidBattleEndView")]
    static void GuildRaid(Play play)
    {
        GuildRaidBattleEndView.Show(new() { Damage = 1200, BossLeft = 3800 });
        play.Wait(2);
    }

    /// <summary>
    /// Doesn't wait, unlike the battle results: the view gets only the time that Exhibit.Run lets
    /// pass afterwards.
    /// </summary>
    [State("UI/Battle/FirstTimeRewardView")]
    static void FirstItem(Play play) => FirstTimeRewardView.Show(BattleReward.Parse("item_2[3]")!, null);

    /// <summary>
    /// A monster reward comes with a model, where the item above passes null; the model is built
    /// here, so the player needn't own it.
    /// </summary>
    [State("UI/Battle/FirstTimeRewardView", "monster")]
    static void FirstMonster(Play play) =>
        FirstTimeRewardView.Show(BattleReward.Parse("monster_3[1]")!, MonsterModel.CreateLv1MonsterModel("3", "first", MonsterOwnerType.Npc));

    static void OpenRaidTab(Play play, string tab)
    {
        // Enters the raid anew for each tab, so no tab state depends on another having run first.
        play.EnterRaid();
        play.Tap(tab).Wait(1);
    }
}
