/*
 * Checks the server's calendar of events, bosses, routines and summons, first by itself over
 * twenty years and then against the tables that the game holds after its start. Hours supplies the
 * sample times, in Unix seconds, and ServerClock.At turns them into dates for the rows that need
 * them. Moving the clock before or after the game has started decides whether its tables are fresh
 * or outdated.
 */
using Pembra.Bench;
using Pembra.Server;

namespace Pembra.Tests;

public sealed class CalendarJourney
{
    const long Hour = TimeSpan.SecondsPerHour, Day = TimeSpan.SecondsPerDay;

    [Fact]
    public void Every_day_of_twenty_years_has_its_event_boss_routines_and_summons()
    {
        using var play = Play.Launch();
        var calendar = play.Server.Get<Calendar>();
        var rivals = play.Server.Get<EventRivals>();
        long first = play.Now();
        // 366 days a year make 7,320 days, a little over twenty years.
        for (long day = first; day < first + 20 * 366 * Day; day += Day)
        {
            var turn = calendar.Event(day);
            Assert.InRange(day, turn.Event!.EventStartTime.toUnixTime(), turn.Event.EventKillTime.toUnixTime());
            Assert.InRange(turn.Over - turn.Start, 2 * Day, 3 * Day);
            Assert.InRange(turn.Over - turn.End, Hour, 12 * Hour);
            // The moment a turn is over already belongs to a later one with a higher number, so
            // there is no gap between them.
            Assert.InRange(int.Parse(turn.Id), 62, int.Parse(calendar.Event(turn.Over).Id) - 1);
            // The lookup by id must give the very same object, not an equal one.
            Assert.Same(turn, calendar.FindEvent(turn.Id));
            Assert.Equal(rivals.KindOf(turn) is null ? 0 : 3, turn.EventRankings.Count(row => row.To == 0));
            int kinds = Hours(day, 8 * 24, step: 12).Select(time => calendar.Event(time).Event!.EventType).Distinct().Count();
            Assert.True(kinds >= 3, $"The eight days from {ServerClock.At(day)} on have {kinds} kinds of events.");
            // Of 24 hourly samples, the boss may be closed in four at most.
            Assert.InRange(Hours(day, 24).Count(time => calendar.WorldBoss(time).WorldBoss!.IsOpen(ServerClock.At(time))), 20, 24);
            Assert.All(Hours(day, 24, step: 4), time => Assert.InRange(calendar.Routines(ServerClock.At(time)).Count(row => row.Admits(5)), 2, 3));
            Assert.NotEmpty(calendar.Promos(day));
            Assert.NotEqual(calendar.Guarantee("3", day)!.MonsterIds, calendar.Guarantee("3", day + 5 * Day)!.MonsterIds);
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(20 * 365)]
    public void The_game_starts_with_sixty_days_of_the_server_s_calendar(int daysLater)
    {
        // The clock moves before GoHome, so that the game receives its tables for the later date.
        using var play = Play.Launch().SkipTime(TimeSpan.FromDays(daysLater)).GoHome();
        var calendar = play.Server.Get<Calendar>();
        var rivals = play.Server.Get<EventRivals>();
        // Five does not divide 24, so the samples drift through all hours of the day. The last of
        // the 292 lies 1,455 hours on, in the 61st day.
        foreach (long time in Hours(play.Now(), 61 * 24, step: 5))
        {
            var now = ServerClock.At(time);
            var turn = calendar.Event(time);
            // Both ends are inclusive, so two events sharing even one second would fail here.
            var row = Assert.Single(GameConfig.EventSettingsMap.Where(row => row.EventStartTime <= now && now <= row.EventKillTime));
            Assert.Equal(turn.Id, row.DescId);
            Assert.Equal(rivals.KindOf(turn) != null, GameConfig.EventRankingsMap.Where(reward => reward.EventId == row.DescId).Count > 0);
            Assert.NotEmpty(LocManager.EventName(row.DescId));
            Assert.True(GameConfig.WbSettingsMap.HasID(calendar.WorldBoss(time).Id));
            // The order of the promos has to agree as well, not just their ids.
            Assert.Equal(calendar.Promos(time).Select(Id), GameConfig.GachaPromoMap.Where(promo => promo.IsOpen(now)).Select(Id));
            Assert.Equal(2, GameConfig.TradeMonsterMap.Where(terms => terms.TimeLimit && terms.IsOpen(now)).Count);
            Assert.Single(GameConfig.GachaTradeMap.Where(trade => trade.RefreshableUnit == RefreshableUnit.Monthly15 && trade.IsOpen(now)));
            Assert.Equal([Id(calendar.Guarantee("3", time)!)], GameConfig.GachaGuarenteeMap.Where(each => each.IsOpen(now)).Select(Id));
        }
    }

    [Theory]
    [InlineData(2027, 12, 31, 3)]
    [InlineData(2028, 1, 1, 1)]
    [InlineData(2045, 5, 1, 4)]
    public void The_home_screen_has_its_seasons_every_year(int year, int month, int day, int picture)
    {
        // Noon in the server's zone keeps the sample well inside the intended date.
        using var play = Play.Launch().SkipTo(new DateTimeOffset(year, month, day, 12, 0, 0, ZonedDateTime.ServerZone).ToUnixTimeSeconds());
        Assert.Equal($"{picture}", play.Restart().Look($"home-{picture}").Find<HomeScreen>().DramaBytesBG.texture?.Name);
    }

    [Theory]
    [InlineData(60, true)]
    [InlineData(71, false)]
    [InlineData(-15, false)]
    public void A_game_that_outlives_its_calendar_is_sent_to_restart(int daysLater, bool good)
    {
        // Here the clock moves after the start, so the game keeps the version it was given then.
        // It is still good after 60 days but not after 71, nor when the clock is 15 days behind.
        using var play = Play.Start().SkipTime(TimeSpan.FromDays(daysLater));
        Assert.Equal(good, play.Server.Get<Editions>().IsGood(RPCLoader.ServerVersion!));
    }

    static string Id(Discriptive row) => row.DescId;

    /// <summary>
    /// The end is left out: 24 hours in steps of 4 give 0, 4 and so on up to 20.
    /// </summary>
    static IEnumerable<long> Hours(long from, int count, int step = 1) => Enumerable.Range(0, count / step).Select(n => from + n * step * Hour);
}
