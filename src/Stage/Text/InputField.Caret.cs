namespace Stage;

// The caret is one box below the label: a thin blinking bar, or a veil over what is selected or still being composed.
public partial class InputField
{
    const float CaretWidth = 2;

    Box? mark;
    double shownAt;
    float scrolled;

    /// <summary>Where an input method opens its list of candidates.</summary>
    internal Rect CaretRect => (mark?.Node ?? Node).WorldRect;

    protected override void LateFrame()
    {
        if (mark is null || !IsFocused) return;
        bool isVeil = allSelected || composition != "";
        mark.Color = Label.Color with { A = isVeil ? 0.25f : (Clock.RealTime - shownAt) % 1 < 0.6 ? 1 : 0 };
    }

    void Show()
    {
        Label.text = content.Insert(caret, composition);
        Placeholder?.Node.SetActive(Label.text == "");
        mark?.Node.SetActive(IsFocused);
        shownAt = Clock.RealTime;
        if (!IsFocused)
        {
            ScrollTo(0);
            return;
        }

        mark ??= new SceneObject("Caret", Label.Node).Add(new Box { TakesHits = false });
        var (from, to) = allSelected ? (0, content.Length) : (caret, caret + composition.Length);
        Rect start = CaretAt(from), end = CaretAt(to);
        Vector2 min = Vector2.Min(start.Min, end.Min), max = Vector2.Max(start.Max, end.Max);
        if (start.Min.Y != end.Min.Y) (min.X, max.X) = (Label.Node.Rect.Min.X, Label.Node.Rect.Max.X);
        mark.Node.Size = max - min;
        mark.Node.LocalPosition = new((min + max) / 2, 0);

        float least = end.Max.X - Label.Node.Rect.Max.X, most = end.Min.X - Label.Node.Rect.Min.X;
        float overhang = Label.Shown.Width + CaretWidth - Label.Node.Width;
        if (!Label.Wrap) ScrollTo(overhang > 0 ? Math.Min(Math.Min(Math.Max(scrolled, least), most), overhang) : 0);
    }

    void ScrollTo(float offset)
    {
        Label.Node.AnchoredX += scrolled - offset;
        scrolled = offset;
    }

    /// <summary>The bar before the character at this index, in the label's space.</summary>
    Rect CaretAt(int index)
    {
        var layout = Label.Shown;
        var line = layout.Lines[0];
        float x = 0;
        foreach (var candidate in layout.Lines)
            foreach (var letter in layout.Letters[candidate.Start..candidate.End])
                if (letter.Index < index) (line, x) = (candidate, letter.Right);
        return new(Label.Origin(line) + new Vector2(x, -line.Bottom), new(CaretWidth, line.Bottom - line.Top));
    }

    int IndexAt(Vector2 point)
    {
        // The line counts for more than the place within it.
        float Distance(Vector2 caretMiddle) => MathF.Abs(caretMiddle.X - point.X) + 100 * MathF.Abs(caretMiddle.Y - point.Y);
        return Enumerable.Range(0, content.Length + 1)
            .Where(index => index == content.Length || !char.IsLowSurrogate(content[index]))
            .MinBy(index => Distance(CaretAt(index).Center));
    }
}
