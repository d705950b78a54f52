using System.Text.Json.Serialization;

namespace Pembra.Rpc;

/// <summary>Answers "card.merge" and "ftue2.firstEnhance".</summary>
public class MergeSummary
{
    [JsonPropertyName("descId")] public string? DescId { get; set; }
    [JsonPropertyName("id")] public string? Id { get; set; }
    [JsonPropertyName("cc")] public int CostCoin { get; set; }
    [JsonPropertyName("big")] public bool BigSuccess { get; set; }
    [JsonPropertyName("cards")] public List<MergedSacrificialCard>? MergedCardList { get; set; }
    [JsonPropertyName("lvUpDelta")] public int LevelUpDelta { get; set; }
    [JsonPropertyName("xp")] public int TotalExp { get; set; }
    [JsonPropertyName("so")] public int SliceOffset { get; set; }
    [JsonPropertyName("ed")] public int Exceed { get; set; }
}

public class MergedSacrificialCard
{
    [JsonPropertyName("descId")] public string? DescId { get; set; }
    [JsonPropertyName("id")] public string? Id { get; set; }
    [JsonPropertyName("efc")] public double ExpForCost { get; set; }
    [JsonPropertyName("e")] public int Exceed { get; set; }
    [JsonPropertyName("exp")] public double Exp { get; set; }
}

/// <summary>Answers "card.unmerge".</summary>
public class Unmerge
{
    [JsonPropertyName("id")] public string? Id { get; set; }
    [JsonPropertyName("cv")] public UserPropertiesChange? ChangeView { get; set; }
    [JsonPropertyName("xp")] public int Xp { get; set; }
    [JsonPropertyName("ed")] public int Exceed { get; set; }
}

public class EntanglementsUpdate
{
    [JsonPropertyName("monsterId")] public string? MonsterId { get; set; }
}

public class RecentMonster
{
    [JsonPropertyName("ar")] public ChangeReason AwayReason { get; set; }
    [JsonPropertyName("r")] public int Ransom { get; set; }
    [JsonPropertyName("t")] public long Time { get; set; } // unix seconds
    [JsonPropertyName("id")] public string? MonsterId { get; set; }
    [JsonPropertyName("m")] public Monster? Monster { get; set; }
    [JsonPropertyName("cr")] public ChangeReason ComingReason { get; set; }
}

/// <summary>Answers "card.getRecentAwayMonsters" and "card.getRecentComingMonsters".</summary>
public class RecentMonsters
{
    [JsonPropertyName("l")] public List<RecentMonster>? List { get; set; }
}
