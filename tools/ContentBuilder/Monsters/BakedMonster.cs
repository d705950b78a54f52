namespace Pembra.Content;

/// <summary>One monster out of the kiln.</summary>
sealed class BakedMonster
{
    const float Fine = 0.55f;
    const int FieldTriangles = 6000;

    // By rarity: how large a monster may be, so that forms visibly grow and ten still fit on the field.
    static readonly float[] Largest = [1.65f, 2, 2.35f, 2.7f, 3.1f];
    static readonly Vector3[] Rims = [new(1, 0.95f, 0.75f), new(0.85f, 0.65f, 1), new(0.9f, 1, 0.75f)];

    readonly Surface skin, face;

    public MonsterKind Kind { get; }

    public Figure Figure { get; }

    public float HeadRadius { get; }

    /// <summary>How far it turns away from the viewer in its pictures.</summary>
    public float Yaw { get; }

    /// <summary>Its size in dramas, against that of others.</summary>
    public float PortraitSize { get; }

    /// <summary>How much of what lies behind shows through it in dramas.</summary>
    public float Faintness { get; }

    /// <summary>How it stands on its card, if it has a way of its own.</summary>
    public Pose? Pose { get; }

    /// <summary>The place behind it on its card, if it has one of its own.</summary>
    public Drawing? Scene { get; init; }

    public BakedMonster(RecipeBook book, Recipe recipe, MonsterKind kind)
    {
        var sculpture = book.Sculpt(recipe);
        var kiln = new Kiln(sculpture);
        Kind = kind;
        skin = kiln.Skin(Fine);
        face = kiln.Face();
        Yaw = recipe.Head.Option("yaw", kind.Attribute == 2 ? -22 : 22);
        PortraitSize = recipe.Head.Option("portrait", 1);
        Faintness = recipe.Head.Option("faint", 0);
        HeadRadius = sculpture.SeatOf("top").Size.X;
        Pose = sculpture.Pose;

        var far = skin.Corners.Select(corner => Vector3.Abs(corner.Position)).Aggregate(Vector3.Max);
        float fitting = Largest[kind.Rarity - 1] / MathF.Max(far.Y, far.X * 1.6f);
        Figure = new()
        {
            Stance = sculpture.Stance,
            Throws = !kind.IsMelee,
            Scale = MathF.Min(0.8f + 0.08f * kind.Rarity, fitting),
            Gloss = sculpture.Gloss,
            Jelly = sculpture.Jelly,
            Rim = Rims[(kind.Attribute - 1) % Rims.Length],
            Face = sculpture.Face,
            Bones = [.. sculpture.Bones],
            Sockets = kiln.Sockets(),
            CoarseSkin = kiln.Skin(FieldCoarseness(skin)).Pack(),
            FineSkin = skin.Pack(),
            FacePatches = face.Pack(),
        };
    }

    public Sitter Sit(float yaw, Action<Rig>? pose = null, float pitch = Pose.UsualPitch) => new(Figure, skin, face, yaw, pose, pitch);

    // Beyond the upper bound wands and whiskers would fall through the grid.
    static float FieldCoarseness(Surface fine) => Math.Clamp(Fine * MathF.Sqrt(fine.Triangles.Length / 3f / FieldTriangles), 1.1f, 1.45f);
}
