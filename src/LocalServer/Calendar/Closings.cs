namespace Pembra.Server;

/// <summary>A class of the server that implements this hears of every event and world boss that is over; it needs no registering.</summary>
public interface ITurnListener
{
    /// <summary>Pays what is still owed for this turn, and nothing twice: it is closed again when the clock had only run ahead.</summary>
    void Close(Turn turn);

    /// <summary>Some days later: clears away what was stored for it.</summary>
    void Clear(Turn turn) { }
}

/// <summary>Closes each turn of an event or world boss in which anything has happened, when the next one begins.</summary>
public sealed class Closings(Services services, Agenda agenda, Calendar calendar)
{
    const string EventJob = "event.close", WorldBossJob = "world boss.clear";
    const long KeptSeconds = 3 * TimeSpan.SecondsPerDay; // it goes on when the clock is set right meanwhile

    static readonly Type[] Listeners =
        [.. typeof(Closings).Assembly.GetTypes().Where(type => type.IsClass && type.IsAssignableTo(typeof(ITurnListener)))];

    public static IReadOnlyList<string> Jobs { get; } = [EventJob, WorldBossJob];

    /// <summary>For whoever stores something for a turn, as often as they like.</summary>
    public void Plan(Turn turn) => agenda.At(turn.Over, JobOf(turn), turn.Id);

    [Job(EventJob)]
    public void CloseEvent(string id, long due) => Close(calendar.FindEvent(id), due);

    [Job(WorldBossJob)]
    public void CloseWorldBoss(string id, long due) => Close(calendar.FindWorldBoss(id), due);

    /// <summary>Whether what was stored for this event may still be needed.</summary>
    public bool Awaits(string eventId) => eventId == calendar.Event().Id || agenda.DueOf(EventJob, eventId) != null;

    /// <summary>Pays at once, and clears away, what has begun and has no place in the rota that the calendar will follow next.</summary>
    public void MakeWayFor(Rota next)
    {
        foreach (string id in agenda.SubjectsOf(EventJob)) End(calendar.FindEvent(id), next.FindEvent(id));
        foreach (string id in agenda.SubjectsOf(WorldBossJob)) End(calendar.FindWorldBoss(id), next.FindWorldBoss(id));

        void End(Turn? begun, Turn? later)
        {
            if (begun is null || begun.GoesOnAs(later)) return;
            Tell(listener => listener.Close(begun));
            agenda.Cancel(JobOf(begun), begun.Id);
            Tell(listener => listener.Clear(begun));
        }
    }

    static string JobOf(Turn turn) => turn.WorldBoss is null ? EventJob : WorldBossJob;

    void Close(Turn? turn, long due)
    {
        if (turn is null) return;
        Tell(listener => listener.Close(turn));
        if (due < turn.Over + KeptSeconds) agenda.In(KeptSeconds, JobOf(turn), turn.Id);
        else Tell(listener => listener.Clear(turn));
    }

    void Tell(Action<ITurnListener> news)
    {
        foreach (var type in Listeners) news((ITurnListener)services.Get(type));
    }
}
