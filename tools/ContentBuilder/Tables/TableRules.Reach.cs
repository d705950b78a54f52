using System.Text.RegularExpressions;

namespace Pembra.Content;

// What nothing leads to is a mistake too: most likely an id was mistyped where it should have been named.
public sealed partial class TableRules
{
    // The rows that the rules before met in a reward or a wave.
    readonly HashSet<TableRow> given = [], fought = [];

    void Reach()
    {
        string[] Played(string episodes, string battles) => [$"{episodes}.did", $"{episodes}.wdid", $"{episodes}.ldi", $"{battles}.sdid"];

        Reached("pveDrama.dramaId", [.. Played("mainEpisode", "mainBattles"), "tutorial2.did"]);
        Reached("subDrama.dramaId", Played("subEpisode", "subBattles"));
        Reached("mainBattles.bid", "mainEpisode.bid", "tutorial2.battleId");
        Reached("subBattles.bid", "subEpisode.bid");
        Reached("monsterSkill.descId", "monster.sid");
        Reached("monsterAbility.descId", "monster.aids");
        Reached("monsterEntanglement.descId", "monster.entanglementIds");

        var owned = Ids("tutorial2.ap", "gachaContents.mid", "gachaTrade.monsterId", "towerTrade.monsterId", "tradeMonster.descId");
        owned.UnionWith(given.Where(row => row.Table.Name == "monster").Select(row => row.Id));
        var seen = Ids([.. DramaFamily.All.Select(family => $"{family.Table}.sid"), "eventSettings.bid"]);
        foreach (var monster in book["monster"].Where(row => !owned.Contains(row.Id) && !seen.Contains(row.Id) && !fought.Contains(row)))
            problems.Add(monster.Place, $"{monster.Id}: no reward, summon, trade, wave or drama leads to this monster");

        foreach (var story in book["subSection"])
            foreach (var id in Regex.Matches(story["uc"], @"monster_(\d+)").Select(match => match.Groups[1].Value).Append(story["mid"]))
                if (!owned.Contains(id)) problems.Add(story.Place, $"{story.Id}: never opens, for nobody can get the monster {id}");
    }

    /// <summary>Every value of the target column is named in one of the others. Rows that share a value are refused once.</summary>
    void Reached(string target, params string[] columns)
    {
        var (named, path) = (Ids(columns), target.Split('.'));
        var lost = book[path[0]].Where(row => !named.Contains(row[path[1]]) && !given.Contains(row));
        foreach (var row in lost.DistinctBy(row => row[path[1]]))
            problems.Add(row.Place, $"{row[path[1]]}: nothing leads here; expected it in {string.Join(" or ", columns)}");
    }

    HashSet<string> Ids(params string[] columns)
    {
        HashSet<string> ids = [];
        EachPiece(columns, IdSeparators, id => ids.Add(id));
        return ids;
    }
}
