/*
 * Describes guilds, their members and the requests they receive, as plain JSON records. Guild is
 * the full view, nesting the members by string key and a GuildBbs of chat lines, while GuildInList
 * is the shorter row for searching and browsing. GuildAllRequests splits what awaits an answer
 * into GuildRequest entries, which name a user, and GuildMergeRequest entries, which name another
 * guild. The same idea often has a different key from record to record, so copy keys from the
 * record in hand and not from a similar one.
 */
using System.Text.Json.Serialization;

namespace Pembra.Rpc;

/// <summary>Answers "guild.getGuild".</summary>
public class Guild
{
    [JsonPropertyName("name")] public string? Name { get; set; }
    [JsonPropertyName("id")] public string? Id { get; set; }
    [JsonPropertyName("bts")] public long BulletinTimeStamp { get; set; } // unix seconds
    /// <summary>
    /// The same type that answers "guild.getOlderMsgFromGuildBbs", so lines that come with the
    /// guild and lines fetched later can go through one path.
    /// </summary>
    [JsonPropertyName("guildBbsView")] public GuildBbs? GuildBbsView { get; set; }
    [JsonPropertyName("lid")] public string? LeaderId { get; set; }
    [JsonPropertyName("blt")] public string? Bulletin { get; set; }
    [JsonPropertyName("nts")] public long NameTimeStamp { get; set; } // unix seconds
    [JsonPropertyName("l")] public int Level { get; set; }
    [JsonPropertyName("dailyDonatedTimes")] public int DailyDonatedTimes { get; set; }
    [JsonPropertyName("mst")] public string? Manifesto { get; set; }
    [JsonPropertyName("requestNumber")] public int RequestNumber { get; set; }
    /// <summary>
    /// Sent as its own number and not computed from Member, so it can be read even when Member is
    /// null.
    /// </summary>
    [JsonPropertyName("mc")] public int MemberCount { get; set; }
    [JsonPropertyName("xp")] public long Xp { get; set; }
    [JsonPropertyName("member")] public Dictionary<string, GuildMemberData>? Member { get; set; }
    [JsonPropertyName("whisper")] public WhisperConnect? Whisper { get; set; }
    [JsonPropertyName("lang")] public LocaleCode Lang { get; set; }
    [JsonPropertyName("pub")] public bool Pub { get; set; }
    [JsonPropertyName("mergeAvailable")] public bool MergeAvailable { get; set; }
    [JsonPropertyName("eld")] public string? ElderId { get; set; }
    [JsonPropertyName("ml")] public int MemberLimit { get; set; }
    [JsonPropertyName("cts")] public long CreateTimeStamp { get; set; }
    [JsonPropertyName("cid")] public string? CreatorId { get; set; }
}

/// <summary>An entry in the answer to "guild.getGuildCandidateList" and "guild.searchGuild".</summary>
public class GuildInList
{
    [JsonPropertyName("name")] public string? Name { get; set; }
    [JsonPropertyName("id")] public string? Id { get; set; }
    [JsonPropertyName("ae")] public int AvatarExceed { get; set; }
    /// <summary>
    /// This row spells its keys out, "level", "memberCount" and "memberLimit", where Guild uses
    /// "l", "mc" and "ml" for the same facts.
    /// </summary>
    [JsonPropertyName("level")] public int Level { get; set; }
    [JsonPropertyName("memberCount")] public int MemberCount { get; set; }
    [JsonPropertyName("alv")] public int AvatarLevel { get; set; }
    [JsonPropertyName("avatar")] public string? Avatar { get; set; }
    [JsonPropertyName("leaderId")] public string? LeaderId { get; set; }
    [JsonPropertyName("memberLimit")] public int MemberLimit { get; set; }
    [JsonPropertyName("pub")] public bool Pub { get; set; }
    [JsonPropertyName("manifesto")] public string? Manifesto { get; set; }
    [JsonPropertyName("lang")] public LocaleCode Lang { get; set; }
    /// <summary>
    /// Comes beside the string Avatar under its own key, as in GuildMemberData. The two are filled
    /// independently, so either can be null while the other is set.
    /// </summary>
    [JsonPropertyName("avatar2")] public MonsterBattleData? Avatar2 { get; set; }
    [JsonPropertyName("aua")] public List<string>? AvatarUnlockAbility { get; set; }
}

/// <summary>An entry in the answer to "guild.acceptAllRequests" and "guild.getMember".</summary>
public class GuildMemberData
{
    [JsonPropertyName("ae")] public int AvatarExceed { get; set; }
    [JsonPropertyName("wbt")] public int WbBattleTimes { get; set; }
    [JsonPropertyName("jt")] public long JoinTimeStamp { get; set; } // unix seconds
    [JsonPropertyName("dn")] public long Donated { get; set; }
    [JsonPropertyName("lv")] public int Level { get; set; }
    [JsonPropertyName("al")] public int AvatarLevel { get; set; }
    /// <summary>
    /// A list, so test for a role with Contains rather than by comparing one value, and allow for
    /// null when the key is missing.
    /// </summary>
    [JsonPropertyName("rol")] public List<GuildRole>? Roles { get; set; }
    [JsonPropertyName("str")] public int Str { get; set; }
    [JsonPropertyName("av")] public string? Avatar { get; set; }
    [JsonPropertyName("llt")] public long LastLoginTime { get; set; } // unix seconds
    [JsonPropertyName("avatar2")] public MonsterBattleData? Avatar2 { get; set; }
    [JsonPropertyName("nm")] public string? Nickname { get; set; }
    [JsonPropertyName("aua")] public List<string>? AvatarUnlockAbility { get; set; }
}

/// <summary>Answers "guild.donate".</summary>
public class GuildDonateSummary
{
    [JsonPropertyName("p")] public long MemberPoint { get; set; }
    [JsonPropertyName("c")] public int CurLevel { get; set; }
    [JsonPropertyName("u")] public UserPropertiesChange? UserPropertiesChange { get; set; }
    [JsonPropertyName("e")] public long Exp { get; set; }
    /// <summary>
    /// Read from the answer, not worked out from OrgLevel and CurLevel. With "o" as 4 and "c" as 5
    /// but no "l" key, this stays false.
    /// </summary>
    [JsonPropertyName("l")] public bool LevelUp { get; set; }
    [JsonPropertyName("o")] public int OrgLevel { get; set; }
}

/// <summary>Answers "guild.getAllTypeRequestsInGuild".</summary>
public class GuildAllRequests
{
    [JsonPropertyName("nr")] public List<GuildRequest>? NormalRequests { get; set; }
    [JsonPropertyName("mr")] public List<GuildMergeRequest>? MergeRequests { get; set; }
}

public class GuildRequest
{
    [JsonPropertyName("nm")] public string? Name { get; set; }
    [JsonPropertyName("str")] public int Str { get; set; }
    /// <summary>
    /// The key has a capital I, unlike the "uid" used in other records. System.Text.Json matches
    /// names by case unless told otherwise, so "uid" would leave this null.
    /// </summary>
    [JsonPropertyName("uId")] public string? UserId { get; set; }
    [JsonPropertyName("llt")] public long LastLoginTime { get; set; } // unix seconds
    [JsonPropertyName("lv")] public int Level { get; set; }
    [JsonPropertyName("avd")] public MonsterBattleData? AvatarData { get; set; }
    [JsonPropertyName("ts")] public long TimeStamp { get; set; } // unix seconds
}

public class GuildMergeRequest
{
    [JsonPropertyName("nm")] public string? Name { get; set; }
    [JsonPropertyName("rt")] public long RequestTime { get; set; } // unix seconds
    /// <summary>
    /// Also spelled with a capital I, whereas FriendDetail uses "gid" for its GuildId.
    /// </summary>
    [JsonPropertyName("gId")] public string? GuildId { get; set; }
    [JsonPropertyName("lv")] public int Level { get; set; }
    [JsonPropertyName("avd")] public MonsterBattleData? AvatarData { get; set; }
}

/// <summary>
/// LEADER is 0, so an uninitialised GuildRole reads as the leader. Don't use default(GuildRole) to
/// mean no role; an empty or null list says that.
/// </summary>
public enum GuildRole { LEADER, ELDER, MEMBER, DELETED }
