using System.Runtime.InteropServices;
using System.Text;

namespace Stage;

/// <summary>How a text is to be set. Sizes in tags grow and shrink by <paramref name="Scale"/> like the text's own.</summary>
/// <param name="Unit">What the lines keep whole where it is no longer than a line.</param>
public readonly record struct TextSetting(
    float Size, float Width = float.PositiveInfinity, float LineSpacing = 1, bool Rich = true, bool Bold = false, float Scale = 1,
    Face? Face = null, LineUnit Unit = LineUnit.Phrase)
{
    // Every text asks in every frame, and the comparison that records come with takes memory for an enumeration.
    public bool Equals(TextSetting other) =>
        (Size, Width, LineSpacing, Rich, Bold, Scale, Face, Unit)
        == (other.Size, other.Width, other.LineSpacing, other.Rich, other.Bold, other.Scale, other.Face, other.Unit);

    public override int GetHashCode() => HashCode.Combine(Size, Width, Scale, Face);
}

/// <summary>Phrases are words where a text has spaces. Only Japanese shows theirs without: Chinese breaks beside any character.</summary>
public enum LineUnit { Phrase, Clause, Sentence }

/// <summary>A character in its line. <paramref name="Index"/> is its place in the string.</summary>
public record struct PlacedLetter(Letter Letter, int Index, float X, float Size, Color? Color, bool Bold)
{
    public readonly float Right => X + Letter.Advance * Size;
}

/// <summary>The letters from <paramref name="Start"/> to before <paramref name="End"/>; heights count down from the text's top.</summary>
public readonly record struct TextLine(int Start, int End, float Width, float Top, float Baseline, float Bottom);

/// <summary>A text set in lines, by the rules of <see cref="LineBreaks"/>. Setting another text reuses the memory of the last.</summary>
public sealed class TextLayout
{
    const float LineHeight = 1.2f, Ascent = 0.97f; // shares of the font size; capitals stand in the middle of their line

    // Two characters on a paragraph's last line get the whole phrase for company, if the line above keeps so many letters.
    const int EnoughAbove = 6;

    static readonly RichTags tags = new();

    readonly List<PlacedLetter> letters = [];
    readonly List<TextLine> lines = [];
    TextSetting setting;
    string? text;

    public ReadOnlySpan<PlacedLetter> Letters => CollectionsMarshal.AsSpan(letters);

    public ReadOnlySpan<TextLine> Lines => CollectionsMarshal.AsSpan(lines);

    public float Width { get; private set; }

    public float Height => lines[^1].Bottom;

    /// <summary>Whether a word or phrase was longer than a line, and so had to be cut.</summary>
    public bool SplitsWord { get; private set; }

    /// <summary>How far the lines fall short of the setting's unit: a sentence cut between clauses counts once, one cut between words twice.</summary>
    public int UnitsLost { get; private set; }

    int LineStart => lines.Count > 0 ? lines[^1].End : 0;

    public TextLayout Set(string newText, TextSetting newSetting)
    {
        if (newText == text && newSetting == setting) return this;
        text = newText;
        setting = newSetting;
        Width = 0;
        SplitsWord = false;
        UnitsLost = 0;
        letters.Clear();
        lines.Clear();
        tags.Reset();
        PlaceLetters(newText);
        EndLine(letters.Count);
        return this;
    }

    /// <summary>Whether a character takes no room and needs no glyph.</summary>
    public static bool IsUnseen(Rune rune) => Rune.IsControl(rune) || rune.Value is 0x200B or 0x200D or 0xFE0F;

    void PlaceLetters(string source)
    {
        var easternFace = Fonts.EasternFaceFor(source);
        bool hasPhrases = LineBreaks.IsJapanese(source), endsSentence = false, isTimes = false;
        int before = 0, phraseBreak = 0, clauseBreak = 0, sentenceBreak = 0, lastBreak = 0;
        for (int index = 0, length; index < source.Length; index += length)
        {
            if (setting.Rich && (length = tags.Read(source.AsSpan(index))) > 0) continue;
            Rune.DecodeFromUtf16(source.AsSpan(index), out var rune, out length);
            if (rune.Value == '\n') EndLine(letters.Count);
            if (IsUnseen(rune)) continue;

            var rest = source.AsSpan(index + length);
            bool isCounted = isTimes && Rune.IsDigit(rune);
            if (LineBreaks.IsAllowed(before, rune.Value) && !isCounted && !LineBreaks.WouldStandAlone(rune.Value, rest))
            {
                if (phraseBreak - LineStart >= EnoughAbove && LineBreaks.WouldLeaveTwo(rune.Value, rest)) lastBreak = phraseBreak;
                else
                {
                    lastBreak = letters.Count;
                    if (LineBreaks.EndsPhrase(before, rune.Value, rest)) phraseBreak = lastBreak;
                    if (LineBreaks.EndsClause(before, rune.Value)) clauseBreak = lastBreak;
                    if (endsSentence) sentenceBreak = lastBreak;
                }
            }
            if (rune.Value != ' ')
            {
                endsSentence = LineBreaks.EndsSentence(before, rune.Value);
                isTimes = LineBreaks.IsTimes(before, rune.Value);
            }
            before = rune.Value;
            if (rune.Value == '…' && !Fonts.HasHighDots(easternFace))
                for (int dot = 0; dot < 3; dot++) Add('.', index, null); // the faces' own ellipsis floats at half height, as in the East
            else Add(rune.Value, index, easternFace);

            // The slack lets a text fit a box made exactly as wide as itself.
            while (letters[^1].Right > setting.Width + 0.01f && rune.Value != ' ' && letters.Count - 1 > LineStart)
            {
                int wordBreak = hasPhrases ? phraseBreak : lastBreak;
                SplitsWord |= wordBreak <= LineStart;
                var kept = LineUnit.Phrase;
                if (setting.Unit >= LineUnit.Sentence && sentenceBreak > LineStart) kept = LineUnit.Sentence;
                else if (setting.Unit >= LineUnit.Clause && clauseBreak > LineStart) kept = LineUnit.Clause;
                UnitsLost += setting.Unit - kept;
                if (kept == LineUnit.Sentence) EndLine(sentenceBreak);
                else if (kept == LineUnit.Clause) EndLine(clauseBreak);
                else if (wordBreak > LineStart) EndLine(wordBreak);
                else EndLine(lastBreak > LineStart ? lastBreak : letters.Count - 1);
            }
        }
    }

    void Add(int character, int index, Face? easternFace)
    {
        var letter = setting.Face?.Find(character) is { IsMissing: false } own ? own : Fonts.Find(character, easternFace);
        float x = letters.Count > LineStart ? letters[^1].Right : 0;
        letters.Add(new(letter, index, x, (tags.Size ?? setting.Size) * setting.Scale, tags.Color, setting.Bold || tags.IsBold));
    }

    /// <summary>Closes the line before a letter; that letter and those behind it move to the start of the next.</summary>
    void EndLine(int end)
    {
        var all = CollectionsMarshal.AsSpan(letters);
        float tallest = end > LineStart ? 0 : setting.Size * setting.Scale, width = 0;
        foreach (ref var letter in all[LineStart..end])
        {
            tallest = MathF.Max(tallest, letter.Size);
            if (text![letter.Index] != ' ') width = letter.Right;
        }
        float top = lines.Count > 0 ? lines[^1].Top + (lines[^1].Bottom - lines[^1].Top) * setting.LineSpacing : 0;
        lines.Add(new(LineStart, end, width, top, top + tallest * Ascent, top + tallest * LineHeight));
        Width = MathF.Max(Width, width);

        float shift = end < all.Length ? all[end].X : 0;
        foreach (ref var letter in all[end..]) letter.X -= shift;
    }
}
