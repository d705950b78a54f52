using System.Runtime.InteropServices;

namespace Stage;

/// <summary>A ribbon along the way that its object has lately come. The sprite's left edge is at the object.</summary>
/// <example><code>&lt;TrailRenderer Life="0.3" Width="0.35" Color="#FFC22E" Glow="0.7" /&gt;</code></example>
public class TrailRenderer : PictureRenderer
{
    readonly List<(Vector3 At, double Time)> marks = [];

    /// <summary>Seconds for which a passed point stays.</summary>
    public float Life = 0.3f;

    public float Width = 0.3f;

    /// <summary>The share of the width from head to tail.</summary>
    public Curve Taper = Curve.Falling;

    /// <summary>The opacity from head to tail.</summary>
    public Curve Fade = Curve.Falling;

    protected override void Disabled()
    {
        base.Disabled();
        Clear();
    }

    public void Clear() => marks.Clear();

    /// <summary>Notes where the object is now, and answers the way, oldest point first. A trail that nobody sees costs nothing.</summary>
    internal ReadOnlySpan<(Vector3 At, double Time)> Follow()
    {
        while (marks.Count > 0 && Clock.Time - marks[0].Time > Life) marks.RemoveAt(0);
        if (marks.Count == 0 || marks[^1].At != Node.Position) marks.Add((Node.Position, Clock.Time));
        return CollectionsMarshal.AsSpan(marks);
    }
}
