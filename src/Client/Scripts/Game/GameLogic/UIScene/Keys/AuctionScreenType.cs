using System.Runtime.Serialization;

namespace Pembra;

/// <summary>The screens of the auction, each with its template below "UI/".</summary>
public enum AuctionScreenType
{
    [EnumMember(Value = "Auction/MonsterAuctionScreen")] AUCTION_SCREEN = 1,
    [EnumMember(Value = "Monster/Merge/TargetSelectScreen")] TARGET_SELECT_SCREEN = 2,
}
