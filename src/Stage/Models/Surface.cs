using System.IO.Compression;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Stage;

/// <summary>One corner of a surface. Packing relies on the order of its values.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
public struct SkinCorner
{
    public Vector3 Position;
    public Vector3 Normal;
    public Vector4 Color;        // in w how open the spot is to the sky
    public Vector4 Paint;        // colour of the nearest painted area, in w the distance to its edge (negative inside)
    public Vector2 Uv;           // within one mood's column of the face sheet
    public uint Bones, Weights;  // four bytes each
}

/// <summary>Triangles that bend with a figure's bones: its skin, or the patches that carry its face.</summary>
public sealed record Surface(SkinCorner[] Corners, ushort[] Triangles)
{
    const float Steps = 1024;       // of a position, to a unit
    const float PaintReach = 0.25f;
    const int Values = 24;          // of a corner
    const int MostCorners = ushort.MaxValue + 1, MostTriangles = 1 << 20;

    // The values fill a corner in their order: as many floats as there are steps here, then a byte each.
    static readonly float[] StepsToUnit =
        [Steps, Steps, Steps, 127, 127, 127, 255, 255, 255, 255, 255, 255, 255, 127 / PaintReach, short.MaxValue, short.MaxValue];

    /// <summary>Each value is kept as its distance from what earlier corners nearby let one guess, with all of its kind in a row.</summary>
    public byte[] Pack()
    {
        var corners = new short[Corners.Length][];
        for (int i = 0; i < corners.Length; i++) Write(Corners[i], corners[i] = new short[Values]);

        var bytes = new MemoryStream();
        using (var writer = new BinaryWriter(new BufferedStream(new BrotliStream(bytes, new BrotliCompressionOptions { Quality = 5 }))))
        {
            writer.Write(Corners.Length);
            writer.Write(Triangles.Length);
            TriangleCode.Write(writer, Triangles);
            var guides = Guides();
            for (int kind = 0; kind < Values; kind++)
            {
                short[] values = [.. corners.Select(corner => corner[kind])];
                for (int i = 0; i < values.Length; i++)
                {
                    int miss = values[i] - (i == 0 ? 0 : Guess(values, guides[i], kind));
                    writer.Write7BitEncodedInt(miss << 1 ^ miss >> 31); // the sign comes last, so that all small misses are small numbers
                }
            }
        }
        return bytes.ToArray();
    }

    /// <summary>One kind of value after the other, so that it takes little more memory than what comes out.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static Surface Unpack(byte[] bytes)
    {
        using var reader = new BinaryReader(new BufferedStream(new BrotliStream(new MemoryStream(bytes), CompressionMode.Decompress), 1 << 14));
        int corners = reader.ReadInt32(), triangles = reader.ReadInt32();
        if (corners is < 1 or > MostCorners || triangles is < 0 or > MostTriangles) throw new InvalidDataException($"A surface claims {corners} corners");
        var surface = new Surface(new SkinCorner[corners], new ushort[triangles]);
        TriangleCode.Read(reader, surface.Triangles);
        var guides = surface.Guides();
        var values = new short[corners];
        for (int kind = 0; kind < Values; kind++)
        {
            for (int i = 0; i < corners; i++)
            {
                int miss = reader.Read7BitEncodedInt();
                values[i] = (short)((i == 0 ? 0 : Guess(values, guides[i], kind)) + (miss >> 1 ^ -(miss & 1)));
            }
            surface.Fill(kind, values);
        }
        return surface;
    }

    void Fill(int kind, short[] values)
    {
        var bytes = MemoryMarshal.AsBytes(Corners.AsSpan());
        int size = bytes.Length / Corners.Length, floats = StepsToUnit.Length;
        for (int i = 0; i < values.Length; i++)
            if (kind < floats) MemoryMarshal.Write(bytes[(i * size + kind * sizeof(float))..], values[i] / StepsToUnit[kind]);
            else bytes[i * size + floats * sizeof(float) + kind - floats] = (byte)values[i];
    }

    /// <summary>For each corner three earlier ones that make a quad with it; where there are none, one neighbour three times.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    (int Left, int Right, int Across)[] Guides()
    {
        var guides = new (int Left, int Right, int Across)[Corners.Length];
        for (int i = 1; i < guides.Length; i++) guides[i] = (i - 1, i - 1, i - 1);
        for (int at = 0; at + 6 <= Triangles.Length; at += 3)
        {
            ReadOnlySpan<ushort> one = Triangles.AsSpan(at, 3), next = Triangles.AsSpan(at + 3, 3);
            int tips = Unshared(one, next), others = Unshared(next, one);
            if (!int.IsPow2(tips) || others == 0) continue;
            int tip = int.TrailingZeroCount(tips), other = int.TrailingZeroCount(others);
            ReadOnlySpan<int> quad = [one[tip], one[(tip + 1) % 3], next[other], one[(tip + 2) % 3]];
            for (int i = 0; i < 4; i++)
            {
                var corner = quad[i];
                var left = quad[(i + 1) % 4];
                var across = quad[(i + 2) % 4];
                var right = quad[(i + 3) % 4];
                int earlier = Math.Min(left, right);
                if (earlier >= corner || guides[corner].Left != guides[corner].Right) continue;
                guides[corner] = left < corner && right < corner && across < corner ? (left, right, across) : (earlier, earlier, earlier);
            }
        }
        return guides;
    }

    /// <summary>A bit for each corner of one triangle that the other lacks.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static int Unshared(ReadOnlySpan<ushort> one, ReadOnlySpan<ushort> other)
    {
        int bits = 0;
        for (int i = 0; i < 3; i++)
            if (one[i] != other[0] && one[i] != other[1] && one[i] != other[2]) bits |= 1 << i;
        return bits;
    }

    // Places and directions run on as the quad's other sides do; colours and bones mostly stay as they are.
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static int Guess(short[] values, (int Left, int Right, int Across) guide, int kind)
    {
        int left = values[guide.Left], right = values[guide.Right], even = left + right - values[guide.Across];
        return kind < 6 ? even : Math.Clamp(even, Math.Min(left, right), Math.Max(left, right));
    }

    static void Write(in SkinCorner corner, Span<short> values)
    {
        for (int i = 0; i < 3; i++) values[i] = (short)MathF.Round(corner.Position[i] * Steps);
        for (int i = 0; i < 3; i++) values[3 + i] = (short)(corner.Normal[i] * 127);
        for (int i = 0; i < 4; i++) values[6 + i] = (short)(Math.Clamp(corner.Color[i], 0, 1) * 255);
        for (int i = 0; i < 3; i++) values[10 + i] = (byte)(corner.Paint[i] * 255);
        values[13] = (short)(Math.Clamp(corner.Paint.W / PaintReach, -1, 1) * 127);
        for (int i = 0; i < 2; i++) values[14 + i] = (short)(corner.Uv[i] * short.MaxValue);
        for (int i = 0; i < 4; i++)
        {
            values[20 + i] = (byte)(corner.Weights >> 8 * i);
            values[16 + i] = values[20 + i] == 0 ? default : (byte)(corner.Bones >> 8 * i);
        }
    }
}
