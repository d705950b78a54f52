namespace Pembra.Server;

public sealed partial class Account
{
    /// <summary>The simulated players whom this one doesn't want for a friend; see <see cref="Refusals"/>.</summary>
    public Dictionary<string, long> Refused { get; set; } = [];
}

public sealed partial class GuildState
{
    /// <summary>The simulated players whom its officers don't want; see <see cref="Refusals"/>.</summary>
    public Dictionary<string, long> Refused { get; set; } = [];
}

/// <summary>
/// Simulated players take no for an answer: whom a player or a guild has turned away stays away for a week, and after some of them so do the
/// others. A refusal is kept by their id, with its time.
/// </summary>
public sealed class Refusals(ServerClock clock, People people)
{
    const long Week = 7 * TimeSpan.SecondsPerDay;

    /// <summary>A real player may ask again at once.</summary>
    public void Note(Dictionary<string, long> refused, string playerId)
    {
        if (!people.IsReal(playerId)) refused[playerId] = clock.Seconds;
    }

    /// <summary>Those who still stay away.</summary>
    public List<string> Standing(Dictionary<string, long> refused) =>
        [.. refused.Where(refusal => clock.Seconds - refusal.Value < Week).Select(refusal => refusal.Key)];
}
