using System.IO.Compression;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Stage;

/// <summary>One corner of a surface, laid out as the graphics card reads it.</summary>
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
    const int Largest = 16 << 20;   // unpacked, in bytes

    /// <summary>Each value is kept as its distance from what earlier corners nearby let one guess, with all of its kind in a row.</summary>
    public byte[] Pack()
    {
        var values = new short[Corners.Length * Values];
        for (int i = 0; i < Corners.Length; i++) Write(Corners[i], values.AsSpan(i * Values, Values));

        var bytes = new MemoryStream();
        using (var writer = new BinaryWriter(new BufferedStream(new BrotliStream(bytes, new BrotliCompressionOptions { Quality = 5 }))))
        {
            writer.Write(Corners.Length);
            writer.Write(Triangles.Length);
            TriangleCode.Write(writer, Triangles);
            var guides = Guides();
            for (int kind = 0; kind < Values; kind++)
                for (int i = 0; i < Corners.Length; i++)
                {
                    int miss = values[i * Values + kind] - (i == 0 ? 0 : Guess(values, guides[i], kind));
                    writer.Write7BitEncodedInt(miss << 1 ^ miss >> 31); // the sign comes last, so that all small misses are small numbers
                }
        }
        return bytes.ToArray();
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static Surface Unpack(byte[] bytes)
    {
        using var packed = new BrotliStream(new MemoryStream(bytes), CompressionMode.Decompress);
        var plain = packed.ReadUpTo(Largest);
        using var reader = new BinaryReader(plain);
        int corners = reader.ReadInt32(), triangles = reader.ReadInt32();
        if (Math.Max(corners, triangles) > plain.Length) throw new InvalidDataException("A surface has fewer triangles than it says");
        var surface = new Surface(new SkinCorner[corners], new ushort[triangles]);
        TriangleCode.Read(reader, surface.Triangles);
        var guides = surface.Guides();
        var values = new short[guides.Length * Values];
        var (misses, at) = (plain.GetBuffer(), (int)plain.Position);
        for (int kind = 0; kind < Values; kind++)
            for (int i = 0; i < guides.Length; i++)
            {
                int miss = misses[at] & 127;
                for (int shift = 7; misses[at++] > 127; shift += 7) miss |= (misses[at] & 127) << shift;
                values[i * Values + kind] = (short)(Guess(values, guides[i], kind) + (miss >> 1 ^ -(miss & 1)));
            }
        for (int i = 0; i < guides.Length; i++) surface.Corners[i] = Read(values.AsSpan(i * Values, Values));
        return surface;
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
                var (corner, left, across, right) = (quad[i], quad[(i + 1) % 4], quad[(i + 2) % 4], quad[(i + 3) % 4]);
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
        int left = values[guide.Left * Values + kind], right = values[guide.Right * Values + kind], even = left + right - values[guide.Across * Values + kind];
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

    static SkinCorner Read(ReadOnlySpan<short> values) => new()
    {
        Position = new Vector3(values[0], values[1], values[2]) / Steps,
        Normal = new Vector3(values[3], values[4], values[5]) / 127,
        Color = new Vector4(values[6], values[7], values[8], values[9]) / 255,
        Paint = new(new Vector3(values[10], values[11], values[12]) / 255, values[13] / 127f * PaintReach),
        Uv = new Vector2(values[14], values[15]) / short.MaxValue,
        Bones = Joined(values[16..20]),
        Weights = Joined(values[20..24]),
    };

    static uint Joined(ReadOnlySpan<short> bytes) => (byte)bytes[0] | (uint)bytes[1] << 8 | (uint)bytes[2] << 16 | (uint)bytes[3] << 24;
}
