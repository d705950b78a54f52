using System.Text.Json.Serialization;

namespace Pembra;

public enum EventType
{
    Raid, Tower, GuildRaid,
    PlaceHolder1, PlaceHolder2, PlaceHolder3, PlaceHolder4, PlaceHolder5, PlaceHolder6, PlaceHolder7, PlaceHolder8, PlaceHolder9,
}

/// <summary>The calendar, boss and looks of a raid, tower or guild raid event.</summary>
public class EventSettingsConfig : Discriptive, IExtensisbleConfig
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("eventType")] public EventType EventType { get; set; }
    [JsonPropertyName("start")] public string Start { get; set; } = "";
    [JsonPropertyName("half")] public string Half { get; set; } = "";
    [JsonPropertyName("end")] public string End { get; set; } = "";
    [JsonPropertyName("kill")] public string Kill { get; set; } = ""; // rankings and rewards stay until then
    [JsonPropertyName("minUserLevel")] public int MinUserLevel { get; set; }
    [JsonPropertyName("bid")] public string BossId { get; set; } = "";
    [JsonPropertyName("assetsId")] public string AssetsId { get; set; } = "";
    [JsonPropertyName("dramaId")] public string DramaId { get; set; } = "";
    [JsonPropertyName("dramaEndId")] public string DramaEndId { get; set; } = "";
    [JsonPropertyName("a")] public int Active { get; set; }
    [JsonPropertyName("bossScale")] public double BossScale { get; set; }
    [JsonPropertyName("enp")] public string EventNamePosition { get; set; } = ""; // x;y
    [JsonPropertyName("bgm")] public string Bgm { get; set; } = "";
    [JsonPropertyName("plume")] public bool AnimationPlume { get; set; }
    [JsonPropertyName("picv")] public int PictureVersion { get; set; }

    [JsonIgnore] public ZonedDateTime EventStartTime { get; private set; } = ZonedDateTime.Min;
    [JsonIgnore] public ZonedDateTime EventHalfTime { get; private set; } = ZonedDateTime.Min;
    [JsonIgnore] public ZonedDateTime EventEndTime { get; private set; } = ZonedDateTime.Min;
    [JsonIgnore] public ZonedDateTime EventKillTime { get; private set; } = ZonedDateTime.Min;

    public void postLoad()
    {
        if (Start == "") return; // as a designer writes it, before the server has dated it
        EventStartTime = ZonedDateTime.ParseWithServerZone(Start);
        EventHalfTime = ZonedDateTime.ParseWithServerZone(Half);
        EventEndTime = ZonedDateTime.ParseWithServerZone(End);
        EventKillTime = ZonedDateTime.ParseWithServerZone(Kill);
    }
}
