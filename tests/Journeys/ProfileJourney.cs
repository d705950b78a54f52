/*
 * Follows the ways into FriendDetailScreen: from the team editor, by the captain's button, and
 * with an opponent found by search. Each test taps its way there and checks the screen's data or
 * mode, partly against the server's account.
 */
using Pembra.Bench;

namespace Pembra.Tests;

public class ProfileJourney
{
    [Fact]
    public void The_captain_opens_the_players_own_profile_once_the_edited_team_is_saved()
    {
        using var play = Play.Start();
        Game.ShowTeamEdit(eventTeams: false);
        play.Tap("Member3").TapCard("3").Wait(1);
        var screen = play.Tap("CaptainBtn").Find<FriendDetailScreen>();

        // The server already holds the edited party when the profile is up, so the save came
        // first.
        Assert.Equal(["1", "2"], play.Account.Parties[0]);
        Assert.Equal((play.Account.Id, "13"), (((Friend)screen.GetData()!).PlayerId, ((Friend)screen.GetData()!).AvatarId));
        Assert.Equal((true, PVPFrom.PlayerRecord, false), (screen.CaptainMode, screen.PvpFrom, play.Step().CanTap("BackBtn")));
    }

    [Fact]
    public void The_portrait_chooses_the_captain()
    {
        using var play = Play.Start();
        play.Tap("CaptainBtn").Tap("AvartarCell").TapCard("2").Until(() => Player.Instance.CaptainMonsterId == "2");
        // The account stores the id of the owned card, 2, while the cell shows that card's kind,
        // 14.
        Assert.Equal(("2", "14"), (play.Account.AvatarCardId, play.Find<FriendDetailScreen>().AvartarCell.Monster!.DescId));
    }

    [Fact]
    public void A_found_opponent_takes_the_place_of_the_players_own_profile()
    {
        using var play = Play.Start();
        var found = new PVPDirectSearch(new() { Summary = new() { PlayerId = "1001", Name = "Marigold" } });
        // The own profile is opened first, so the search has to replace a screen already showing.
        play.Tap("CaptainBtn").Step();
        AvartarScreen.ShowDirectPvPSearch(found);
        var screen = play.UntilSees("Marigold").Find<FriendDetailScreen>();
        Assert.Equal((found, PVPFrom.Default, false), (screen.GetData(), screen.PvpFrom, screen.CaptainMode));
    }
}
