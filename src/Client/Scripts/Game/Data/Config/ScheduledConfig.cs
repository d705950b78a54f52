using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A row that holds only between two server times. An empty text leaves that side open.</summary>
public abstract class ScheduledConfig : IExtensisbleConfig
{
    [JsonPropertyName("start")] public string Start { get; set; } = "";
    [JsonPropertyName("end")] public string End { get; set; } = "";

    [JsonIgnore] public Interval OpenTime { get; private set; } = null!;

    public virtual void postLoad() => OpenTime = Interval.ParseWithServerZone(Start, End);

    public bool IsOpen(ZonedDateTime time) => OpenTime.contains(time);
}
