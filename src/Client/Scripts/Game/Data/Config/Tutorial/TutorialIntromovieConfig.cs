/*
 * Carries one row of the opening movie, read from JSON; a row without "time" gets 0.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A line of the opening movie.</summary>
public class TutorialIntromovieConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("voice")] public string Voice { get; set; } = "";
    [JsonPropertyName("time")] public double Time { get; set; }
}
