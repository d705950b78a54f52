using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;
using static Pembra.Rpc.Methods.Guild;

namespace Pembra.Tests;

static class GuildTaps
{
    /// <summary>The event whose texts the journeys read.</summary>
    public const string GuildRaid = "3";

    /// <summary>During a guild raid that has had its drama, so that every tab opens at once.</summary>
    public static Play Start()
    {
        var play = EventTaps.StartDuring(GuildRaid, Wealthy).UntilListening();
        play.Me().Call(Methods.Event.RecordWatchedDrama_MethodName, new() { ["dramaId"] = play.CurrentEvent().Event!.DramaId });
        return play;
    }

    public static void Wealthy(ServerConsole server)
    {
        server.Level(20);
        server.Coins(200_000);
    }

    public static Play OpenGuild(this Play play) => play.FromMore("GuildBtn");

    public static string Found(this OtherPlayer founder, string name, bool isPublic = true) =>
        founder.Call<string>(CreateGuild_MethodName, new() { ["name"] = name, ["lang"] = (int)LocaleCode.EN_US, ["isP"] = isPublic });

    public static OtherPlayer Approach(this OtherPlayer other, string guildId, string method = JoinGuild_MethodName)
    {
        other.Call(method, new() { ["gId"] = guildId });
        return other;
    }

    /// <summary>Simulated players who are free to join a guild.</summary>
    public static List<OtherPlayer> Loners(this LocalServer server, int count) => server.Get<Store>().Transact(() =>
        server.Get<People>().All.Select(person => server.Get<Guilds>().MembershipOf(person.DescId))
            .Where(place => place.GuildId == "" && place.MayJoinAt <= server.Get<ServerClock>().Seconds).Take(count)
            .Select(place => new OtherPlayer(() => server, place.PlayerId)).ToList());

    /// <summary>Joins simulated players who have yet to beat the first boss of their raid.</summary>
    public static void JoinBeginners(this Play play)
    {
        play.Me().Approach("9012").Call(Methods.Event.GuildRaidInfo_MethodName);
        play.Server.Get<Store>().Transact(() =>
        {
            var raid = play.Server.Get<Guilds>().Of(play.Account.Id)!.Raid;
            raid.HighestLevel = 0;
            raid.Boss.State = RaidBossState.Escaped;
        });
    }

    public static void Post(this OtherPlayer other, string text) => other.Call(InsertMsgToGuildBbs_MethodName, new() { ["msg"] = text });

    /// <summary>What the server says of the player's guild.</summary>
    public static Guild Guild(this Play play) => play.Me().Call<Guild>(GetGuild_MethodName);

    /// <summary>The board's list, oldest first.</summary>
    public static List<GuildChatView> Board(this Play play) =>
        [.. play.Find<GuildDetailsScreen>().ChatInfoArea.Feed.ChatList.getDataProvider().Cast<GuildChatView>().Reverse()];
}
