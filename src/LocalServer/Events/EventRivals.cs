namespace Pembra.Server;

/// <summary>Keeps the simulated players' points in step with the clock, and winds an event up when it is over.</summary>
public sealed class EventRivals(
    Services services, Store store, Agenda agenda, Calendar calendar, Closings closings, ServerClock clock, People people, Profiles profiles,
    Rankings rankings, Events events) : ITurnListener
{
    const string PaceJob = "event.pace";
    const int PaceSeconds = 10 * 60;
    const int Rivals = 260;

    // Each plays in so many sittings, the keenest more often, so that places change hands.
    const int FewestSittings = 8, ZealPerSitting = 4;

    static readonly Type[] Kinds =
        [.. typeof(EventRivals).Assembly.GetTypes().Where(type => type.IsClass && type.IsAssignableTo(typeof(IRankedEvent)))];

    [Job(PaceJob, Every = PaceSeconds)]
    public void Pace()
    {
        long now = clock.Seconds;
        var turn = calendar.Event();
        long[] moments = [now + PaceSeconds, turn.Half, turn.End, turn.Over];
        agenda.At(moments.Where(time => time > now).Min(), PaceJob);
        if (KindOf(turn) is not { } kind) return;

        Score(turn, kind, now);
        closings.Plan(turn);
    }

    public void Close(Turn turn)
    {
        if (KindOf(turn) is not { } kind) return;

        Score(turn, kind, clock.Seconds);
        foreach (var player in profiles.Real()) events.MailUnclaimed(store.Find<Account>(player.Id)!, turn, kind.Reason);
    }

    public void Clear(Turn turn)
    {
        if (turn.Event is null) return; // a world boss may have the same id
        foreach (var bucket in Events.Buckets) rankings.Clear(Events.Board(turn.Id, bucket));
    }

    /// <summary>None for an event without rankings.</summary>
    public IRankedEvent? KindOf(Turn turn) =>
        Kinds.Select(type => (IRankedEvent)services.Get(type)).FirstOrDefault(kind => kind.Type == turn.Event?.EventType);

    // The rivals end on a curve through the kind's two marks, the strong and keen ones at its top.
    void Score(Turn turn, IRankedEvent kind, long now)
    {
        long luck = long.Parse(turn.Id);
        var (fiftieth, third) = kind.RivalPoints;
        double steepness = Math.Log((double)third / fiftieth) / Math.Log(50 / 3.0);
        var field = people.All.Where(person => person.Level >= turn.Event!.MinUserLevel)
            .OrderByDescending(person => Prowess(person) * (1 + person.Whim(luck)));
        foreach (var (index, person) in field.Take(Rivals).Index())
        {
            double goal = fiftieth * Math.Pow(50 / (index + 0.9 + 0.1 * person.Whim(luck + 1)), steepness);
            int sittings = FewestSittings + person.Zeal / ZealPerSitting;
            long first = PointsAt(Math.Min(now, turn.Half));
            long all = PointsAt(Math.Min(now, turn.End));
            Set(EventRankingName.Half1, first, first);
            Set(EventRankingName.Half2, all - first, all);
            Set(EventRankingName.All, all, all);

            long PointsAt(long time)
            {
                double passed = (double)(time - turn.Start) / (turn.End - turn.Start);
                double sittingsDone = Math.Floor(passed * sittings + person.Whim(luck + 2));
                return (long)(goal * sittingsDone / sittings);
            }

            void Set(EventRankingName bucket, long points, long sofar)
            {
                if (points > 0) rankings.Set(Events.Board(turn.Id, bucket), person.DescId, points, kind.ProgressAt(sofar));
            }
        }
    }

    static double Prowess(PersonConfig person) => person.Level * (50 + person.Zeal) * (person.Habit == Habit.Raider ? 1.5 : 1);
}
