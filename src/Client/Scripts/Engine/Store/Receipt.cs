using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Pembra;

/// <summary>The store's word that this player has paid for this product. It travels as JSON, beside an ECDSA signature of that text.</summary>
/// <param name="PurchaseTime">In unix milliseconds.</param>
/// <param name="Promise">The number under which the game's server has noted what this order shall bring; earlier versions had none.</param>
public sealed record Receipt(string OrderId, string ProductId, string PlayerId, long PurchaseTime, string? Promise = null)
{
    /// <summary>Where the number stands among the properties that an order takes to the store.</summary>
    public const string PromiseKey = "promise";

    /// <param name="privateKey">PKCS #8 in base 64.</param>
    public (string Text, string Signature) Sign(string privateKey)
    {
        using var key = ECDsa.Create();
        key.ImportPkcs8PrivateKey(Convert.FromBase64String(privateKey), out _);
        string text = Json.Write(this);
        return (text, Convert.ToBase64String(key.SignData(Encoding.UTF8.GetBytes(text), HashAlgorithmName.SHA256)));
    }

    /// <summary>None unless the owner of that key has signed this very text.</summary>
    public static Receipt? Open(string text, string signature, ECDsa publicKey)
    {
        try
        {
            bool isSigned = publicKey.VerifyData(Encoding.UTF8.GetBytes(text), Convert.FromBase64String(signature), HashAlgorithmName.SHA256);
            return isSigned ? Json.Read<Receipt>(text) : null;
        }
        catch (Exception error) when (error is FormatException or JsonException)
        {
            return null;
        }
    }
}
