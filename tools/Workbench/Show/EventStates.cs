namespace Pembra.Bench;

/// <summary>The results of the events' battles, without the battles.</summary>
public static class EventStates
{
    [State("UI/Battle/TowerBattleEndView")]
    static void Tower(Play play)
    {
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

    [State("UI/Battle/FirstTimeRewardView")]
    static void FirstItem(Play play) => FirstTimeRewardView.Show(BattleReward.Parse("item_2[3]")!, null);

    [State("UI/Battle/FirstTimeRewardView", "monster")]
    static void FirstMonster(Play play) =>
        FirstTimeRewardView.Show(BattleReward.Parse("monster_3[1]")!, MonsterModel.CreateLv1MonsterModel("3", "first", MonsterOwnerType.Npc));
}
