namespace Stage;

/// <summary>Where a line may end. Korean has its spaces like English; Chinese and Japanese have none.</summary>
static class LineBreaks
{
    const string Stops = "，。、！？：；…・～〜♪";
    const string Closing = Stops + "）」』】》〉〕．％,.!?:;)]}%”’·" + "ー々ゝゞぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ";
    const string Trailing = "的了們们嗎吗呢吧"; // Chinese never begins a phrase with these
    const string SentenceEnds = ".!?。！？";
    const string Quotes = "「『【《〈“‘", Opening = Quotes + "（〔([{";

    // Particles and the endings of verbs. Others, as in 受け取る or お皿, stand in the middle of a word too often.
    const string Particles = "はがをにのとでもへ", PhraseEndings = Particles + "やかてたならばるくずうぐすだぶむ";

    /// <summary>After spaces and hyphens and beside ideographs, but never before a closing mark or after an opening one.</summary>
    public static bool IsAllowed(int before, int next)
    {
        if (next == ' ' || IsAmong(next, Closing + Trailing) || IsAmong(before, Opening)) return false;
        if (before is >= '0' and <= '9') return false; // a number keeps what it counts
        return before == ' ' || (before is '-' or '—' && char.IsLetter((char)next)) || IsIdeograph(before) || IsIdeograph(next);
    }

    /// <summary>Whether a word is the "x" of "Tonic x 5", which stays with its number.</summary>
    public static bool IsTimes(int before, int letter) => letter is 'x' or '×' && before == ' ';

    /// <summary>Whether a mark ends a sentence: dots in a row only pause.</summary>
    public static bool EndsSentence(int before, int mark) => before != '.' && IsAmong(mark, SentenceEnds);

    /// <summary>Whether an allowed break lies where a reader pauses. Western names stay whole, and with the particle behind them.</summary>
    public static bool EndsClause(int before, int next) =>
        IsAmong(before, Stops) || IsAmong(next, Quotes) || (before == ' ' && IsIdeograph(next) && !IsAmong(next, Particles));

    /// <summary>Whether an allowed break surely lies between two words.</summary>
    public static bool EndsPhrase(int before, int next, ReadOnlySpan<char> rest)
    {
        if (before == 'を' || EndsClause(before, next)) return true;
        if (IsKatakana(before)) return IsKanji(next) && rest.Length > 0 && IsKanji(rest[0]); // a single kanji is only a suffix
        return IsAmong(before, PhraseEndings) && !IsHiragana(next);
    }

    /// <summary>Whether a break before this character would leave it alone on the last line of its paragraph.</summary>
    public static bool WouldStandAlone(int character, ReadOnlySpan<char> rest) =>
        IsIdeograph(character) && rest.TrimStart(Closing) is [] or ['\n', ..];

    public static bool WouldLeaveTwo(int character, ReadOnlySpan<char> rest) =>
        IsIdeograph(character) && rest is [var last, ..] && IsIdeograph(last) && WouldStandAlone(last, rest[1..]);

    /// <summary>Whether a text is in Chinese, Japanese or Korean.</summary>
    public static bool IsEastern(ReadOnlySpan<char> text)
    {
        foreach (char letter in text)
            if (IsIdeograph(letter) || letter is >= '가' and <= '힣') return true;
        return false;
    }

    public static bool IsJapanese(ReadOnlySpan<char> text) => text.ContainsAnyInRange('ぁ', 'ヺ');

    static bool IsAmong(int c, string marks) => c <= char.MaxValue && marks.Contains((char)c);

    static bool IsHiragana(int c) => c is >= 'ぁ' and <= 'ゖ';

    static bool IsKatakana(int c) => c is >= 'ァ' and <= 'ー';

    static bool IsKanji(int c) => c is >= 0x4E00 and < 0xA000;

    static bool IsIdeograph(int c) => c is (>= 0x2E80 and < 0x3130) or (>= 0x3190 and < 0xA4D0) // between them lie Korean's single letters
        or (>= 0xF900 and < 0xFB00) or (>= 0xFE30 and < 0xFF70) or >= 0x20000;
}
