/*
 * Holds one skill row, in which the fields ending in Sub repeat the main effect's fields for the
 * linked one. The texts a player sees are not part of the row: they stay empty until ParseLocData
 * looks them up by DescId. MonsterConfig reaches the row through its SkillId and takes MaxLevel
 * from it.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A skill: a main effect and, where it has a second target, a linked one.</summary>
public class MonsterSkillConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("ie")] public string ImmediateEffect { get; set; } = "";
    [JsonPropertyName("ts")] public string Target { get; set; } = "";
    [JsonPropertyName("de")] public string DelayEffect { get; set; } = "";
    [JsonPropertyName("dc")] public bool DeathClear { get; set; } // what lasts ends with the caster
    [JsonPropertyName("iesub")] public string ImmediateEffectSub { get; set; } = "";
    [JsonPropertyName("tssub")] public string TargetSub { get; set; } = ""; // empty: no linked effect
    [JsonPropertyName("desub")] public string DelayEffectSub { get; set; } = "";
    [JsonPropertyName("ml")] public int MaxLevel { get; set; }
    [JsonPropertyName("dk")] public string DescKey { get; set; } = ""; // a description shared through "MonsterDescRef"
    [JsonPropertyName("slv1")] public int SkillBasePoint { get; set; } // these six make the strength rating
    [JsonPropertyName("slvup")] public int SkillPointPerLevel { get; set; }
    [JsonPropertyName("tn")] public int TargetNumber { get; set; }
    [JsonPropertyName("slv1sub")] public int SkillBasePointSub { get; set; }
    [JsonPropertyName("slvupsub")] public int SkillPointPerLevelSub { get; set; }
    /// <summary>
    /// May be a fraction, while TargetNumber has to be whole: a 1.5 there would fail to read.
    /// </summary>
    [JsonPropertyName("tnsub")] public double TargetNumberSub { get; set; }
    [JsonPropertyName("discriptionCn")] public string DiscriptionCn { get; set; } = "";
    [JsonPropertyName("en")] public int Energy { get; set; }

    [JsonIgnore] public string NameStr { get; private set; } = "";
    /// <summary>
    /// Can be set from outside, unlike its two neighbours; the next ParseLocData overwrites it.
    /// </summary>
    [JsonIgnore] public string DescStr { get; set; } = "";
    [JsonIgnore] public string LineStr { get; private set; } = "";

    /// <summary>
    /// Replaces all three texts at once, with "" for one that is not found, so none of them is null
    /// afterwards.
    /// </summary>
    public void ParseLocData()
    {
        NameStr = LocManager.MonsterSkillName(DescId) ?? "";
        DescStr = LocManager.MonsterSkillDesc(DescId) ?? "";
        LineStr = LocManager.MonsterSkillLine(DescId) ?? "";
    }
}
