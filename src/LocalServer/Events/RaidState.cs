using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>One player's raid: how far they have come, and the boss that they found last. Times are unix seconds.</summary>
[Document("raid"), Index(nameof(EventId)), Index(nameof(SharedWith))]
public sealed class RaidState
{
    public string PlayerId { get; set; } = "";
    public string EventId { get; set; } = "";
    public int HighestLevel { get; set; }
    public int EscapedLevel { get; set; }
    public long EscapedAt { get; set; }

    /// <summary>Before the first search, one of level 0 that counts as beaten.</summary>
    public FoundBoss Boss { get; set; } = new() { State = RaidBossState.Clear };

    /// <summary>Those before, as long as somebody is still fighting them.</summary>
    public List<FoundBoss> FormerBosses { get; set; } = [];

    /// <summary>The guild that may help with the living boss; empty for none.</summary>
    public string SharedWith { get; set; } = "";

    public FoundBoss? Find(string bossId) => Boss.Id == bossId ? Boss : FormerBosses.Find(boss => boss.Id == bossId);
}

public sealed class FoundBoss
{
    public string Id { get; set; } = "";
    public int Level { get; set; }
    public int Hp { get; set; }
    public RaidBossState State { get; set; }
    public long FoundAt { get; set; }
    public long EscapesAt { get; set; }
    public bool WasShared { get; set; }
    public string KillerId { get; set; } = "";

    /// <summary>The damage dealt, by player id.</summary>
    public Dictionary<string, int> Wounds { get; set; } = [];

    /// <summary>Who has begun the last fight; <see cref="RaidBosses.Fighter"/> knows whether it goes on.</summary>
    public string FighterId { get; set; } = "";
    public long FightEnds { get; set; }

    /// <summary>All who have ever begun one.</summary>
    public HashSet<string> Fighters { get; set; } = [];

    /// <summary>The finder's last battle, while it may be repeated.</summary>
    public RaidRetry? Retry { get; set; }

    public RaidBoss View() => new()
    {
        HashId = Id,
        CurrentLevel = Level,
        CurrentBossHp = Hp,
        BossState = State,
        CurrentBossOpenAtEpochSec = FoundAt,
        TerminatorId = KillerId,
    };
}

/// <param name="Dealt">By the battle and its repeats so far.</param>
public sealed record RaidRetry(int Damage, int Cost, int Dealt, bool InFirstHalf);
