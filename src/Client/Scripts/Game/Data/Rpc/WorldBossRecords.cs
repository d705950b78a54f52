/*
 * Carries the answers of three world boss calls as plain objects that System.Text.Json fills by
 * the short names in the attributes. The first describes the boss and the player's standing, the
 * second comes when an attack starts, and the third when it ends. The short names belong to their
 * own class, so the same one can mean different things in two answers.
 */
using System.Text.Json.Serialization;

namespace Pembra.Rpc;

/// <summary>Answers "wb.wbInfo".</summary>
public class WorldBossInfo
{
    [JsonPropertyName("eid")] public string? EventId { get; set; }
    [JsonPropertyName("r")] public PlayerInRankingList? Rank { get; set; }
    [JsonPropertyName("dw")] public bool DramaWatched { get; set; }
    [JsonPropertyName("cbh")] public long CurBossHp { get; set; }
    [JsonPropertyName("cblt")] public long CurBossLoseTime { get; set; } // unix seconds
    [JsonPropertyName("rl")] public List<PlayerInRankingList>? RanksList { get; set; }
    [JsonPropertyName("bid")] public string? BossId { get; set; }
    [JsonPropertyName("cbl")] public int CurBossLevel { get; set; }
    [JsonPropertyName("lbt")] public long LastBattleTime { get; set; } // unix seconds
    /// <summary>
    /// Zero when the JSON leaves it out, so a share of health can't be divided out unchecked.
    /// </summary>
    [JsonPropertyName("cbmh")] public long CurBossMaxHp { get; set; }
    [JsonPropertyName("ah")] public long AccumulatedHurt { get; set; }
}

/// <summary>Answers "wb.startTapWorldBoss".</summary>
public class WorldBossBeforeTap
{
    [JsonPropertyName("cd")] public Dictionary<string, BattleTeamCheck>? CheckData { get; set; }
    [JsonPropertyName("bt")] public BattleControl? BattleControlView { get; set; }
    [JsonPropertyName("sk")] public string? SecretKey { get; set; }
    [JsonPropertyName("hp")] public long BossHp { get; set; }
}

/// <summary>Answers "wb.endTapWorldBoss".</summary>
public class WorldBossTap
{
    /// <summary>In place of a rank: the boss had gone to sleep, and the energy came back.</summary>
    public const int TooLate = -1;

    [JsonPropertyName("nr")] public int NewRank { get; set; }
    /// <summary>
    /// "hp" is the hurt here, but the boss's health in the answer that starts the attack.
    /// </summary>
    [JsonPropertyName("hp")] public long HurtPoint { get; set; }
    [JsonPropertyName("brh")] public long BossRestHp { get; set; }
    [JsonPropertyName("ncd")] public bool NoCoolDown { get; set; }
}
