/*
 * Describes one home-screen line with its action, weight, speaker and daily window. After a row is
 * read, postLoad turns the two time texts into OpenTimeInADay, which is not filled in before that.
 * GameTables groups the rows by Action as they load.
 */
using System.Globalization;
using System.Text.Json.Serialization;

namespace Pembra;

public enum DramaActionType
{
    None, Tap, Idle, Login, Notice, LoginBonus,
    PlaceHolder0, PlaceHolder1, PlaceHolder2, PlaceHolder3, PlaceHolder4, PlaceHolder5, PlaceHolder6, PlaceHolder7, PlaceHolder8,
    PlaceHolder9,
}

/// <summary>Something the character on the home screen says.</summary>
public class HomeDramaConfig : ScheduledConfig, Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("action")] public DramaActionType Action { get; set; }
    [JsonPropertyName("w")] public int Weight { get; set; }
    [JsonPropertyName("sid")] public string SpeakerId { get; set; } = "";
    [JsonPropertyName("se")] public SpeakerEmotion SpeakerEmotion { get; set; }
    [JsonPropertyName("ss")] public SpeakerShown SpeakerShown { get; set; }
    [JsonPropertyName("voice")] public string Voice { get; set; } = "";
    [JsonPropertyName("day_start")] public string Day_start { get; set; } = ""; // time of day; the window does not wrap past midnight
    [JsonPropertyName("day_end")] public string Day_end { get; set; } = "";

    [JsonIgnore] public PeriodInADay OpenTimeInADay { get; private set; }

    /// <summary>
    /// Reads the game's shared tables; code with a GameTables of its own should use that object's
    /// HomeDramasByAction.
    /// </summary>
    public static Dictionary<DramaActionType, List<HomeDramaConfig>> homeDramasByActionType => GameConfig.Tables.HomeDramasByAction;

    public override void postLoad()
    {
        base.postLoad();
        // A missing or unreadable end falls back to the edge of the day: "08:30" with an empty end
        // gives 08:30 to 23:59.
        OpenTimeInADay = new PeriodInADay(TimeOfDay(Day_start) ?? LocalTime.Of(0, 0), TimeOfDay(Day_end) ?? LocalTime.Of(23, 59));
    }

    /// <summary>
    /// Keeps only hour and minute; the invariant culture makes the result independent of the
    /// machine's language.
    /// </summary>
    static LocalTime? TimeOfDay(string text) =>
        DateTime.TryParse(text, CultureInfo.InvariantCulture, out var time) ? LocalTime.Of(time.Hour, time.Minute) : null;
}
