/*
 * Holds a monster while its recipe shapes it: bones, shells of lumps, decals, seats and dyes. Read
 * takes one line at a time and changes this state, so order matters: dyes come before colours that
 * name them, bones before lines that use them, and a shell before its shapes. RecipeBook feeds in
 * the lines of all forms in a lineage, and Tailor then alters the lists. Tailor also fills a
 * second Sculpture with a piece's lines before moving its shells over.
 */
namespace Pembra.Content;

/// <summary>A round form on which pieces are worn.</summary>
public sealed record Seat(string Bone, Vector3 Middle, Vector3 Size);

/// <summary>A picture stuck on the clay: an eye, the mouth or a cheek.</summary>
public sealed record Decal(string Bone, Vector3 At, Vector2 HalfSize, FaceFeature Feature);

/// <summary>Lumps that melt into one skin, with the paint on it. Different shells keep a clean seam; named ones can be left off.</summary>
public sealed record Shell(float Cell, string Name, List<Lump> Lumps, List<Lump> Paints)
{
    /// <summary>
    /// Changes clay and paint alike, so that paint stays in place when the clay moves. The lists
    /// are new; the old shell keeps its own.
    /// </summary>
    public Shell With(Func<Lump, Lump> change) => this with { Lumps = [.. Lumps.Select(change)], Paints = [.. Paints.Select(change)] };
}

/// <summary>A monster in unbaked clay, as the lines of its recipe shape it.</summary>
public sealed class Sculpture
{
    static readonly Vector3 Across = new(-1, 1, 1);
    /// <summary>
    /// Used to refuse unknown verbs and to suggest near ones. A listed verb without a case of its
    /// own in Read is a shape.
    /// </summary>
    static readonly string[] Verbs =
    [
        "stance", "gloss", "jelly", "face", "dyes", "seat", "bone", "shell", "eyes", "cheeks", "mouth",
        "ball", "limb", "tube", "ring", "box", "plate", "pose", "bend",
    ];

    /// <summary>
    /// The colour for shapes that name none. It carries over from line to line, even into a new
    /// shell, until a shape names another.
    /// </summary>
    Vector3 lastColor;

    public Stance Stance { get; set; }

    public float Gloss { get; set; } = 0.35f;

    public float Jelly { get; set; }

    public FaceStyle Face { get; set; } = new(EyeKind.Gem, Vector3.Zero, MouthKind.Smile, Vector3.One);

    public Pose? Pose { get; set; }

    public Vector3[] Dyes { get; set; } = [];

    public List<Bone> Bones { get; set; } = [];

    public List<Shell> Shells { get; set; } = [];

    public List<Decal> Decals { get; set; } = [];

    public Dictionary<string, Seat> Seats { get; set; } = [];

    /// <summary>
    /// Returns -1 for an unknown name, the same number that a root bone has as its parent.
    /// </summary>
    public int BoneIndex(string name)
    {
        for (int i = 0; i < Bones.Count; i++)
            if (Bones[i].Name == name) return i;
        return -1;
    }

    /// <summary>The form that a slot's pieces are worn on: the largest of the head or the body, unless the recipe names another.</summary>
    public Seat SeatOf(string slot)
    {
        if (Seats.TryGetValue(slot, out var seat)) return seat;
        string bone = slot == "top" && BoneIndex("head") >= 0 ? "head" : "body";
        // Only unnamed shells count. Worn shells are named after their slot, so putting on one
        // piece doesn't move the seat of the next.
        var largest = Shells.Where(shell => shell.Name == "").SelectMany(shell => shell.Lumps)
            .Where(lump => lump.Bone == bone && lump is { Kind: LumpKind.Ball or LumpKind.Box, Carves: false })
            .MaxBy(lump => lump.Size.X * lump.Size.Y * lump.Size.Z);
        return new(bone, largest?.Center ?? Vector3.UnitY, largest?.Size ?? new(0.5f));
    }

    public void Read(RecipeLine line)
    {
        // Leaves before AllowOnly, which would refuse "yaw" and "pitch"; Pose.Read checks those
        // lines itself.
        if (line.Verb is "pose" or "bend") return; // read last, since worn pieces bring bones too
        line.AllowOnly("pair", "carve", "blend", "turn", "repeat", "around", "fan");
        switch (line.Verb)
        {
            case "stance": Stance = line.Choice<Stance>(line.Text(0)); break;
            case "gloss": Gloss = line.Number(0); break;
            case "jelly": Jelly = line.Number(0); break;
            case "face":
                Face = new(line.Choice<EyeKind>(line.Text(0)), line.Color(0, Dyes), line.Choice<MouthKind>(line.Text(1)), line.Color(1, Dyes));
                break;
            // Replaces the whole palette. Shapes read earlier keep their colours, since a role is
            // turned into a colour as its line is read.
            case "dyes": Dyes = [.. line.Colors.Select((_, i) => line.Color(i, []))]; break;
            case "seat": Seats[line.Text(0)] = new(Known(line, line.Text(1)), line.Point(2), line.Point(5)); break;
            case "bone": AddBone(line); break;
            case "shell":
                if (line.Number(0) < 0.02f) throw line.Mistake("a shell's cell is at least 0.02");
                // Shapes that follow go into this shell until the next "shell" line.
                Shells.Add(new(line.Number(0), line.Count > 1 ? line.Text(1) : "", [], []));
                break;
            case "eyes": Stick(line, FaceFeature.LeftEye, FaceFeature.RightEye); break;
            case "cheeks": Stick(line, FaceFeature.Cheek, FaceFeature.Cheek); break;
            case "mouth": Stick(line, FaceFeature.Mouth, null); break;
            default: AddLumps(line); break;
        }
    }

    /// <summary>
    /// Gives the name back if the bone exists and throws otherwise, so it can wrap a name in place.
    /// </summary>
    public string Known(RecipeLine line, string bone) => BoneIndex(bone) >= 0 ? bone : throw line.Unknown("bone", bone, Bones.Select(b => b.Name));

    void AddBone(RecipeLine line)
    {
        string name = line.Text(0);
        if (BoneIndex(name) >= 0) throw line.Mistake($"there is a bone \"{name}\" already");
        if (Bones.Count == 0)
        {
            Bones.Add(name == "body" ? new(name, line.Point(1), -1) : throw line.Mistake("the first bone is \"body\""));
            return;
        }
        // The parent must exist already, so a parent stands before its children in the list and
        // walking up the parents ends at the root.
        Bones.Add(new(name, line.Point(1), BoneIndex(Known(line, line.Text(4)))));
        // The twin's pivot has its x negated, (0.4, 1, 0) becoming (-0.4, 1, 0), and it hangs on
        // the mirror name of the parent, which must be a known bone.
        if (line.Has("pair")) Bones.Add(new(Lump.MirrorName(name), line.Point(1) * Across, BoneIndex(Known(line, Lump.MirrorName(line.Text(4))))));
    }

    void Stick(RecipeLine line, FaceFeature feature, FaceFeature? twin)
    {
        var decal = new Decal(Known(line, line.Text(0)), line.Point(1), line.Pair(4), feature);
        // New eyes replace inherited ones. This runs before either decal is added: both cheeks
        // share one feature, so a removal in between would take the first away.
        Decals.RemoveAll(old => old.Feature == feature || old.Feature == twin);
        Decals.Add(decal);
        if (twin is { } other) Decals.Add(decal with { At = decal.At * Across, Feature = other });
    }

    void AddLumps(RecipeLine line)
    {
        if (!Verbs.Contains(line.Verb)) throw line.Unknown("word", line.Verb, Verbs);
        if (Shells.Count == 0) throw line.Mistake("a shape needs a \"shell\" before it");
        // Resolved once per line, so all copies and mirror images share the colour.
        if (line.Colors.Count > 0) lastColor = line.Color(0, Dyes);
        var into = line.Paints ? Shells[^1].Paints : Shells[^1].Lumps;
        foreach (var shape in Shapes.Of(line))
        {
            var lump = shape with { Bone = Known(line, shape.Bone), Color = lastColor };
            into.Add(lump);
            if (!line.Has("pair")) continue;
            // Called only for its check: the mirrored lump needs a bone to hang on.
            Known(line, Lump.MirrorName(lump.Bone));
            into.Add(lump.Mirrored());
        }
    }
}
