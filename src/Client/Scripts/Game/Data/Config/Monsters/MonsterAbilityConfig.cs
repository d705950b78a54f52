using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A passive effect of a monster, and what opens it.</summary>
public class MonsterAbilityConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("er")] public string EffectRange { get; set; } = ""; // when it works: an AbilityType
    [JsonPropertyName("ts")] public string Target { get; set; } = "";
    [JsonPropertyName("de")] public string DelayEffect { get; set; } = "";
    [JsonPropertyName("dc")] public bool DeathClear { get; set; }
    [JsonPropertyName("tssub")] public string TargetSub { get; set; } = "";
    [JsonPropertyName("desub")] public string DelayEffectSub { get; set; } = "";
    [JsonPropertyName("uc")] public string UnlockCondition { get; set; } = ""; // the player's cards: lv_20 or story_3
    [JsonPropertyName("ul")] public int UnlockLevel { get; set; } // everyone else's
    [JsonPropertyName("mns")] public string Monsters { get; set; } = ""; // needs these in the team: AND(13,14), OR(13,14)
    [JsonPropertyName("o")] public bool Overlay { get; set; } // several copies add up
    [JsonPropertyName("str")] public int AbilityStr { get; set; }
    [JsonPropertyName("dk")] public string DescKey { get; set; } = ""; // a description shared through "MonsterDescRef"
    [JsonPropertyName("ssi")] public string SubStoryId { get; set; } = "";
    [JsonPropertyName("ua")] public bool UnlockAwaken { get; set; }
    [JsonPropertyName("um")] public string UnlockMonster { get; set; } = "";

    [JsonIgnore] public string NameStr { get; private set; } = "";
    [JsonIgnore] public string DescStr { get; private set; } = "";

    public void ParseLocData()
    {
        NameStr = LocManager.MonsterAbilityName(DescId) ?? "";
        DescStr = LocManager.MonsterAbilityDesc(DescId) ?? "";
    }
}
