using System.Text.Json.Serialization;

namespace Pembra;

public enum EventRankingName
{
    Half1, Half2, All,
    PlaceHolder0, PlaceHolder1, PlaceHolder2, PlaceHolder3, PlaceHolder4, PlaceHolder5, PlaceHolder6, PlaceHolder7, PlaceHolder8,
    PlaceHolder9,
}

/// <summary>The reward for a range of ranks in an event.</summary>
public class EventRankingsConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("eid")] public string EventId { get; set; } = "";
    [JsonPropertyName("rank")] public EventRankingName Name { get; set; }
    [JsonPropertyName("from")] public int From { get; set; }
    [JsonPropertyName("to")] public int To { get; set; } // 0: and all below
    [JsonPropertyName("r")] public string Reward { get; set; } = "";
    [JsonPropertyName("tier")] public string Tier { get; set; } = "";

    public bool Covers(long place) => From <= place && (To == 0 || place <= To);
}
