using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>What a simulated player likes to do besides playing the story.</summary>
public enum Habit { None, Chatty, Duellist, Trader, Raider }

/// <summary>A simulated player of the game's own server.</summary>
public class PersonConfig : Discriptive
{
    const int Hour = 60 * 60, Day = 24 * Hour;
    const int DaysToGrowAtFullZeal = 60;

    [JsonPropertyName("id")] public string DescId { get; set; } = "";
    [JsonPropertyName("name")] public string Name { get; set; } = "";
    [JsonPropertyName("level")] public int Level { get; set; } // on the world's first day
    [JsonPropertyName("top")] public int TopLevel { get; set; } // where they slow to a halt
    [JsonPropertyName("family")] public List<string> Family { get; set; } = []; // their captain's forms, the smallest first
    [JsonPropertyName("zeal")] public int Zeal { get; set; } // 1 to 100: how much they play
    [JsonPropertyName("hour")] public int FavouriteHour { get; set; } // UTC
    [JsonPropertyName("habit")] public Habit Habit { get; set; }

    public int LevelAfter(double days) =>
        TopLevel - (int)Math.Round((TopLevel - Level) * Math.Exp(-Math.Max(0, days) * Zeal / 100 / DaysToGrowAtFullZeal));

    /// <summary>When they last looked in: around their hour, and the keen ones up to four times a day.</summary>
    public long LastSeen(long now)
    {
        long pause = Day / (1 + Zeal / 30);
        return now - (now - FavouriteHour * Hour - (long)(Whim(1) * Hour)) % pause;
    }

    /// <summary>From 0 to 1, and always the same for this person and this question: a liking, or their form in one event.</summary>
    public double Whim(long question)
    {
        ulong mixed = (ulong)(ConfigNumber.Parse(DescId) * 1_000_003L + question) * 0x9E3779B97F4A7C15;
        mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
        return (mixed >> 11) / (double)(1UL << 53);
    }
}
