namespace Stage;

public enum Align { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight }

/// <summary>Which sides of a rectangle follow its content.</summary>
[Flags]
public enum Grow { None = 0, Width = 1, Height = 2, Both = 3 }

/// <summary>Words on the canvas, with colour, bold and size tags. They are set in lines only when drawn or measured.</summary>
public class Text : Graphic
{
    /// <summary>The least font size that can be read in the smallest window.</summary>
    public const float SmallestLegible = 18;

    const float SmallestShare = 0.5f, ShrinkStep = 0.95f;

    static readonly TextLayout Ruler = new();

    TextLayout? shown;
    (string, TextSetting, Vector2) shownFor;

    public virtual string text { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>"Rounded" leaves the choice of faces to the language.</summary>
    public string Font { get; set; } = "Rounded";

    public float FontSize { get; set => Change(ref field, value); } = 20;
    public Align Align { get; set; } = Align.Center;
    public float LineSpacing { get; set => Change(ref field, value); } = 1;
    public bool Wrap { get; set => Change(ref field, value); }
    public bool Bold { get; set; }

    /// <summary>Off for what players typed: tags are then shown as written, and a line is rather cut than too small to read.</summary>
    public bool Rich { get; set => Change(ref field, value); } = true;

    /// <summary>A text too wide for its rectangle, or with too many lines for it, is drawn smaller, down to half its size.</summary>
    public bool Shrink { get; set; } = true;

    public Grow Grow { get; set => Change(ref field, value); }

    /// <summary>The width of the rim around the letters.</summary>
    public float Outline { get; set; }

    public Color OutlineColor { get; set; } = Color.Black;

    /// <summary>Where a copy of the letters and their rim lies beneath them; y is up.</summary>
    public Vector2 Shadow { get; set; }

    public Color ShadowColor { get; set; } = Color.Black with { A = 0.4f };

    /// <summary>The share of the characters that is drawn, for typing a line out.</summary>
    public float Revealed { get; set; } = 1;

    /// <summary>Without wrapping or shrinking.</summary>
    public float PreferredWidth => Ruler.Set(text, Setting with { Width = float.PositiveInfinity }).Width;

    /// <summary>At the present width, without shrinking. Right as soon as text, font size and width are set.</summary>
    public float PreferredHeight => Ruler.Set(text, Setting).Height;

    /// <summary>The lines as they are drawn.</summary>
    public TextLayout Shown
    {
        get
        {
            shown ??= new();
            var wanted = (text, Setting, Room);
            if (wanted != shownFor) Fit(shown);
            shownFor = wanted;
            return shown;
        }
    }

    TextSetting Setting =>
        new(FontSize, Wrap && Node.Width > 0 ? Node.Width : float.PositiveInfinity, LineSpacing, Rich, Bold, Face: Fonts.Preferred(Font));

    /// <summary>A side that grows, or that has no size, sets no limit.</summary>
    Vector2 Room => new(
        Shrink && Node.Width > 0 && (Grow & Grow.Width) == 0 ? Node.Width + 0.5f : float.PositiveInfinity,
        Shrink && Node.Height > 0 && (Grow & Grow.Height) == 0 ? Node.Height + FontSize / 4 : float.PositiveInfinity);

    protected override void Enabled() => AskForRoom();

    protected override void Resized() => AskForRoom();

    protected override void Layout()
    {
        if ((Grow & Grow.Width) != 0) Node.Width = PreferredWidth;
        if ((Grow & Grow.Height) != 0) Node.Height = PreferredHeight;
    }

    /// <summary>
    /// Where a line of <see cref="Shown"/> begins, in the object's own space: its left end, and the top of the whole text.
    /// </summary>
    public Vector2 Origin(in TextLine line)
    {
        var lean = new Vector2((int)Align % 3, (int)Align / 3) / 2; // from the left, from the top
        return new(Node.Rect.Min.X + (Node.Width - line.Width) * lean.X, Node.Rect.Max.Y - (Node.Height - shown!.Height) * lean.Y);
    }

    void Fit(TextLayout layout)
    {
        var setting = Setting;
        var room = Room;
        bool mayBeCut = !Rich && !Wrap;
        float leastScale = mayBeCut ? Math.Clamp(SmallestLegible / FontSize, SmallestShare, 1) : SmallestShare;
        while (setting.Scale > leastScale && Overflows(layout.Set(text, setting), room))
            setting = setting with { Scale = Math.Max(leastScale, setting.Scale * ShrinkStep) };
        if (mayBeCut && layout.Set(text, setting).Width > room.X)
        {
            layout.Set(Beginning(layout, setting, room.X), setting);
            return;
        }
        if (Wrap && LineBreaks.IsEastern(text)) setting = InUnits(layout, setting, room);
        if (Wrap && Align is Align.Top or Align.Center or Align.Bottom) setting = Balanced(layout, setting);
        layout.Set(text, setting);
    }

    /// <summary>As much of the text as fits with an ellipsis behind it.</summary>
    string Beginning(TextLayout layout, TextSetting setting, float room)
    {
        float left = room - layout.Set("…", setting).Width;
        foreach (var letter in layout.Set(text, setting).Letters)
            if (letter.Right > left) return text[..letter.Index].TrimEnd() + "…";
        return text;
    }

    // In whole sentences, or else clauses, if none of them is left short. For that, prose may fill one more line of its box.
    TextSetting InUnits(TextLayout layout, TextSetting setting, Vector2 room)
    {
        int lines = layout.Set(text, setting).Lines.Length;
        if (lines == 1) return setting;
        float enough = MathF.Min(Shortest(layout), setting.Width / 3) - 0.01f; // equal lines may differ by a rounding
        int most = Align == Align.TopLeft && float.IsFinite(room.Y) ? lines + 1 : lines;
        for (; lines <= most; lines++)
            for (var unit = LineUnit.Sentence; unit > LineUnit.Phrase; unit--)
            {
                var whole = setting with { Unit = unit };
                layout.Set(text, whole);
                if (layout.Lines.Length == lines && !layout.SplitsWord && !Overflows(layout, room) && Shortest(layout) >= enough) return whole;
            }
        return setting;
    }

    static float Shortest(TextLayout layout)
    {
        float shortest = layout.Width;
        foreach (var line in layout.Lines) shortest = MathF.Min(shortest, line.Width);
        return shortest;
    }

    // As narrow as it can be in the same number of lines, so that no word is left alone on the last. What is whole stays so.
    TextSetting Balanced(TextLayout layout, TextSetting setting)
    {
        int lines = layout.Set(text, setting).Lines.Length, unitsLost = layout.UnitsLost;
        while (lines > 1 && float.IsFinite(setting.Width) && setting.Width > Node.Width / 2)
        {
            var narrower = setting with { Width = setting.Width * ShrinkStep };
            if (layout.Set(text, narrower).Lines.Length > lines || layout.SplitsWord || layout.UnitsLost > unitsLost) break;
            setting = narrower;
        }
        return setting;
    }

    static bool Overflows(TextLayout layout, Vector2 room) => layout.Width > room.X || (layout.Lines.Length > 1 && layout.Height > room.Y);

    void Change<T>(ref T member, T value)
    {
        member = value;
        AskForRoom();
    }

    void AskForRoom()
    {
        if (Grow != Grow.None) RequestLayout();
    }
}
