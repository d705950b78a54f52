/*
 * Checks that events begun under one rota are finished and paid properly after the server comes
 * back with another. Each test plays in a copy of the content, stops the server, lets Update
 * change the rota, moves the clock and starts the server again. Agenda.CatchUp then does the work
 * that has fallen due, and the letters in the account's mail show what was paid. The order is what
 * is tested: Update leaves the server stopped, and some tests set the clock back, to see that
 * nothing is lost or paid twice.
 */
using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>The game is closed and comes back as a release with another rota: other events, bosses, hours and prizes.</summary>
public sealed class ReleaseJourney
{
    /// <summary>
    /// The clock can stand some days behind when the new rota arrives. With isPlayedBehind the
    /// server has also run at that earlier time under the old rota.
    /// </summary>
    [Theory]
    [InlineData(EventType.Raid, Methods.Event.ClaimRaidFirstHalfRankReward_MethodName, 0, false)]
    [InlineData(EventType.Tower, Methods.Event.ClaimTowerFirstHalfRankReward_MethodName, 2, false)]
    [InlineData(EventType.Tower, Methods.Event.ClaimTowerFirstHalfRankReward_MethodName, 2, true)]
    public void A_running_event_keeps_its_points_and_end_and_pays_its_ranks_once(
        EventType type, string claim, int daysBehind, bool isPlayedBehind)
    {
        using var content = new ServedCopy();
        using var play = Play.Start(server => server.Level(20), content: content.Folder).SkipToEvent(type);
        var turn = play.CurrentEvent();
        Score();
        // The reward of the first half is claimed by hand, so no letter may bring it later. The
        // second score falls in the second half.
        play.SkipTo(turn.Half + 60).Me().Call(claim);
        Score();

        // The server is stopped before its clock moves, so the jump back is first seen at a start,
        // as it would be on a machine with a wrong clock.
        play.StopServer().SkipTime(TimeSpan.FromDays(-daysBehind));
        if (isPlayedBehind) play.StartServer().Server.Get<Agenda>().CatchUp();
        Update(play, content);
        play.StartServer().Server.Get<Agenda>().CatchUp();
        play.StopServer().SkipTime(TimeSpan.FromDays(daysBehind)).StartServer().Restart();
        AssertClientKnows(turn);
        play.SkipTo(turn.End + 60);
        // Scored before the rota changed, the points must still count for the old turn at its end.
        // Rank 0 is the first place.
        Assert.Equal(0, play.Server.Get<Store>().Transact(() => play.Server.Get<Events>().Ranks(play.Account, turn).RankTotal));

        // Letter 0, for the first half, is missing because that reward was claimed above; the
        // second half and the whole event remain.
        string[] prizes = ["mail_event_rank_1;1", "mail_event_rank_2;1"];
        play.SkipTo(turn.Over + 60).Restart();
        Assert.Equal(prizes, Notes(play, "event_rank"));
        AssertClientKnows(play.CurrentEvent());
        // One more event passes and the server starts once more. The list must stay as it was, so
        // no reward is paid again.
        play.SkipTo(play.CurrentEvent().Over + 60).StopServer().StartServer().Restart();
        Assert.Equal(prizes, Notes(play, "event_rank"));

        void Score() => play.Server.Get<Store>().Transact(() => play.Server.Get<Events>().Score(play.Account, turn, 1_000_000_000, 1));
    }

    /// <summary>
    /// The clock stands one hour before or one hour after the old turn's Over when the rota is
    /// replaced, so its rewards are still open in one case and due in the other.
    /// </summary>
    [Theory]
    [InlineData(-1)] // still running
    [InlineData(1)]
    public void A_tower_that_the_new_rota_has_no_place_for_pays_its_ranks_and_points_once(int hoursOver)
    {
        using var content = new ServedCopy();
        using var play = Play.Start(server => server.Level(20), content: content.Folder).SkipToEvent(EventType.Tower);
        var turn = play.CurrentEvent();
        play.Console.Tower(floors: 3);
        play.Console.Give("eventSummonPt[500]");
        play.Server.Get<Store>().Transact(() => play.Server.Get<Events>().Score(play.Account, turn, 1_000_000_000, 1));
        play.SkipTo(turn.Over + hoursOver * TimeSpan.SecondsPerHour).Server.Get<Agenda>().CatchUp();

        Update(play, content);
        // The first start under the new rota happens thirty days too early, then the clock is put
        // right and seven single days follow. Each start is a chance to pay too soon, twice or not
        // at all.
        Open(days: -30);
        Open(days: 30);
        for (int day = 0; day < 7; day++) Open(days: 1);
        play.Restart();
        // The score was made in the first half alone, so the first half and the whole event pay
        // and letter 1 does not come.
        Assert.Equal(["mail_event_rank_0;1", "mail_event_rank_2;1"], Notes(play, "event_rank"));
        // The 500 points given above come back as 1000 coins in a single letter, and the next
        // check finds the points themselves gone.
        Assert.Equal("coin[1000]", Assert.Single(Letters(play, "tower_points")).Reward);
        Assert.Equal(0, Player.Instance.Wallet.EventSummonPoints);

        void Open(int days) => play.StopServer().SkipTime(TimeSpan.FromDays(days)).StartServer().Server.Get<Agenda>().CatchUp();
    }

    [Fact]
    public void A_world_boss_that_ended_meanwhile_pays_as_if_nothing_had_changed()
    {
        var expected = Prizes(isUpdated: false);
        // Names the letters that must be there. Without it two empty lists would be equal, and the
        // comparison after it would prove nothing.
        Assert.Equal(["mail_worldboss_level", "mail_worldboss_rank"], expected.Select(note => note.Split(';')[0]));
        Assert.Equal(expected, Prizes(isUpdated: true));

        // Plays the same story in a fresh world each time, so the changed rota is the one
        // difference between the two results.
        static List<string> Prizes(bool isUpdated)
        {
            using var content = new ServedCopy();
            using var play = Play.Start(server => server.Level(20), content: content.Folder).SkipToWorldBoss();
            var bosses = play.Server.Get<WorldBosses>();
            var turn = play.Server.Get<Calendar>().WorldBoss();
            play.Server.Get<Store>().Transact(() => bosses.Strike(play.Account, turn, bosses.Of(turn).Level, damage: 100_000));
            if (isUpdated) Update(play, content);
            play.StopServer().SkipTime(TimeSpan.FromDays(3)).StartServer().Server.Get<Agenda>().CatchUp();
            return [.. Letters(play, "worldboss").Select(mail => $"{mail.Parameter};{mail.Reward}")];
        }
    }

    [Fact]
    public void A_guild_raid_that_ended_meanwhile_pays_for_every_level_that_fell()
    {
        using var content = new ServedCopy();
        using var play = EventTaps.StartDuring(GuildTaps.GuildRaid, GuildTaps.Wealthy, content.Folder);
        play.JoinBeginners();

        Update(play, content);
        // Update has already stopped the server, so the clock can move at once. The raid ends
        // during these five days, while no server is running.
        play.SkipTime(TimeSpan.FromDays(5)).StartServer().Server.Get<Agenda>().CatchUp();
        Assert.Equal(Enumerable.Range(1, 3).Select(fallen => $"mail_guild_raid_level;{fallen}"), Notes(play, "guild_raid").Take(3));
    }

    [Fact]
    public void A_rota_that_arrived_under_a_fast_clock_waits_no_year_and_the_old_one_goes_in_time()
    {
        using var content = new ServedCopy();
        using var play = EventTaps.StartDuring(GuildTaps.GuildRaid, GuildTaps.Wealthy, content.Folder);
        Update(play, content);
        // The new rota is first seen with the clock a year ahead. Once the clock is right again
        // its start must lie within a day of now and not a year away.
        Open(days: 365);
        long now = Open(days: -365);
        Assert.InRange(Stored().From!["world boss"], now, now + TimeSpan.SecondsPerDay);
        Open(days: 40); // closes what the old one had begun
        Assert.True(Stored().Former != null);
        Open(days: 4); // clears up after it
        Open(days: 1);
        Assert.True(Stored().Former is null);

        // Returns the time after the move, so that a test can compare dates in the store with the
        // moment of the start.
        long Open(int days)
        {
            play.StopServer().SkipTime(TimeSpan.FromDays(days)).StartServer().Server.Get<Agenda>().CatchUp();
            return play.Now();
        }

        RotaInUse Stored() => play.Server.Get<Store>().Transact(() => play.Server.Get<Store>().Peek<RotaInUse>("current"))!;
    }

    /// <summary>
    /// The server is stopped first, so that it does not read the files while they change. It stays
    /// stopped, and the caller has to start it again.
    /// </summary>
    static void Update(Play play, ServedCopy content)
    {
        play.StopServer();
        content.ChangeRota(by: 1, hours: 49);
    }

    static void AssertClientKnows(Turn turn)
    {
        var row = EventManager.GetCurrentEventConfig(false)!;
        // The client's row ends one second before the turn's Over, which is the first second that
        // no longer belongs to it.
        Assert.Equal((turn.Id, turn.Over - 1), (row.DescId, row.EventKillTime.toUnixTime()));
    }

    static IEnumerable<string?> Notes(Play play, string about) => Letters(play, about).Select(mail => mail.Parameter);

    /// <summary>
    /// Reads the mail in the server's account. A letter without a parameter gives null, which is
    /// not equal to true, and is left out.
    /// </summary>
    static IEnumerable<RewardMessage> Letters(Play play, string about) =>
        play.Account.Mail.Values.Where(mail => mail.Parameter?.Contains(about) == true);
}
