/*
 * Plans the jobs that turn monster recipes into card pictures, figures and posters. Jobs reads the
 * recipes, kinds and drama expressions up front, and JobsOf yields one job for each recipe plus a
 * second for those with a poster. The costly part, firing a BakedMonster and drawing its
 * Portraits, sits inside the jobs' delegates and happens only when a job runs. Write and
 * WritePoster then hand the results to the Output.
 */
using SkiaSharp;

namespace Pembra.Content;

/// <summary>Bakes every recipe into its figure and its pictures.</summary>
public sealed class MonsterBaker : Baker
{
    public override Phase Phase => Phase.Art;

    public override IEnumerable<string> Code =>
        new[] { "FaceSheet.cs", "Figure.cs", "Rig.cs", "Surface.cs", "TriangleCode.cs" }.Select(file => "src/Stage/Models/" + file);

    public override IEnumerable<Job> Jobs(Workshop shop)
    {
        var book = new RecipeBook(shop);
        var kinds = Roster.Match(shop, book);
        var faces = new Faces(shop);
        List<Job> jobs = [];
        // JobsOf is an iterator, so its body runs only while AddRange draws from it. That keeps
        // its exceptions inside this Try, one recipe at a time.
        foreach (var recipe in book.Monsters) shop.Problems.Try(() => jobs.AddRange(JobsOf(recipe)));
        return jobs;

        BakedMonster Fire(Recipe recipe) => new(book, recipe, kinds[recipe.Id]) { Scene = SceneOf(recipe) };

        Drawing? SceneOf(Recipe recipe) =>
            recipe.Head.Option("scene") is { } scene ? Sketchbook.Of(shop).Find("scene-" + scene, recipe.Head.Place) : null;

        string Source(Recipe recipe) => $"{kinds[recipe.Id]}\n{book.Source(recipe)}";

        IEnumerable<Job> JobsOf(Recipe recipe)
        {
            book.Sculpt(recipe); // so that a check finds its mistakes without baking
            string name = recipe.Id == Roster.Unknown ? "default" : $"{kinds[recipe.Id].AssetId}";
            var expressions = faces.Of(recipe);
            var scene = SceneOf(recipe);
            yield return new(recipe.Handle, output => Write(output, name, Fire(recipe), expressions))
            {
                // Holds the texts that shape the result. The expressions belong to it because a
                // changed drama can ask for another face while the recipe stays the same.
                Recipe = $"{Source(recipe)}{scene?.Recipe}\n{string.Join(' ', expressions)}",
                Code = scene is null ? [] : ["tools/ContentBuilder/Painting"],
                Files = scene is null ? [] : [shop.Source("package-lock.json")], // the silhouettes
                Slow = expressions.Count > 0,
            };

            if (!recipe.Head.Has("poster")) yield break;
            // The recipe itself comes first, so a poster must name exactly three others: the grown
            // form, then the friends on the left and right. LoadingCard takes them in this order.
            var cast = book.Named(recipe.Head, "poster").Prepend(recipe).ToArray();
            if (cast.Length != 4) throw recipe.Head.Mistake("a poster names a grown form and two friends");
            yield return new($"{recipe.Handle} poster", output => WritePoster(output, name, [.. cast.Select(Fire)]))
            {
                Recipe = string.Join('\n', cast.Select(Source)),
                Slow = true,
            };
        }
    }

    static void Write(Output output, string name, BakedMonster monster, List<(string, Mood)> expressions)
    {
        var portraits = new Portraits(monster);
        WriteCard(output, "Drama", name, portraits.DramaPicture());
        foreach (var (expression, mood) in expressions)
        {
            // The plain drama picture is already calm, so a calm expression gets a small file with
            // that picture's path instead of a second drawing. For the name 100001, the one for
            // Narutal2 holds "Cards/Drama/100001".
            if (mood == Mood.Calm) output.Write($"builtin/Cards/Drama/{name}_{expression}{AssetFile.OtherName}", $"Cards/Drama/{name}");
            else WriteCard(output, "Drama", $"{name}_{expression}", portraits.DramaPicture(mood));
        }
        WriteCard(output, "Icons", name, portraits.Icon(backdrop: true));
        WriteCard(output, "Android", name, portraits.Icon(backdrop: false));
        WriteCard(output, "SD", name, portraits.ListPicture());
        WriteCard(output, "Shadow", name, portraits.Silhouette());
        WriteCard(output, "Team", name, portraits.TeamPicture());
        WriteCard(output, "HD", name, portraits.CardPicture());
        if (monster.Kind.HasRow) output.Write($"{monster.Kind.Home}Monsters/Figures/M{name}.figure", monster.Figure.ToBytes());
    }

    /// <summary>What only starters have: a loading card, and the picture from which a new player chooses.</summary>
    static void WritePoster(Output output, string name, BakedMonster[] cast)
    {
        using var poster = Portraits.LoadingCard(cast[0], cast[1], cast[2], cast[3]);
        output.WritePicture($"builtin/Textures/loadingcard/{cast[0].Kind.Id}@2x", poster);
        WriteCard(output, "SD", name + "_spe", new Portraits(cast[0]).ListPicture(Mood.Wink));
    }

    static void WriteCard(Output output, string style, string name, SKImage picture)
    {
        // Takes over the picture and disposes of it once written, so callers must not use it
        // again.
        using (picture) output.WritePicture($"builtin/Cards/{style}/{name}@2x", picture);
    }
}
