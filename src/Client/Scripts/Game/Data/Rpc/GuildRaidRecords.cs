/*
 * Holds the guild raid answers as plain JSON records: the raid's standing, the team that would
 * fight and the outcome of a fight. GuildRaidTapBoss carries a fight as a list of
 * GuildRaidTapBossStep turns, each made of GuildRaidTapBossStepDetail hits, next to the team and
 * boss figures. A caller can replay the turns in list order and take the totals from the outer
 * record.
 */
using System.Text.Json.Serialization;

namespace Pembra.Rpc;

/// <summary>Answers "event.guildRaidInfo" and "event.lookForGuildRaidBoss".</summary>
public class GuildRaidInfo
{
    [JsonPropertyName("eid")] public string? EventId { get; set; }
    [JsonPropertyName("b")] public RaidBoss? Boss { get; set; }
    [JsonPropertyName("r")] public EventScoreAndRank? Ranks { get; set; }
    [JsonPropertyName("hlv")] public int HighestLevelPassed { get; set; }
    [JsonPropertyName("tarb")] public long TimeOfAutoRunBossInSecond { get; set; } // unix seconds
    /// <summary>
    /// A long, unlike the int hit points in GuildRaidTapBoss, so don't narrow it when the two are
    /// used together.
    /// </summary>
    [JsonPropertyName("thp")] public long AccumulatedHp { get; set; }
    [JsonPropertyName("wd")] public List<string>? WatchedDrama { get; set; }
}

/// <summary>Answers "event.getGuildRaidTeam" and "event.useEnergyItemAndGetGuildRaidTeam".</summary>
public class GuildRaidTeam
{
    [JsonPropertyName("c")] public int TeamCost { get; set; }
    /// <summary>
    /// The key is "s", which the property name gives no hint of. A missing key leaves it false, so
    /// such a team counts as not valid.
    /// </summary>
    [JsonPropertyName("s")] public bool Valid { get; set; }
    [JsonPropertyName("t")] public List<string>? Team { get; set; }
    [JsonPropertyName("th")] public int TeamHp { get; set; }
    [JsonPropertyName("ta")] public int TeamAtk { get; set; }
}

/// <summary>Answers "event.tapGuildRaidBoss".</summary>
public class GuildRaidTapBoss
{
    [JsonPropertyName("bs")] public RaidBossState BossState { get; set; }
    [JsonPropertyName("th2b")] public int TeamHurt2Boss { get; set; }
    [JsonPropertyName("r")] public UserPropertiesChange? Rewards { get; set; }
    [JsonPropertyName("t")] public List<string>? Team { get; set; }
    [JsonPropertyName("tbs")] public List<GuildRaidTapBossStep>? TapBossSteps { get; set; }
    [JsonPropertyName("th")] public int TeamHp { get; set; }
    [JsonPropertyName("bh")] public int BossHp { get; set; }
    [JsonPropertyName("bl")] public int BossLevel { get; set; }
    [JsonPropertyName("tarb")] public long TimeOfAutoRunBossInSecond { get; set; } // unix seconds
}

/// <summary>A turn: the party's if it has a team, else the boss's.</summary>
public class GuildRaidTapBossStep
{
    /// <summary>
    /// For example, {"td":[{"id":"a","h":120}]} gives one Team entry with Hurt 120 and Chit false,
    /// and leaves Boss null. Test Team before touching Boss.
    /// </summary>
    [JsonPropertyName("td")] public List<GuildRaidTapBossStepDetail>? Team { get; set; }
    [JsonPropertyName("bd")] public GuildRaidTapBossStepDetail? Boss { get; set; }
}

public class GuildRaidTapBossStepDetail
{
    [JsonPropertyName("id")] public string? Id { get; set; }
    /// <summary>
    /// A flag for this one hit, unlike MonsterDetail.Chit, which is a number.
    /// </summary>
    [JsonPropertyName("c")] public bool Chit { get; set; }
    [JsonPropertyName("h")] public int Hurt { get; set; }
}
