using System.Runtime.Serialization;
using System.Text.RegularExpressions;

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

/// <summary>A reward that may or may not come, in a range of counts.</summary>
public interface IRewardlet
{
    string DescId { get; }
}

/// <param name="Percent">The chance that it comes.</param>
public record Rewardlet(RewardType Type, string DescId, int MinCount, int MaxCount, double Percent, string Parameters) : IRewardlet;

/// <summary>Knows the words of reward texts.</summary>
public static partial class RewardletParser
{
    public static readonly IReadOnlyDictionary<string, RewardType> mapping = SceneObjectHelper.GetEnumValueDictionary<RewardType>();

    /// <summary>Reads "item_5[1,3]{40}&lt;…&gt;"; all after the type word may be left out.</summary>
    public static IRewardlet Parse(string text)
    {
        var parts = Pattern().Match(text).Groups;
        if (!mapping.TryGetValue(parts["type"].Value, out var type)) throw new FormatException($"expected a reward, found \"{text}\"");

        int min = (int)Number("min", 1);
        return new Rewardlet(type, parts[parts["id"].Success ? "id" : "type"].Value, min,
            (int)Number("max", min), Number("percent", 100), parts["more"].Value);

        double Number(string name, double otherwise) =>
            parts[name].Success ? double.Parse(parts[name].Value, System.Globalization.CultureInfo.InvariantCulture) : otherwise;
    }

    [GeneratedRegex(@"^(?<type>[a-zA-Z0-9]+)(_(?<id>\w+))?(\[(?<min>\d+)([,-](?<max>\d+))?\])?"
        + @"(\{(?<percent>\d+(\.\d+)?)%?\})?(<(?<more>[^>]*)>)?$")]
    private static partial Regex Pattern();
}
