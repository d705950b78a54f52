/*
 * Carries the JSON of the player's account. UserLoad is the full picture, with User for the
 * profile and settings, next to inventory, story and summons; UserRefresh later brings a smaller
 * set of values that change often. The two spell several JSON names differently, such as "eng" and
 * "energy" or "st" and "serverTime", so a name must be changed in the type it belongs to.
 * RegeneratingData is shared by both and is a snapshot that the reader has to bring up to date.
 */
using System.Text.Json.Serialization;

namespace Pembra.Rpc;

/// <summary>Answers "user.load".</summary>
public class UserLoad
{
    /// <summary>
    /// IllegalRequest is 0, so an absent "br" looks the same as that reason; this property alone
    /// does not show that the player is banned.
    /// </summary>
    [JsonPropertyName("br")] public BanReason BanReason { get; set; }
    [JsonPropertyName("proxy")] public CnProxyState Proxy { get; set; }
    [JsonPropertyName("bu")] public string? BannedUntil { get; set; }
    [JsonPropertyName("gachaState")] public GachaState? GachaState { get; set; }
    [JsonPropertyName("inventory")] public Inventory? Inventory { get; set; }
    /// <summary>
    /// Can be null like the other parts of the answer, so check it before taking the profile as
    /// loaded.
    /// </summary>
    [JsonPropertyName("user")] public User? User { get; set; }
    [JsonPropertyName("story")] public Story? Story { get; set; }
    [JsonPropertyName("errorBeforeSwitch")] public int ErrorBeforeSwitch { get; set; }
}

/// <summary>Everything about the player but belongings, story and summons.</summary>
public class User
{
    [JsonPropertyName("name")] public string? Name { get; set; }
    [JsonPropertyName("gid")] public string? GuildId { get; set; }
    [JsonPropertyName("code")] public string? InviteCode { get; set; }
    [JsonPropertyName("pid")] public string? PlayerId { get; set; }
    [JsonPropertyName("loginBonus")] public string? LoginBonus { get; set; }
    [JsonPropertyName("banCs")] public bool BanCs { get; set; }
    /// <summary>
    /// Signed minutes, not hours: 480 is eight hours ahead of UTC.
    /// </summary>
    [JsonPropertyName("uof")] public int UtcOffset { get; set; } // minutes
    [JsonPropertyName("codeUsed")] public bool InviteCodeUsed { get; set; }
    [JsonPropertyName("lbbi")] public string? LoginBonusBannerId { get; set; }
    [JsonPropertyName("cvd")] public bool NeedToUploadConversionData { get; set; }
    [JsonPropertyName("lstSwt")] public long PvpSwitchLastChangeTime { get; set; } // unix seconds
    /// <summary>
    /// Keyed by int like Parties1, but the two maps arrive separately, so a party may have no name
    /// and a lookup must allow for that.
    /// </summary>
    [JsonPropertyName("partyNames")] public Dictionary<int, string>? PartyNames { get; set; }
    [JsonPropertyName("snb3")] public SnBind? ThirdSnBind { get; set; }
    [JsonPropertyName("peng")] public RegeneratingData? PvpEnergy { get; set; }
    [JsonPropertyName("loginDays")] public int LoginDays { get; set; }
    [JsonPropertyName("snb2")] public SnBind? SecondarySnBind { get; set; }
    [JsonPropertyName("pvpParties")] public Dictionary<int, List<string>>? PvpParties { get; set; }
    /// <summary>
    /// Only a snapshot; reading Count later without adding what has regenerated since would show
    /// too little.
    /// </summary>
    [JsonPropertyName("eng")] public RegeneratingData? Energy { get; set; }
    [JsonPropertyName("snb1")] public SnBind? PrimarySnBind { get; set; }
    [JsonPropertyName("dli")] public Dictionary<string, long>? DailyLimitedIapLog { get; set; }
    /// <summary>
    /// In seconds, while RegeneratingData counts milliseconds. Multiply by 1000 before subtracting:
    /// 1,700,000,060 against 1,700,000,000,000 gives 60,000 ms, one minute.
    /// </summary>
    [JsonPropertyName("st")] public long ServerTime { get; set; } // unix seconds
    [JsonPropertyName("rpa")] public List<string>? RedPointAnnouncements { get; set; }
    /// <summary>
    /// Int keys to int amounts, the same shape as WalletChange in UserPropertiesChange, so both
    /// must use the same keys.
    /// </summary>
    [JsonPropertyName("wallet")] public Dictionary<int, int>? Wallet { get; set; }
    [JsonPropertyName("rle")] public int ReplayLostEnergy { get; set; }
    [JsonPropertyName("pvpSwitch")] public bool PvpSwitchOn { get; set; }
    [JsonPropertyName("ftue")] public Dictionary<string, string>? Ftue { get; set; }
    [JsonPropertyName("tags")] public Dictionary<string, string>? Tags { get; set; }
    [JsonPropertyName("ra")] public List<string>? ReceivedAnnouncements { get; set; }
    [JsonPropertyName("parties1")] public Dictionary<int, List<string>>? Parties1 { get; set; }
    [JsonPropertyName("npr")] public bool NewPvpRecord { get; set; }
    [JsonPropertyName("pvpBacks")] public Dictionary<int, List<string>>? PvpBacks { get; set; }
    /// <summary>
    /// A list of the types, so null means the setting did not arrive and an empty list means it
    /// arrived with no entries.
    /// </summary>
    [JsonPropertyName("pns")] public List<PushNotificationType>? PnSetting { get; set; }
    [JsonPropertyName("lwb")] public long LastWbBattleTime { get; set; } // unix seconds
    [JsonPropertyName("pnt")] public string? PnToken { get; set; }
    [JsonPropertyName("xp")] public long Xp { get; set; }
    [JsonPropertyName("bids")] public List<string>? BannerIds { get; set; }
    [JsonPropertyName("whisper")] public WhisperConnect? Whisper { get; set; }
    [JsonPropertyName("pvpPartyNames")] public Dictionary<int, string>? PvpPartyNames { get; set; }
    [JsonPropertyName("ami")] public string? AvatarMonsterId { get; set; }
    [JsonPropertyName("backs")] public Dictionary<int, List<string>>? Backs { get; set; }
    [JsonPropertyName("status")] public Status? Status { get; set; }
    [JsonPropertyName("suof")] public int ServerUtcOffset { get; set; }
}

/// <summary>Counts that light up badges.</summary>
public class Status
{
    [JsonPropertyName("gr")] public int GuildRequest { get; set; }
    [JsonPropertyName("ur")] public int UnReadPrivateMessage { get; set; }
    /// <summary>
    /// An id rather than a count like its neighbours; its size does not say how many messages are
    /// waiting.
    /// </summary>
    [JsonPropertyName("cid")] public long LatestChatMessageId { get; set; }
    [JsonPropertyName("r")] public int Routine { get; set; }
}

/// <summary>Answers "user.refresh".</summary>
public class UserRefresh
{
    [JsonPropertyName("magaViewList")] public Dictionary<string, int>? MagaViewList { get; set; }
    [JsonPropertyName("utcOffset")] public int UtcOffset { get; set; }
    /// <summary>
    /// Null when the answer leaves it out, which is different from an empty wallet; do not clear
    /// stored balances on null.
    /// </summary>
    [JsonPropertyName("wallet")] public Dictionary<int, int>? Wallet { get; set; }
    [JsonPropertyName("xp")] public long Xp { get; set; }
    [JsonPropertyName("serverTime")] public long ServerTime { get; set; }
    [JsonPropertyName("itemViewList")] public Dictionary<string, int>? ItemViewList { get; set; }
    [JsonPropertyName("energy")] public RegeneratingData? Energy { get; set; }
    [JsonPropertyName("whisper")] public WhisperConnect? Whisper { get; set; }
    [JsonPropertyName("monsterViewList")] public List<Monster>? MonsterViewList { get; set; }
}

/// <summary>An energy as it stood at one moment; the rest follows from the time since.</summary>
public class RegeneratingData
{
    /// <summary>
    /// Valid for the moment in LastUpdatedEpochMillis, so the two must be stored and replaced
    /// together. The rate and upper limit are not part of this type.
    /// </summary>
    [JsonPropertyName("c")] public int Count { get; set; }
    [JsonPropertyName("t")] public long LastUpdatedEpochMillis { get; set; } // unix milliseconds
}

/// <summary>
/// A count with its time stamp, under fully spelled keys; JSON meant for RegeneratingData would
/// leave both values at zero here.
/// </summary>
public class RefreshableCounter
{
    [JsonPropertyName("timeStamp")] public long TimeStamp { get; set; }
    [JsonPropertyName("count")] public int Count { get; set; }
}

/// <summary>
/// The placeholders start at value 4, right after Cheating, and keep their positions free for
/// further reasons.
/// </summary>
public enum BanReason
{
    IllegalRequest, IllegalRefund, ProfitLoopholes, Cheating, PlaceHolder0, PlaceHolder1, PlaceHolder2, PlaceHolder3,
    PlaceHolder4,
}

/// <summary>Which way calls take to the server.</summary>
public enum CnProxyState { Normal, ProxyOnly, NoProxy, AsGlobal, ProxyFirst }

/// <summary>
/// PnSetting holds these values, so their order is part of the contract: GameBulletin is 0 and
/// Auction is 15. Moving a member would change which notifications a received setting refers to.
/// </summary>
public enum PushNotificationType
{
    GameBulletin, NewFriendRequest, JoinGuildRequest, NewEvent, Routine, FreeGacha, LostPart, NewStory, EventReward,
    ShareRaidBoss, EnergyFull, FreeGachaAndRoutine, GuildChat, PvpDefense, BossEscape, Auction, PlaceHolder17, PlaceHolder18,
    PlaceHolder19,
}
