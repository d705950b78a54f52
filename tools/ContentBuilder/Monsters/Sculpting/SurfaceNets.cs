/*
 * Samples the clay's distance on a grid and wraps the places where its sign changes in triangles.
 * Build fills the field, puts one point into each cell with corners on both sides, then joins the
 * points of the four cells around each crossed grid edge. Below 0 is inside, and 0 itself counts
 * as outside. The skin closes only if the clay stays clear of the first two samples and the last
 * one on each axis, because edges beyond those are not stitched.
 */
namespace Pembra.Content;

/// <summary>Turns a distance field into an even, closed triangle skin (one vertex per grid cell that the surface crosses).</summary>
static class SurfaceNets
{
    public static (List<Vector3> Points, List<int> Triangles) Build(Clay clay, Vector3 min, Vector3 max, float cell)
    {
        // An extent of 1 with cells of 0.25 gives 6 samples, from 0 to 1.25, so the grid reaches
        // past max.
        int nx = (int)MathF.Ceiling((max.X - min.X) / cell) + 2;
        int ny = (int)MathF.Ceiling((max.Y - min.Y) / cell) + 2;
        int nz = (int)MathF.Ceiling((max.Z - min.Z) / cell) + 2;
        int At(int x, int y, int z) => (z * ny + y) * nx + x;
        var field = new float[nx * ny * nz];

        for (int z = 0; z < nz; z++)
        {
            for (int y = 0; y < ny; y++)
                for (int x = 0; x < nx;)
                {
                    float d = clay.Distance(min + new Vector3(x, y, z) * cell);
                    field[At(x, y, z)] = d;
                    // Far from the surface the distance also answers for the next cells of the row.
                    int skip = Math.Clamp((int)(MathF.Abs(d) * 0.5f / cell) - 1, 0, nx - x - 1);
                    // With d = 1 and cells of 0.125, skip is 3. The copies cover less than half
                    // the distance to the surface, so their sign holds as long as Distance changes
                    // by less than 2 per unit of length.
                    for (int i = 1; i <= skip; i++) field[At(x + i, y, z)] = d;
                    x += skip + 1;
                }
        }

        var points = new List<Vector3>();
        var triangles = new List<int>();
        // Cells without a point keep 0, which is also a valid index. It is never read for them:
        // the four cells around a crossed edge have mixed corners and thus a point.
        var vertex = new int[field.Length];
        // Outside the loops, because stack memory is released only when the method returns.
        Span<float> corner = stackalloc float[8];
        for (int z = 0; z < nz - 1; z++)
            for (int y = 0; y < ny - 1; y++)
                for (int x = 0; x < nx - 1; x++)
                {
                    int inside = 0;
                    for (int i = 0; i < 8; i++)
                    {
                        // Bits 0, 1 and 2 of i are the steps in x, y and z, so corner 5 is (1, 0,
                        // 1). Crossing expects this order.
                        corner[i] = field[At(x + (i & 1), y + (i >> 1 & 1), z + (i >> 2))];
                        if (corner[i] < 0) inside++;
                    }
                    if (inside is 0 or 8) continue;
                    vertex[At(x, y, z)] = points.Count;
                    points.Add(min + (new Vector3(x, y, z) + Crossing(corner)) * cell);
                }

        for (int z = 1; z < nz - 1; z++)
            for (int y = 1; y < ny - 1; y++)
                for (int x = 1; x < nx - 1; x++)
                {
                    bool solid = field[At(x, y, z)] < 0;
                    // The corners run counterclockwise seen from +x, which faces outward when this
                    // sample is solid; otherwise Quad swaps b and d to turn the face round.
                    if (solid != field[At(x + 1, y, z)] < 0)
                        Quad(vertex[At(x, y - 1, z - 1)], vertex[At(x, y, z - 1)], vertex[At(x, y, z)], vertex[At(x, y - 1, z)], solid);
                    if (solid != field[At(x, y + 1, z)] < 0)
                        Quad(vertex[At(x - 1, y, z - 1)], vertex[At(x - 1, y, z)], vertex[At(x, y, z)], vertex[At(x, y, z - 1)], solid);
                    if (solid != field[At(x, y, z + 1)] < 0)
                        Quad(vertex[At(x - 1, y - 1, z)], vertex[At(x, y - 1, z)], vertex[At(x, y, z)], vertex[At(x - 1, y, z)], solid);
                }
        return (points, triangles);

        void Quad(int a, int b, int c, int d, bool outward)
        {
            if (!outward) (b, d) = (d, b);
            // Cut along the shorter diagonal: fewer visible creases.
            if (Vector3.DistanceSquared(points[a], points[c]) <= Vector3.DistanceSquared(points[b], points[d]))
                triangles.AddRange([a, b, c, a, c, d]);
            else
                triangles.AddRange([a, b, d, b, c, d]);
        }
    }

    /// <summary>
    /// The mean of the points where the surface cuts the cell's edges, in cell units from 0 to 1.
    /// Needs corners of both signs, or count would be 0.
    /// </summary>
    static Vector3 Crossing(ReadOnlySpan<float> corner)
    {
        Vector3 sum = Vector3.Zero;
        int count = 0;
        for (int a = 0; a < 8; a++)
            for (int axis = 1; axis < 8; axis <<= 1)
            {
                int b = a | axis;
                // b equals a when the bit is set already, so each of the 12 edges is visited once,
                // from its lower end.
                if (b == a || corner[a] < 0 == corner[b] < 0) continue;
                // Corners of -0.25 and 0.75 give t = 0.25. The signs differ, so the divisor isn't
                // 0.
                float t = corner[a] / (corner[a] - corner[b]);
                var p = new Vector3(a & 1, a >> 1 & 1, a >> 2);
                p[axis == 1 ? 0 : axis == 2 ? 1 : 2] = t;
                sum += p;
                count++;
            }
        return sum / count;
    }
}
