using Pembra.Rpc;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>
/// A player takes part in whatever is on, while the computer's clock jumps by up to fifty days and releases bring other rotas. A course
/// depends on its number alone: one that failed in the long run fails again.
/// </summary>
public sealed class RestlessClockTests : ServerTest
{
    sealed record Visit(Turn Turn, long Progress);

    readonly List<Visit> visits = []; // until their turn is cleared away; whoever comes back later starts anew
    readonly List<string> errors = [];
    int ranks, bossRanks, towerPoints;

    public static TheoryData<int> Courses => new(Enumerable.Range(1, Runs.Count(few: 4, all: 100)));

    Store Store => server.Get<Store>();
    Account Me => server.Console.Account;

    [Theory]
    [MemberData(nameof(Courses))]
    public void What_was_earned_stays_until_it_is_paid_and_is_paid_once(int course)
    {
        var random = new Random(course);
        using var release = new ServedCopy();
        content = release.Folder;
        server.Console.Level(30);
        Assert.True(Call(Methods.Guild.JoinGuild_MethodName, "{'gId':'9004'}").Success);
        List<DateTimeOffset> times = [now];
        for (int jump = 0; jump < 14; jump++)
        {
            Store.Transact(TakePart);
            if (random.Next(3) == 0) release.ChangeRota(by: random.Next(1, 9), hours: random.Next(48, 52));
            StartAt(random.Next(3) switch
            {
                0 => now.AddHours(random.Next(60)),
                1 => now.AddDays(random.Next(-50, 50)),
                _ => times[random.Next(times.Count)], // set right again
            });
            times.Add(now);
        }
        for (int days = 0; days < 36; days += 3) StartAt(times.Max().AddDays(days));

        Assert.Empty(errors);
        var notes = Me.Mail.Values.Select(letter => letter.Parameter!.Split(';')).ToLookup(note => note[0], note => note[^1]);
        Assert.Equal((ranks, bossRanks, towerPoints),
            (notes["mail_event_rank_2"].Count(), notes["mail_worldboss_rank"].Count(), notes["mail_tower_points"].Sum(int.Parse)));
        Store.Transact(AssertNothingIsLeft);
    }

    void StartAt(DateTimeOffset time)
    {
        now = time;
        RestartServer();
        Log.Written += Note;
        server.Get<Agenda>().CatchUp();
        Log.Written -= Note;
        Store.Transact(() => visits.RemoveAll(visit => IsClearedAway(visit.Turn)));

        void Note(LogLevel level, string text, Exception? cause)
        {
            if (level == LogLevel.Error) errors.Add($"{now}: {text}");
        }
    }

    void TakePart()
    {
        var calendar = server.Get<Calendar>();
        foreach (var turn in (Turn[])[calendar.Event(), calendar.WorldBoss()])
        {
            TestContext.Current.TestOutputHelper?.WriteLine($"{now:yyyy-MM-dd HH:mm} {turn.Id} {turn.Event?.EventType}");
            if (!turn.IsRunning(now.ToUnixTimeSeconds())) continue;

            var before = visits.Find(visit => visit.Turn.Id == turn.Id && visit.Turn.GoesOnAs(turn));
            if (before is null) Earn(turn);
            long progress = ProgressIn(turn);
            if (before is null) visits.Add(new(turn, progress));
            else Assert.Equal((turn.Id, before.Progress), (turn.Id, progress));
        }
    }

    void Earn(Turn turn)
    {
        switch (turn.Event?.EventType)
        {
            case null:
                server.Get<WorldBosses>().Strike(Me, turn, level: 0, damage: 1_000_000_000_000);
                bossRanks++;
                return;
            case EventType.GuildRaid:
                GuildRaid(turn).Damage[Me.Id] = 1000;
                return;
            case EventType.Tower:
                server.Console.Tower(floors: 3);
                server.Console.Give("eventSummonPt[100]");
                towerPoints += 100;
                break;
        }
        server.Get<Events>().Score(Me, turn, points: 1_000_000_000, progress: 1);
        ranks++;
    }

    long ProgressIn(Turn turn) => turn.Event?.EventType switch
    {
        null => server.Get<Rankings>().ScoreOf(WorldBosses.PlayerBoard(turn), Me.Id).Points,
        EventType.GuildRaid => GuildRaid(turn).Damage.GetValueOrDefault(Me.Id),
        EventType.Tower => Towers.ClimbOf(Me, turn).Stars.Count,
        _ => server.Get<Rankings>().ScoreOf(Events.Board(turn.Id, EventRankingName.All), Me.Id).Points,
    };

    GuildRaidState GuildRaid(Turn turn) => server.Get<GuildRaidBosses>().Of(server.Get<Guilds>().Of(Me.Id)!, turn);

    bool IsClearedAway(Turn turn) => turn.Event is null
        ? Store.Peek<WorldBossLife>(turn.Id) is null
        : !server.Get<Closings>().Awaits(turn.Id) || !turn.GoesOnAs(server.Get<Calendar>().FindEvent(turn.Id));

    void AssertNothingIsLeft()
    {
        Assert.Empty(visits);
        Assert.Empty(Me.Climbs);
        Assert.Empty(Me.TowerPointsLeft);
        Assert.Null(Store.Peek<RotaInUse>("current")!.Former);
        Assert.InRange(server.Get<Guilds>().MembershipOf(Me.Id).RaidPrizes.Count, 0, 1); // those of the last guild raid go with the next
        Assert.All(server.Get<Guilds>().All(), guild => Assert.InRange(guild.OtherRaids.Count, 0, 1));
    }
}
