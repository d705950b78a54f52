/*
 * Answers the client's questions about the server and takes in its reports. GetClientData and
 * CurrentVersion only tell, Debug copies client messages into the server's log, and ErrorCode
 * fails on request with the code it is given.
 */
using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>What a client asks about the server itself, and what it has to report.</summary>
sealed class Meta(Store store, Editions editions, Mishaps mishaps)
{
    /// <summary>
    /// Handed to OnOneLine as the bound for one reported entry, category included.
    /// </summary>
    const int LongestLogLine = 500;

    /// <summary>The server's mark, and the switches that differ from the client's defaults.</summary>
    [Method(Methods.Runtime.GetClientData_MethodName, MayBeBatched = true)]
    public Dictionary<string, object> GetClientData() => new()
    {
        ["server.mark"] = ServerMark.Of(store),
        ["enable.auction.feature"] = true,
        ["enable.gacha.intro"] = true,
        ["enable.new.gacha.trade"] = true,
        ["enable.substory"] = true,
        ["event.guild.raid.enabled"] = true,
        ["use.new.str.cal.method"] = true,
        ["show.cash.buy.log"] = true,
        ["show.goldapple.log"] = true,
        ["world.boss.enabled"] = true,
        ["event.worldboss.skill.level.enabled"] = true,
        ["x4.limit.level"] = 10,
        ["support.by.email"] = Deployment.Current.SupportEmail,
        ["enable.setting.notification"] = true,
    };

    [Method(Methods.Meta.CurrentVersion_MethodName, MayBeBatched = true)]
    public Rpc.Version CurrentVersion()
    {
        var version = editions.Version();
        // The edition supplies the version, but whether the client must upgrade is decided by
        // Mishaps and written over it.
        version.NeedUpgrade = mishaps.UpgradeRequired;
        return version;
    }

    [Method(Methods.Log.Debug_MethodName, IsQuiet = true)]
    public void Debug(Account player, List<LogEntry> logs)
    {
        // Only the first 50 entries of a call are logged; the rest are dropped without an error,
        // so one report can't flood the log.
        foreach (string line in logs.Take(50).Select(entry => $"{entry.cat}: {entry.msg}"))
            Log.Info($"Player {player.Id} reports {Discretion.OnOneLine(line, LongestLogLine)}");
    }

    /// <summary>
    /// Never returns normally. Zero names no error to send back, so it becomes BadRequest.
    /// </summary>
    [Method(Methods.Test.ErrorCode_MethodName)]
    public void ErrorCode(Account player, GameErrorCodes error) => throw new GameError(error == 0 ? GameErrorCodes.BadRequest : error);
}
