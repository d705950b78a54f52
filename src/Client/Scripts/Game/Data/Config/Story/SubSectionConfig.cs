/*
 * Describes a side story and decides whether it may be shown. postLoad parses the condition text
 * once, and CanShow then tests the result for the monster in MonsterDescId.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>One of a monster's side stories.</summary>
public class SubSectionConfig : Discriptive, IExtensisbleConfig
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("mid")] public string MonsterDescId { get; set; } = "";
    [JsonPropertyName("title")] public string SectionTitle { get; set; } = "";
    [JsonPropertyName("uc")] public string UnlockCondition { get; set; } = ""; // cardlv_30;monster_14
    [JsonPropertyName("cr")] public string CompleteReward { get; set; } = "";

    /// <summary>
    /// Empty until postLoad runs, and with no conditions CanShow asks only whether the monster is
    /// collected.
    /// </summary>
    [JsonIgnore] public UnlockConditions Conditions { get; private set; } = new();

    public void postLoad() => Conditions = UnlockConditions.Parse(UnlockCondition);

    public bool CanShow() => Conditions.Eval(MonsterDescId);
}
