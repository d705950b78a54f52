/*
 * Reads all drama scripts once, when constructed, and collects the pairs of speaker and expression
 * in their rows. Of then picks from Moods what a recipe needs, in the order of that table.
 */
namespace Pembra.Content;

/// <summary>Which expressions are baked for whom: all for those who speak outside dramas, else those that dramas ask for.</summary>
sealed class Faces(Workshop shop)
{
    static readonly Dictionary<string, Mood> Moods = new()
    {
        ["Surprised"] = Mood.Surprised, ["Smile"] = Mood.Happy, ["Anger"] = Mood.Fierce, ["Sad"] = Mood.Sad, ["Puzzled"] = Mood.Puzzled,
        ["Pain"] = Mood.Hurt, ["Shy"] = Mood.Shy, ["Smile2"] = Mood.Wink, ["Narutal2"] = Mood.Calm,
    };

    readonly HashSet<(string Speaker, string Expression)> asked = [.. Lines(shop).Select(line => (line["sid"], line["se"]))];

    /// <summary>
    /// Goes through Moods and not through what was asked, so an expression that dramas name but
    /// Moods lacks yields nothing here.
    /// </summary>
    public List<(string Name, Mood Mood)> Of(Recipe recipe) =>
    [
        .. from face in Moods
           where recipe.Head.Has("speaks") || asked.Contains(($"{recipe.Id}", face.Key))
           select (face.Key, face.Value),
    ];

    static List<TableRow> Lines(Workshop shop)
    {
        var texts = TextBook.Read(shop);
        List<TableRow> lines = [];
        foreach (string file in shop.Sources("dramas", "*.txt"))
            shop.Problems.Try(() => lines.AddRange(DramaScript.Read(file, texts, shop.Problems).Rows));
        return lines;
    }
}
