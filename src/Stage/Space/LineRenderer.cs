namespace Stage;

/// <summary>A beam between two points of the world. The sprite lies along it, its left edge at the start.</summary>
/// <example><code>&lt;LineRenderer Width="0.4" Taper="0 1 1 0" Color="#8FE6FF" Glow="1" Jitter="0.2" /&gt;</code></example>
public class LineRenderer : PictureRenderer
{
    public Vector3 From, To;

    /// <summary>The points count from the object and not from the world's origin.</summary>
    public bool Local;

    public float Width = 0.2f;

    /// <summary>The share of the width along the way.</summary>
    public Curve Taper = Curve.One;

    /// <summary>How far it flickers to the sides, like lightning.</summary>
    public float Jitter;
}
