using System.Text.Json.Nodes;
using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;

namespace Pembra.Tests;

public sealed class CalendarJourney
{
    const long Hour = TimeSpan.SecondsPerHour, Day = TimeSpan.SecondsPerDay;

    [Fact]
    public void Every_day_of_twenty_years_has_its_event_boss_routines_and_summons()
    {
        using var play = Play.Launch();
        var (calendar, rivals) = (play.Server.Get<Calendar>(), play.Server.Get<EventRivals>());
        long first = play.Now();
        for (long day = first; day < first + 20 * 366 * Day; day += Day)
        {
            var turn = calendar.Event(day);
            Assert.InRange(day, turn.Event!.EventStartTime.toUnixTime(), turn.Event.EventKillTime.toUnixTime());
            Assert.InRange(turn.Over - turn.Start, 2 * Day, 3 * Day);
            Assert.InRange(turn.Over - turn.End, Hour, 12 * Hour);
            Assert.InRange(int.Parse(turn.Id), 62, int.Parse(calendar.Event(turn.Over).Id) - 1);
            Assert.Same(turn, calendar.FindEvent(turn.Id));
            Assert.Equal(rivals.KindOf(turn) is null ? 0 : 3, turn.EventRankings.Count(row => row.To == 0));
            Assert.True(Hours(day, 7 * 24, step: 12).Select(time => calendar.Event(time).Event!.EventType).Distinct().Count() >= 3);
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
        using var play = Play.Launch().SkipTime(TimeSpan.FromDays(daysLater)).GoHome();
        var (calendar, rivals) = (play.Server.Get<Calendar>(), play.Server.Get<EventRivals>());
        foreach (long time in Hours(play.Now(), 61 * 24, step: 5))
        {
            var (now, turn) = (ServerClock.At(time), calendar.Event(time));
            var row = Assert.Single(GameConfig.EventSettingsMap.Where(row => row.EventStartTime <= now && now <= row.EventKillTime));
            Assert.Equal(turn.Id, row.DescId);
            Assert.Equal(rivals.KindOf(turn) != null, GameConfig.EventRankingsMap.Where(reward => reward.EventId == row.DescId).Count > 0);
            Assert.NotEmpty(LocManager.EventName(row.DescId));
            Assert.True(GameConfig.WbSettingsMap.HasID(calendar.WorldBoss(time).Id));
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
        using var play = Play.Launch().SkipTo(new DateTimeOffset(year, month, day, 12, 0, 0, ZonedDateTime.ServerZone).ToUnixTimeSeconds());
        Assert.Equal($"{picture}", play.Restart().Look($"home-{picture}").Find<HomeScreen>().DramaBytesBG.texture?.Name);
    }

    [Theory]
    [InlineData(60, true)]
    [InlineData(71, false)]
    [InlineData(-15, false)]
    public void A_game_that_outlives_its_calendar_is_sent_to_restart(int daysLater, bool good)
    {
        using var play = Play.Start().SkipTime(TimeSpan.FromDays(daysLater));
        Assert.Equal(good, play.Server.Get<Editions>().IsGood(RPCLoader.ServerVersion!));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_release_with_another_rota_pays_once_for_what_it_breaks_off(bool sameDates)
    {
        using var released = new ServedCopy();
        using var play = Play.Start(server => server.Level(20), content: released.Folder).SkipToEvent(EventType.Raid);
        var old = play.CurrentEvent();
        Score();
        play.SkipTo(old.Half + 60).Me().Call(Methods.Event.ClaimRaidFirstHalfRankReward_MethodName);
        Score();
        var boss = play.Server.Get<Calendar>().WorldBoss();
        play.Server.Get<Store>().Transact(() => play.Server.Get<WorldBosses>().Strike(play.Account, boss, 1, 1_000_000_000));

        play.StopServer();
        ChangeRota(released, sameDates);
        play.StartServer().Me().Call(Methods.Event.RecordWatchedDrama_MethodName, new() { ["dramaId"] = "1" });
        Assert.NotEqual(EventType.Raid, play.CurrentEvent().Event!.EventType);
        string[] prizes = ["mail_event_rank_1;1", "mail_event_rank_2;1", "mail_worldboss_rank;1"];
        Assert.Equal(prizes, Prizes());
        play.SkipTo(Math.Max(old.Over, boss.Over) + Day).StopServer().StartServer().Server.Get<Agenda>().CatchUp();
        Assert.Equal(prizes, Prizes());

        void Score() => play.Server.Get<Store>().Transact(() => play.Server.Get<Events>().Score(play.Account, old, 1_000_000_000, 1));

        IEnumerable<string?> Prizes() => play.Account.Mail.Values.Select(mail => mail.Parameter).Where(note => note!.Contains("rank")).Order();
    }

    static void ChangeRota(ServedCopy released, bool sameDates)
    {
        string file = released.PathOf(RotaConfig.File), version = released.PathOf(GameTables.VersionFile);
        var baked = JsonNode.Parse(File.ReadAllText(file))!;
        foreach (string named in (string[])["event", "worldBoss"])
        {
            var rows = baked["rota"]!.AsArray().Where(row => row![named] != null).ToList();
            var ids = rows.ConvertAll(row => $"{row![named]}");
            foreach (var (index, row) in rows.Index()) row![named] = ids[(index + 1) % ids.Count];
            if (!sameDates) rows[0]!["hours"] = 49;
        }
        File.WriteAllText(file, baked.ToJsonString());
        File.AppendAllText(version, " ");
    }

    static string Id(Discriptive row) => row.DescId;

    static IEnumerable<long> Hours(long from, int count, int step = 1) => Enumerable.Range(0, count / step).Select(n => from + n * step * Hour);
}
