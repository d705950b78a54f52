using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>An achievement.</summary>
public class AchievementConfig : Discriptive, IExtensisbleConfig
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("tt")] public int TriggerType { get; set; } // above 0: the client tracks it, 2: in lost battles too
    [JsonPropertyName("c")] public string Completion { get; set; } = ""; // the deed that the server counts
    [JsonPropertyName("targets")] public List<int> Targets { get; set; } = []; // one for each step, rising
    [JsonPropertyName("r")] public List<string> Rewards { get; set; } = []; // one for each step
    [JsonPropertyName("min")] public int Min { get; set; }
    [JsonPropertyName("max")] public int Max { get; set; } // what a tracker in battle counts to
    [JsonPropertyName("step")] public int Step { get; set; }
    [JsonPropertyName("hidden")] public bool Hidden { get; set; } // unlisted until it can be claimed
    [JsonPropertyName("start")] public string Start { get; set; } = "";
    [JsonPropertyName("segmented")] public bool Segmented { get; set; }
    [JsonPropertyName("onceOnly")] public bool OnceOnly { get; set; }
    [JsonPropertyName("end")] public string End { get; set; } = "";
    [JsonPropertyName("open")] public bool Open { get; set; }

    [JsonIgnore] public Deed? Deed { get; private set; }
    [JsonIgnore] public bool CountsWhenLost => TriggerType == 2;

    public void postLoad() => Deed = Enum.TryParse(Completion, out Deed deed) ? deed : null;
}
