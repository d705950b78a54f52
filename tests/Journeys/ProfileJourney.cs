using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>The way to a profile, with a bare screen in the place of the real one.</summary>
public sealed class ProfileJourney : IDisposable
{
    readonly TempFolder temp = new();

    public ProfileJourney()
    {
        SafeFiles.Write(temp.PathOf("UI/Friend/FriendDetailScreen.xml"),
            """<Use template="UI/Parts/Screen"><FriendDetailScreen /></Use>"""u8);
        Assets.Reload(temp.Folder);
    }

    public void Dispose()
    {
        Assets.Reload();
        temp.Dispose();
    }

    [Fact]
    public void The_captain_opens_the_players_own_profile_once_the_edited_team_is_saved()
    {
        using var play = Play.Start();
        Game.ShowTeamEdit(eventTeams: false);
        play.Wait(1).Tap("Member3").Wait(1).TapCard("3").Wait(1);
        var screen = play.Tap("CaptainBtn").Find<FriendDetailScreen>();

        Assert.Equal(["1", "2"], play.Account.Parties[0]);
        Assert.Equal((play.Account.Id, "13"), (((Friend)screen.GetData()!).PlayerId, ((Friend)screen.GetData()!).AvatarId));
        Assert.Equal((true, PVPFrom.PlayerRecord, false), (screen.CaptainMode, screen.PvpFrom, play.Step().CanTap("BackBtn")));
    }

    [Fact]
    public void A_found_opponent_takes_the_place_of_the_players_own_profile()
    {
        using var play = Play.Start();
        var found = new PVPDirectSearch();
        play.Tap("CaptainBtn").Step();
        AvartarScreen.ShowDirectPvPSearch(found);
        var screen = play.Step().Find<FriendDetailScreen>();
        Assert.Equal((found, PVPFrom.Default, false), (screen.GetData(), screen.PvpFrom, screen.CaptainMode));
    }
}
