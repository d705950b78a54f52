/*
 * Describes what a player owns, and monsters at several levels of detail, as plain JSON records.
 * Inventory gathers the Monster cards, counted items and magas, and the Album bests by string key.
 * Monster, MonsterBasicData, MonsterAvatar and MonsterDetail overlap but aren't interchangeable,
 * because the same key can have another type or meaning in each.
 */
using System.Text.Json.Serialization;

namespace Pembra.Rpc;

/// <summary>Cards, materials, items and the album.</summary>
public class Inventory
{
    [JsonPropertyName("item")] public Dictionary<string, int>? ItemViewList { get; set; }
    /// <summary>
    /// A list with one entry for each card, since cards differ in experience, lock and abilities,
    /// while items and magas are kept as counts by string key.
    /// </summary>
    [JsonPropertyName("mnts")] public List<Monster>? MonsterViewList { get; set; }
    [JsonPropertyName("ai")] public Dictionary<string, Album>? AlbumInfos { get; set; }
    [JsonPropertyName("goods")] public Dictionary<string, int>? GoodsFilter { get; set; }
    [JsonPropertyName("nbti")] public int NextBuyCardBagTimesIndex { get; set; }
    [JsonPropertyName("ua")] public List<string>? UnlockedAbilities { get; set; }
    [JsonPropertyName("maga")] public Dictionary<string, int>? MagaViewList { get; set; }
    [JsonPropertyName("capacity")] public int CardBagCapacity { get; set; }
}

/// <summary>The best that the player has ever had of one kind of monster.</summary>
public class Album
{
    [JsonPropertyName("e")] public int Exceed { get; set; }
    [JsonPropertyName("l")] public int Level { get; set; }
}

/// <summary>An owned card.</summary>
public class Monster
{
    [JsonPropertyName("id")] public string? Id { get; set; }
    /// <summary>
    /// Names the kind of monster, while Id names this one card. Two cards of one kind share a
    /// DescId but need different Ids.
    /// </summary>
    [JsonPropertyName("dId")] public string? DescId { get; set; }
    [JsonPropertyName("exT")] public int ExceedTime { get; set; }
    /// <summary>
    /// This record has experience but no level, so code that needs a level can't read it from here;
    /// MonsterDetail carries both.
    /// </summary>
    [JsonPropertyName("xp")] public int Experience { get; set; }
    /// <summary>
    /// The key "l" is a true or false value here but a number in Album and MonsterBasicData.
    /// Reading one record's JSON as another fails on this key.
    /// </summary>
    [JsonPropertyName("l")] public bool Locked { get; set; }
    [JsonPropertyName("so")] public int SliceOffset { get; set; }
    [JsonPropertyName("m")] public List<string>? Entanglements { get; set; }
    [JsonPropertyName("sl")] public int SkillLevel { get; set; }
    [JsonPropertyName("aId")] public int AbilityId { get; set; }
}

/// <summary>Just enough of someone else's monster to draw it.</summary>
public class MonsterBasicData
{
    [JsonPropertyName("dId")] public string? DescId { get; set; }
    [JsonPropertyName("exT")] public int ExceedTime { get; set; }
    [JsonPropertyName("l")] public int Level { get; set; }
}

/// <summary>A team member in the endless ranking.</summary>
public class MonsterAvatar
{
    [JsonPropertyName("dId")] public string? DescId { get; set; }
    [JsonPropertyName("exT")] public int ExceedTime { get; set; }
    [JsonPropertyName("xp")] public int Experience { get; set; }
}

public class MonsterDetail
{
    /// <summary>
    /// A number here, while Monster.Id is a string, so convert before comparing the two.
    /// </summary>
    [JsonPropertyName("id")] public int Id { get; set; }
    [JsonPropertyName("dId")] public string? DescId { get; set; }
    [JsonPropertyName("att")] public int Attribute { get; set; }
    [JsonPropertyName("ch")] public int Chit { get; set; }
    [JsonPropertyName("hp")] public int HealthPoint { get; set; }
    [JsonPropertyName("lv")] public int Level { get; set; }
    [JsonPropertyName("l")] public bool Locked { get; set; }
    [JsonPropertyName("m")] public List<string>? Entanglements { get; set; }
    [JsonPropertyName("ra")] public int Rarity { get; set; }
    [JsonPropertyName("xp")] public int Experience { get; set; }
    /// <summary>
    /// The key is "sk" here but "sl" in Monster for the same property name.
    /// </summary>
    [JsonPropertyName("sk")] public int SkillLevel { get; set; }
    [JsonPropertyName("atk")] public int AttackPoint { get; set; }
    [JsonPropertyName("aId")] public int AbilityId { get; set; }
}

public class PartsSetSummary
{
    /// <summary>
    /// Collected and total sizes arrive separately, and nothing here checks that the first stays
    /// within the second, so guard against a Size of 0 before showing a ratio.
    /// </summary>
    [JsonPropertyName("cs")] public int CollectedSize { get; set; }
    [JsonPropertyName("s")] public int Size { get; set; }
    [JsonPropertyName("pt")] public Dictionary<string, int>? PartsTrap { get; set; }
    [JsonPropertyName("pi")] public Dictionary<string, int>? PartsInfo { get; set; }
    [JsonPropertyName("id")] public string? SetId { get; set; }
    [JsonPropertyName("ut")] public int UnSealedTimes { get; set; }
}
