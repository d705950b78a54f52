using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;
using static Pembra.Rpc.Methods.Guild;

namespace Pembra.Tests;

static class GuildTaps
{
    /// <summary>The first day's guild raid has had its drama, so that every tab opens at once.</summary>
    public static Play Start()
    {
        var play = Play.Start(Wealthy).UntilListening();
        play.Me().Call(Methods.Event.RecordWatchedDrama_MethodName, new() { ["dramaId"] = play.CurrentEvent().Event!.DramaId });
        return play;
    }

    public static void Wealthy(ServerConsole server)
    {
        server.Level(20);
        server.Coins(200_000);
    }

    public static Play OpenGuild(this Play play) => play.FromMore("GuildBtn");

    /// <summary>The player, acting by calls behind the client's back.</summary>
    public static OtherPlayer Me(this Play play) => play.Other(play.Account.Id);

    public static string Found(this OtherPlayer founder, string name, bool isPublic = true) =>
        founder.Call<string>(CreateGuild_MethodName, new() { ["name"] = name, ["lang"] = (int)LocaleCode.EN_US, ["isP"] = isPublic });

    public static OtherPlayer Approach(this OtherPlayer other, string guildId, string method = JoinGuild_MethodName)
    {
        other.Call(method, new() { ["gId"] = guildId });
        return other;
    }

    public static void Post(this OtherPlayer other, string text) => other.Call(InsertMsgToGuildBbs_MethodName, new() { ["msg"] = text });

    /// <summary>What the server says of the player's guild.</summary>
    public static Guild Guild(this Play play) => play.Me().Call<Guild>(GetGuild_MethodName);

    /// <summary>The board's list, oldest first.</summary>
    public static List<GuildChatView> Board(this Play play) =>
        [.. play.Find<GuildDetailsScreen>().ChatInfoArea.Feed.ChatList.getDataProvider().Cast<GuildChatView>().Reverse()];

    /// <summary>Waits for a window with these words and taps one of its buttons.</summary>
    public static Play Reply(this Play play, string words, string button = "OK") => play.UntilSees(words).Wait(0.4f).Tap(button).Wait(0.4f);

    public static Play Retype(this Play play, string input, string text) =>
        play.Tap(input).Press(Key.SelectAll).Press(Key.Backspace).Type(text);
}
