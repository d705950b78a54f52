/*
 * Fills, reorders and empties the slots of the player's cards through the screens, and checks the
 * order kept by the server and the team strength that follows from it. Start builds a fixed
 * collection whose card ids the tests use as literals. Slot opens one place, TapCard chooses a
 * card for it, and Placed reads the order of card 4 back. Placed calls AssertSameCollection first,
 * so each look at the order checks the collection too.
 */
using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>Entanglement slots. The owners 4 and 5 fight in two teams; 6 to 10 are free, and 11 is a twin of 6.</summary>
public class SlotJourney
{
    [Fact]
    public void The_slots_of_all_teams_are_filled_at_once_and_emptied_and_the_strength_follows()
    {
        using var play = Start();
        var teams = Player.Instance.Team;
        int bare = teams.GetPlayerTeamSTR();
        play.FromDrawer("EntangleBtn").Look("slots-none").Tap("AutoSetBtn").Wait(0.5f).Look("slots-ask").Tap("Button2")
            .Wait(1).Look("slots-all");
        // The two owners have five places between them: three on card 4 and two on card 5.
        Assert.Equal((3, 2), (play.Account.Cards["4"].Entanglements!.Count, play.Account.Cards["5"].Entanglements!.Count));
        Assert.Equal("6", play.Account.Cards["4"].Entanglements![0]);   // of its own attribute and calling
        Assert.True(teams.GetPlayerTeamSTR() > bare);
        Assert.Equal(teams.GetPlayerTeamSTR(), play.Account.Strength);
        play.AssertSameCollection();

        // A card that sits in a slot must not be offered for sale.
        play.TapCard("6").Tap("saleBtn").Tap("OkBtn").Tap("ConfirmBtn").Wait(1);
        Assert.DoesNotContain(play.All<MonsterSDItemRender3>(), card => card.Model?.Id == "6");

        play.Tap("DelAllBtn").Tap("Button2").UntilSees("Nobody sits").Wait(0.5f);
        Assert.Equal((bare, bare), (teams.GetPlayerTeamSTR(), play.Account.Strength));
        Assert.False(play.CanTap("DelAllBtn"));
        play.AssertSameCollection();
    }

    [Fact]
    public void Monsters_are_placed_replaced_and_taken_out_and_keep_their_order()
    {
        using var play = Start();
        play.TapCard("4").Tap("teamBtn").Wait(0.5f).Look("slots-empty");
        // None of the three is accepted: 4 is the owner itself, for one, and 5 fights in a team.
        // The chooser therefore stays open.
        Slot(play, 2).Look("slots-chooser").TapCard("4").TapCard("5").TapCard("1");
        Assert.True(play.Shows<MonsterSlotSelectView>());

        play.TapCard("6");
        // 11 is refused as the twin of 6, so the same chooser is still there to take 7.
        Slot(play, 1).TapCard("11").TapCard("7");
        Slot(play, 2).TapCard("9").Look("slots-full").Tap("ClickItem").Wait(0.5f).Look("slots-tip").Tap("LockBtn");
        Assert.Equal("6 7 9", Placed(play));

        // Choosing the card that already sits there takes it out, and the others move up: 6 7 9
        // becomes 7 9, and 8 lands at the end.
        Slot(play, 0).TapCard("6");
        Slot(play, 2).TapCard("8");
        Assert.Equal("7 9 8", Placed(play));
        // 8 sits in the third place, so choosing it for the first swaps the two: 7 9 8 becomes 8 9
        // 7. Then 10 replaces 9, and Back changes nothing.
        Slot(play, 0).TapCard("8");
        Slot(play, 1).TapCard("10");
        Slot(play, 1).Back();
        Assert.Equal("8 10 7", Placed(play));

        play.Tap("MonsterSlotsView/BatchViewBtn").Wait(0.5f).Look("slots-drawer").Tap("IntroBtn").Wait(0.5f).Look("slots-intro").Back();
        play.Tap("ResetBtn").Tap("Button2").Wait(0.5f);
        Assert.Equal("", Placed(play));
        play.Tap("MonsterSlotsView/BatchViewBtn").Tap("AutoBtn").Wait(0.5f);
        Assert.StartsWith("6 ", Placed(play));
        play.Tap("closeBtn").Wait(1);
        Assert.Equal(3, play.All<MonstersSelectItemRender>().Count(cell => cell.Node.Tree().Any(IsSlotBadge)));
        Assert.Equal(Player.Instance.Team.GetPlayerTeamSTR(), play.Account.Strength);

        play.TapCard("5").Tap("teamBtn").Wait(0.5f);
        // The third place of card 5 is closed, so no chooser opens.
        Assert.False(Slot(play, 2).Shows<MonsterSlotSelectView>());
        // 6 sits with card 4 at this point; once the OK is given, it leaves that card.
        Slot(play, 0).TapCard("6").Tap("OkBtn").Wait(0.5f).Look("slots-closed");
        Assert.DoesNotContain("6", Placed(play));
        Assert.Equal(Player.Instance.Team.GetPlayerTeamSTR(), play.Account.Strength);
        play.Tap("closeBtn").TapCard("1").Tap("teamBtn").Wait(0.5f).Look("slots-young");
    }

    [Fact]
    public void With_nobody_to_place_both_ways_of_filling_say_so()
    {
        // The only monster added goes straight into a party, which leaves nobody free.
        using var play = Play.Start(server => server.Edit(player => player.Parties[0].Add(server.Monster("3", 70))));
        play.OpenMyMonsters().FromDrawer("EntangleBtn").Tap("AutoSetBtn").Tap("Button2").UntilSees("None of your free monsters");
        play.Tap("Button1").Back().TapCard("4").Tap("teamBtn").Tap("MonsterSlotsView/BatchViewBtn");
        play.Tap("AutoBtn").UntilSees("Nobody fits").Wait(0.5f).Look("slots-nobody").Tap("Button1").AssertSameCollection();
    }

    [Fact]
    public void Another_players_slots_can_only_be_looked_at()
    {
        using var play = Play.Start();
        var avatar = MonsterModel.CreateRPCConfigData("9", 70, 4);
        avatar.Entanglements = [new() { DescId = "19", Level = 50 }];
        MonsterDetailsView.ShowDetails(MonsterModel.CreateRPCMonster(avatar), isCollect: false, isInitSelect: false);
        play.Tap("teamBtn").UntilSees("Hexwhisker").Wait(0.5f).Look("slots-foreign");
        Assert.False(Slot(play, 0).Shows<MonsterSlotSelectView>() || play.CanTap("MonsterSlotsView/BatchViewBtn"));
    }

    /// <summary>
    /// Cards are numbered in the order they are made: kind 3 becomes card 4, kind 18 card 5, and
    /// the six kinds of the list 6 to 11. Another order would shift the ids that the tests rely on.
    /// </summary>
    static Play Start() => Play.Start(server => server.Edit(player =>
    {
        server.Level(20);
        player.Parties[0].Add(server.Monster("3", 90));
        player.Parties[1] = [server.Monster("18", 80)];
        foreach (string kind in "2 17 19 52 21 2".Split(' ')) server.Monster(kind, 50);
    })).OpenMyMonsters();

    static Play Slot(Play play, int index) => play.Tap($"SlotList/Cell{index}").Wait(0.5f);

    static bool IsSlotBadge(SceneObject node) => node.IsActive && node.Name.StartsWith("SlotMember");

    static string Placed(Play play)
    {
        play.AssertSameCollection();
        return string.Join(' ', play.Account.Cards["4"].Entanglements!);
    }
}
