namespace Stage;

public enum Stance { Walk, Hop, Float }

/// <summary>A joint of a figure. Parents come before their children; the root's parent is -1.</summary>
public sealed record Bone(string Name, Vector3 Pivot, int Parent);

/// <summary>A named point of the resting figure that follows a bone, for effects to hang on.</summary>
public sealed record Socket(string Name, int Bone, Vector3 Point);

/// <summary>
/// A baked monster: bones, face and skin. It stands on y = 0 and looks along +z, with +x on its left.
/// Its surfaces stay packed until somebody draws it.
/// </summary>
public sealed class Figure : IAsset<Figure>
{
    public const int MostBones = 40;
    const int Signature = 0x31474946;

    readonly WeakReference<Surface> coarse = new(null!);
    float? height;

    public required Stance Stance { get; init; }

    /// <summary>Attacks from where it stands, without leaping at its target.</summary>
    public required bool Throws { get; init; }

    public required float Scale { get; init; }

    public required float Gloss { get; init; }

    /// <summary>How much light soaks through the body.</summary>
    public required float Jelly { get; init; }

    public required Vector3 Rim { get; init; }

    public required FaceStyle Face { get; init; }

    public required Bone[] Bones { get; init; }

    public required Socket[] Sockets { get; init; }

    /// <summary>The packed skin for the battlefield.</summary>
    public required byte[] CoarseSkin { get; init; }

    /// <summary>The packed skin for views that one monster fills.</summary>
    public required byte[] FineSkin { get; init; }

    public required byte[] FacePatches { get; init; }

    /// <summary>The skin for the battlefield. All who ask as a monster enters share one, and it goes with the last of them.</summary>
    public Surface Coarse
    {
        get
        {
            if (!coarse.TryGetTarget(out var skin)) coarse.SetTarget(skin = Surface.Unpack(CoarseSkin));
            return skin;
        }
    }

    /// <summary>How tall it stands at rest, with its scale.</summary>
    public float Height => height ??= Coarse.Corners.Max(corner => corner.Position.Y) * Scale;

    public static Figure? Read(AssetFile file) => file.Extension == ".figure" ? FromBytes(file.ReadBytes()) : null;

    public static Figure FromBytes(byte[] bytes)
    {
        using var reader = new BinaryReader(new MemoryStream(bytes));
        if (bytes.Length < 4 || reader.ReadInt32() != Signature) throw new InvalidDataException("Expected a figure, found another kind of file");
        return new()
        {
            Stance = (Stance)reader.ReadByte(),
            Throws = reader.ReadBoolean(),
            Scale = reader.ReadSingle(),
            Gloss = reader.ReadSingle(),
            Jelly = reader.ReadSingle(),
            Rim = Point(),
            Face = new((EyeKind)reader.ReadByte(), Point(), (MouthKind)reader.ReadByte(), Point()),
            Bones = Several(() => new Bone(reader.ReadString(), Point(), reader.ReadSByte())),
            Sockets = Several(() => new Socket(reader.ReadString(), reader.ReadByte(), Point())),
            CoarseSkin = reader.ReadBytes(reader.ReadInt32()),
            FineSkin = reader.ReadBytes(reader.ReadInt32()),
            FacePatches = reader.ReadBytes(reader.ReadInt32()),
        };

        Vector3 Point() => new(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());

        T[] Several<T>(Func<T> one) => [.. Enumerable.Range(0, reader.ReadByte()).Select(_ => one())];
    }

    public byte[] ToBytes()
    {
        var bytes = new MemoryStream();
        using var writer = new BinaryWriter(bytes);
        writer.Write(Signature);
        writer.Write((byte)Stance);
        writer.Write(Throws);
        Point(new(Scale, Gloss, Jelly));
        Point(Rim);
        writer.Write((byte)Face.Eye);
        Point(Face.Iris);
        writer.Write((byte)Face.Mouth);
        Point(Face.Cheek);
        writer.Write((byte)Bones.Length);
        foreach (var bone in Bones)
        {
            writer.Write(bone.Name);
            Point(bone.Pivot);
            writer.Write((sbyte)bone.Parent);
        }
        writer.Write((byte)Sockets.Length);
        foreach (var socket in Sockets)
        {
            writer.Write(socket.Name);
            writer.Write((byte)socket.Bone);
            Point(socket.Point);
        }
        foreach (byte[] surface in new[] { CoarseSkin, FineSkin, FacePatches })
        {
            writer.Write(surface.Length);
            writer.Write(surface);
        }
        return bytes.ToArray();

        void Point(Vector3 point)
        {
            for (int i = 0; i < 3; i++) writer.Write(point[i]);
        }
    }
}
