namespace Pembra.Content;

/// <summary>Bakes a sculpture into surfaces: skin with colour, sky shading and bone weights, and the patches for its face.</summary>
public sealed class Kiln(Sculpture monster)
{
    const int PatchGrid = 8;
    const float Buried = 0.07f; // the trunk's own skin stays hidden in every move when it lies this deep in it

    readonly Clay whole = new(monster.Shells);

    readonly Clay trunk = new(monster.Shells.FindAll(IsOfTrunk));

    /// <param name="coarseness">The size of the grid against the recipe's cells.</param>
    public Surface Skin(float coarseness)
    {
        List<SkinCorner> corners = [];
        List<ushort> triangles = [];
        foreach (var shell in monster.Shells)
        {
            var clay = new Clay(shell);
            float cell = MathF.Min(shell.Cell * coarseness, MathF.Max(shell.Cell * 0.75f, shell.Lumps.Min(lump => lump.LargestCell)));
            var (points, indexes) = SurfaceNets.Build(clay, clay.Min - new Vector3(cell * 2), clay.Max + new Vector3(cell * 2), cell);
            bool isOfTrunk = IsOfTrunk(shell);
            var buried = points.ConvertAll(point => isOfTrunk && trunk.Distance(point) < -Buried);
            Dictionary<int, ushort> kept = [];
            foreach (int index in indexes.Chunk(3).Where(triangle => !triangle.All(index => buried[index])).SelectMany(triangle => triangle))
            {
                if (kept.TryAdd(index, checked((ushort)corners.Count)))
                {
                    var settled = clay.Settle(points[index]);
                    corners.Add(Dress(clay, shell, Vector3.Distance(settled, points[index]) > cell ? points[index] : settled));
                }
                triangles.Add(kept[index]);
            }
        }
        return new([.. corners], [.. triangles]);
    }

    /// <summary>Lays each picture of the face on the skin as a small curved patch.</summary>
    public Surface Face()
    {
        List<SkinCorner> corners = [];
        List<ushort> triangles = [];
        foreach (var decal in monster.Decals.OrderByDescending(decal => decal.Feature))
        {
            for (int row = 0; row < PatchGrid; row++)
                for (int column = 0; column < PatchGrid; column++)
                {
                    int low = corners.Count + row * (PatchGrid + 1) + column, high = low + PatchGrid + 1;
                    triangles.AddRange(new[] { low, low + 1, high + 1, low, high + 1, high }.Select(index => (ushort)index));
                }
            corners.AddRange(Patch(decal));
        }
        return new([.. corners], [.. triangles]);
    }

    /// <summary>The points that effects hang on, under the names that battles look for.</summary>
    public Socket[] Sockets()
    {
        Seat head = monster.SeatOf("top"), body = monster.SeatOf("back");
        var (arm, hand) = Hand(body);
        Socket right = new("bone_right_hand", monster.BoneIndex(Lump.MirrorName(arm)), hand with { X = -hand.X });
        return
        [
            new("bone_head", monster.BoneIndex(head.Bone), head.Middle),
            new("bone_center", monster.BoneIndex(body.Bone), body.Middle),
            new("bone_left_hand", monster.BoneIndex(arm), hand),
            right,
            right with { Name = "bone_weapon" },
        ];
    }

    /// <summary>Limbs, wings and tails swing out of what covers them, and away from what they cover.</summary>
    static bool IsOfTrunk(Shell shell) => shell.Lumps.Exists(lump => lump.Bone is "body" or "head");

    /// <summary>The far end of the first limb that can serve as an arm, or the side of the body.</summary>
    (string Bone, Vector3 Point) Hand(Seat body)
    {
        foreach (string name in new[] { "armL", "foreL", "wingL", "tenta2L" })
        {
            if (monster.Bones.Find(bone => bone.Name == name) is not { } arm) continue;
            var ends = monster.Shells.SelectMany(shell => shell.Lumps).Where(lump => lump.Bone == name).Select(lump => lump.Middle);
            return (name, ends.Append(arm.Pivot).MaxBy(end => Vector3.Distance(end, arm.Pivot)));
        }
        return (body.Bone, body.Middle + body.Size * new Vector3(1, 0, 0.2f));
    }

    SkinCorner Dress(Clay clay, Shell shell, Vector3 point)
    {
        Span<float> pull = stackalloc float[monster.Bones.Count];
        var color = clay.Sample(point, monster.BoneIndex, pull);
        var normal = clay.Normal(point, 0.012f);

        var paint = new Vector4(color, 1);
        foreach (var area in shell.Paints)
            if (area.Distance(point) is var distance && distance < paint.W) paint = new(area.Color, distance);

        var (bones, weights) = Strongest(pull);
        var shaded = new Vector4(color, Openness(point, normal));
        return new() { Position = point, Normal = normal, Color = shaded, Paint = paint, Bones = bones, Weights = weights };
    }

    /// <summary>The four bones that pull hardest, a byte each, with weights that add up to 255.</summary>
    static (uint Bones, uint Weights) Strongest(Span<float> pull)
    {
        uint bones = 0, weights = 0, left = 255;
        var strengths = Vector4.Zero;
        for (int place = 0; place < 4; place++)
        {
            int best = 0;
            for (int bone = 1; bone < pull.Length; bone++)
                if (pull[bone] > pull[best]) best = bone;
            bones |= (uint)best << place * 8;
            strengths[place] = pull[best];
            pull[best] = 0;
        }
        for (int place = 1; place < 4; place++)
        {
            uint weight = (uint)(strengths[place] / Vector4.Sum(strengths) * 255);
            weights |= weight << place * 8;
            left -= weight;
        }
        return (bones, weights | left);
    }

    /// <summary>How much sky a spot sees, from a few steps outwards through the distance field; the ground counts as clay.</summary>
    float Openness(Vector3 point, Vector3 normal)
    {
        float hidden = 0, share = 0.55f;
        for (float step = 0.05f; step < 0.6f; step *= 1.9f, share *= 0.75f)
        {
            var probe = point + normal * step;
            hidden += share * MathF.Max(0, step - MathF.Min(whole.Distance(probe), probe.Y + 0.02f)) / step;
        }
        return Math.Clamp(1 - hidden * 0.7f, 0, 1);
    }

    IEnumerable<SkinCorner> Patch(Decal decal)
    {
        // The spot is looked for from the front; the patch then turns halfway to the way the skin faces there.
        var clay = new Clay(monster.Shells.FindAll(shell => shell.Name != "front"));
        var spot = clay.Cast(decal.At + Vector3.UnitZ * 2, -Vector3.UnitZ, 4) ?? decal.At;
        var facing = Vector3.Normalize(clay.Normal(spot, 0.05f) + Vector3.UnitZ * 0.8f);
        var right = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, facing));
        var up = Vector3.Cross(facing, right);
        for (int row = 0; row <= PatchGrid; row++)
            for (int column = 0; column <= PatchGrid; column++)
            {
                var share = new Vector2(column, row) / PatchGrid;
                var offset = (share * 2 - Vector2.One) * decal.HalfSize;
                var from = spot + right * offset.X + up * offset.Y + facing * 0.12f;
                var point = clay.Cast(from, -facing, 0.3f) ?? from - facing * 0.22f;
                var normal = clay.Normal(point, 0.02f);
                yield return new()
                {
                    Position = point + normal * 0.008f + facing * 0.004f,
                    Normal = normal,
                    Color = Vector4.One,
                    Uv = new(share.X, (1 - share.Y + (int)decal.Feature) / FaceSheet.Rows),
                    Bones = (uint)monster.BoneIndex(decal.Bone),
                    Weights = 255,
                };
            }
    }
}
