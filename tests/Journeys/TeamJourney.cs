using Pembra.Bench;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>Editing teams. A new player's first team is the cards 1, 2 and 3.</summary>
public class TeamJourney
{
    static TeamData Teams => Player.Instance.Team;

    [Fact]
    public void A_chosen_monster_takes_the_first_free_place_and_turning_the_page_saves_once()
    {
        using var play = Play.Start(server =>
            Collect(server, ("7", 44), ("2", 35), ("13", 9), ("51", 20), ("5", 50), ("9", 28), ("18", 61), ("12", 3)));
        int saves = 0;
        NotificationCenter.UpdatePlayerCaptain += () => saves++;
        OpenTeams(play).Look("teams-start");

        play.Tap("Cheerer3").Find<TeamMemberSelectScreen>();
        play.Wait(0.5f).Look("teams-chooser");
        Assert.DoesNotContain(Cards(play), card => card.Model!.IsSaverType);
        play.TapCard("1"); // the leader can't leave for an empty place
        play.TapCard("6"); // the leader's twin
        Assert.True(play.Shows<TeamMemberSelectScreen>());
        Assert.Equal(["3", "4", "5"], Cards(play.Hold("AnimaToggle").Wait(0.5f)).Select(card => card.Model!.Id));
        Pick(play, "4");
        Assert.Equal("1 2 3 | 4", Shown(play));

        Pick(play.Tap("Member4"), "10");
        Pick(play.Tap("Member1"), "10");
        Assert.Equal("10 2 3 1 | 4", Shown(play));
        Pick(play.Tap("Member2"), "2");
        Assert.Equal("10 3 1 | 4", Shown(play));
        Pick(play.Tap("Member4"), "5");
        play.Wait(0.5f).Look("teams-edited");
        Assert.Equal(["1", "2", "3"], play.Account.Parties[0]);
        Assert.Equal(["1", "2", "3"], Teams.GetTeamIDs(0, TeamType.pve));

        play.Swipe("TeamsSnap", -400, 0).Wait(2).Look("teams-empty");
        Assert.Equal(["10", "3", "1", "5"], play.Account.Parties[0]);
        Assert.Equal(["4"], Teams.GetTeamIDs(0, TeamType.pveSub));
        Assert.Equal(Teams.GetPlayerTeamSTR(), play.Account.Strength);

        play.Tap("Member2").Tap("Cheerer1").Wait(0.5f);
        Assert.False(play.Shows<TeamMemberSelectScreen>());
        play.Swipe("TeamsSnap", 400, 0).Wait(2);
        Assert.Equal(1, saves);

        play.Tap("ShowTeamActivateAbilityBtn").Wait(0.5f).Look("teams-abilities").Back();
        play.Tap("SubTipBtn").Wait(0.5f).Look("teams-backs").Back().Wait(0.5f);
    }

    [Fact]
    public void Editing_before_a_battle_begins_with_the_team_that_was_offered()
    {
        using var play = Play.Start(server =>
        {
            server.Story(9);
            string giant = server.Monster("47", 60);
            server.Edit(player => player.Parties[2] = [giant]);
        });
        play.OpenEpisodes("10").TapEpisode("10").UntilSees("Team 3").Tap("EditBtn").Find<NewTeamEditScreen>();
        Assert.Equal("4 | ", Shown(play.Wait(0.5f).Look("teams-from-battle")));
        Assert.True(play.Sees("Team 3"));
    }

    [Fact]
    public void A_refused_save_is_sent_again_when_the_screen_closes()
    {
        using var play = Play.Start(server => server.Monster("7", 44));
        Pick(OpenTeams(play).Tap("Member4"), "4");
        play.Console.FailNextCall(GameErrorCodes.TeamMemberShouldNeverDuplicate);
        play.Swipe("TeamsSnap", -400, 0).Find<GenericDialog>();
        Assert.Equal(3, Teams.GetTeamIDs(0, TeamType.pve).Count);

        play.Tap("Button1").Tap("homeBtn").Until(() => Teams.GetTeamIDs(0, TeamType.pve).Count == 4);
        Assert.Equal(["1", "2", "3", "4"], play.Account.Parties[0]);
        Assert.False(NewTeamsView.InTeamEditView);
    }

    [Fact]
    public void A_list_opened_from_the_chooser_waits_for_the_save()
    {
        using var play = Play.Start(server => Collect(server, ("7", 44)));
        Pick(OpenTeams(play).Tap("Member4"), "4");
        play.Tap("Cheerer1").Wait(0.5f).OpenMyMonsters();
        Assert.Contains("4", play.Find<MonstersSelectView>().GetViewData().BattleMainTeamMonsters);
    }

    [Fact]
    public void Closing_the_window_keeps_the_edit()
    {
        using var play = Play.Start(server => server.Monster("7", 44));
        Pick(OpenTeams(play).Tap("Member4"), "4");
        GameClient.Stop();
        Assert.Equal(["1", "2", "3", "4"], play.Account.Parties[0]);
    }

    [Fact]
    public void Minimising_the_window_keeps_the_edit()
    {
        using var play = Play.Start(server => Collect(server, ("7", 44), ("2", 35)));
        Pick(OpenTeams(play).Tap("Member4"), "4");
        Pick(play.Minimise(1).Tap("Cheerer1"), "5");
        play.Tap("Cheerer2").Find<TeamMemberSelectScreen>();
        play.Minimise(31).GoHome();
        Assert.Equal("1 2 3 4 | 5", $"{string.Join(' ', play.Account.Parties[0])} | {string.Join(' ', Teams.GetTeamIDs(0, TeamType.pveSub))}");

        Pick(OpenTeams(play).Tap("Member4"), "4"); // takes it out
        Assert.Equal(["1", "2", "3"], play.CloseMinimised().Account.Parties[0]);
    }

    [Fact]
    public void A_reload_in_the_middle_of_editing_leaves_both_ends_alike()
    {
        using var play = Play.Start(server => server.Monster("7", 44));
        Pick(OpenTeams(play).Tap("Member4"), "4");
        Game.Reload();
        play.Wait(1).GoHome();
        Assert.Equal(play.Account.Parties[0], Teams.GetTeamIDs(0, TeamType.pve));
    }

    [Fact]
    public void A_monster_that_cannot_join_is_not_asked_to_leave_its_slot()
    {
        using var play = Play.Start(server =>
        {
            Collect(server, ("7", 90), ("13", 50), ("5", 50));
            server.Edit(player => player.Cards["4"].Entanglements = ["5", "6"]);
        });
        OpenTeams(play).Tap("Member4").TapCard("5");
        Assert.False(PopupManager.Instance.AnyOpenDialogs());
        Assert.True(MonsterCache.Get("5")!.IsEquiped);

        play.TapCard("6");
        play.Look("teams-slot-warning").Tap("OkBtn").Find<NewTeamEditScreen>();
        Assert.Equal("1 2 3 6 | ", Shown(play));
        Assert.Equal(["5"], play.Account.Cards["4"].Entanglements!);
    }

    [Fact]
    public void A_newcomer_leaves_its_slot_with_the_strength_it_lent_and_cannot_be_sold_before_the_save()
    {
        using var play = Play.Start(server => server.Edit(player =>
        {
            Collect(server, ("3", 90), ("2", 50));
            player.Parties[0].Add("4");
            player.Cards["4"].Entanglements = ["5"];
        }));
        int bonded = Teams.GetPlayerTeamSTR();
        OpenTeams(play).Swipe("TeamsSnap", -400, 0).Tap("Member1").TapCard("5").Tap("OkBtn").Find<NewTeamEditScreen>();
        Assert.InRange(play.Account.Strength, 1, bonded - 1);

        play.Tap("Member1").Hold("MonsterList/Cell0").Wait(0.5f);
        Assert.False(play.CanTap("saleBtn"));
        play.Tap("closeBtn").Back().Tap("homeBtn").Wait(1);
        Assert.Equal(["5"], play.Account.Parties[1]);
        Assert.Equal(Teams.GetPlayerTeamSTR(), play.Account.Strength);
    }

    [Fact]
    public void PvP_teams_have_pages_names_and_rules_of_their_own()
    {
        using var play = Play.Start(server =>
        {
            Collect(server, ("7", 60), ("18", 75), ("20", 59), ("22", 90));
            server.Edit(player => player.PvpParties = new() { [0] = ["4", "5"], [1] = ["4"] });
        });
        OpenTeams(play).Tap("TeamFilterSelectorItem").Tap("TeamFilterSelectorItem").Wait(0.5f).Look("teams-selector"); // a double click
        play.Tap("Attack").Wait(0.5f).Look("teams-attack");
        Assert.False(play.CanTap("Second2"));

        play.Swipe("TeamsSnap", -400, 0).Tap("Second2").Wait(0.5f);
        Assert.Equal(["4", "5", "7"], Cards(play).Select(card => card.Model!.Id).Order());
        Pick(play, "7");

        play.Tap("TeamEditNameBtn").Wait(0.5f).Type(" the Realm").Look("teams-rename");
        play.Tap("ModifyNameBtn").UntilSees("12 letters!").Tap("Button1");
        play.Find<EditTeamNameDialog>().NameInput.text = "The Wall";
        play.Tap("ModifyNameBtn").Wait(0.5f).Look("teams-defence");
        Assert.Equal("The Wall".Length, play.Find<TeamFilterSelectorItem>().TeamNameLabel.Shown.Letters.Length);
        play.Back().Wait(1).Restart();

        Assert.Equal(("The Wall", "Team 2"), (Teams.GetTeamName(1, isPVE: false), Teams.GetTeamName(1, isPVE: true)));
        Assert.Equal(["7"], Teams.GetTeamIDs(1, TeamType.pvpSub));
        Assert.Equal(Teams.GetTeamSTRByNo(1, isPve: false), play.Account.DefenceStrength);
    }

    static void Collect(ServerConsole server, params (string Kind, int Level)[] monsters)
    {
        server.Level(20);
        foreach (var (kind, level) in monsters) server.Monster(kind, level);
    }

    static Play OpenTeams(Play play) => play.FromMore("TeamBtn");

    static List<MonsterSDItemRender3> Cards(Play play) => play.All<MonsterSDItemRender3>().FindAll(card => card.Model != null);

    static void Pick(Play play, string id)
    {
        play.Find<TeamMemberSelectScreen>();
        play.TapCard(id);
        play.Find<NewTeamEditScreen>();
    }

    static string Shown(Play play)
    {
        var page = ((NewTeamItemRender)play.Find<NewTeamsView>().TeamsSnap.GetFrontItemRender()).Model;
        return $"{string.Join(' ', page.CurrentTeam.Select(card => card.Id))} | {string.Join(' ', page.CurrentSubTeam.Select(card => card.Id))}";
    }
}
