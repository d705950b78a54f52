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

    public static string DataPath => Path.Join(Folders.Persistent, "secrets.bin");
    static string KeyPath => Path.Join(Folders.Persistent, "secrets.key");

    /// <summary>The stored text, or the empty text.</summary>
    public static string Get(string name) => Read().GetValueOrDefault(name, "");

    public static void Set(string name, string value)
    {
        var all = Read();
        all[name] = value;
        Write(all);
    }

    public static void Delete(string name)
    {
        var all = Read();
        if (all.Remove(name)) Write(all);
    }

    /// <summary>Begins afresh, and keeps the old files under other names.</summary>
    public static void PutAside()
    {
        SafeFiles.PutAside(DataPath, ".old");
        SafeFiles.PutAside(KeyPath, ".old");
    }

    static bool HasKey => new FileInfo(KeyPath) is { Exists: true, Length: KeySize };

    static Dictionary<string, string> Read()
    {
        if (!File.Exists(DataPath)) return [];
        if (!HasKey) throw new DamagedFileException(KeyPath);
        try
        {
            ReadOnlySpan<byte> file = File.ReadAllBytes(DataPath);
            var body = file[(NonceSize + TagSize)..];
            var plain = new byte[body.Length];
            using var cipher = new AesGcm(File.ReadAllBytes(KeyPath), TagSize);
            cipher.Decrypt(file[..NonceSize], body, file.Slice(NonceSize, TagSize), plain);
            return JsonSerializer.Deserialize<Dictionary<string, string>>(plain) ?? [];
        }
        catch (Exception e) when (e is CryptographicException or ArgumentException)
        {
            throw new DamagedFileException(DataPath, e);
        }
    }

    static void Write(Dictionary<string, string> all)
    {
        if (!HasKey) SafeFiles.Write(KeyPath, RandomNumberGenerator.GetBytes(KeySize), ownerOnly: true);

        byte[] plain = JsonSerializer.SerializeToUtf8Bytes(all);
        Span<byte> file = new byte[NonceSize + TagSize + plain.Length];
        RandomNumberGenerator.Fill(file[..NonceSize]);
        using var cipher = new AesGcm(File.ReadAllBytes(KeyPath), TagSize);
        cipher.Encrypt(file[..NonceSize], plain, file[(NonceSize + TagSize)..], file.Slice(NonceSize, TagSize));
        SafeFiles.Write(DataPath, file, ownerOnly: true);
    }
}
