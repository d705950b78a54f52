/*
 * Loads the recipe files and turns a monster recipe into a finished Sculpture. The constructor
 * cuts each file into RecipeLines, opens a Recipe at a head line and hangs the lines below on it.
 * Sculpt then replays a monster's lineage through Sculpture.Read, and hands the result to Tailor
 * for build and pieces and to Pose for its bends. The names in "like" and "wear" are looked up
 * only when used, so recipes may stand in any order.
 */
namespace Pembra.Content;

/// <summary>The line that opens a monster or a piece, and the lines below it.</summary>
public sealed record Recipe(RecipeLine Head, List<RecipeLine> Lines)
{
    /// <summary>
    /// The head's first value. The second is the id for a monster but the slot for a piece, so Id
    /// has a meaning for monsters only.
    /// </summary>
    public string Handle => Head.Text(0);

    /// <summary>The monster's id in the tables.</summary>
    public int Id => (int)Head.Number(1);
}

/// <summary>All recipes of content/monsters. Its README.md tells their language.</summary>
public sealed class RecipeBook
{
    /// <summary>
    /// Two separate tables: a monster and a piece may share a handle.
    /// </summary>
    readonly Dictionary<string, Recipe> monsters = [], pieces = [];

    public IEnumerable<Recipe> Monsters => monsters.Values;

    public RecipeBook(Workshop shop)
    {
        foreach (string file in shop.Sources("monsters", "*.recipes"))
        {
            Recipe? open = null;
            foreach (var (index, text) in File.ReadLines(file).Index())
            {
                var line = new RecipeLine(new(file, index + 1), text);
                if (line.Verb is "monster" or "piece")
                {
                    // Set before Add checks the head, so that the lines under a refused head still
                    // gather here and are not reported one by one as homeless.
                    open = new(line, []);
                    shop.Problems.Try(() => Add(open));
                }
                else if (line.Source == "") continue;
                else if (open is null) shop.Problems.Add(line.Place, "a recipe begins with \"monster\" or \"piece\"");
                else open.Lines.Add(line);
            }
        }
    }

    /// <summary>The monsters that an option of a line names.</summary>
    public IEnumerable<Recipe> Named(RecipeLine line, string option) =>
        line.List(option).Select(name => monsters.GetValueOrDefault(name) ?? throw line.Unknown("monster", name, monsters.Keys));

    /// <summary>The text of everything that shapes a monster: its own lines, its forebears' and those of what it wears.</summary>
    public string Source(Recipe recipe) => string.Join('\n',
        Lineage(recipe).Concat(Worn(recipe)).SelectMany(part => part.Lines.Prepend(part.Head)).Select(line => line.Source));

    /// <summary>Forebears hand down their clay; build, pieces and pose belong to one form alone.</summary>
    public Sculpture Sculpt(Recipe recipe)
    {
        var monster = new Sculpture();
        // Eldest first: each form alters what its forebears left, then adds its own lines.
        foreach (var form in Lineage(recipe))
        {
            // Recolours only inherited clay, since the form's own lines are not read yet. The
            // eldest form has no dyes at this point, so colours on its head do nothing.
            if (form.Head.Colors.Count > 0 && monster.Dyes.Length > 0)
                Tailor.Dye(monster, [.. form.Head.Colors.Select((_, i) => form.Head.Color(i, []))]);
            // Runs before the form's own lines, so a form can drop an inherited shell and model
            // another under the same name.
            foreach (string name in form.Head.List("without"))
                if (monster.Shells.RemoveAll(shell => shell.Name == name) == 0)
                    throw form.Head.Unknown("shell", name, monster.Shells.Select(shell => shell.Name));
            form.Lines.ForEach(monster.Read);
        }

        var head = recipe.Head;
        if (monster.Dyes.Length < Pigment.Roles.Length) throw head.Mistake($"{recipe.Handle} needs four \"dyes\"");
        if (!monster.Decals.Exists(decal => decal.Feature == FaceFeature.LeftEye)) throw head.Mistake($"{recipe.Handle} has no \"eyes\"");
        // TrueForAll also holds for an empty list, so a shell without lumps is caught here.
        // Tailor.Build relies on that, as it takes a minimum over each shell's lumps.
        if (monster.Shells.Count == 0 || monster.Shells.Exists(shell => shell.Lumps.TrueForAll(lump => lump.Carves)))
            throw head.Mistake($"{recipe.Handle} has a shell without clay, or none at all");

        Tailor.Build(monster, head.Option("wide", 1), head.Option("tall", 1), head.Option("head", 1));
        // After Build, so that pieces are fitted to the stretched body. The bone count is checked
        // afterwards because pieces bring bones.
        foreach (var piece in Worn(recipe)) Tailor.Wear(monster, piece);
        if (monster.Bones.Count > Figure.MostBones) throw head.Mistake($"{monster.Bones.Count} bones; a figure has {Figure.MostBones} at most");
        monster.Pose = Pose.Read(recipe, monster);
        return monster;
    }

    void Add(Recipe recipe)
    {
        var head = recipe.Head;
        head.AllowOnly("like", "without", "wear", "wide", "tall", "head", "yaw", "speaks", "poster", "portrait", "faint", "scene");
        bool isMonster = head.Verb == "monster";
        if (isMonster && Monsters.FirstOrDefault(other => other.Id == recipe.Id) is { } twin)
            throw head.Mistake($"id {recipe.Id} belongs to {twin.Handle} already");
        if (!(isMonster ? monsters : pieces).TryAdd(recipe.Handle, recipe)) throw head.Mistake($"there is a \"{recipe.Handle}\" already");
    }

    /// <summary>A recipe after those that it is like, the eldest first.</summary>
    List<Recipe> Lineage(Recipe recipe)
    {
        List<Recipe> lineage = [recipe];
        // Follows only the first name in "like". With A like B and B like A, the list grows to [B,
        // A], then B's elder A is found in it and the loop ends in a mistake.
        while (Named(lineage[0].Head, "like").FirstOrDefault() is { } elder)
        {
            if (lineage.Contains(elder)) throw lineage[0].Head.Mistake($"{elder.Handle} is like itself");
            lineage.Insert(0, elder);
        }
        return lineage;
    }

    IEnumerable<Recipe> Worn(Recipe recipe) =>
        recipe.Head.List("wear").Select(name => pieces.GetValueOrDefault(name) ?? throw recipe.Head.Unknown("piece", name, pieces.Keys));
}
