/*
 * Carries the JSON of mail, announcements and achievements, the places where the player is told of
 * something and may receive a reward. In each of them the reward is a plain string, and only
 * AchievementClaim brings a UserPropertiesChange with what was actually credited.
 */
using System.Text.Json.Serialization;

namespace Pembra.Rpc;

/// <summary>A mail.</summary>
public class RewardMessage
{
    [JsonPropertyName("id")] public int Id { get; set; }
    [JsonPropertyName("reward")] public string? Reward { get; set; }
    [JsonPropertyName("p")] public string? Parameter { get; set; }
    /// <summary>
    /// Selects the mail's title, so a reason read wrongly shows up as a wrong heading.
    /// </summary>
    [JsonPropertyName("r")] public ChangeReason Reason { get; set; }
    [JsonPropertyName("t")] public long EpochSec { get; set; } // unix seconds
    [JsonPropertyName("from")] public string? From { get; set; }
}

/// <summary>An entry in the answer to "announcement.load".</summary>
public class Announcement
{
    [JsonPropertyName("id")] public string? Id { get; set; }
    [JsonPropertyName("r")] public string? Reward { get; set; }
    [JsonPropertyName("c")] public string? Content { get; set; }
    [JsonPropertyName("t")] public string? Title { get; set; }
    [JsonPropertyName("show")] public string? Show { get; set; }
    /// <summary>
    /// Text, unlike the numeric times elsewhere. System.Text.Json does not turn a JSON number into
    /// a string, so a number here would fail the parse.
    /// </summary>
    [JsonPropertyName("start")] public string? Start { get; set; }
    [JsonPropertyName("end")] public string? End { get; set; }
}

/// <summary>Progress of one achievement; also arrives as side data.</summary>
public class AchievementState
{
    [JsonPropertyName("r")] public string? Reward { get; set; }
    [JsonPropertyName("c")] public int Current { get; set; }
    [JsonPropertyName("t")] public int Target { get; set; }
    [JsonPropertyName("f")] public bool Finished { get; set; }
    /// <summary>
    /// Zero when absent; look at Finished before using it as a date.
    /// </summary>
    [JsonPropertyName("fd")] public long FinishedDate { get; set; }
    /// <summary>
    /// Sent separately from Finished and ClaimableCount, and nothing here keeps the three in
    /// agreement.
    /// </summary>
    [JsonPropertyName("cb")] public bool Claimable { get; set; }
    [JsonPropertyName("cs")] public int ClaimableCount { get; set; }
}

/// <summary>Answers "achieve.claim".</summary>
public class AchievementClaim
{
    [JsonPropertyName("s")] public AchievementState? State { get; set; }
    [JsonPropertyName("u")] public UserPropertiesChange? UserChange { get; set; }
}
