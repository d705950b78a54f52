namespace Pembra.Content;

/// <summary>The nearest depth at every pixel of a picture. Points are in pixels from the top left, with z towards the viewer.</summary>
sealed class DepthMap
{
    readonly int width, height;
    readonly float[] depths;

    /// <summary>A covered pixel, and the share that each of the triangle's corners has in it.</summary>
    public delegate void Covered(int pixel, Vector3 shares);

    public DepthMap(int width, int height)
    {
        (this.width, this.height) = (width, height);
        depths = GC.AllocateUninitializedArray<float>(width * height);
        Array.Fill(depths, float.MinValue);
    }

    public float this[int x, int y] => depths[Math.Clamp(y, 0, height - 1) * width + Math.Clamp(x, 0, width - 1)];

    /// <summary>Visits the pixels at which a triangle that faces the viewer lies in front of all that was laid so far.</summary>
    public void Cover(Vector3 a, Vector3 b, Vector3 c, bool lay, Covered? visit = null)
    {
        float area = (c.X - a.X) * (b.Y - a.Y) - (b.X - a.X) * (c.Y - a.Y);
        if (!(area > 0)) return;

        Vector3 min = Vector3.Min(a, Vector3.Min(b, c)), max = Vector3.Max(a, Vector3.Max(b, c)), depth = new(a.Z, b.Z, c.Z);
        int left = Math.Max(0, (int)min.X), right = Math.Min(width - 1, (int)max.X);
        Vector3 fromX = new(b.X, c.X, a.X), fromY = new(b.Y, c.Y, a.Y);
        Vector3 across = (new Vector3(c.Y, a.Y, b.Y) - fromY) / area, down = (fromX - new Vector3(c.X, a.X, b.X)) / area;
        for (int y = Math.Max(0, (int)min.Y); y <= Math.Min(height - 1, (int)max.Y); y++)
        {
            var shares = (new Vector3(left + 0.5f) - fromX) * across + (new Vector3(y + 0.5f) - fromY) * down;
            for (int pixel = y * width + left; pixel <= y * width + right; pixel++, shares += across)
            {
                if (!Vector3.GreaterThanOrEqualAll(shares, new(-1e-4f))) continue;
                float z = Vector3.Dot(shares, depth);
                if (z < depths[pixel]) continue;
                if (lay) depths[pixel] = z;
                visit?.Invoke(pixel, shares);
            }
        }
    }

    public void Lay(Vector3[] points, ushort[] triangles)
    {
        for (int i = 0; i < triangles.Length; i += 3) Cover(points[triangles[i]], points[triangles[i + 1]], points[triangles[i + 2]], lay: true);
    }
}
