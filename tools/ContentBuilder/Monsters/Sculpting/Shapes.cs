namespace Pembra.Content;

/// <summary>Reads the lines of a recipe that stand for lumps of clay.</summary>
static class Shapes
{
    public static IEnumerable<Lump> Of(RecipeLine line)
    {
        var angles = Vector3.DegreesToRadians(line.Numbers("turn"));
        var plain = new Lump(LumpKind.Ball, line.Text(0), line.Point(1))
        {
            Blend = line.Option("blend", 0.04f),
            Carves = line.Has("carve"),
            Turn = Quaternion.CreateFromYawPitchRoll(angles.Y, angles.X, angles.Z),
        };
        Lump[] lumps = line.Verb == "tube" ? [.. Tube(line, plain)] : [Single(line, plain)];
        if (!line.Has("repeat")) return lumps;

        // Copies stand around an upright axis, or fan out like the hours of a clock that faces forward.
        var (about, axis) = line.Has("fan") ? (line.Numbers("fan"), Vector3.UnitZ) : (line.Numbers("around"), Vector3.UnitY);
        var repeat = line.Numbers("repeat");
        float step = float.DegreesToRadians(repeat.Y != 0 ? repeat.Y : 360 / repeat.X);
        return Enumerable.Range(0, (int)repeat.X)
            .SelectMany(copy => lumps.Select(lump => lump.Swung(about, Quaternion.CreateFromAxisAngle(axis, copy * step))));
    }

    static Lump Single(RecipeLine line, Lump plain) => line.Verb switch
    {
        "limb" => plain with { Kind = LumpKind.Limb, End = line.Point(4), Size = new(line.Pair(7), 0) },
        "ring" => plain with { Kind = LumpKind.Ring, Size = new(line.Pair(4), 0) },
        "box" => plain with { Kind = LumpKind.Box, Size = line.Point(4), Round = line.Number(7) },
        "plate" => plain with
        {
            Kind = LumpKind.Plate,
            Size = new(line.Number(4), 0, 0),
            Round = line.Number(4) * 0.8f,
            Outline = Soften(Soften([.. Enumerable.Range(0, Math.Max(3, (line.Count - 4) / 2)).Select(i => line.Pair(5 + i * 2))])),
        },
        _ => plain with { Size = line.Count > 5 ? line.Point(4) : new(line.Number(4)) },
    };

    /// <summary>A bent tube: bones joined by commas, then x y z radius for every knot. It curves smoothly through its knots.</summary>
    static IEnumerable<Lump> Tube(RecipeLine line, Lump plain)
    {
        string[] bones = line.Text(0).Split(',');
        var knots = Enumerable.Range(0, Math.Max(2, (line.Count + 2) / 4))
            .Select(i => new Vector4(line.Point(1 + i * 4), line.Number(4 + i * 4)))
            .ToArray();
        var from = knots[0];
        for (int i = 0; i + 1 < knots.Length; i++)
        {
            Vector4 before = knots[Math.Max(i - 1, 0)], a = knots[i], b = knots[i + 1], after = knots[Math.Min(i + 2, knots.Length - 1)];
            int steps = Math.Clamp((int)(Vector4.Distance(a, b) / 0.09f), 3, 7);
            for (int step = 1; step <= steps; step++)
            {
                float t = step / (float)steps;
                var to = a + 0.5f * t * (b - before + t * (2 * before - 5 * a + 4 * b - after + t * (3 * a - before - 3 * b + after)));
                yield return plain with
                {
                    Kind = LumpKind.Limb,
                    Bone = bones[Math.Min(i, bones.Length - 1)],
                    Center = from.AsVector3(),
                    End = to.AsVector3(),
                    Size = new(from.W, to.W, 0),
                    Blend = i + step > 1 ? 0.004f : plain.Blend, // the full softness would swell every joint
                };
                from = to;
            }
        }
    }

    /// <summary>Cuts the corners of a polygon: drawn points become a soft, leaf-like outline.</summary>
    static Vector2[] Soften(Vector2[] outline) =>
    [
        .. outline.Zip([.. outline[1..], outline[0]])
            .SelectMany(edge => new[] { Vector2.Lerp(edge.First, edge.Second, 0.2f), Vector2.Lerp(edge.First, edge.Second, 0.8f) }),
    ];
}
