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

    static string JobOf(Turn turn) => turn.WorldBoss is null ? EventJob : WorldBossJob;

    void Close(Turn? turn, long due)
    {
        if (turn is null) return;
        var listeners = Listeners.Select(services.Get).Cast<ITurnListener>().ToList();
        listeners.ForEach(listener => listener.Close(turn));
        if (due < turn.Over + KeptSeconds) agenda.In(KeptSeconds, JobOf(turn), turn.Id);
        else listeners.ForEach(listener => listener.Clear(turn));
    }
}
