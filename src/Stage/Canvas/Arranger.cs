namespace Stage;

/// <summary>
/// Places its shown children in lines, before the frame is drawn and only after something changed. They keep their sizes.
/// </summary>
public abstract class Arranger : Component
{
    readonly List<SceneObject> items = [];

    public Vector2 Gap { get; set; }

    /// <summary>The room left free at each side and at top and bottom.</summary>
    public Vector2 Padding { get; set; }

    public Align Align { get; set; } = Align.Center;

    /// <summary>The sides on which the object takes the size of its content.</summary>
    public Grow Grow { get; set; }

    protected abstract int ItemsInLine { get; }

    protected override void Enabled() => RequestLayout();
    protected override void Resized() => RequestLayout();
    protected override void ChildrenChanged() => RequestLayout();

    protected override void Layout()
    {
        items.Clear();
        foreach (var child in Node.ChildList)
            if (child.ActiveSelf && !child.IsDoomed && child.Get<Unarranged>() is null) items.Add(child);

        int perLine = Math.Clamp(ItemsInLine, 1, Math.Max(1, items.Count));
        var content = new Vector2(0, items.Count > 0 ? -Gap.Y : 0);
        for (int first = 0; first < items.Count; first += perLine)
        {
            var line = LineSize(first, perLine);
            content = new Vector2(Math.Max(content.X, line.X), content.Y + line.Y + Gap.Y);
        }
        if ((Grow & Grow.Width) != 0) Node.Width = content.X + 2 * Padding.X;
        if ((Grow & Grow.Height) != 0) Node.Height = content.Y + 2 * Padding.Y;

        var lean = new Vector2((int)Align % 3, (int)Align / 3) / 2; // from the left, from the top
        var room = Node.Size - 2 * Padding;
        float top = Node.Rect.Max.Y - Padding.Y - (room.Y - content.Y) * lean.Y;
        for (int first = 0; first < items.Count; first += perLine)
        {
            var line = LineSize(first, perLine);
            float left = Node.Rect.Min.X + Padding.X + (room.X - line.X) * lean.X;
            for (int i = first; i < Math.Min(first + perLine, items.Count); i++)
            {
                var size = items[i].Size;
                var corner = new Vector2(left, top - (line.Y - size.Y) * lean.Y - size.Y);
                items[i].LocalPosition = new Vector3(corner + size * items[i].Pivot, items[i].LocalPosition.Z);
                left += size.X + Gap.X;
            }
            top -= line.Y + Gap.Y;
        }
    }

    Vector2 LineSize(int first, int count)
    {
        var line = new Vector2(-Gap.X, 0);
        for (int i = first; i < Math.Min(first + count, items.Count); i++)
            line = new Vector2(line.X + items[i].Size.X + Gap.X, Math.Max(line.Y, items[i].Size.Y));
        return line;
    }
}

/// <summary>Children side by side.</summary>
public class Row : Arranger
{
    protected override int ItemsInLine => int.MaxValue;
}

/// <summary>Children one below the other.</summary>
public class Column : Arranger
{
    protected override int ItemsInLine => 1;
}

public class Grid : Arranger
{
    public int Columns { get; set; } = 2;

    protected override int ItemsInLine => Columns;
}

/// <summary>A child that its row, column or grid leaves where it is, such as a background.</summary>
public class Unarranged : Component;
