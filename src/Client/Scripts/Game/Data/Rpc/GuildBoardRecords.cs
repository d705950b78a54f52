/*
 * Holds the guild chat board and the raid bosses that guild members share, as plain JSON records.
 * GuildBbs is a batch of GuildBbsComment lines with the lowest and highest id beside it, and
 * GuildSharedEventData wraps the list of shared raids. GuildNotification is a small push with only
 * an id and a type, so the details of a boss come from the shared raid records instead.
 */
using System.Text.Json.Serialization;

namespace Pembra.Rpc;

/// <summary>Answers "guild.getOlderMsgFromGuildBbs".</summary>
public class GuildBbs
{
    [JsonPropertyName("data")] public List<GuildBbsComment>? Data { get; set; }
    /// <summary>
    /// Both bounds are long, like GuildBbsComment.Id, so they can be compared with line ids without
    /// narrowing.
    /// </summary>
    [JsonPropertyName("lowestId")] public long LowestId { get; set; }
    [JsonPropertyName("highestId")] public long HighestId { get; set; }
}

/// <summary>A guild chat line, fetched or pushed.</summary>
public class GuildBbsComment
{
    [JsonPropertyName("id")] public long Id { get; set; }
    [JsonPropertyName("uid")] public string? UserId { get; set; }
    [JsonPropertyName("ae")] public int AvatarExceed { get; set; }
    /// <summary>
    /// The key "t" is the kind of line here and the time is under "ts", whereas TextMessage uses
    /// "t" for its time.
    /// </summary>
    [JsonPropertyName("t")] public GuildMessageType Type { get; set; }
    [JsonPropertyName("av")] public string? Avatar { get; set; }
    [JsonPropertyName("al")] public int AvatarLevel { get; set; }
    [JsonPropertyName("m")] public string? Message { get; set; }
    [JsonPropertyName("ts")] public long TimeStamp { get; set; } // unix seconds
    [JsonPropertyName("nm")] public string? Nickname { get; set; }
}

/// <summary>Answers "guild.getGuildSharedEventData".</summary>
public class GuildSharedEventData
{
    [JsonPropertyName("raid")] public List<GuildSharedRaidDataInList>? Raid { get; set; }
}

public class GuildSharedRaidDataInList
{
    [JsonPropertyName("uid")] public string? UserId { get; set; }
    /// <summary>
    /// An int, so a value above 2,147,483,647 would make the read fail rather than wrap round.
    /// </summary>
    [JsonPropertyName("rest")] public int BossRestHp { get; set; }
    [JsonPropertyName("ln")] public string? LockerName { get; set; }
    [JsonPropertyName("lv")] public int UserLevel { get; set; }
    [JsonPropertyName("bid")] public string? BossId { get; set; }
    [JsonPropertyName("blv")] public int BossLevel { get; set; }
    [JsonPropertyName("li")] public string? LockerId { get; set; }
    [JsonPropertyName("nm")] public string? Nickname { get; set; }
    [JsonPropertyName("et")] public long BossEncounterTimeStampSecond { get; set; } // unix seconds
}

public class GuildSharedRaidBossFighterInList
{
    [JsonPropertyName("uid")] public string? UserId { get; set; }
    [JsonPropertyName("av")] public string? Avatar { get; set; }
    [JsonPropertyName("hurt")] public int Hurt { get; set; }
    [JsonPropertyName("nm")] public string? Nickname { get; set; }
}

/// <summary>Pushed when a guild mate shares or fells a raid boss.</summary>
public class GuildNotification
{
    [JsonPropertyName("id")] public string? Id { get; set; }
    [JsonPropertyName("t")] public GuildNotificationType Type { get; set; }
}

public enum GuildMessageType
{
    /// <summary>
    /// Numbered by position from None as 0, so Event is 3 and PlaceHolder1 is 4. Give a placeholder
    /// a real name in its own place, since a member inserted earlier would shift the later values.
    /// </summary>
    None, Chat, System, Event, PlaceHolder1, PlaceHolder2, PlaceHolder3, PlaceHolder4, PlaceHolder5, PlaceHolder6,
    PlaceHolder7, PlaceHolder8, PlaceHolder9,
}

/// <summary>
/// ShareRaidBoss is 0, so a push without its "t" key reads as a share.
/// </summary>
public enum GuildNotificationType { ShareRaidBoss, KillRaidBoss }
