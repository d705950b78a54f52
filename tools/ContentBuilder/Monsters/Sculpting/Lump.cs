namespace Pembra.Content;

public enum LumpKind { Ball, Limb, Ring, Box, Plate }

/// <summary>One piece of a monster's clay: a solid with a bone, a colour and its own softness where it meets its neighbours.</summary>
public sealed record Lump(LumpKind Kind, string Bone, Vector3 Center)
{
    readonly Matrix4x4 unturn = Matrix4x4.Identity;

    /// <summary>The second end of a limb.</summary>
    public Vector3 End { get; init; }

    /// <summary>Ball: radii. Box: half sizes. Ring: ring and tube radius. Limb: the radii of its ends. Plate: half its thickness.</summary>
    public Vector3 Size { get; init; }

    /// <summary>How round the edges of a box or plate are.</summary>
    public float Round { get; init; }

    public Quaternion Turn
    {
        get;
        init
        {
            field = value;
            unturn = Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(value));
        }
    } = Quaternion.Identity;

    public Vector3 Color { get; init; }

    public float Blend { get; init; }

    /// <summary>Takes clay away.</summary>
    public bool Carves { get; init; }

    /// <summary>A plate's polygon, in its own x/y plane.</summary>
    public Vector2[] Outline { get; init; } = [];

    /// <summary>The twin across the x = 0 plane; a bone ending in L becomes the one ending in R.</summary>
    public Lump Mirrored() => this with
    {
        Bone = MirrorName(Bone),
        Center = Center with { X = -Center.X },
        End = End with { X = -End.X },
        Turn = new(Turn.X, -Turn.Y, -Turn.Z, Turn.W),
        Outline = Array.ConvertAll(Outline, point => point with { X = -point.X }),
    };

    /// <summary>A copy swung around a point.</summary>
    public Lump Swung(Vector3 about, Quaternion swing) => this with
    {
        Center = about + Vector3.Transform(Center - about, swing),
        End = about + Vector3.Transform(End - about, swing),
        Turn = Quaternion.Concatenate(Turn, swing),
    };

    /// <summary>A copy stretched around one point and moved to another. Turned lumps keep their shape.</summary>
    public Lump Moved(Vector3 from, Vector3 stretch, Vector3 to)
    {
        float even = Vector3.Sum(stretch) / 3;
        return this with
        {
            Center = to + (Center - from) * stretch,
            End = to + (End - from) * stretch,
            Size = Size * (Kind is LumpKind.Ball or LumpKind.Box && Turn.IsIdentity ? stretch : new Vector3(even)),
            Round = Round * even,
            Blend = Blend * even,
            Outline = Array.ConvertAll(Outline, point => point * even),
        };
    }

    public static string MirrorName(string bone) => bone.EndsWith('L') ? bone[..^1] + "R" : bone;

    public float Distance(Vector3 p)
    {
        if (Kind == LumpKind.Limb) return RoundCone(p, Center, End, Size.X, Size.Y);
        p = Vector3.TransformNormal(p - Center, unturn);
        switch (Kind)
        {
            case LumpKind.Ball:
                if (Size.X == Size.Y && Size.Y == Size.Z) return p.Length() - Size.X;
                float k0 = (p / Size).Length(), k1 = (p / (Size * Size)).Length();
                return k1 < 1e-6f ? -float.MinNative(Size.X, float.MinNative(Size.Y, Size.Z)) : k0 * (k0 - 1) / k1;
            case LumpKind.Ring:
                float ring = new Vector2(p.X, p.Z).Length() - Size.X;
                return new Vector2(ring, p.Y).Length() - Size.Y;
            case LumpKind.Box:
                var q = Vector3.Abs(p) - Size + new Vector3(Round);
                return Vector3.MaxNative(q, Vector3.Zero).Length() + float.MinNative(float.MaxNative(q.X, float.MaxNative(q.Y, q.Z)), 0) - Round;
            default:
                var w = new Vector2(Polygon(new Vector2(p.X, p.Y)) + Round, MathF.Abs(p.Z) - Size.X + Round);
                return Vector2.MaxNative(w, Vector2.Zero).Length() + float.MinNative(float.MaxNative(w.X, w.Y), 0) - Round;
        }
    }

    /// <summary>Radius of a sphere around <see cref="Middle"/> that holds the whole lump.</summary>
    public float Reach => Kind switch
    {
        LumpKind.Ball => float.MaxNative(Size.X, float.MaxNative(Size.Y, Size.Z)),
        LumpKind.Limb => Vector3.Distance(Center, End) / 2 + float.MaxNative(Size.X, Size.Y),
        LumpKind.Ring => Size.X + Size.Y,
        LumpKind.Box => Size.Length(),
        _ => Outline.Max(o => o.Length()) + Size.X,
    };

    /// <summary>In a coarser grid than this, a wing would come out with holes and a staff in pieces.</summary>
    public float LargestCell => Carves || Reach < 0.2f ? float.MaxValue : Kind switch
    {
        LumpKind.Plate => Size.X * 1.6f,
        LumpKind.Limb => float.MaxNative(Size.X, Size.Y) * 1.4f,
        LumpKind.Ring => Size.Y * 1.6f,
        _ => float.MinNative(Size.X, float.MinNative(Size.Y, Size.Z)) * 1.4f,
    };

    public Vector3 Middle => Kind == LumpKind.Limb ? (Center + End) / 2 : Center;

    static float RoundCone(Vector3 p, Vector3 a, Vector3 b, float r1, float r2)
    {
        Vector3 ba = b - a, pa = p - a;
        float l2 = Vector3.Dot(ba, ba), rr = r1 - r2, a2 = l2 - rr * rr;
        if (a2 <= 0) return float.MinNative(pa.Length() - r1, (p - b).Length() - r2);   // one end swallows the other
        float il2 = 1 / l2, y = Vector3.Dot(pa, ba), z = y - l2;
        float x2 = (pa * l2 - ba * y).LengthSquared(), y2 = y * y * l2, z2 = z * z * l2;
        float k = MathF.Abs(rr) * rr * x2;
        if (MathF.CopySign(a2 * z2, z) > k) return MathF.Sqrt(x2 + z2) * il2 - r2;
        if (MathF.CopySign(a2 * y2, y) < k) return MathF.Sqrt(x2 + y2) * il2 - r1;
        return (MathF.Sqrt(x2 * a2 * il2) + y * rr) * il2 - r1;
    }

    float Polygon(Vector2 p)
    {
        var v = Outline;
        float best = float.MaxValue, sign = 1;
        for (int i = 0, j = v.Length - 1; i < v.Length; j = i++)
        {
            Vector2 e = v[j] - v[i], w = p - v[i];
            var b = w - e * float.ClampNative(Vector2.Dot(w, e) / Vector2.Dot(e, e), 0, 1);
            best = float.MinNative(best, b.LengthSquared());
            bool c1 = p.Y >= v[i].Y, c2 = p.Y < v[j].Y, c3 = e.X * w.Y > e.Y * w.X;
            if ((c1 && c2 && c3) || (!c1 && !c2 && !c3)) sign = -sign;
        }
        return sign * MathF.Sqrt(best);
    }
}
