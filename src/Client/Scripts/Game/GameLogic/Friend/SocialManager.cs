namespace Pembra;

/// <summary>Stand-in until friends are built: it asks for the list and keeps nothing.</summary>
public class SocialManager : SceneSingleton<SocialManager>
{
    public const string FriendChatChannel = "10";

    public void InitFriendsList(Action callback, bool init) => JRPC.AddBatchCall("friend.getFriends", null, (_, _) => callback(), !init);
    public void DoSearch(Action<FriendDetailModel> found) => ComingSoon.Say();

    public int FriendCount => 0;

    public void SendFriendRequest(string? playerId, Action<bool> done) => done(false);
}
