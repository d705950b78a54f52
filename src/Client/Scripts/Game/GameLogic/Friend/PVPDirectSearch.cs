namespace Pembra;

/// <summary>Stand-in until PvP is built: an opponent that a search has found.</summary>
public class PVPDirectSearch
{
    public Friend? FriendInfo { get; set; }
    public FriendDetailModel? FriendDetailInfo { get; set; }
}
