/*
 * Parses a condition on team mates and tests it against a list of ids; Create returns null for
 * text it can't read.
 */
namespace Pembra;

/// <summary>The team mates an ability needs: all of "AND(13,14)" or one of "OR(13,14)".</summary>
public class AbilityMonsterActiveModel
{
    public List<string>? monsterList;

    public bool IsAnd { get; private set; }

    public static AbilityMonsterActiveModel? Create(string data)
    {
        var condition = new AbilityMonsterActiveModel();
        return condition.ParseAbilityMonsterData(data) ? condition : null;
    }

    public bool ParseAbilityMonsterData(string data)
    {
        // Needs exactly one '(', so "AND(13,14)" gives the word "AND" and the ids "13" and "14".
        if (data.Split('(') is not [var word, var kinds]) return false;

        monsterList = [.. kinds.Replace(")", "").Split(',', StringSplitOptions.RemoveEmptyEntries)];
        IsAnd = word == "AND";
        return IsAnd || word == "OR";
    }

    /// <summary>
    /// With no ids listed, AND is met and OR is not.
    /// </summary>
    public bool IsAbilityActive(List<string> playerMonsterList) =>
        monsterList != null && (IsAnd ? monsterList.All(playerMonsterList.Contains) : monsterList.Any(playerMonsterList.Contains));
}
