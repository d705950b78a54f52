namespace Pembra;

/// <summary>An opponent that a search has found, handed to the details screen so that it needn't ask again.</summary>
public class PVPDirectSearch(FriendDetailModel found)
{
    public Friend FriendInfo { get; } = new() { PlayerId = found.Summary!.PlayerId };
    public FriendDetailModel FriendDetailInfo => found;
}
