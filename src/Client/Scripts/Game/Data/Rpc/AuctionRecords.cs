using System.Text.Json.Serialization;

namespace Pembra.Rpc;

/// <summary>A card on the market; prices are in its kind's trade currency.</summary>
public class AuctionItem
{
    [JsonPropertyName("descId")] public string? DescId { get; set; }
    [JsonPropertyName("id")] public string? Id { get; set; }
    [JsonPropertyName("initTimeInSec")] public long InitTimeInSec { get; set; } // unix seconds
    [JsonPropertyName("curBidderName")] public string? CurBidderName { get; set; }
    [JsonPropertyName("sellerId")] public string? SellerId { get; set; }
    [JsonPropertyName("bidTimeInSec")] public long BidTimeInSec { get; set; } // unix seconds
    [JsonPropertyName("endTimeInSec")] public long EndTimeInSec { get; set; } // unix seconds
    [JsonPropertyName("initPrice")] public int InitPrice { get; set; }
    [JsonPropertyName("curBidder")] public string? CurBidder { get; set; }
    [JsonPropertyName("curPrice")] public int CurPrice { get; set; }
    [JsonPropertyName("state")] public AuctionState State { get; set; }
    [JsonPropertyName("syncedOver")] public bool SyncedOver { get; set; }
}

/// <summary>An entry in the answer to "card.getBiddings".</summary>
public class BidItem : AuctionItem
{
    [JsonPropertyName("myPrice")] public int MyPrice { get; set; }
    [JsonPropertyName("bidFail")] public bool BidFail { get; set; }
    [JsonPropertyName("startEpoch")] public long StartEpoch { get; set; }
}

/// <summary>An auction after a bid, a withdrawal or a settlement.</summary>
public class AuctionItemContainer
{
    [JsonPropertyName("a")] public AuctionItem? AuctionItemView { get; set; }
    [JsonPropertyName("s")] public AuctionItemState State { get; set; }
    [JsonPropertyName("c")] public UserPropertiesChange? Change { get; set; }
}

/// <summary>Answers "card.auctionMonsterV2".</summary>
public class AuctionMonster
{
    [JsonPropertyName("p")] public AuctionPrices? P { get; set; }
    [JsonPropertyName("a")] public AuctionItem? AuctionItemView { get; set; }
    [JsonPropertyName("s")] public AuctionItemState State { get; set; }
}

public class AuctionPrices
{
    [JsonPropertyName("min")] public int Min { get; set; }
    [JsonPropertyName("avg")] public int Avg { get; set; }
    [JsonPropertyName("max")] public int Max { get; set; }
}

/// <summary>An entry in the answer to "card.getAuctionsSummary".</summary>
public class AuctionSummaryInList
{
    [JsonPropertyName("d")] public string? DescId { get; set; }
    [JsonPropertyName("a")] public int Avg { get; set; }
    [JsonPropertyName("c")] public int Count { get; set; }
}

/// <summary>Answers "card.getAuctionsByDescId".</summary>
public class AuctionsByDescId
{
    [JsonPropertyName("a")] public List<AuctionItem>? Auctions { get; set; }
    [JsonPropertyName("mb")] public List<AuctionItem>? MyBidding { get; set; }
}

public enum AuctionState { Invalid, Placed, Bidding, Revoked, Success }

public enum AuctionItemState { Normal, ErrNeedRefresh, ErrEnded, ErrNoInTime, ErrNoInPlan, ErrOrderRaceFail }
