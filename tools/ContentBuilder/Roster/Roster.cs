namespace Pembra.Content;

/// <summary>What a monster's row says about its looks. Speakers who are no monsters have no row.</summary>
public sealed record MonsterKind(int Id, int Attribute = 1, int Rarity = 4, Profession Profession = Profession.None, bool HasRow = false)
{
    public bool IsDownload { get; init; }

    /// <summary>Where its figure and templates are written.</summary>
    public string Home => IsDownload ? Output.InBundle($"Monsters/M{AssetId}") : "builtin/";

    public int AssetId => Id + 100000;

    /// <summary>A magatama, coin or exceed card.</summary>
    public bool IsTreasure => HasRow && Profession == Profession.None;

    public bool IsMelee => Profession == Profession.Melee;

    public bool IsHealer => Profession == Profession.Cure;
}

/// <summary>Holds the monster table, the names and the recipes against each other.</summary>
public static class Roster
{
    /// <summary>The id of the recipe whose pictures stand in for missing ones.</summary>
    public const int Unknown = 0;

    public static IEnumerable<(MonsterKind Kind, Place Place)> Rows(Workshop shop)
    {
        var downloads = shop.Sources("monsters", "downloads.txt").SelectMany(TextBook.Lines).ToList();
        var rows = shop.Sources("tables", "monster.*").SelectMany(file => TableFile.Read(file, shop.Problems)).ToList();
        foreach (var (id, place) in downloads.Where(download => !rows.Exists(row => row.Id == download.Line)))
            shop.Problems.Add(place, $"no monster \"{id}\"");

        List<(MonsterKind, Place)> kinds = [];
        foreach (var row in rows)
            shop.Problems.Try(() => kinds.Add((KindOf(row) with { IsDownload = downloads.Exists(download => download.Line == row.Id) }, row.Place)));
        return kinds;
    }

    /// <summary>The kind of every recipe, by id. Reports rows without a recipe and recipes without a name.</summary>
    public static Dictionary<int, MonsterKind> Match(Workshop shop, RecipeBook book)
    {
        var kinds = book.Monsters.ToDictionary(recipe => recipe.Id, recipe => new MonsterKind(recipe.Id));
        foreach (var (kind, place) in Rows(shop))
            if (kinds.ContainsKey(kind.Id)) kinds[kind.Id] = kind;
            else shop.Problems.Add(place, $"monster {kind.Id} has no recipe in content/monsters");

        var named = TextBook.Read(shop).KeysOf("MonsterName").ToHashSet();
        foreach (var recipe in book.Monsters.Where(recipe => recipe.Id != Unknown && !named.Contains($"{recipe.Id}")))
            shop.Problems.Add(recipe.Head.Place, $"{recipe.Handle} has no name: MonsterName lacks the key {recipe.Id}");
        return kinds;
    }

    static MonsterKind KindOf(TableRow row)
    {
        if (!Enum.TryParse(row["p"], out Profession profession)) profession = Profession.None;
        return new(Number("descId", 899999), Number("attr", 5), Number("rarity", 5), profession, HasRow: true);

        int Number(string column, int most) => int.TryParse(row[column], out int number) && number >= 1 && number <= most
            ? number
            : throw new ContentException(row.Place, $"{column}: expected 1 to {most}, found \"{row[column]}\"");
    }
}
