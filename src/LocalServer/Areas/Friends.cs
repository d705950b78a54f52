using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Stand-in until friends are built: nobody has any.</summary>
sealed class Friends
{
    [Method(Methods.Friend.GetFriends_MethodName)]
    public Rpc.Friends GetFriends(Account player) => new() { FriendsList = [] };
}
