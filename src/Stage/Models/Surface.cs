using System.IO.Compression;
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
    const float Reach = 6; // no corner lies further from the origin
    const float PaintReach = 0.25f;

    /// <summary>The surface in 29 bytes a corner, deflated.</summary>
    public byte[] Pack()
    {
        var bytes = new MemoryStream();
        using (var writer = new BinaryWriter(new BufferedStream(new DeflateStream(bytes, CompressionLevel.Optimal))))
        {
            writer.Write(Corners.Length);
            writer.Write(Triangles.Length);
            foreach (var corner in Corners) Write(writer, corner);
            ushort last = 0;
            foreach (ushort index in Triangles)
            {
                writer.Write((ushort)(index - last));
                last = index;
            }
        }
        return bytes.ToArray();
    }

    public static Surface Unpack(byte[] bytes)
    {
        using var reader = new BinaryReader(new BufferedStream(new DeflateStream(new MemoryStream(bytes), CompressionMode.Decompress)));
        var surface = new Surface(new SkinCorner[reader.ReadInt32()], new ushort[reader.ReadInt32()]);
        foreach (ref var corner in surface.Corners.AsSpan()) corner = Read(reader);
        ushort last = 0;
        foreach (ref ushort index in surface.Triangles.AsSpan()) index = last += reader.ReadUInt16();
        return surface;
    }

    static void Write(BinaryWriter writer, in SkinCorner corner)
    {
        for (int i = 0; i < 3; i++) writer.Write((short)(corner.Position[i] / Reach * short.MaxValue));
        for (int i = 0; i < 3; i++) writer.Write((sbyte)(corner.Normal[i] * 127));
        for (int i = 0; i < 4; i++) writer.Write((byte)(Math.Clamp(corner.Color[i], 0, 1) * 255));
        for (int i = 0; i < 3; i++) writer.Write((byte)(corner.Paint[i] * 255));
        writer.Write((sbyte)(Math.Clamp(corner.Paint.W / PaintReach, -1, 1) * 127));
        for (int i = 0; i < 2; i++) writer.Write((ushort)(corner.Uv[i] * ushort.MaxValue));
        writer.Write(corner.Bones);
        writer.Write(corner.Weights);
    }

    static SkinCorner Read(BinaryReader reader) => new()
    {
        Position = new Vector3(reader.ReadInt16(), reader.ReadInt16(), reader.ReadInt16()) / short.MaxValue * Reach,
        Normal = new Vector3(reader.ReadSByte(), reader.ReadSByte(), reader.ReadSByte()) / 127,
        Color = new Vector4(reader.ReadByte(), reader.ReadByte(), reader.ReadByte(), reader.ReadByte()) / 255,
        Paint = new(new Vector3(reader.ReadByte(), reader.ReadByte(), reader.ReadByte()) / 255, reader.ReadSByte() / 127f * PaintReach),
        Uv = new Vector2(reader.ReadUInt16(), reader.ReadUInt16()) / ushort.MaxValue,
        Bones = reader.ReadUInt32(),
        Weights = reader.ReadUInt32(),
    };
}
