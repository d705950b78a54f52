namespace Stage;

/// <summary>
/// A box to type in. Its object needs a graphic that takes touches; a mask above the label hides what a long line scrolls out of sight.
/// A label that wraps makes it a field of several lines.
/// </summary>
public class InputField : Component, IClickHandler, ITypist
{
    const float CaretWidth = 2;

    public Text Label = null!;

    /// <summary>Shown while the field is empty.</summary>
    public Text? Placeholder;

    string content = "", composition = "";
    int caret;
    bool allSelected;
    Box? mark;
    double shownAt;
    float scrolled;

    public event Action<string>? Changed;

    /// <summary>Enter was pressed, or the field lost the focus.</summary>
    public event Action<string>? EndEdit;

    /// <summary>Enter was pressed; it follows <see cref="EndEdit"/>.</summary>
    public event Action? Submitted;

    /// <summary>In UTF-16 units; 0 is none.</summary>
    public int CharacterLimit { get; set; }

    /// <summary>What it is filled in with for the player: as long as it stays, a touch selects it all.</summary>
    public string Suggestion { get; set; } = "";

    public bool Interactable { get; set; } = true;

    public bool IsFocused => Keys.Focus == this;

    public string text
    {
        get => content;
        set => Replace(0, content.Length, value ?? "");
    }

    /// <summary>Where an input method opens its list of candidates.</summary>
    internal Rect CaretRect => (mark?.Node ?? Node).WorldRect;

    protected override void Created()
    {
        Label.Rich = false;
        Label.Shrink = Label.Wrap;
        Show();
    }

    protected override void Enabled() => Pointer.Pressing += LeaveUnlessWithin;

    protected override void Disabled()
    {
        Pointer.Pressing -= LeaveUnlessWithin;
        if (!IsFocused) return;
        Keys.Focus = null;
        Unselect();
    }

    /// <summary>Takes the keyboard, with the caret at the end.</summary>
    public void Activate()
    {
        if (!Interactable || IsFocused || !Node.IsActive) return;
        (Keys.Focus as InputField)?.Deactivate();
        Keys.Focus = this;
        caret = content.Length;
        Unselect();
    }

    /// <summary>Takes the keyboard; what is typed next replaces the text.</summary>
    public void SelectAll()
    {
        Activate();
        allSelected = IsFocused && content != "";
        Show();
    }

    public void Deactivate()
    {
        if (!IsFocused) return;
        Keys.Focus = null;
        Unselect();
        EndEdit?.Invoke(content);
    }

    void IClickHandler.PointerClick(PointerEvent pointer)
    {
        Keys.EndComposition();
        Activate();
        if (content == Suggestion) SelectAll();
        else if (IsFocused && Label.Node.TryToLocal(pointer.Position, out var point)) MoveCaret(IndexAt(point));
    }

    void ITypist.Type(string typed)
    {
        composition = "";
        typed = string.Concat(typed.ReplaceLineEndings(" ").Where(character => !char.IsControl(character)));
        if (typed == "") Show(); // as from an empty clipboard: what is selected stays
        else if (allSelected) Replace(0, content.Length, typed);
        else Replace(caret, caret, typed);
    }

    void ITypist.Compose(string sofar)
    {
        if (allSelected && sofar != "") Replace(0, content.Length, "");
        composition = sofar;
        Show();
    }

    void ITypist.KeyDown(Key key)
    {
        if (composition != "") return; // the input method has the keys
        switch (key)
        {
            case Key.Escape: Deactivate(); break;
            case Key.Enter:
                Deactivate();
                Submitted?.Invoke();
                break;
            case Key.Backspace or Key.Delete when allSelected: text = ""; break;
            case Key.Backspace: Replace(Before(caret), caret, ""); break;
            case Key.Delete: Replace(caret, After(caret), ""); break;
            case Key.Left: MoveCaret(Before(caret)); break;
            case Key.Right: MoveCaret(After(caret)); break;
            case Key.Home: MoveCaret(0); break;
            case Key.End: MoveCaret(content.Length); break;
            case Key.Paste: ((ITypist)this).Type(Clipboard.Text); break;
            case Key.Copy or Key.Cut when allSelected:
                Clipboard.Text = content;
                if (key == Key.Cut) text = "";
                break;
            case Key.SelectAll:
                allSelected = content != "";
                Show();
                break;
        }
    }

    protected override void LateFrame()
    {
        if (mark is null || !IsFocused) return;
        bool isVeil = allSelected || composition != "";
        float blinking = (Clock.RealTime - shownAt) % 1 < 0.6 ? 1 : 0;
        mark.Color = Label.Color with { A = isVeil ? 0.25f : blinking };
    }

    int Before(int index) => Math.Max(0, index - (index > 1 && char.IsLowSurrogate(content[index - 1]) ? 2 : 1));

    int After(int index) => Math.Min(content.Length, index + (index < content.Length && char.IsHighSurrogate(content[index]) ? 2 : 1));

    void Replace(int from, int to, string inserted)
    {
        int room = Math.Max(0, CharacterLimit - content.Length + to - from);
        if (CharacterLimit > 0 && inserted.Length > room)
            inserted = inserted[..(char.IsLowSurrogate(inserted[room]) && room > 0 ? room - 1 : room)];
        string before = content;
        content = content[..from] + inserted + content[to..];
        MoveCaret(from + inserted.Length);
        if (content != before) Changed?.Invoke(content);
    }

    void MoveCaret(int index)
    {
        caret = Math.Min(index, content.Length);
        allSelected = false;
        Show();
    }

    void Unselect()
    {
        composition = "";
        MoveCaret(caret);
    }

    void LeaveUnlessWithin(SceneObject? pressed)
    {
        if (pressed?.IsWithin(Node) != true) Deactivate();
    }

    // The caret is one box below the label: a thin blinking bar, or a veil over what is selected or still being composed.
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
        if (start.Min.Y != end.Min.Y)
        {
            min.X = Label.Node.Rect.Min.X;
            max.X = Label.Node.Rect.Max.X;
        }
        mark.Node.Size = max - min;
        mark.Node.LocalPosition = new((min + max) / 2, 0);

        float least = end.Max.X - Label.Node.Rect.Max.X, most = end.Min.X - Label.Node.Rect.Min.X;
        float overhang = Label.Shown.Width + CaretWidth - Label.Node.Width;
        if (Label.Wrap) return;
        float inSight = Math.Min(Math.Max(scrolled, least), most);
        ScrollTo(overhang > 0 ? Math.Min(inSight, overhang) : 0);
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
                if (letter.Index < index)
                {
                    line = candidate;
                    x = letter.Right;
                }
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
