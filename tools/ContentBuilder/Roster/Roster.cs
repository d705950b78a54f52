namespace Pembra.Content;

/// <summary>What a monster's row says about its looks. Speakers who are no monsters have no row.</summary>
public sealed record MonsterKind(int Id, int Attribute = 1, int Rarity = 4, int Profession = 0, bool HasRow = false)
{
    public bool IsDownload { get; init; }

    /// <summary>Where its figure and templates are written.</summary>
    public string Home => IsDownload ? Output.InBundle($"Monsters/M{AssetId}") : "builtin/";

    public int AssetId => Id + 100000;

    /// <summary>A magatama, coin or exceed card.</summary>
    public bool IsTreasure => HasRow && Profession == 0;

    public bool IsMelee => Profession == 1;

    public bool IsHealer => Profession == 3;
}

/// <summary>Holds the monster table, the names and the recipes against each other.</summary>
public static class Roster
{
    /// <summary>The id of the recipe whose pictures stand in for missing ones.</summary>
    public const int Unknown = 0;

    public static IEnumerable<(MonsterKind Kind, Place Place)> Rows(Workshop shop)
    {
        string file = shop.Source("tables/monster.csv");
        string[][] lines = [.. File.ReadLines(file).Select(line => line.Split(','))];
        var downloads = shop.Sources("monsters", "downloads.txt").SelectMany(File.ReadLines).ToHashSet();
        int Cell(string[] line, string column) => int.Parse(line[Array.IndexOf(lines[0], column)]);
        return lines.Skip(1).Select((line, i) =>
            (new MonsterKind(Cell(line, "descId"), Cell(line, "attr"), Cell(line, "rarity"), Cell(line, "p"), true) { IsDownload = downloads.Contains(line[0]) }, new Place(file, i + 2)));
    }

    /// <summary>The kind of every recipe, by id. Reports rows without a recipe and recipes without a name.</summary>
    public static Dictionary<int, MonsterKind> Match(Workshop shop, RecipeBook book)
    {
        var kinds = book.Monsters.ToDictionary(recipe => recipe.Id, recipe => new MonsterKind(recipe.Id));
        foreach (var (kind, place) in Rows(shop))
            if (kinds.ContainsKey(kind.Id)) kinds[kind.Id] = kind;
            else shop.Problems.Add(place, $"monster {kind.Id} has no recipe in content/monsters");

        var named = shop.Sources("texts/en_US", "MonsterName*.txt").SelectMany(File.ReadLines).Select(line => line.Split(' ')[0]).ToHashSet();
        foreach (var recipe in book.Monsters.Where(recipe => recipe.Id != Unknown && !named.Contains($"{recipe.Id}")))
            shop.Problems.Add(recipe.Head.Place, $"{recipe.Handle} has no name: MonsterName lacks the key {recipe.Id}");
        return kinds;
    }
}
