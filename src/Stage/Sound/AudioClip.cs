using System.Buffers.Binary;

namespace Stage;

/// <summary>A sound in Ogg Vorbis. It stays packed; only a screen with speakers ever decodes it.</summary>
public sealed class AudioClip : IAsset<AudioClip>
{
    public string Name { get; }

    public byte[] Bytes { get; }

    /// <summary>In seconds.</summary>
    public float Length { get; }

    AudioClip(string name, byte[] bytes, float length) => (Name, Bytes, Length) = (name, bytes, length);

    public static AudioClip? Read(AssetFile file) => file.Extension switch
    {
        ".ogg" => FromBytes(file.ReadBytes(), file.Name),
        AssetFile.OtherName => file.Source.Load<AudioClip>(file.ReadText()) is { } same ? new(file.Name, same.Bytes, same.Length) : null,
        _ => null,
    };

    /// <summary>None when the bytes are no such sound.</summary>
    public static AudioClip? FromBytes(byte[] bytes, string name = "")
    {
        // The first packet tells the sample rate, and the last page how many samples have passed at its end.
        var data = bytes.AsSpan();
        int header = data.IndexOf("\u0001vorbis"u8), lastPage = data.LastIndexOf("OggS\0"u8);
        if (!data.StartsWith("OggS"u8) || header < 0 || lastPage < header + 16 || lastPage + 14 > data.Length) return null;
        int rate = BinaryPrimitives.ReadInt32LittleEndian(data[(header + 12)..]);
        long samples = BinaryPrimitives.ReadInt64LittleEndian(data[(lastPage + 6)..]);
        return rate > 0 && samples > 0 ? new(name, bytes, (float)samples / rate) : null;
    }
}
