/*
 * Holds what a simulated guild starts with: its name, level, size, language and texts. Members is
 * just a count, so the row does not say who belongs to the guild.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A guild of simulated players, as the game's own server founds it.</summary>
public class SimulatedGuildConfig : Discriptive
{
    [JsonPropertyName("id")] public string DescId { get; set; } = "";
    [JsonPropertyName("name")] public string Name { get; set; } = "";
    [JsonPropertyName("level")] public int Level { get; set; }
    [JsonPropertyName("members")] public int Members { get; set; }
    /// <summary>
    /// A row without the key reads as false, so a public guild has to say so.
    /// </summary>
    [JsonPropertyName("public")] public bool IsPublic { get; set; }
    [JsonPropertyName("language")] public LocaleCode Language { get; set; }
    [JsonPropertyName("manifesto")] public string Manifesto { get; set; } = "";
    [JsonPropertyName("bulletin")] public string Bulletin { get; set; } = "";
}
