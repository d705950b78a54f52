/*
 * Carries a value to be put into a text together with its grammar. Encode packs gender, article,
 * case, index and plural into four characters, and Decode reads them back; value, key and count
 * don't travel along.
 */
namespace Pembra;

public interface ILocalizerToken
{
    string Attributes { get; }
    void Decode(string encodedString);
    string Encode();
}

/// <summary>A replacement value that knows its gender, article, number and case.</summary>
public class LocalizerToken : ILocalizerToken
{
    const int CHAR_OFFSET = '0', ARTICLE_MASK = 15, GENDER_MASK = 240, MIN_ATTRIBUTES_LENGTH = 4;

    /// <summary>
    /// In these four tables a word's position is its code in the encoded string, so new words
    /// belong at the end. Position 0 means unspecified.
    /// </summary>
    static readonly string[] ARTICLES = ["", "definite", "indefinite", "construct"];
    static readonly string[] COUNTS = ["", "singular", "two", "few", "plural"];
    static readonly string[] GENDERS = ["", "common", "fem", "masc", "neuter"];
    static readonly string[] CASES =
        ["", "accusative", "nominative", "genitive", "dative", "instrumental", "vocative", "locative", "prepositional"];

    public string? key;
    public object? val;
    public string? context;
    public int index = -1;
    public int count = VLoc.NO_COUNT;
    public string article = "", cases = "", plural = "", gender = "";
    public bool isName, silent, possessive;

    /// <summary>
    /// Lists only the words that are set; the plural form counts only when there is a count.
    /// </summary>
    public string Attributes =>
        string.Join(',', new[] { gender, article, count == VLoc.NO_COUNT ? "" : plural, cases }.Where(word => word != ""));

    /// <summary>
    /// Feminine, definite, dative, index 0 and plural give "Q404": the first character is 48 + 16 *
    /// 2 + 1 = 81.
    /// </summary>
    public string Encode() => new(
    [
        (char)(CHAR_OFFSET + 16 * CodeOf(GENDERS, gender) + CodeOf(ARTICLES, article)),
        (char)(CHAR_OFFSET + CodeOf(CASES, cases)),
        (char)(CHAR_OFFSET + index),
        (char)(CHAR_OFFSET + CodeOf(COUNTS, plural)),
    ]);

    public void Decode(string encodedString)
    {
        // Too short a string leaves all fields unchanged.
        if (encodedString.Length < MIN_ATTRIBUTES_LENGTH) return;
        // Needs no subtraction, because the low four bits of '0' are zero.
        article = WordOf(ARTICLES, encodedString[0] & ARTICLE_MASK);
        gender = WordOf(GENDERS, ((encodedString[0] - CHAR_OFFSET) & GENDER_MASK) >> 4);
        cases = WordOf(CASES, encodedString[1] - CHAR_OFFSET);
        index = encodedString[2] - CHAR_OFFSET;
        plural = WordOf(COUNTS, encodedString[3] - CHAR_OFFSET);
    }

    public override string? ToString() => silent ? "" : val?.ToString();

    /// <summary>
    /// An unknown word gets code 0 and is read back as empty.
    /// </summary>
    static int CodeOf(string[] vocabulary, string word) => Math.Max(0, Array.IndexOf(vocabulary, word));

    static string WordOf(string[] vocabulary, int code) => vocabulary.ElementAtOrDefault(code) ?? "";
}
