/*
 * Wraps a friend request as a row for the shared request list and draws its cell, handing the
 * asker's avatar, name, level, strength and last login to the base class through ShowAsker.
 */
namespace Pembra;

public class FriendRequestItemModel(FriendRequest request) : RequestRow
{
    public FriendRequest FriendReq => request;
    public override string AskerId => request.FriendSummary.PlayerId;
}

/// <summary>Somebody who asks for friendship.</summary>
public class FriendRequestItemRender : RequestCell
{
    public FriendRequestItemModel FriendModel => (FriendRequestItemModel)data!;

    public override void setData(object? d)
    {
        base.setData(d);
        var asker = FriendModel.FriendReq.FriendSummary;
        ShowAsker(asker.Avatar, asker.Name, asker.Level, asker.STR, LocManager.LastLoginText(asker.LastLoginTime));
    }
}
