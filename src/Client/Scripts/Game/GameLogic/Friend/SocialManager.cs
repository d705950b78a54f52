using static Pembra.Rpc.Methods.Friend;

namespace Pembra;

/// <summary>Stand-in until friends are built: it asks for the list and keeps nothing.</summary>
public class SocialManager : SceneSingleton<SocialManager>
{
    public const string FriendChatChannel = "10";

    public void InitFriendsList(Action callback, bool init) =>
        JRPC.AddBatchCall(GetFriends_MethodName, null, (_, _) => callback(), !init);

    /// <summary>Who would come along to a battle now.</summary>
    public void GetBattleHelperList(Action<List<BattleFriendAssistantModel>> done) =>
        JRPC.Call(GetBattleHelperList_MethodName, [], (success, answer) =>
        {
            if (!success) return;
            var offer = answer.DataAsObject<Dictionary<string, Rpc.FriendInList>?>() ?? [];
            done([.. offer.Values
                .Where(record => GameConfig.MonsterMap.findById(record.Avatar?.BasicData?.DescId ?? "") != null)
                .Select(BattleFriendAssistantModel.Create)]);
        });

    public void DoSearch(Action<FriendDetailModel> found) => ComingSoon.Say();

    public int FriendCount => 0;

    public void SendFriendRequest(string? playerId, Action<bool> done) => done(false);
}
