using System.Runtime.Serialization;

namespace Pembra;

/// <summary>What a reward gives; each has the word that starts its text.</summary>
public enum RewardType
{
    [EnumMember(Value = "none")] None,
    [EnumMember(Value = "gold")] Gold,
    [EnumMember(Value = "coin")] Coin,
    [EnumMember(Value = "monster")] Monster,
    [EnumMember(Value = "item")] Item,
    [EnumMember(Value = "xp")] Xp,
    [EnumMember(Value = "freeSummonPt")] FreeSummonPoints,
    [EnumMember(Value = "eventSummonPt")] EventSummonPoints,
    [EnumMember(Value = "gApple")] GoldApple,
    [EnumMember(Value = "ability")] Ability,
    [EnumMember(Value = "pvpPt")] PvpPoint,
    [EnumMember(Value = "gacha10")] Gacha10,
}

/// <summary>Knows the words of reward texts.</summary>
public static partial class RewardletParser
{
    public static readonly IReadOnlyDictionary<string, RewardType> mapping = SceneObjectHelper.GetEnumValueDictionary<RewardType>();
}
