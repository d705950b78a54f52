using System.Security.Cryptography;
using System.Text.Json;

namespace Stage;

/// <summary>
/// Passwords and tokens, saved at once and never in the clear. Their key lies beside them, closed to other users.
/// They are the only way into an account: when they can't be deciphered, every use throws a <see cref="DamagedFileException"/>.
/// </summary>
public static class Secrets
{
    const int KeySize = 32, NonceSize = 12, TagSize = 16;

    public static string DataPath => DataPathIn(Folders.Persistent);
    static string KeyPath => KeyPathIn(Folders.Persistent);

    /// <summary>The stored text, or the empty text.</summary>
    public static string Get(string name) => Read(Folders.Persistent).GetValueOrDefault(name, "");

    /// <summary>As <see cref="Get"/>, from another of the player's folders.</summary>
    public static string GetFrom(string folder, string name) => Read(folder).GetValueOrDefault(name, "");

    public static void Set(string name, string value)
    {
        var all = Read(Folders.Persistent);
        all[name] = value;
        Write(all);
    }

    public static void Delete(string name)
    {
        var all = Read(Folders.Persistent);
        if (all.Remove(name)) Write(all);
    }

    /// <summary>Begins afresh, and keeps the old files under other names.</summary>
    public static void PutAside()
    {
        SafeFiles.PutAside(DataPath, ".old");
        SafeFiles.PutAside(KeyPath, ".old");
    }

    static string DataPathIn(string folder) => Path.Join(folder, "secrets.bin");

    static string KeyPathIn(string folder) => Path.Join(folder, "secrets.key");

    static bool HasKey(string folder) => new FileInfo(KeyPathIn(folder)) is { Exists: true, Length: KeySize };

    static Dictionary<string, string> Read(string folder)
    {
        string data = DataPathIn(folder), key = KeyPathIn(folder);
        if (!File.Exists(data)) return [];
        if (!HasKey(folder)) throw new DamagedFileException(key);
        try
        {
            ReadOnlySpan<byte> file = File.ReadAllBytes(data);
            var body = file[(NonceSize + TagSize)..];
            var plain = new byte[body.Length];
            using var cipher = new AesGcm(File.ReadAllBytes(key), TagSize);
            cipher.Decrypt(file[..NonceSize], body, file.Slice(NonceSize, TagSize), plain);
            return JsonSerializer.Deserialize<Dictionary<string, string>>(plain) ?? [];
        }
        catch (Exception e) when (e is CryptographicException or ArgumentException)
        {
            throw new DamagedFileException(data, e);
        }
    }

    static void Write(Dictionary<string, string> all)
    {
        if (!HasKey(Folders.Persistent)) SafeFiles.Write(KeyPath, RandomNumberGenerator.GetBytes(KeySize), ownerOnly: true);

        byte[] plain = JsonSerializer.SerializeToUtf8Bytes(all);
        Span<byte> file = new byte[NonceSize + TagSize + plain.Length];
        RandomNumberGenerator.Fill(file[..NonceSize]);
        using var cipher = new AesGcm(File.ReadAllBytes(KeyPath), TagSize);
        cipher.Encrypt(file[..NonceSize], plain, file[(NonceSize + TagSize)..], file.Slice(NonceSize, TagSize));
        SafeFiles.Write(DataPath, file, ownerOnly: true);
    }
}
