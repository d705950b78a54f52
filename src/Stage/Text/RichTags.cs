using System.Globalization;

namespace Stage;

/// <summary>
/// The tags of rich text, and the look that those read so far give: color=#rrggbb (or a name), size=n and b, each with its end.
/// Anything else, a lone bracket too, is shown as written.
/// </summary>
sealed class RichTags
{
    const int LargestSize = 300;

    readonly Stack<Color> colors = new();
    readonly Stack<float> sizes = new();
    int bold;

    public Color? Color => colors.TryPeek(out var color) ? color : null;

    public float? Size => sizes.TryPeek(out float size) ? size : null;

    public bool IsBold => bold > 0;

    public void Reset()
    {
        colors.Clear();
        sizes.Clear();
        bold = 0;
    }

    /// <summary>Takes in the tag that the text begins with and answers its length; 0 when it begins with none.</summary>
    public int Read(ReadOnlySpan<char> text)
    {
        if (text[0] != '<') return 0;
        int end = text.IndexOf('>');
        return end > 0 && Apply(text[1..end]) ? end + 1 : 0;
    }

    bool Apply(ReadOnlySpan<char> tag)
    {
        if (tag is "b") bold++;
        else if (tag is "/b") bold = Math.Max(0, bold - 1);
        else if (tag is "/color") colors.TryPop(out _);
        else if (tag is "/size") sizes.TryPop(out _);
        else if (tag.StartsWith("color=") && Stage.Color.TryParse(tag[6..].Trim('"'), out var color)) colors.Push(color);
        else if (tag.StartsWith("size=") && int.TryParse(tag[5..], CultureInfo.InvariantCulture, out int size))
            sizes.Push(Math.Clamp(size, 1, LargestSize));
        else return false;
        return true;
    }
}
