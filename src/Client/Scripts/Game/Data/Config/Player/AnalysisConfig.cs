using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>How many installs report one analytics event; the id is its name.</summary>
public class AnalysisConfig : Discriptive
{
    [JsonPropertyName("n")] public string DescId { get; set; } = "";
    [JsonPropertyName("sr")] public double SampleRate { get; set; } // a fraction

    bool? sampled;

    /// <summary>Drawn once for each load, at the first asking: a server that loads the tables never touches the client's dice.</summary>
    [JsonIgnore] public bool IsInSample => sampled ??= RandomUtil.SampleRate(SampleRate);
}
