/*
 * Carries the JSON of story progress and of the battles that advance it. Story and Episode hold
 * the progress, StoryEnter and PveStart open a section or battle with its rewards worked out
 * beforehand, and PveFinish reports the payout.
 */
using System.Text.Json.Serialization;

namespace Pembra.Rpc;

/// <summary>How far the player has come.</summary>
public class Story
{
    [JsonPropertyName("ss")] public Dictionary<string, int>? SubSections { get; set; }
    /// <summary>
    /// Keys are parsed from JSON text to int, and each Episode repeats an Id of its own; nothing
    /// here checks that the two match.
    /// </summary>
    [JsonPropertyName("mainE")] public Dictionary<int, Episode>? MainEpisodes { get; set; }
    [JsonPropertyName("curEDId")] public int CurEpisodeDescId { get; set; }
}

public class Episode
{
    [JsonPropertyName("id")] public int Id { get; set; }
    [JsonPropertyName("star")] public int Star { get; set; }
}

public class StoryEnter
{
    [JsonPropertyName("key")] public string? Key { get; set; }
    /// <summary>
    /// Two string keys lead to a list of reward strings, not to DropRewards as in PveStart, so the
    /// two cannot share reading code.
    /// </summary>
    [JsonPropertyName("cr")] public Dictionary<string, Dictionary<string, List<string>>>? CalculatedRewards { get; set; }
}

/// <summary>Answers "story.startEpisode" and "story.startSubEpisode".</summary>
public class PveStart
{
    [JsonPropertyName("bt")] public BattleControl? BattleControlView { get; set; }
    [JsonPropertyName("rob")] public string? RaceOverBonusId { get; set; }
    [JsonPropertyName("rewards")] public Dictionary<string, Dictionary<string, DropRewards>>? CalculatedWavesRewards { get; set; }
    [JsonPropertyName("key")] public string? Key { get; set; }
}

/// <summary>How a story, routine or tutorial battle paid out.</summary>
public class PveFinish
{
    [JsonPropertyName("ri")] public BattleReward? RewardsInfo { get; set; }
    [JsonPropertyName("esv")] public ExpChangeSummary? ExpChangeSummaryView { get; set; }
    /// <summary>
    /// Null unless the answer includes raid data, so a finished battle must be handled without it.
    /// </summary>
    [JsonPropertyName("raid")] public RaidInfo? RaidInfoView { get; set; }
}
