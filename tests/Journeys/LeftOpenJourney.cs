/*
 * Skips hours, days and weeks on a running game and checks that client and server catch up without
 * a restart. Play.SkipTime moves by a span and SkipTo goes to a moment in Unix seconds; the waits
 * after them give the game time to notice. The event tests take their moments from the current
 * turn's Half and End.
 */
using Pembra.Bench;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>Days pass while the game stands open, or sleeps with its laptop.</summary>
public sealed class LeftOpenJourney
{
    /// <summary>
    /// Four days pass in all, but the count of gifts goes from 2 to 3 and not to 5. While one gift
    /// is open no second one is stacked on it, and days slept through are not made up for.
    /// </summary>
    [Fact]
    public void Gifts_come_one_at_a_time()
    {
        using var play = Play.Start().SkipTime(TimeSpan.FromDays(1)).UntilSees("Day 2", seconds: 65);
        play.SkipTime(TimeSpan.FromDays(3)).Wait(65);
        Assert.Single(play.All<PlayerLoginRewardView>());
        play.Tap("ExitBtn").UntilSees("Day 3", seconds: 65).Tap("ExitBtn").Wait(65).AssertBooksAgree();
        Assert.False(play.Shows<PlayerLoginRewardView>());
    }

    [Fact]
    public void After_weeks_of_sleep_the_player_is_still_logged_in()
    {
        using var play = Play.Start().SkipTime(TimeSpan.FromDays(30)).FromMore("AchievementBtn").Wait(10);
        Assert.True(play.Shows<AchievementScreen>());
        Assert.False(play.Sees("Try again"));
    }

    [Fact]
    public void The_player_s_clock_keeps_the_server_s_time_and_goes_over_to_summer_time()
    {
        using var play = Play.Start();
        Platform.Zone = TimeZoneInfo.FindSystemTimeZoneById("Europe/Berlin");
        // The device has moved on 3 hours and the server is put back by as much, so the server
        // lies behind and the offset is -3 * 3600 seconds.
        play.Restart().SkipTime(TimeSpan.FromHours(3)).Server.Get<ServerClock>().Now -= TimeSpan.FromHours(3); // somebody sets the device's clock
        play.Until(() => Player.Instance.timeZoneInfo.ServerOffsetInSecond == -3 * 3600, seconds: 3);

        // This is the moment at which Berlin goes from 60 to 120 minutes ahead of UTC. The
        // server's account must learn of it too.
        play.SkipTo(new DateTimeOffset(2027, 3, 28, 1, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds()).Wait(3);
        Assert.Equal((120, 120), (Player.Instance.UtcOffset, play.Account.UtcOffsetMinutes));
        Assert.Equal(play.Server.Get<ServerClock>().Seconds, Player.Instance.timeZoneInfo.now().toUnixTime(), tolerance: 1);
    }

    [Fact]
    public void An_event_s_hours_run_down_before_the_player_s_eyes()
    {
        using var play = Play.Start(server => server.Level(20)).SkipToEvent(EventType.Raid).EnterEvent();
        var turn = play.CurrentEvent();
        // Starts 2 hours and 1 minute before the half, so the countdown drops below 02:01 with the
        // next second and reads 02:00.
        play.SkipTo(turn.Half - 2 * 3600 - 60).Tap("RankTab").UntilSees("02:00").SkipTo(turn.Half + 60).Tap("2nd half").Wait(0.5f);
        play.SkipTo(turn.End - 5 * 3600 - 60).UntilSees("05:00").Tap("MainTab").UntilSees("5h").SkipTo(turn.End - 3 * 3600 - 60).UntilSees("3h");
    }

    [Fact]
    public void The_tower_promises_no_more_floors_once_it_has_ended()
    {
        using var play = Play.Start(server => server.Level(20)).SkipToEvent(EventType.Tower).EnterEvent();
        // One second past the end, the promise must go without a tap.
        play.Tap("StoryTab").UntilSees("more tower above").SkipTo(play.CurrentEvent().End + 1).Until(() => !play.Sees("more tower above"));
    }
}
