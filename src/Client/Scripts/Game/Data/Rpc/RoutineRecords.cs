/*
 * Carries the JSON of routine battles and of the endless mode. For a routine, RoutineInfo tells
 * its progress and times and RoutineStartBattle delivers the battle with the rewards already
 * worked out. Endless mode goes from EndlessMainPage through EndlessBattleStart to
 * EndlessBattleFinish, with EndlessRankInfoInList as the row of its ranking.
 */
using System.Text.Json.Serialization;

namespace Pembra.Rpc;

/// <summary>An entry in the answer to "routine.load".</summary>
public class RoutineInfo
{
    [JsonPropertyName("p")] public int Passed { get; set; }
    /// <summary>
    /// Zero when absent, which compares as long past; test for zero first if a missing end should
    /// not count as ended.
    /// </summary>
    [JsonPropertyName("e")] public long EndTime { get; set; } // unix seconds
    [JsonPropertyName("nra")] public long NextRefreshAt { get; set; } // unix seconds
    [JsonPropertyName("t")] public bool Touched { get; set; }
}

/// <summary>Answers "routine.startBattle".</summary>
public class RoutineStartBattle
{
    [JsonPropertyName("b")] public string? RaceOverBonusId { get; set; }
    [JsonPropertyName("bt")] public BattleControl? BattleControlView { get; set; }
    [JsonPropertyName("sk")] public string? SecretKey { get; set; }
    /// <summary>
    /// Two string keys lead to the DropRewards of one enemy. The same shape arrives as "rewards" in
    /// PveStart and as "r" in TowerBattleStart.
    /// </summary>
    [JsonPropertyName("wr")] public Dictionary<string, Dictionary<string, DropRewards>>? WavesRewards { get; set; }
}

/// <summary>
/// Wraps the routines in an object, keyed by string; Routines is null when "r" is missing.
/// </summary>
public class EventPage
{
    [JsonPropertyName("r")] public Dictionary<string, RoutineInfo>? Routines { get; set; }
}

/// <summary>Answers "routine.getEndlessMainPage".</summary>
public class EndlessMainPage
{
    [JsonPropertyName("dgv")] public int DailyGainValue { get; set; }
    [JsonPropertyName("c")] public int Cost { get; set; }
    [JsonPropertyName("dgl")] public bool DailyGainLimited { get; set; }
    /// <summary>
    /// The same value has the short key "eor" here but "energyOfReward" in EndlessBattleStart, so
    /// attributes cannot be copied between the two.
    /// </summary>
    [JsonPropertyName("eor")] public int EnergyOfReward { get; set; }
    [JsonPropertyName("wor")] public int WaveOfReward { get; set; }
    [JsonPropertyName("l")] public List<EndlessRankInfoInList>? EndlessRankInfo { get; set; }
    [JsonPropertyName("hw")] public int HighestWave { get; set; }
}

/// <summary>An entry in the answer to "routine.endlessRankInfo".</summary>
public class EndlessRankInfoInList
{
    [JsonPropertyName("n")] public string? Name { get; set; }
    [JsonPropertyName("sc")] public long Score { get; set; }
    [JsonPropertyName("uid")] public string? UserId { get; set; }
    [JsonPropertyName("t")] public List<MonsterAvatar>? Team { get; set; }
    [JsonPropertyName("rk")] public int Rank { get; set; }
    [JsonPropertyName("ta")] public List<string>? TeamAbilities { get; set; }
    /// <summary>
    /// Whole seconds: 90 is a minute and a half.
    /// </summary>
    [JsonPropertyName("dis")] public int DurationInSecond { get; set; }
}

/// <summary>Answers "routine.endlessStartBattle".</summary>
public class EndlessBattleStart
{
    [JsonPropertyName("energyOfReward")] public int EnergyOfReward { get; set; }
    [JsonPropertyName("cost")] public int Cost { get; set; }
    [JsonPropertyName("waveOfReward")] public int WaveOfReward { get; set; }
    [JsonPropertyName("key")] public string? Key { get; set; }
}

/// <summary>Answers "routine.endlessFinishBattle".</summary>
public class EndlessBattleFinish
{
    [JsonPropertyName("eo")] public int EnergyObtained { get; set; }
}
