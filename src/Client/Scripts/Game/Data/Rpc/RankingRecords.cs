/*
 * Carries the JSON of event standings for players, guilds and guild members. RankingInfo and
 * GuildRankingInfo have the same envelope, with a page of rows, the caller's own standing and a
 * next rank, and differ in their row type. WbGuildRankingInfo instead gives the caller's guild as
 * a whole row. EventScoreAndRank condenses a standing to the halves of an event, and
 * EventRankRewardGrantedStat tells which of its prizes can be claimed.
 */
using System.Text.Json.Serialization;

namespace Pembra.Rpc;

/// <summary>Score and rank for each half of an event.</summary>
public class EventScoreAndRank
{
    [JsonPropertyName("ss")] public long ScoreSecond { get; set; }
    [JsonPropertyName("rs")] public int RankSecond { get; set; }
    /// <summary>
    /// The total has a rank but no score of its own; for 300 in the first half and 500 in the
    /// second, only those two numbers arrive.
    /// </summary>
    [JsonPropertyName("rt")] public int RankTotal { get; set; }
    [JsonPropertyName("sf")] public long ScoreFirst { get; set; }
    [JsonPropertyName("rf")] public int RankFirst { get; set; }
}

/// <summary>The prize for a final rank, once claimed.</summary>
public class EventRankRewardStat
{
    [JsonPropertyName("r")] public UserPropertiesChange? Reward { get; set; }
    [JsonPropertyName("s")] public EventRankRewardGrantedStat Stat { get; set; }
}

/// <summary>A page of a ranking.</summary>
public class RankingInfo
{
    /// <summary>
    /// Null when "r" is missing or null, but an empty list when it is []; code that walks the rows
    /// must handle both.
    /// </summary>
    [JsonPropertyName("r")] public List<PlayerInRankingList>? Ranks { get; set; }
    [JsonPropertyName("nr")] public int NextRank { get; set; }
    /// <summary>
    /// Zero when absent, so a zero does not show whether the server sent a rank.
    /// </summary>
    [JsonPropertyName("mr")] public int MyRank { get; set; }
    [JsonPropertyName("ms")] public long MyScore { get; set; }
    [JsonPropertyName("ml")] public int MyLevel { get; set; }
    [JsonPropertyName("ds")] public long DeltaScore { get; set; }
}

/// <summary>A row of a ranking.</summary>
public class PlayerInRankingList
{
    [JsonPropertyName("na")] public string? Name { get; set; }
    [JsonPropertyName("sc")] public long Score { get; set; }
    [JsonPropertyName("uid")] public string? UserId { get; set; }
    [JsonPropertyName("ae")] public int AvatarExceed { get; set; }
    [JsonPropertyName("pt")] public HelperType PlayerType { get; set; }
    /// <summary>
    /// Only an id; the monster's battle data is in Avatar2, which can be null independently of it.
    /// </summary>
    [JsonPropertyName("av")] public string? AvatarId { get; set; }
    [JsonPropertyName("rk")] public int Rank { get; set; }
    [JsonPropertyName("lv")] public int Level { get; set; }
    [JsonPropertyName("bl")] public int BossLevel { get; set; }
    [JsonPropertyName("al")] public int AvatarLevel { get; set; }
    [JsonPropertyName("avatar2")] public MonsterBattleData? Avatar2 { get; set; }
    [JsonPropertyName("aua")] public List<string>? AvatarUnlockAbility { get; set; }
}

/// <summary>
/// Uses the same JSON names as RankingInfo, so a guild answer read as the wrong type can parse
/// without an error and leave player-only fields empty. Choose the type by the call made.
/// </summary>
public class GuildRankingInfo
{
    [JsonPropertyName("r")] public List<GuildInRankingList>? Ranks { get; set; }
    [JsonPropertyName("nr")] public int NextRank { get; set; }
    [JsonPropertyName("mr")] public int MyRank { get; set; }
    [JsonPropertyName("ms")] public long MyScore { get; set; }
    [JsonPropertyName("ml")] public int MyLevel { get; set; }
    [JsonPropertyName("ds")] public long DeltaScore { get; set; }
}

public class GuildInRankingList
{
    [JsonPropertyName("na")] public string? Name { get; set; }
    [JsonPropertyName("id")] public string? Id { get; set; }
    [JsonPropertyName("sc")] public long Score { get; set; }
    [JsonPropertyName("a")] public MonsterBattleData? Avatar { get; set; }
    [JsonPropertyName("rk")] public int Rank { get; set; }
    [JsonPropertyName("lv")] public int Level { get; set; }
    [JsonPropertyName("bl")] public int BossLevel { get; set; }
}

/// <summary>An entry in the answer to "event.getGuildMemberRankingInGuildRaid".</summary>
public class GuildMemberInRankingList
{
    [JsonPropertyName("n")] public string? Name { get; set; }
    [JsonPropertyName("a")] public MonsterBattleData? Avatar { get; set; }
    [JsonPropertyName("s")] public long Score { get; set; }
}

/// <summary>Answers "event.getGuildTotalRankingList" and "wb.getWbGuildRankingList".</summary>
public class WbGuildRankingInfo
{
    [JsonPropertyName("r")] public List<GuildInRankingList>? Ranks { get; set; }
    /// <summary>
    /// The guild's own row, separate from Ranks. It may be null, so do not read a rank through it
    /// unchecked.
    /// </summary>
    [JsonPropertyName("mg")] public GuildInRankingList? MyGuild { get; set; }
}

/// <summary>
/// One state at a time, not a set of flags: CanClaimTotal is 3, which also equals CanClaimFirst |
/// CanClaimSecond, so bit tests would give wrong answers. None is the default when the field is
/// absent.
/// </summary>
public enum EventRankRewardGrantedStat { None, CanClaimFirst, CanClaimSecond, CanClaimTotal }
