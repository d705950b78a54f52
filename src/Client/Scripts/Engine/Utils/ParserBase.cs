/*
 * Moves one position through a text while a derived grammar asks for characters and tokens.
 * lookahead chooses a branch, consume demands a character and throws ParseException on a mismatch,
 * and the read methods return what they find, even if empty. They share one buffer, which each
 * read clears first.
 */
using System.Text;

namespace Pembra;

public class ParseException(string message) : Exception(message);

/// <summary>A cursor over a text, for the small hand-written grammars.</summary>
public class ParserBase(string source)
{
    protected readonly StringBuilder buf = new();

    public string source { get; private set; } = source;
    public int pos { get; protected set; }

    public void reset(string source)
    {
        this.source = source;
        pos = 0;
    }

    public bool isEOF() => pos >= source.Length;

    public bool isCurrentCharEqualTo(char c) => !isEOF() && source[pos] == c;

    public void skipWhiteSpace()
    {
        while (!isEOF() && char.IsWhiteSpace(source[pos])) pos++;
    }

    /// <summary>
    /// Moves past white space even when the answer is false.
    /// </summary>
    public bool lookahead(char c)
    {
        skipWhiteSpace();
        return isCurrentCharEqualTo(c);
    }

    public void consume(char c)
    {
        if (!consumeIfEqualsTo(c))
            throw new ParseException($"Unexpected character at: {pos} '{(isEOF() ? "" : source[pos])}' in {source}  Expected: {c}");
        skipWhiteSpace();
    }

    /// <summary>
    /// Stops right behind the character; consume also skips the white space after it.
    /// </summary>
    public bool consumeIfEqualsTo(char c)
    {
        if (!lookahead(c)) return false;
        pos++;
        return true;
    }

    public string readInteger() => ReadWhile(char.IsAsciiDigit);

    /// <summary>
    /// Spaces between the parts are dropped, so "- 12 . 5" gives "-12.5". Digits may be missing:
    /// "7." stays "7.".
    /// </summary>
    public string readNumber()
    {
        string sign = lookahead('-') ? "-" : "";
        if (sign != "") consume('-');
        string whole = sign + readInteger();
        if (!lookahead('.')) return whole;
        consume('.');
        return whole + "." + readInteger();
    }

    /// <summary>
    /// The stopping character isn't consumed; the caller must take it.
    /// </summary>
    public string readUntil(params char[] cc) => ReadWhile(c => !inChars(c, cc)).Trim();

    public string readIdentifier()
    {
        skipWhiteSpace();
        return ReadWhile(isLetter);
    }

    /// <summary>
    /// Digits don't count, so readIdentifier takes only "ab" from "ab1".
    /// </summary>
    public static bool isLetter(char c) => c == '_' || char.IsUpper(c) || char.IsLower(c);

    public static bool inChars(char c, ReadOnlySpan<char> table) => table.Contains(c);

    public void cleanBuf() => buf.Clear();

    string ReadWhile(Func<char, bool> belongs)
    {
        cleanBuf();
        while (!isEOF() && belongs(source[pos])) buf.Append(source[pos++]);
        return buf.ToString();
    }
}
