/*
 * Carries the JSON of tower events. TowerBaseInfo gives the progress, TowerBattleStart opens an
 * episode and TowerBattleFinish closes an episode or drama, embedding the same TowerRank that can
 * also be asked for alone.
 */
using System.Text.Json.Serialization;

namespace Pembra.Rpc;

/// <summary>Answers "event.towerBaseInfo".</summary>
public class TowerBaseInfo
{
    [JsonPropertyName("eid")] public string? EventId { get; set; }
    [JsonPropertyName("hep")] public int HighestEpisodePassed { get; set; }
    [JsonPropertyName("d")] public List<string>? WatchedDrama { get; set; }
    [JsonPropertyName("e")] public List<int>? Episodes { get; set; }
    /// <summary>
    /// Arrives next to Episodes but is not applied to it; the list stays exactly as received.
    /// </summary>
    [JsonPropertyName("o")] public int EpisodesOffset { get; set; }
}

/// <summary>Answers "event.startTowerEpisode".</summary>
public class TowerBattleStart
{
    [JsonPropertyName("r")] public Dictionary<string, Dictionary<string, DropRewards>>? CalculatedWavesRewards { get; set; }
    [JsonPropertyName("bt")] public BattleControl? BattleControlView { get; set; }
    [JsonPropertyName("rob")] public string? RaceOverBonusId { get; set; }
    [JsonPropertyName("cad")] public Dictionary<string, int>? ClientAbilityData { get; set; }
    [JsonPropertyName("key")] public string? Key { get; set; }
}

/// <summary>Answers "event.endTowerDrama" and "event.endTowerEpisode".</summary>
public class TowerBattleFinish
{
    /// <summary>
    /// False both for the second half and when the field is absent.
    /// </summary>
    [JsonPropertyName("fh")] public bool FirstHalf { get; set; }
    [JsonPropertyName("ri")] public BattleReward? RewardsInfo { get; set; }
    [JsonPropertyName("esv")] public ExpChangeSummary? ExpChangeSummaryView { get; set; }
    [JsonPropertyName("ep")] public int EventPoint { get; set; }
    /// <summary>
    /// Null when the answer brings no standing; keep that apart from a TowerRank whose values are
    /// zero.
    /// </summary>
    [JsonPropertyName("tr")] public TowerRank? TowerRank { get; set; }
}

/// <summary>Answers "event.towerRankInfo".</summary>
public class TowerRank
{
    [JsonPropertyName("rrs")] public EventRankRewardGrantedStat RankRewardStat { get; set; }
    /// <summary>
    /// In this type "r" is the standing, while in TowerBattleStart it is the rewards.
    /// </summary>
    [JsonPropertyName("r")] public EventScoreAndRank? Ranks { get; set; }
    [JsonPropertyName("t")] public Dictionary<string, int>? Trade { get; set; }
}
