using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>The gift for one day of logging in.</summary>
public class LoginBonusConfig : Discriptive
{
    [JsonPropertyName("d")] public string DescId { get; set; } = "";
    [JsonPropertyName("r")] public string Reward { get; set; } = "";
    [JsonPropertyName("n")] public bool Notice { get; set; }
}
