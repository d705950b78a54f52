/*
 * Encrypts and decrypts byte arrays under a key hashed from the constructor's prefix and the
 * password of the call. Each Encrypt and Decrypt gets a fresh cipher from CipherFor, and both
 * directions need the same prefix, password and iv to match.
 */
using System.Security.Cryptography;
using System.Text;

namespace Pembra;

/// <summary>The cipher of calls, bundles and configuration files: AES-128 in CBC mode, keyed by a prefix and a password.</summary>
public class AES(string keyPrefix)
{
    const int keySize = 128;
    readonly string a1 = keyPrefix;

    public byte[] Encrypt(byte[] plain, string password, string iv) => Encrypt(plain, 0, password, iv);

    /// <summary>
    /// Bytes before startIndex are skipped and do not appear in the result. The iv must be 16 bytes
    /// long in UTF-8, or the cipher throws.
    /// </summary>
    public byte[] Encrypt(byte[] plain, int startIndex, string password, string iv)
    {
        using var cipher = CipherFor(password);
        return cipher.EncryptCbc(plain.AsSpan(startIndex), Encoding.UTF8.GetBytes(iv));
    }

    public byte[] Decrypt(byte[] encrypted, string password, string iv) => Decrypt(encrypted, 0, password, iv);

    public byte[] Decrypt(byte[] encrypted, int startIndex, string password, string iv)
    {
        using var cipher = CipherFor(password);
        return cipher.DecryptCbc(encrypted.AsSpan(startIndex), Encoding.UTF8.GetBytes(iv));
    }

    /// <summary>
    /// Longer input is cut and shorter input is filled up with zeros; of the 32 bytes of a SHA-256
    /// hash, the first 16 remain.
    /// </summary>
    public static byte[] Get16BKeys(byte[] bytes)
    {
        var key = new byte[keySize / 8];
        bytes.AsSpan(0, Math.Min(bytes.Length, key.Length)).CopyTo(key);
        return key;
    }

    Aes CipherFor(string password)
    {
        var cipher = Aes.Create();
        cipher.Key = Get16BKeys(SHA256.HashData(Encoding.UTF8.GetBytes(a1 + password)));
        return cipher;
    }
}
