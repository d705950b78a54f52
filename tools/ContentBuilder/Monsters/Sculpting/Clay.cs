/*
 * Treats lumps of clay as one signed distance field, negative inside, and answers questions about
 * its surface. The constructor flattens the shells into arrays, and Distance combines them at a
 * point. Gradient, Normal, Settle and Cast all work by calling Distance repeatedly, while Sample
 * measures the solid lumps one by one.
 */
namespace Pembra.Content;

/// <summary>The distance field of some shells, and what can be read from it: the surface's direction, its colour, the bones that hold it.</summary>
sealed class Clay
{
    readonly Lump[] lumps, solids;
    /// <summary>
    /// Runs parallel to lumps, so both must keep the same order; OpensShell marks the first lump of
    /// each shell.
    /// </summary>
    readonly (Vector3 Middle, float Reach, bool OpensShell)[] bounds;

    public Vector3 Min { get; }

    public Vector3 Max { get; }

    public Clay(params IReadOnlyList<Shell> shells)
    {
        lumps = [.. shells.SelectMany(shell => shell.Lumps)];
        solids = [.. lumps.Where(lump => !lump.Carves)];
        bounds = [.. shells.SelectMany(shell => shell.Lumps.Select((lump, i) => (lump.Middle, lump.Reach, i == 0)))];
        // Aggregate throws if no lump adds clay, so at least one solid is needed.
        Min = solids.Select(lump => lump.Middle - new Vector3(lump.Reach)).Aggregate(Vector3.Min);
        Max = solids.Select(lump => lump.Middle + new Vector3(lump.Reach)).Aggregate(Vector3.Max);
    }

    public float Distance(Vector3 point)
    {
        float distance = 1e3f, earlier = 1e3f; // lumps melt and carve only within their own shell
        for (int i = 0; i < lumps.Length; i++)
        {
            var lump = lumps[i];
            if (bounds[i].OpensShell)
            {
                earlier = float.MinNative(earlier, distance);
                distance = 1e3f;
            }
            // Carving cuts only what its shell has gathered so far, so the order of lumps matters.
            // A solid is measured only if its bounding sphere comes within Blend of the nearest
            // clay: at 0.5 away, with clay at 0.3 and a Blend of 0.1, it is skipped.
            if (lump.Carves) distance = -Melt(-distance, lump.Distance(point), lump.Blend);
            else if (Vector3.Distance(point, bounds[i].Middle) - bounds[i].Reach < float.MinNative(distance, earlier) + lump.Blend)
                distance = Melt(distance, lump.Distance(point), lump.Blend);
        }
        return float.MinNative(distance, earlier);
    }

    /// <summary>The direction out of the clay; its length is near 1 except where lumps melt together.</summary>
    public Vector3 Gradient(Vector3 point, float step)
    {
        var sum = Vector3.Zero;
        foreach (var way in (ReadOnlySpan<Vector3>)[new(1, -1, -1), new(-1, -1, 1), new(-1, 1, -1), new(1, 1, 1)])
            sum += way * Distance(point + way * step);
        // The four ways add up to zero, so the distance itself cancels out and only its slope
        // remains, four steps' worth.
        return sum / (4 * step);
    }

    /// <summary>
    /// The tiny upward push makes a zero gradient point up instead of normalizing to NaN.
    /// </summary>
    public Vector3 Normal(Vector3 point, float step) => Vector3.Normalize(Gradient(point, step) + new Vector3(0, 1e-6f, 0));

    /// <summary>Moves a point near the surface onto it.</summary>
    public Vector3 Settle(Vector3 point)
    {
        for (int i = 0; i < 3; i++)
        {
            float distance = Distance(point);
            if (MathF.Abs(distance) < 1e-4f) break;
            var gradient = Gradient(point, 0.004f);
            // Dividing by the squared length corrects for a slope other than 1: distance 0.1 at
            // slope 0.5 moves the point by 0.2. The floor of 0.2 limits the jump where the slope
            // nearly vanishes.
            point -= gradient * (distance / float.MaxNative(gradient.LengthSquared(), 0.2f));
        }
        return point;
    }

    /// <summary>The first hit of a ray.</summary>
    public Vector3? Cast(Vector3 from, Vector3 direction, float length)
    {
        for (float along = 0; along < length;)
        {
            float distance = Distance(from + direction * along);
            if (distance < 0.001f) return from + direction * along;
            // Steps fall short of the measured distance because melted lumps do not give an exact
            // one, and the least step keeps the ray moving. The direction must have length 1.
            along += float.MaxNative(distance * 0.8f, 0.002f);
        }
        return null;
    }

    /// <summary>The colour at a point, and how hard each bone pulls at it.</summary>
    public Vector3 Sample(Vector3 point, Func<string, int> boneIndex, Span<float> pull)
    {
        Span<float> distances = stackalloc float[solids.Length];
        float nearest = float.MaxValue;
        for (int i = 0; i < solids.Length; i++)
        {
            distances[i] = solids[i].Distance(point);
            nearest = float.MinNative(nearest, distances[i]);
        }

        var mix = Vector4.Zero;
        for (int i = 0; i < solids.Length; i++)
        {
            float behind = distances[i] - nearest;
            if (behind > 0.3f) continue;
            int bone = boneIndex(solids[i].Bone);
            // Takes the strongest lump of each bone, not their sum, so pull must arrive zeroed. A
            // lump 0.05 behind the nearest pulls at 0.37 but adds only 0.015 of its colour, so
            // colours change more sharply than bones.
            pull[bone] = float.MaxNative(pull[bone], MathF.Exp(-behind / 0.05f));
            mix += new Vector4(solids[i].Color, 1) * MathF.Exp(-behind / 0.012f);
        }
        // The nearest lump adds a weight of 1, so this never divides by zero.
        return mix.AsVector3() / mix.W;
    }

    static float Melt(float a, float b, float softness)
    {
        if (softness <= 0) return float.MinNative(a, b);
        float overlap = float.MaxNative(softness - MathF.Abs(a - b), 0) / softness;
        // Equal distances of 0.1 with softness 0.2 melt to 0.05; once they differ by the softness,
        // the plain minimum remains.
        return float.MinNative(a, b) - overlap * overlap * softness * 0.25f;
    }
}
