namespace Pembra.Server;

/// <summary>Stand-in until friends are built: nobody has any.</summary>
sealed class Friends
{
    [Method("friend.getFriends")]
    public Rpc.Friends GetFriends(Account player) => new() { FriendsList = [] };
}
