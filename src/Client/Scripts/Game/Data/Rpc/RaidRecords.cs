/*
 * Carries the JSON of raid boss events, from finding a boss to the outcome of a hit. RaidInfo is
 * the hub: it describes the event, the current RaidBoss and the ranks, and the answers to
 * searching, hitting, retrying and the final hit each embed one as the state after the call.
 * RaidBossBeforeTap comes before a battle and holds what the battle needs, while RaidBossTap
 * reports its result. Because RaidInfo is shared, changing one of its JSON names affects every
 * answer that embeds it.
 */
using System.Text.Json.Serialization;

namespace Pembra.Rpc;

/// <summary>Answers "event.raidInfo".</summary>
public class RaidInfo
{
    [JsonPropertyName("eid")] public string? EventId { get; set; }
    [JsonPropertyName("rrs")] public EventRankRewardGrantedStat RankRewardStat { get; set; }
    /// <summary>
    /// Null when the answer names no boss, so check it before reading level, state or hit points.
    /// </summary>
    [JsonPropertyName("b")] public RaidBoss? Boss { get; set; }
    [JsonPropertyName("r")] public EventScoreAndRank? Ranks { get; set; }
    [JsonPropertyName("hlv")] public int HighestLevelPassed { get; set; }
    [JsonPropertyName("d")] public List<string>? WatchedDrama { get; set; }
    /// <summary>
    /// A long, unlike the boss's own int hit points, so the total can pass 2,147,483,647; keep it a
    /// long in sums.
    /// </summary>
    [JsonPropertyName("thp")] public long AccumulatedHp { get; set; }
    [JsonPropertyName("ck")] public int ComboKill { get; set; }
}

public class RaidBoss
{
    [JsonPropertyName("hid")] public string? HashId { get; set; }
    [JsonPropertyName("el")] public int EscapedLevel { get; set; }
    [JsonPropertyName("hp")] public int CurrentBossHp { get; set; }
    [JsonPropertyName("lv")] public int CurrentLevel { get; set; }
    [JsonPropertyName("share")] public RaidBossShareState BossShareState { get; set; }
    /// <summary>
    /// Zero when absent, which as a time is 1970 and so compares as already open.
    /// </summary>
    [JsonPropertyName("open")] public long CurrentBossOpenAtEpochSec { get; set; } // unix seconds
    [JsonPropertyName("tid")] public string? TerminatorId { get; set; }
    [JsonPropertyName("ft")] public List<FighterInList>? Fighter { get; set; }
    [JsonPropertyName("ts")] public RaidBossState BossState { get; set; }
    [JsonPropertyName("et")] public long EscapedTime { get; set; } // unix seconds
}

public class FighterInList
{
    [JsonPropertyName("n")] public string? Name { get; set; }
    [JsonPropertyName("h")] public int Hurt { get; set; }
}

/// <summary>Answers "event.lookForRaidBoss".</summary>
public class RaidSearching
{
    [JsonPropertyName("pc")] public UserPropertiesChange? PropertiesChange { get; set; }
    [JsonPropertyName("ri")] public RaidInfo? RaidInfo { get; set; }
}

/// <summary>Answers "event.startTapRaidBoss" and "event.startTapSharedRaidBoss".</summary>
public class RaidBossBeforeTap
{
    [JsonPropertyName("cd")] public Dictionary<string, BattleTeamCheck>? CheckData { get; set; }
    [JsonPropertyName("bt")] public BattleControl? BattleControlView { get; set; }
    [JsonPropertyName("cad")] public Dictionary<string, int>? ClientAbilityData { get; set; }
    [JsonPropertyName("sk")] public string? SecretKey { get; set; }
    /// <summary>
    /// The key "hp" gives the boss's hit points here, but the damage dealt in RaidBossTap and
    /// RaidRetryTap.
    /// </summary>
    [JsonPropertyName("hp")] public int BossHp { get; set; }
    [JsonPropertyName("in3")] public bool In3xAtk { get; set; }
    [JsonPropertyName("ck")] public int ComboKill { get; set; }
}

/// <summary>Answers "event.raidBossBattleEndV2" and "event.sharedRaidBossBattleEndV2".</summary>
public class RaidBossTap
{
    [JsonPropertyName("r")] public UserPropertiesChange? Reward { get; set; }
    [JsonPropertyName("fh")] public bool FirstHalf { get; set; }
    [JsonPropertyName("s")] public RaidInfo? NewState { get; set; }
    /// <summary>
    /// Valid is 0, so an absent "t" reads as a valid hit.
    /// </summary>
    [JsonPropertyName("t")] public RaidBossHurtType Type { get; set; }
    [JsonPropertyName("nc")] public int NextCost { get; set; }
    [JsonPropertyName("hp")] public int HurtPoint { get; set; }
    [JsonPropertyName("gs")] public int GuildScore { get; set; }
}

/// <summary>Answers "event.finalHit".</summary>
public class RaidBossFinalHit
{
    [JsonPropertyName("r")] public UserPropertiesChange? Reward { get; set; }
    [JsonPropertyName("s")] public RaidInfo? NewState { get; set; }
}

/// <summary>Answers "event.retryTap".</summary>
public class RaidRetryTap
{
    [JsonPropertyName("s")] public RaidInfo? NewState { get; set; }
    [JsonPropertyName("nc")] public int NextCost { get; set; }
    [JsonPropertyName("kr")] public UserPropertiesChange? KillReward { get; set; }
    [JsonPropertyName("cpf")] public bool CrossPhaseFail { get; set; }
    [JsonPropertyName("hp")] public int HurtPoint { get; set; }
}

/// <summary>
/// Position gives the value: Living is 0, Clear is 4 and PlaceHolder0 is 5. A new state can take
/// over a placeholder's position without moving the others.
/// </summary>
public enum RaidBossState
{
    Living, Dying, Escaped, Killed, Clear, PlaceHolder0, PlaceHolder1, PlaceHolder2, PlaceHolder3, PlaceHolder4,
}

/// <summary>
/// NotAllow comes first, so a boss that arrives without "share" counts as one that may not be
/// shared.
/// </summary>
public enum RaidBossShareState { NotAllow, AllowButNotShare, Shared }

/// <summary>
/// Three members speak of a kill, so comparing with ValidAndKill alone does not catch ValidAsKill
/// or FakeKill.
/// </summary>
public enum RaidBossHurtType { Valid, ValidAndKill, ValidAsKill, FakeKill, Invalid }
