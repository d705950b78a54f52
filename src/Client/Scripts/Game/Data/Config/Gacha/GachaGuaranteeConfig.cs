/*
 * Tracks how many summons remain before a promised monster, storing the count per row in the
 * player's GachaEnsuranceStatus. Rows of one group hand their count on in order of closing time.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>The promise of a monster after a number of summons.</summary>
public class GachaGuaranteeConfig : ScheduledConfig, Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("gachaId")] public string GachaId { get; set; } = "";
    [JsonPropertyName("step")] public int Step { get; set; }
    [JsonPropertyName("monsterIds")] public List<string> MonsterIds { get; set; } = [];
    [JsonPropertyName("groupId")] public string GroupId { get; set; } = ""; // the count carries over within a group
    [JsonPropertyName("randomFrom")] public int RandomFrom { get; set; }
    [JsonPropertyName("ver")] public string Ver { get; set; } = "";

    /// <summary>The summons that the player still needs.</summary>
    public int GetLeftCount()
    {
        var counts = Player.Instance.GachaEnsuranceStatus;
        if (counts.TryGetValue(DescId, out int left)) return left;
        if (GroupId == "") return Step;

        // Starts from the full Step and lets each earlier row with a stored count replace it, so
        // the latest such row wins. With Step 30, a first row at 12 and a second without a count,
        // the result is 12.
        left = Step;
        foreach (var earlier in GetGuaranteeConfigsByGroupId(GroupId).TakeWhile(row => row.DescId != DescId))
            left = counts.GetValueOrDefault(earlier.DescId, left);
        // Stored at once, so later calls no longer look at the earlier rows.
        SetLeftCount(left);
        return left;
    }

    public void SetLeftCount(int count) => Player.Instance.GachaEnsuranceStatus[DescId] = count;

    public static List<GachaGuaranteeConfig> GetGuaranteeConfigsByGroupId(string groupId) =>
        [.. GameConfig.GachaGuarenteeMap.Where(row => row.GroupId == groupId).OrderBy(row => row.OpenTime.end.toUnixTime())];
}
