using Pembra.Bench;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>What the journeys through routines, the endless run and the world boss share.</summary>
static class DailyTaps
{
    /// <summary>A player of level 20 with a sound team.</summary>
    public static Play Start(int cardLevel = 40, Action<ServerConsole>? prepare = null) => Play.Start(server =>
    {
        server.Level(20);
        List<string> team = [.. new[] { "17", "36", "21", "50" }.Select(kind => server.Monster(kind, cardLevel))];
        server.Edit(player => player.Parties[0] = team);
        prepare?.Invoke(server);
    });

    /// <summary>The button leads to a new event first, until its drama is read.</summary>
    public static Play OpenDaily(this Play play)
    {
        if (!play.Tap("shopBtn").Wait(1.2f).Shows<RoutineEventScreen>()) play.PlayOn(play.Shows<BaseEventMainView>).Settle().Tap("shopBtn").Wait(1.2f);
        return play;
    }

    /// <summary>Lets time pass until the next world boss is an hour old, and starts the game again.</summary>
    public static Play SkipToWorldBoss(this Play play) =>
        play.SkipTo(play.Server.Get<Calendar>().WorldBoss().Over + TimeSpan.SecondsPerHour).Restart();

    public static Play TakeTeam(this Play play) => play.Tap("GoBattleBtn").TakeHelper();
}
