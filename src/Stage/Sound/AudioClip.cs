using System.Buffers.Binary;

namespace Stage;

/// <summary>A sound in Ogg Vorbis. It stays in its file; only a screen with speakers ever decodes it.</summary>
public sealed class AudioClip : IAsset<AudioClip>
{
    const int LongestPage = 1 << 16; // bytes

    readonly AssetFile file;

    AudioClip(string name, AssetFile file, float length)
    {
        Name = name;
        this.file = file;
        Length = length;
    }

    public string Name { get; }

    /// <summary>In seconds.</summary>
    public float Length { get; }

    /// <summary>None when the file holds no such sound.</summary>
    public static AudioClip? Read(AssetFile file) => file.Extension switch
    {
        ".ogg" => LengthOf(file) is { } length ? new(file.Name, file, length) : null,
        AssetFile.OtherName => file.Source.Load<AudioClip>(file.ReadText()) is { } same ? new(file.Name, same.file, same.Length) : null,
        _ => null,
    };

    public Stream Open() => file.Open();

    static float? LengthOf(AssetFile file)
    {
        // The first packet tells the sample rate, and the last page how many samples have passed at its end.
        using var stream = file.Open();
        byte[] page = new byte[Math.Min(stream.Length, LongestPage)];
        stream.ReadExactly(page);
        int header = page.AsSpan().IndexOf("\u0001vorbis"u8);
        if (!page.AsSpan().StartsWith("OggS"u8) || header < 0 || header + 16 > page.Length) return null;
        int rate = BinaryPrimitives.ReadInt32LittleEndian(page.AsSpan(header + 12));

        stream.Seek(-page.Length, SeekOrigin.End);
        stream.ReadExactly(page);
        int last = page.AsSpan().LastIndexOf("OggS\0"u8);
        if (last < 0 || last + 14 > page.Length) return null;
        long samples = BinaryPrimitives.ReadInt64LittleEndian(page.AsSpan(last + 6));
        return rate > 0 && samples > 0 ? (float)samples / rate : null;
    }
}
