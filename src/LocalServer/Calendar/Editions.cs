/*
 * Builds a numbered configuration file for each week from the rota and the seasonal tables, and
 * tells clients which one to load. Version announces this week's file with its hash, Find serves
 * it on request, and IsGood decides whether a running client's edition still reaches far enough.
 * All three count weeks with Current, and both Version and Find get their bytes from Write, which
 * keeps the last result.
 */
using System.Globalization;
using System.Security.Cryptography;
using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Each week's configuration file of dated rows. A client that runs on beyond its edition is sent to restart.</summary>
public sealed class Editions(Catalog catalog, Timeline timeline, ServerClock clock)
{
    const long Week = 7 * TimeSpan.SecondsPerDay;
    /// <summary>
    /// An edition covers the week before its own and ten weeks from its start. IsGood relies on the
    /// same two numbers, so file and check change together.
    /// </summary>
    const int WeeksBack = 1, WeeksAhead = 10;

    sealed record Edition(Rota Rota, long Number, byte[] Bytes);

    /// <summary>
    /// Static, so all instances share this one entry; asking for another week or rota replaces it.
    /// </summary>
    static Edition? last;

    /// <summary>
    /// Whole weeks since the Unix epoch, a Thursday, so the number goes up on Thursdays at 00:00
    /// UTC.
    /// </summary>
    long Current => clock.Seconds / Week;

    /// <summary>The baked files and this week's edition.</summary>
    public Rpc.Version Version()
    {
        long number = Current;
        var version = catalog.Version();
        version.ServerVer = $"{catalog.ServerVersion}-{number}";
        version.EncryptedConfigs?.Add(
            new CdnFile { FileName = FileName(number), Version = Convert.ToHexStringLower(SHA256.HashData(Write(number))) });
        return version;
    }

    /// <summary>Whether a client that started with this server version has the tables of today.</summary>
    public bool IsGood(string serverVersion)
    {
        // Exactly two parts are expected, so the content version must not contain a hyphen itself.
        if (serverVersion.Split('-') is not [var content, var edition] || content != catalog.ServerVersion) return false;
        // Edition 100 is good from week 99 to week 109.
        return Number(edition) is { } number && number - WeeksBack <= Current && Current < number + WeeksAhead;
    }

    /// <summary>The edition that a download asks for, if it is one.</summary>
    public byte[]? Find(string path)
    {
        if (path.Split('.') is not ["/config/calendar", var edition, "json"]) return null;
        // In week 100 only editions 99, 100 and 101 are served.
        return Number(edition) is { } number && Math.Abs(number - Current) <= 1 ? Write(number) : null;
    }

    static string FileName(long number) => $"calendar.{number}.json";

    /// <summary>
    /// Digits only: a sign, a space or a number too large for an int gives null.
    /// </summary>
    static int? Number(string text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : null;

    byte[] Write(long number)
    {
        var rota = timeline.Rota;
        // Rotas are compared by reference, so a new Rota object causes a rebuild even if its text
        // is the same.
        if (last is { } known && known.Rota == rota && known.Number == number) return known.Bytes;

        var tables = catalog.Tables;
        var start = number * Week;
        // Between goes track by track, so the turns are sorted by start here. DistinctBy below
        // keeps the first row of each id, which is thereby the earliest turn not yet over at the
        // start of the week.
        var turns = rota.Between(start - WeeksBack * Week, start + WeeksAhead * Week).OrderBy(turn => turn.Start).ToList();
        var ahead = turns.FindAll(turn => turn.End > start); // for rows whose id has room for one date: the next
        byte[] bytes = Json.Bytes(new GameConfigData
        {
            EventSettings = [.. turns.Select(turn => turn.Event).OfType<EventSettingsConfig>()],
            EventRankings = [.. turns.SelectMany(turn => turn.EventRankings)],
            EventHelpers = [.. turns.SelectMany(turn => turn.EventHelpers)],
            WbSettings = [.. turns.Select(turn => turn.WorldBoss).OfType<WbSettingsConfig>()],
            WbRanking = [.. turns.SelectMany(turn => turn.WorldBossRankings)],
            GachaPromo = [.. turns.SelectMany(turn => turn.Promos)],
            GachaIntro = [.. ahead.Select(turn => turn.Intro).OfType<GachaIntroConfig>().DistinctBy(row => row.DescId)],
            GachaGuarentee = [.. turns.Select(turn => turn.Guarantee).OfType<GachaGuaranteeConfig>()],
            TradeMonster = [.. ahead.SelectMany(turn => turn.Trades(tables)).DistinctBy(row => row.DescId)],
            GachaTrade = Seasons.Dated(tables.GachaTradeMap.allValue, start),
            HomeBg = Seasons.Dated(tables.HomeBgMap.allValue, start),
        });
        last = new Edition(rota, number, bytes);
        return bytes;
    }
}
