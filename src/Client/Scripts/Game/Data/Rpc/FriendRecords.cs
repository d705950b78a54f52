/*
 * Carries friend lists, friend requests and private chat between JSON and C#, with no logic of its
 * own. FriendInList is the shared row: Friends holds a dictionary of them, while FriendDetail,
 * FriendRequest and TextMessageTitle nest one each. TextMessage is shared in the same way, as the
 * latest line in TextMessageTitle and as the list entries in PrivateMessageThread. The
 * JsonPropertyName keys are the contract with the server, so a property can be renamed in C#, but
 * a changed key leaves it at its default when an answer is read.
 */
using System.Text.Json.Serialization;

namespace Pembra.Rpc;

/// <summary>Another player in any list.</summary>
public class FriendInList
{
    [JsonPropertyName("na")] public string? Name { get; set; }
    [JsonPropertyName("ac")] public int AlbumCount { get; set; }
    [JsonPropertyName("ls")] public int LostCount { get; set; }
    [JsonPropertyName("lv")] public int Level { get; set; }
    /// <summary>
    /// An object here, while FriendRequest uses the same key "avatar" for a plain string, so the
    /// two properties can't share a type.
    /// </summary>
    [JsonPropertyName("avatar")] public MonsterBattleData? Avatar { get; set; }
    /// <summary>
    /// A missing key leaves this at Stranger, the member with value 0, so absence can't be told
    /// from a real Stranger.
    /// </summary>
    [JsonPropertyName("ht")] public HelperType Helper { get; set; }
    [JsonPropertyName("str")] public int Str { get; set; }
    [JsonPropertyName("uid")] public string? UserId { get; set; }
    [JsonPropertyName("pcc")] public int PartsCompletedCount { get; set; }
    /// <summary>
    /// The key is "r" here but "cr" in FriendDetail, though both properties are named CanRequest.
    /// </summary>
    [JsonPropertyName("r")] public bool CanRequest { get; set; }
    [JsonPropertyName("sst")] public long SocialStartTime { get; set; } // unix seconds
    [JsonPropertyName("llt")] public long LastLoginTime { get; set; } // unix seconds
    [JsonPropertyName("lep")] public int CurrentEpisode { get; set; }
    [JsonPropertyName("wn")] public int WinCount { get; set; }
    [JsonPropertyName("fc")] public int FriendCount { get; set; }
}

/// <summary>Answers "friend.getFriends".</summary>
public class Friends
{
    /// <summary>
    /// Null when the answer has no "li" key and empty when it has an empty object, so check for
    /// null before looping.
    /// </summary>
    [JsonPropertyName("li")] public Dictionary<string, FriendInList>? FriendsList { get; set; }
    [JsonPropertyName("cnt")] public int FriendsCountLimit { get; set; }
}

/// <summary>Answers "friend.getFriendDetail".</summary>
public class FriendDetail
{
    [JsonPropertyName("n")] public string? Name { get; set; }
    [JsonPropertyName("eid")] public string? ElderId { get; set; }
    [JsonPropertyName("gid")] public string? GuildId { get; set; }
    [JsonPropertyName("e")] public int EpisodeId { get; set; }
    [JsonPropertyName("album")] public int AlbumNum { get; set; }
    [JsonPropertyName("lid")] public string? LeaderId { get; set; }
    [JsonPropertyName("roles")] public List<GuildRole>? Roles { get; set; }
    [JsonPropertyName("gn")] public string? GuildName { get; set; }
    [JsonPropertyName("pvp")] public PvpSummary? PvpSummaryView { get; set; }
    [JsonPropertyName("cr")] public bool CanRequest { get; set; }
    [JsonPropertyName("llt")] public long LastLoginTime { get; set; } // unix seconds
    /// <summary>
    /// Nested under "fInList", while FriendRequest uses "friendInList". The row has its own Name,
    /// CanRequest and LastLoginTime, and nothing here keeps them equal to the outer ones.
    /// </summary>
    [JsonPropertyName("fInList")] public FriendInList? FriendInList { get; set; }
    [JsonPropertyName("friend")] public int FriendNum { get; set; }
}

/// <summary>An entry in the answer to "friend.getFriendRequests".</summary>
public class FriendRequest
{
    [JsonPropertyName("id")] public int Id { get; set; }
    [JsonPropertyName("friendInList")] public FriendInList? FriendInList { get; set; }
    [JsonPropertyName("epochSec")] public long EpochSec { get; set; } // unix seconds
    [JsonPropertyName("avatar")] public string? Avatar { get; set; }
    [JsonPropertyName("senderLevel")] public int SenderLevel { get; set; }
    [JsonPropertyName("senderId")] public string? SenderId { get; set; }
    [JsonPropertyName("senderName")] public string? SenderName { get; set; }
    [JsonPropertyName("senderLlt")] public long SenderLlt { get; set; }
    [JsonPropertyName("senderAtk")] public int SenderAtk { get; set; }
}

/// <summary>A private chat line, fetched or pushed.</summary>
public class TextMessage
{
    [JsonPropertyName("id")] public int Id { get; set; }
    [JsonPropertyName("p")] public string? FromPlayer { get; set; }
    [JsonPropertyName("t")] public long EpochSec { get; set; } // unix seconds
    [JsonPropertyName("text")] public string? Text { get; set; }
    /// <summary>
    /// The key "m" is a flag here but a whole TextMessage in TextMessageTitle, so the nesting level
    /// decides how it is read.
    /// </summary>
    [JsonPropertyName("m")] public bool SendBySelf { get; set; }
}

/// <summary>An entry in the answer to "friend.getPrivateMessages".</summary>
public class TextMessageTitle
{
    [JsonPropertyName("u")] public int UnReadMessage { get; set; }
    [JsonPropertyName("m")] public TextMessage? LastMessage { get; set; }
    [JsonPropertyName("f")] public FriendInList? FriendInListView { get; set; }
}

/// <summary>Answers "friend.getPrivateMessageOfPlayer".</summary>
public class PrivateMessageThread
{
    [JsonPropertyName("msg")] public List<TextMessage>? Messages { get; set; }
}

/// <summary>What another player is to this one.</summary>
public enum HelperType
{
    /// <summary>
    /// Values follow position: Stranger is 0, FriendAndGuilder 3, Robot 4 and PlaceHolder0 5.
    /// System.Text.Json reads enums as numbers unless a converter is registered, so inserting or
    /// reordering members would change what a received number means.
    /// </summary>
    Stranger, Guilder, Friend, FriendAndGuilder, Robot, PlaceHolder0, PlaceHolder1, PlaceHolder2, PlaceHolder3,
}
