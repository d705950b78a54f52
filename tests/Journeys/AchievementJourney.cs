using Pembra.Bench;

namespace Pembra.Tests;

public sealed class AchievementJourney
{
    const string Feather = "4";

    static int Badge => Alerts("AchieveNumIndicator");

    static IEnumerable<string> ClaimableFeats => AchievementManager.Instance.DataList
        .Where(state => state.Claimable && GameConfig.AchievementMap.findById(state.Id)!.TriggerType > 0).Select(state => state.Id);

    [Fact]
    public void Steps_are_claimed_one_by_one_or_all_at_once_and_a_finished_row_folds_away()
    {
        using var play = Play.Start(server =>
        {
            server.Level(15);
            server.Edit(player => player.Deeds[Deed.TeamSaved] = 1);
        });
        Assert.Equal(2, Badge);
        play.FromMore("AchievementBtn").Look("trophies").Tap("Growing Up").Wait(1.5f).Look("trophy-claimed").CloseReward();
        play.UntilSees("still waiting: 3").Look("trophy-rest").Tap("Cancel").Wait(1).UntilSees("15/5");
        Assert.Equal(2, Badge);

        play.Tap("Growing Up").Wait(1.5f).CloseReward().Tap("Button2").UntilSees("2 more").Wait(0.5f).Look("trophy-all").Tap("OkBtn");
        play.UntilSees("15/20").Tap("Musical Chairs").Wait(1.5f).CloseReward();
        Assert.Equal((0, false), (Badge, play.Sees("Musical Chairs")));
        play.AssertBooksAgree();

        play.Tap("homeBtn").FromMore("AchievementBtn");
        var listed = play.Find<RewardRowList>().ItemList.getDataProvider().Cast<AchievementItemModel>().Select(row => row.model).ToList();
        Assert.True(listed.Exists(state => state.Finished) && !listed.Exists(state => state.IsHidden));
        play.Swipe("ItemList", 0, 300).Wait(2).Look("trophies-later");
    }

    [Fact]
    public void A_lone_giant_wins_four_at_once_without_a_restart()
    {
        using var play = Play.Start(server =>
        {
            server.Story(11);
            string giant = server.Monster("47", 70);
            server.Edit(player => player.Parties[0] = [giant]);
        });
        int before = Badge;
        play.Fight("10").UntilWon();
        play.Settle();
        Assert.Equal(["1", "3", "4", "9"], ClaimableFeats);
        Assert.Equal(before + 4, Badge);
    }

    [Fact]
    public void One_skill_cast_again_and_again_is_a_trick()
    {
        using var play = Play.Start(server =>
        {
            server.Story(16);
            server.Item(Feather, 50);
            server.MonsterLevel("1", 12);
            server.Edit(player => player.Parties[0] = ["1"]);
        });
        play.Fight("17").Tap("autoToggle");
        while (!play.Until(play.Shows<BaseDialog>, 200).Shows<BattleEndView>())
            play.Tap(play.Shows<BattleReviveDialog>() ? "Revive" : "Button1").Wait(1);
        Assert.Contains("2", ClaimableFeats);
        Assert.DoesNotContain("1", ClaimableFeats);
    }

    [Fact]
    public void Twenty_revives_count_although_the_battle_is_lost()
    {
        using var play = Play.Start(server =>
        {
            server.Story(34);
            server.Item(Feather, 99);
        });
        FallAgainAndAgain(play.Fight("35"), revives: 20).UntilSees("Not this time");
        Assert.Equal(["5", "6", "7", "8"], ClaimableFeats);
    }

    [Fact]
    public void Revives_in_a_raid_count_too()
    {
        using var play = Play.Start(server =>
        {
            server.Level(20);
            server.Item(Feather, 9);
        });
        play.SkipToEvent(EventType.Raid).EnterEvent().Tap("SearchBtn").Tap("Button2").Tap("AriseRaidBossView/RaidBtn").TakeTeam();
        FallAgainAndAgain(play.PlayOn(play.Shows<BattleStartAnim>), revives: 2).Find<RaidBattleEndView>();
        Assert.Equal(["5"], ClaimableFeats);
    }

    static Play FallAgainAndAgain(Play play, int revives)
    {
        var team = MonsterManager.Instance.LeftMonsters.Values;
        for (int falls = 0; falls <= revives; falls++)
        {
            play.Until(() => team.Count == 4 && team.All(unit => unit.InBattle) && !BattleManager.Instance.BattleLocked);
            foreach (var unit in team.ToList()) unit.ForceDead();
            play.Find<BattleReviveDialog>();
            if (falls < revives) play.Tap("Revive").Wait(0.3f);
        }
        return play.Tap("Give up");
    }
}
