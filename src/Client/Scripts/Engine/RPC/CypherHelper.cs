using System.Text;

namespace Pembra;

/// <summary>The cipher of calls and the texts that go into its key.</summary>
public class CypherHelper(string salt, string c1, string c2)
{
    const int SignatureLength = 16;

    public AES aes { get; } = new(salt);

    public string computeDefaultPassword() => c1;
    public string computePasswordFromToken(string token) => token + c2;

    /// <summary>The token as a header may show it: its first half, then noise.</summary>
    public static string makeToken(string token) => token.Length < 2 ? token : FillUp(token[..(token.Length / 2)], token.Length);

    public static string computeIV() => FillUp(DateTimeUtils.CurrentTimeSeconds().ToString("X"), SignatureLength).ToUpperInvariant();

    static string FillUp(string start, int length)
    {
        var text = new StringBuilder(start, length).Append('-');
        while (text.Length < length) text.Append(RandomUtil.GetRandomChar());
        return text.ToString();
    }
}
