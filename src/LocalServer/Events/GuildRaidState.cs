using Pembra.Rpc;

namespace Pembra.Server;

public sealed partial class GuildState
{
    /// <summary>The last guild raid that it took part in; read it through <see cref="GuildRaidBosses.Of"/>.</summary>
    public GuildRaidState Raid { get; set; } = new();

    /// <summary>Those of other events that aren't cleared away yet.</summary>
    public List<GuildRaidState> OtherRaids { get; set; } = [];
}

public sealed partial class Membership
{
    /// <summary>The levels that have paid this player, in whichever guild, by the guild raid's event.</summary>
    public Dictionary<string, HashSet<int>> RaidPrizes { get; set; } = [];
}

/// <summary>One guild's raid. Times are unix seconds.</summary>
public sealed class GuildRaidState
{
    /// <summary>Has the part of <see cref="Damage"/> that counts for the guild alone.</summary>
    public const string Nobody = "";

    public string EventId { get; set; } = "";
    public int HighestLevel { get; set; }

    /// <summary>Before the first, one of level 0 that counts as beaten.</summary>
    public FoundBoss Boss { get; set; } = new() { State = RaidBossState.Clear };

    /// <summary>When the next boss comes by itself, unless one is up or is found before.</summary>
    public long NextBossAt { get; set; }

    /// <summary>Over all bosses, by player id. What somebody dealt before they left still counts for the guild.</summary>
    public Dictionary<string, long> Damage { get; set; } = [];

    /// <summary>The simulated members have done all that they do up to here.</summary>
    public long PlayedUntil { get; set; }

    /// <summary>When a real member last looked or struck.</summary>
    public long WatchedAt { get; set; }
}
