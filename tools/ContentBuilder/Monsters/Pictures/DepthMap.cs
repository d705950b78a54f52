using System.Buffers;
using System.Runtime.Intrinsics;

namespace Pembra.Content;

/// <summary>The nearest triangle at every pixel of a picture. Points are in pixels from the top left, with z towards the viewer.</summary>
sealed class DepthMap : IDisposable
{
    const int Lanes = 8; // pixels tested at once
    const float Seam = -1e-4f; // triangles overlap by a hair, so that no pixel falls between two

    readonly int width, height;
    readonly float[] depths;

    /// <summary>At every pixel the mark of the triangle that lies in front, or 0.</summary>
    public uint[] Marks { get; }

    public DepthMap(int width, int height)
    {
        this.width = width;
        this.height = height;
        int count = width * height + Lanes;
        depths = ArrayPool<float>.Shared.Rent(count);
        Marks = ArrayPool<uint>.Shared.Rent(count);
        Array.Fill(depths, float.MinValue, 0, count);
        Array.Clear(Marks, 0, count);
    }

    public float this[int x, int y] => depths[Math.Clamp(y, 0, height - 1) * width + Math.Clamp(x, 0, width - 1)];

    /// <summary>Lays the triangles that face the viewer, marked by their number from a first one on.</summary>
    public void Lay(Vector3[] points, ushort[] triangles, uint firstMark = 1, bool fromBehind = false)
    {
        for (int i = 0; i < triangles.Length; i += 3)
            if (Facet.Of(points, triangles, i, fromBehind) is { } facet) Lay(facet, firstMark + (uint)i / 3);
    }

    /// <summary>Visits the pixels at which a triangle lies in front of all that was laid, with its corners' shares in each.</summary>
    public void Cover(Facet facet, Action<int, Vector3> visit)
    {
        var (left, top, right, bottom) = facet.Within(width, height);
        for (int y = top; y <= bottom; y++)
            for (int x = left; x <= right; x++)
            {
                var shares = facet.Shares(x + 0.5f, y + 0.5f);
                if (Vector3.GreaterThanOrEqualAll(shares, new(Seam)) && Vector3.Dot(shares, facet.Depths) >= depths[y * width + x])
                    visit(y * width + x, shares);
            }
    }

    public void Dispose()
    {
        ArrayPool<float>.Shared.Return(depths);
        ArrayPool<uint>.Shared.Return(Marks);
    }

    void Lay(in Facet facet, uint mark)
    {
        var (left, top, right, bottom) = facet.Within(width, height);
        Vector256<float> lanes = Vector256<float>.Indices, seam = Vector256.Create(Seam);
        for (int y = top; y <= bottom; y++)
            for (int x = left; x <= right; x += Lanes)
            {
                var first = facet.Shares(x + 0.5f, y + 0.5f);
                var a = Vector256.Create(first.X) + lanes * facet.Across.X;
                var b = Vector256.Create(first.Y) + lanes * facet.Across.Y;
                var c = Vector256.Create(first.Z) + lanes * facet.Across.Z;
                var z = a * facet.Depths.X + b * facet.Depths.Y + c * facet.Depths.Z;

                int pixel = y * width + x;
                var before = Vector256.Create(depths, pixel);
                var wins = Vector256.GreaterThanOrEqual(Vector256.MinNative(a, Vector256.MinNative(b, c)), seam)
                    & Vector256.GreaterThanOrEqual(z, before)
                    & Vector256.LessThanOrEqual(lanes, Vector256.Create((float)(right - x)));
                Vector256.ConditionalSelect(wins, z, before).CopyTo(depths, pixel);
                Vector256.ConditionalSelect(wins.AsUInt32(), Vector256.Create(mark), Vector256.Create(Marks, pixel)).CopyTo(Marks, pixel);
            }
    }
}

/// <summary>A triangle in a picture, facing the viewer.</summary>
readonly struct Facet
{
    readonly Vector3 fromX, fromY, down, min, max;

    /// <summary>How the corners' shares change from one pixel to the next on the right.</summary>
    public readonly Vector3 Across;

    public readonly Vector3 Depths;

    public Facet(Vector3 a, Vector3 b, Vector3 c)
    {
        float area = Area(a, b, c);
        fromX = new(b.X, c.X, a.X);
        fromY = new(b.Y, c.Y, a.Y);
        Depths = new(a.Z, b.Z, c.Z);
        Across = (new Vector3(c.Y, a.Y, b.Y) - fromY) / area;
        down = (fromX - new Vector3(c.X, a.X, b.X)) / area;
        min = Vector3.MinNative(a, Vector3.MinNative(b, c));
        max = Vector3.MaxNative(a, Vector3.MaxNative(b, c));
    }

    /// <summary>The triangle that starts at an index, unless it faces away.</summary>
    public static Facet? Of(Vector3[] points, ushort[] triangles, int index, bool fromBehind = false)
    {
        Vector3 a = points[triangles[index]], b = points[triangles[index + 1]], c = points[triangles[index + 2]];
        if (fromBehind) (b, c) = (c, b);
        return Area(a, b, c) > 0 ? new(a, b, c) : null;
    }

    /// <summary>The share that each corner has in a point; outside, one is negative.</summary>
    public Vector3 Shares(float x, float y) => (new Vector3(x) - fromX) * Across + (new Vector3(y) - fromY) * down;

    public (int Left, int Top, int Right, int Bottom) Within(int width, int height) =>
        (Math.Max(0, (int)min.X), Math.Max(0, (int)min.Y), Math.Min(width - 1, (int)max.X), Math.Min(height - 1, (int)max.Y));

    static float Area(Vector3 a, Vector3 b, Vector3 c) => (c.X - a.X) * (b.Y - a.Y) - (b.X - a.X) * (c.Y - a.Y);
}
