/*
 * Turns a condition text into a list and tests that list against a player's collection. Parse
 * fills the list; the short Eval gathers the local player's data from MonsterCache and passes it
 * to the longer one, which holds the rule.
 */
using System.Globalization;

namespace Pembra;

public enum ConditionEnum { MinLv, Monster }

/// <summary>What opens a side story, besides owning its monster.</summary>
public class UnlockConditions
{
    public readonly record struct UnlockCondition(ConditionEnum Condition, int Value);

    public static readonly Dictionary<string, ConditionEnum> ConditionConvertMap = new()
    {
        ["cardlv"] = ConditionEnum.MinLv,
        ["monster"] = ConditionEnum.Monster,
    };

    public List<UnlockCondition> conditions { get; } = [];

    /// <summary>Reads "cardlv_30;monster_14". Pieces of any other shape are dropped.</summary>
    public static UnlockConditions Parse(string text)
    {
        var parsed = new UnlockConditions();
        // "cardlv_30;foo_1;monster_" keeps only the level condition: foo is no known name, and the
        // last piece has no number. An empty text gives an empty list.
        foreach (string piece in text.Split(';'))
            if (piece.Split('_') is [var name, var number]
                && ConditionConvertMap.TryGetValue(name, out var condition)
                && int.TryParse(number, CultureInfo.InvariantCulture, out int value))
                parsed.conditions.Add(new UnlockCondition(condition, value));
        return parsed;
    }

    public bool Eval(string monsterId)
    {
        var cache = MonsterCache.Instance;
        // A monster without an entry in the cache counts as level 1.
        return Eval(monsterId, cache.HasCollected, cache.AllConfigMonsters.GetValueOrDefault(monsterId)?.Level ?? 1);
    }

    /// <summary>The same for any player, given their collection and their best level with the monster.</summary>
    public bool Eval(string monsterId, Func<string, bool> hasCollected, int bestLevel) =>
        hasCollected(monsterId)
        && conditions.All(need => need.Condition == ConditionEnum.MinLv ? bestLevel >= need.Value : hasCollected($"{need.Value}"));

    /// <summary>
    /// Owning the side story's own monster, which Eval also demands, is not mentioned in this text.
    /// </summary>
    public string GetConditionsDesc() => string.Join("; ", conditions.Select(need => need.Condition == ConditionEnum.MinLv
        ? VLoc.T2("dialog", "need_reach_min_monster_level_label", "minLv", need.Value)
        : VLoc.T2("dialog", "need_to_own_monster_label", "name", LocManager.MonsterName($"{need.Value}"))));
}
