using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>One card at auction. It stays until its seller and every bidder have collected what is theirs. Times are unix seconds.</summary>
[Document("lot"), Index(nameof(IsOpen), nameof(Kind), nameof(Price)), Index(nameof(OwedTo))]
public sealed class Lot
{
    public string Id { get; set; } = "";
    public string Kind { get; set; } = "";
    public Currency Currency { get; set; }

    /// <summary>None once it has been collected.</summary>
    public Monster? Card { get; set; }
    public string SellerId { get; set; } = "";

    /// <summary>The seller, until they have their card back or their money.</summary>
    public string OwedTo { get; set; } = "";
    public int FirstPrice { get; set; }
    public int Price { get; set; }
    public string BidderId { get; set; } = "";
    public string BidderName { get; set; } = "";
    public long ListedAt { get; set; }
    public long BidAt { get; set; }
    public long EndsAt { get; set; }
    public AuctionState State { get; set; } = AuctionState.Placed;

    /// <summary>Not asked of the clock: the agenda closes a lot, after the bids that were due before its end.</summary>
    public bool IsOpen { get; set; } = true;

    public bool IsLedBy(string playerId) => BidderId == playerId && State != AuctionState.Revoked;
}

/// <summary>The money that a player has laid down on a lot. An outbid player collects it again; the winner's goes to the seller.</summary>
[Document("stake"), Index(nameof(PlayerId)), Index(nameof(LotId))]
public sealed record Stake(string PlayerId, string LotId, int Amount)
{
    public static string IdOf(string playerId, string lotId) => $"{playerId} {lotId}";
}

/// <summary>What the market knows of one kind of monster.</summary>
[Document("stall")]
public sealed class Stall
{
    public int OpenLots { get; set; }

    /// <summary>What the latest buyers paid.</summary>
    public List<int> Prices { get; set; } = [];
}
