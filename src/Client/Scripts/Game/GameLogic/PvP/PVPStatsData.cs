using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>The log of a duel, as the attacker's client writes it and both sides read it later.</summary>
public class PVPStatsData
{
    const int LongestSeconds = 3599, MostMembers = 5;

    [JsonPropertyName("t")] public int isTimeout { get; set; }
    [JsonPropertyName("bt")] public float battleTime { get; set; }
    [JsonPropertyName("n")] public int monsterNum { get; set; } // left on the winner's side
    [JsonPropertyName("b")] public List<PVPStatsInfo> BattleLog { get; set => field = value ?? []; } = [];
    [JsonPropertyName("am")] public List<string> attackMonster { get; set => field = value ?? []; } = [];
    [JsonPropertyName("dm")] public List<string> defenseMonster { get; set => field = value ?? []; } = [];

    /// <summary>Another player wrote it: entries that make no sense are left out, and a text that is no log gives null.</summary>
    public static PVPStatsData? Read(string? text)
    {
        PVPStatsData? log;
        try
        {
            log = string.IsNullOrEmpty(text) ? null : Json.Read<PVPStatsData>(text);
        }
        catch (Exception error) when (error is JsonException or FormatException or OverflowException or InvalidOperationException)
        {
            return null;
        }
        if (log is not { battleTime: >= 0 and <= LongestSeconds, monsterNum: >= 0 and <= MostMembers }) return null;

        log.BattleLog.RemoveAll(entry => entry is not { time: >= 0 and <= LongestSeconds } || LoggedUnit.Parse(entry.MonsterData) is null);
        log.attackMonster = Sound(log.attackMonster);
        log.defenseMonster = Sound(log.defenseMonster);
        return log;

        static List<string> Sound(List<string> team) => [.. team.Where(member => LoggedMember.Parse(member) != null).Take(MostMembers)];
    }

    /// <summary>The four numbers of an entry such as "13_1_60_0".</summary>
    internal static int[]? Numbers(string? entry)
    {
        string[] parts = (entry ?? "").Split('_');
        var numbers = new int[4];
        if (parts.Length != numbers.Length) return null;
        for (int i = 0; i < parts.Length; i++)
            if (!int.TryParse(parts[i], NumberStyles.None, CultureInfo.InvariantCulture, out numbers[i])) return null;
        return numbers;
    }
}

/// <summary>A skill or a fall.</summary>
public class PVPStatsInfo
{
    [JsonPropertyName("t")] public float time { get; set; }
    [JsonPropertyName("d")] public string? MonsterData { get; set; }
    [JsonPropertyName("s")] public int skill { get; set; }
    [JsonPropertyName("c")] public int chit { get; set; }
    [JsonIgnore] public float SortTime { get; set; }
}

/// <summary>Who did something in a duel.</summary>
public sealed record LoggedUnit(string Kind, bool IsAttacker, int Level, int Exceed)
{
    public static LoggedUnit? Parse(string? entry) =>
        PVPStatsData.Numbers(entry) is [var kind, var side, > 0 and < 1000 and var level, <= MonsterModel.ExceedTimeLimit and var exceed]
            ? new($"{kind}", side == 1, level, exceed)
            : null;

    public override string ToString() => $"{Kind}_{(IsAttacker ? 1 : 0)}_{Level}_{Exceed}";
}

/// <summary>A member of a team at the end of a duel.</summary>
public sealed record LoggedMember(string Kind, int Level, int Exceed, int HealthPercent)
{
    public static LoggedMember? Parse(string? entry) =>
        PVPStatsData.Numbers(entry) is [var kind, > 0 and < 1000 and var level, var exceed, var health]
            ? new($"{kind}", level, Math.Min(exceed, MonsterModel.ExceedTimeLimit), Math.Min(health, 100))
            : null;

    public override string ToString() => $"{Kind}_{Level}_{Exceed}_{HealthPercent}";
}
