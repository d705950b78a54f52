/*
 * Carries the JSON for what the player gains, loses and finds, and is the common currency of the
 * other answers. UserPropertiesChange is the central type: battle, raid, shop and achievement
 * results embed it, and BattleReward holds two, one for drops and one for the fixed prize.
 * ExpChangeSummary gives the level after a change, DropRewards what an enemy leaves, and PlayLog
 * one entry of a balance's history. ChangeReason ties them together by naming the cause.
 */
using System.Text.Json.Serialization;

namespace Pembra.Rpc;

/// <summary>What a call gave or took. Whether wallet amounts are balances or differences depends on the method.</summary>
public class UserPropertiesChange
{
    [JsonPropertyName("reward")] public List<string>? Reward { get; set; }
    /// <summary>
    /// JSON object keys are text; System.Text.Json parses them to int here, so {"1": 50} becomes
    /// key 1 with amount 50, and a key that is not a number makes the whole answer fail to parse.
    /// </summary>
    [JsonPropertyName("walletChange")] public Dictionary<int, int>? WalletChange { get; set; }
    [JsonPropertyName("ex")] public ExtraAction ExtraAction { get; set; }
    [JsonPropertyName("magas")] public Dictionary<string, int>? Magas { get; set; }
    [JsonPropertyName("monsters")] public List<Monster>? Monsters { get; set; }
    [JsonPropertyName("items")] public Dictionary<string, int>? Items { get; set; }
    [JsonPropertyName("cb")] public int CardBagChange { get; set; }
    [JsonPropertyName("cr")] public ChangeReason Reason { get; set; }
    [JsonPropertyName("abilities")] public List<string>? Abilities { get; set; }
    /// <summary>
    /// False when absent. Nothing in this type applies it to WalletChange, so adding or overwriting
    /// balances is up to the code that consumes the change.
    /// </summary>
    [JsonPropertyName("wcd")] public bool WalletChangeDelta { get; set; }
}

/// <summary>Drops and fixed prize of a victory.</summary>
public class BattleReward
{
    /// <summary>
    /// Drops and prize can each be null on their own, so apply them separately.
    /// </summary>
    [JsonPropertyName("drop")] public UserPropertiesChange? DropChange { get; set; }
    [JsonPropertyName("reward")] public UserPropertiesChange? RewardChange { get; set; }
}

/// <summary>Where the player level stands afterwards.</summary>
public class ExpChangeSummary
{
    [JsonPropertyName("levelXp")] public long LevelXp { get; set; }
    [JsonPropertyName("level")] public int Level { get; set; }
    [JsonPropertyName("levelMaxXp")] public long LevelMaxXp { get; set; }
    [JsonPropertyName("absXp")] public long AbsXp { get; set; }
}

/// <summary>What one enemy leaves behind, as reward strings joined by semicolons.</summary>
public class DropRewards
{
    /// <summary>
    /// Null when the enemy has none, so check before splitting. A value such as "a;b" stands for
    /// two rewards.
    /// </summary>
    [JsonPropertyName("special")] public string? Special { get; set; }
    [JsonPropertyName("normal")] public string? Normal { get; set; }
    [JsonPropertyName("multiple")] public int Multiple { get; set; }
}

/// <summary>One change of a balance.</summary>
public class PlayLog
{
    /// <summary>
    /// Milliseconds, whereas most times marked in these records are seconds; divide by 1000 before
    /// comparing with those.
    /// </summary>
    [JsonPropertyName("timeStamp")] public long TimeStamp { get; set; } // unix milliseconds
    [JsonPropertyName("newValue")] public int NewValue { get; set; }
    [JsonPropertyName("changeReason")] public ChangeReason ChangeReason { get; set; }
    [JsonPropertyName("oldValue")] public int OldValue { get; set; }
    [JsonPropertyName("transactionId")] public long TransactionId { get; set; }
}

/// <summary>
/// None is 0, so a change without "ex" asks for no special display.
/// </summary>
public enum ExtraAction { None, ShowAsGacha }

/// <summary>Why a balance or a card changed; picks the title of rewards and mail.</summary>
public enum ChangeReason
{
    Admin, Gacha, GachaTrade, GachaEvent, Achievement, PveBattleReward, ReadDramaReward, Merge, RaidEvent, Routine, BuyGoods,
    Iap, BattleHelper, LoginBonus, ShareEvangelistReward, UseEvangelistReward, UserInit, LevelUp, RareGacha10ExtraReward,
    AnnouncementReward, GuildDonate, DramaChapterStarReward, SellCard, GiftCard, AdminFeedBackReward, RaidLevelReward,
    UseItem, ImproveCardBag, TowerDramaChapterStarReward, TowerBattleReward, TowerTrade, TowerEvent, GuildRaidLevelReward,
    GuildRaidBattleReward, GuildRaidPtsReward, Auction, AuctionRevoke, Bid, BidFail, BidSuccess,
    TowerDramaChapterStarRewardChapter3Step1, TowerDramaChapterStarRewardChapter3Step2, InvestigationGift,
    InvestigationLuckyReward, TowerPtsExchange, WorldBossPersonalRankingReward, WorldBossGuildRankingReward,
    WorldBossLevelReward, Unknown, SubStoryBattleReward, PvpArenaCompletionReward, PvpDirectBattle, Refund, Initialization,
    FreeGacha, RareGacha, Ransom, Unmerge, MergeForXp, MergeForBreak, PlaceHolder60, PlaceHolder61, PlaceHolder62,
    PlaceHolder63, PlaceHolder64,
}
