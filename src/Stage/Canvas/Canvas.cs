namespace Stage;

/// <summary>
/// The top of a tree of graphics. A canvas without one above it covers the screen. A nested one is taken out of the
/// drawing order of its parents and placed by <see cref="Order"/>; their masks no longer cut it, their groups still fade it.
/// </summary>
public class Canvas : Component
{
    static readonly List<Canvas> Sorted = [];
    int order;

    /// <summary>The live canvases from back to front.</summary>
    public static IReadOnlyList<Canvas> All => Sorted;

    public int Order
    {
        get => order;
        set
        {
            order = value;
            if (Sorted.Remove(this)) Sort();
        }
    }

    protected override void Created()
    {
        if (Node.Parent?.GetInParents<Canvas>() is null) Node.Size = Display.Size;
    }

    protected override void Enabled() => Sort();

    protected override void Disabled() => Sorted.Remove(this);

    /// <summary>The front-most graphic that takes a touch at this point.</summary>
    public static Graphic? HitTest(Vector2 point)
    {
        for (int i = Sorted.Count - 1; i >= 0; i--)
            if (HitTest(Sorted[i].Node, point) is { } hit) return hit;
        return null;
    }

    static Graphic? HitTest(SceneObject node, Vector2 point)
    {
        if (node.Mask is { IsLive: true } && !node.Contains(point)) return null;
        for (int i = node.ChildList.Count - 1; i >= 0; i--)
            if (node.ChildList[i] is { IsActive: true, Canvas: not { IsLive: true } } child && HitTest(child, point) is { } hit) return hit;

        bool isHit = node.Graphic is { IsLive: true, TakesHits: true } && node.Contains(point) && PassesFilters(node, point);
        return isHit ? node.Graphic : null;
    }

    static bool PassesFilters(SceneObject? node, Vector2 point)
    {
        for (; node != null; node = node.Parent)
            foreach (var component in node.ComponentList)
                if (component is IHitFilter filter && component.IsLive && !filter.TakesHitAt(point)) return false;
        return true;
    }

    void Sort() => Sorted.Insert(Sorted.FindLastIndex(other => other.order <= order) + 1, this);
}

/// <summary>Lets touches on its object, and on all below it, through to what lies behind.</summary>
public interface IHitFilter
{
    bool TakesHitAt(Vector2 point);
}

/// <summary>Fades all that is below it together, and can keep touches away from it.</summary>
public class CanvasGroup : Component, IHitFilter
{
    public float Alpha { get; set; } = 1;

    /// <summary>Opacity has no say in this: an invisible group still takes touches.</summary>
    public bool TakesHits { get; set; } = true;

    /// <summary>Off, the buttons below take touches but do nothing.</summary>
    public bool Interactable { get; set; } = true;

    bool IHitFilter.TakesHitAt(Vector2 point) => TakesHits;
}

/// <summary>Cuts the children to the object's rectangle, turned or not.</summary>
public class Mask : Component
{
    /// <summary>Cuts to the opaque part of the object's image instead.</summary>
    public bool Shaped { get; set; }

    public bool ShowsGraphic { get; set; } = true;
}
