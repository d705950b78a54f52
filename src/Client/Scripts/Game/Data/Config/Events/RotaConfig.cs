using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>One turn of the calendar: the turns of a track follow each other, round and round. Only servers read these.</summary>
public class RotaConfig : Discriptive
{
    /// <summary>Where the content builder leaves the rota and the rows that it names, for the server to date.</summary>
    public const string File = "server/rota.json";

    /// <summary>The tables that are written without dates, and reach the game only as the server has dated them.</summary>
    public static readonly IReadOnlyList<string> Tables =
        ["rota", "eventSettings", "eventRankings", "eventHelpers", "wbSettings", "wbRanking", "gachaPromo", "gachaGuarentee", "gachaIntro"];

    /// <summary>Tables that the game has too. They come with the rota, so that what has begun keeps its levels and their prizes.</summary>
    public static readonly IReadOnlyList<string> Levels = ["wbLv", "guildRaidBoss"];

    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("track")] public string Track { get; set; } = "";
    [JsonPropertyName("hours")] public int Hours { get; set; }
    [JsonPropertyName("rest")] public int RestHours { get; set; } // the last of them: an event is only claimed, a world boss sleeps
    [JsonPropertyName("event")] public string EventId { get; set; } = "";
    [JsonPropertyName("worldBoss")] public string WorldBossId { get; set; } = "";
    [JsonPropertyName("promos")] public List<string> PromoIds { get; set; } = [];
    [JsonPropertyName("guarantee")] public string GuaranteeId { get; set; } = "";
    [JsonPropertyName("intro")] public string IntroId { get; set; } = "";
    [JsonPropertyName("trades")] public List<string> TradeIds { get; set; } = []; // kinds at the auction for a limited time
    [JsonPropertyName("banners")] public List<string> BannerIds { get; set; } = [];
}
