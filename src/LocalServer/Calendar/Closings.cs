namespace Pembra.Server;

/// <summary>A class of the server that implements this hears of every event and world boss that is over; it needs no registering.</summary>
public interface ITurnListener
{
    /// <summary>Pays what is still owed for this turn, and clears away what was stored for it.</summary>
    void Close(Turn turn);
}

/// <summary>Closes each turn of an event or world boss in which anything has happened, when the next one begins.</summary>
public sealed class Closings(Services services, Agenda agenda, Calendar calendar)
{
    const string EventJob = "event.close", WorldBossJob = "world boss.clear";

    static readonly Type[] Listeners =
        [.. typeof(Closings).Assembly.GetTypes().Where(type => type.IsClass && type.IsAssignableTo(typeof(ITurnListener)))];

    public static IReadOnlyList<string> Jobs { get; } = [EventJob, WorldBossJob];

    /// <summary>For whoever stores something for a turn, as often as they like.</summary>
    public void Plan(Turn turn) => agenda.At(turn.Over, turn.WorldBoss is null ? EventJob : WorldBossJob, turn.Id);

    [Job(EventJob)]
    public void CloseEvent(string id) => Close(calendar.FindEvent(id));

    [Job(WorldBossJob)]
    public void CloseWorldBoss(string id) => Close(calendar.FindWorldBoss(id));

    void Close(Turn? turn)
    {
        if (turn is null) return;
        foreach (var type in Listeners) ((ITurnListener)services.Get(type)).Close(turn);
    }
}
