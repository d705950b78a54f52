using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;
using static Pembra.Rpc.Methods.Friend;
using static Pembra.Rpc.Methods.Pvp;

namespace Pembra.Tests;

static class FriendTaps
{
    public static Play OpenFriends(this Play play) => play.Tap("moreBtn").Tap("FriendsBtn").Wait(0.6f);

    /// <summary>The first chat in the list.</summary>
    public static Play OpenChat(this Play play) => play.OpenFriends().Tap("MessagesTab").Tap("FriendMessageList/MessageTxt").Wait(0.3f);

    public static Play Say(this Play play, string text) => play.Tap("ChatMessageInput").Type(text).Tap("PublishBtn");

    /// <summary>The lines of the open chat, oldest first.</summary>
    public static List<FriendMessage> Chat(this Play play) =>
        [.. play.Find<ChatFeed>().ChatList.getDataProvider().Cast<FriendMessage>().Reverse()];

    public static OtherPlayer Ask(this OtherPlayer other, string playerId)
    {
        other.Call(SendFriendRequest_MethodName, new() { [SendFriendRequest_Param_fUId] = playerId });
        return other;
    }

    /// <summary>Each asks the other, which needs no answer.</summary>
    public static OtherPlayer Befriend(this OtherPlayer other, OtherPlayer player)
    {
        player.Ask(other.Ask(player.Id).Id);
        return other;
    }

    public static RawResponse Write(this OtherPlayer other, string playerId, string text) =>
        other.Try(SendMessageTo_MethodName, new() { [SendMessageTo_Param_fid] = playerId, [SendMessageTo_Param_text] = text });

    /// <summary>A whole duel by calls; a win needs a clock that has moved, or it is too quick.</summary>
    public static RawResponse Duel(this OtherPlayer other, string opponentId, BattleResultType result, string declaration = "", string log = "")
    {
        var start = other.Call<PvpBattleStart>(StartDirectBattle_MethodName, new() { [StartDirectBattle_Param_opponentId] = opponentId });
        return other.Finish(start.Key, result, declaration, log);
    }

    public static RawResponse Finish(this OtherPlayer other, string? key, BattleResultType result, string declaration = "", string log = "") =>
        other.Try(FinishDirectBattle_MethodName, new()
        {
            [FinishDirectBattle_Param_key] = key,
            [FinishDirectBattle_Param_battleResult] = (int)result,
            [FinishDirectBattle_Param_declaration] = declaration,
            [FinishDirectBattle_Param_log] = log,
        });

    /// <summary>A sound team of five at this level, with PvP open.</summary>
    public static void Duellist(this ServerConsole console, int level = 60)
    {
        foreach (string kind in new[] { "40", "85", "47", "59", "68" }) console.Monster(kind, level);
        console.Level(30);
        console.OpenPvp();
    }
}
