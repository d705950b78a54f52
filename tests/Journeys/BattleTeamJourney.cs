/*
 * Opens the team screen with a made-up battle and checks which team it offers, what a triple fight
 * costs and when a fight can begin. Start gives the player teams of known strength and element;
 * Open shows the screen and stores the number of the confirmed team in the chosen field, which the
 * tests then read.
 */
using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>Choosing the team for a battle. By strength: team 2 led by Anima, team 0 by Divina, team 1 by Phantom.</summary>
public class BattleTeamJourney
{
    /// <summary>
    /// Answers the two questions that the screen asks about a battle with fixed values, so no story
    /// progress has to be built up.
    /// </summary>
    sealed class Battle(bool raceOver, bool mastered) : BattleData
    {
        public override bool CanUseRaceOver() => raceOver;

        public override bool IsThreeStarCompletedBefore() => mastered;
    }

    int? chosen;

    /// <summary>
    /// Against Phantom, Divina's team 0 comes before the stronger team 2, and against Anima it is
    /// Phantom's team 1. Where elements don't count, strength decides. The team used last time in
    /// the same battle goes before all that, but not in a side story.
    /// </summary>
    [Theory]
    [InlineData(MonsterAttribute.Phantom, true, null, 0)]
    [InlineData(MonsterAttribute.Anima, true, null, 1)]
    [InlineData(MonsterAttribute.Phantom, false, null, 2)]
    [InlineData(MonsterAttribute.Phantom, true, 1, 1)]
    [InlineData(MonsterAttribute.Phantom, true, 1, 0, true)]
    public void The_fittest_team_is_offered_first(MonsterAttribute boss, bool raceOver, int? lastTime, int offered, bool sideStory = false)
    {
        using var play = Start();
        // The battle's id is "9", so 8 means that the last fight was another one and its team is
        // of no concern.
        Player.Instance.LastPvEBattle = lastTime == null ? 8 : 9;
        Player.Instance.LastPvETeam = lastTime ?? 0;
        var battle = new Battle(raceOver, mastered: false) { BattleId = "9", BossType = boss };
        Open(play, battle, sideStory ? TeamsViewType.Sub : TeamsViewType.PVE).Tap("GoBattleBtn");
        Assert.Equal(offered, chosen);
        Assert.False(play.CanTap("MultiEnergyToggle"));
    }

    [Fact]
    public void The_team_that_a_swipe_is_still_bringing_in_fights()
    {
        using var play = Start();
        FTUEManager.SetNewUser(true); // the screen opens with a lesson
        Open(play, new Battle(raceOver: false, mastered: false));
        FTUEManager.SetNewUser(false);
        // The tap follows the swipe without a wait, while the teams are still sliding.
        play.Step().Swipe("TeamsSnap", 400, 0).Tap("GoBattleBtn");
        Assert.Equal(1, chosen);
    }

    [Fact]
    public void A_mastered_battle_can_be_fought_three_times_but_not_by_an_empty_team()
    {
        using var play = Start();
        var battle = new Battle(raceOver: true, mastered: true) { BossID = "16", BossType = MonsterAttribute.Phantom, BossLevel = 35 };
        var cost = Open(play, battle).Look("battle-team").Find<NewTeamsView>().TeamCostTxt;
        play.Tap("ShowInfoBtn").UntilSees("Phantom").Wait(0.5f).Look("battle-team-boss").Tap("MaskBtn");

        play.Tap("MultiEnergyToggle").Tap("Button1").Wait(0.5f);
        // Button1 declines, so the cost stays at 6 and the toggle goes back. Button2 accepts
        // below, which makes 3 * 6 = 18 and is remembered in the local data.
        Assert.Equal(("6", false), (cost.text, play.Find<NewSelectTeamScreen>().MultiEnergyToggle.IsOn));
        play.Tap("MultiEnergyToggle").Wait(0.5f).Look("battle-team-triple").Tap("Button2").Wait(0.5f);
        Assert.Equal(("18", 1), (cost.text, LocalData.Get<int>(LocalDataType.Pve_Multi_Energy)));

        play.Tap("TeamFilterSelectorItem").Wait(0.5f).Look("battle-team-selector").Tap("Team 5").Wait(0.5f).Look("battle-team-empty");
        Assert.False(play.CanTap("GoBattleBtn"));
        // Switching off asks no question and clears the remembered choice, even with an empty
        // team.
        play.Tap("MultiEnergyToggle");
        Assert.Equal(0, LocalData.Get<int>(LocalDataType.Pve_Multi_Energy));

        play.Tap("EditBtn").Find<NewTeamEditScreen>();
        Assert.True(play.Wait(0.5f).CanTap("Member4") && NewTeamsView.InTeamEditView);
    }

    static Play Start() => Play.Start(server => server.Edit(player =>
    {
        // Team 0 keeps its party and only gets something in Backs; team 2 gets a level 60 leader
        // and so becomes the strongest.
        server.Level(20);
        player.Parties[1] = ["2"];
        player.Parties[2] = [server.Monster("7", 60), "1"];
        player.Backs[0] = [server.Monster("5", 30)];
    }));

    Play Open(Play play, BattleData battle, BattleKind? kind = null)
    {
        var request = new SelectBattleTeamModel
        {
            BattleData = battle,
            ViewType = kind ?? TeamsViewType.PVE,
            EnergyCost = 6,
            SelectTeamAction = team => chosen = team,
        };
        UIScreen.CreateRootByKey<DramaSceneType>((int)DramaSceneType.SELECT_Team_SCREEN, request);
        return play.Wait(1.5f);
    }
}
