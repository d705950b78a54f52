namespace Stage;

/// <summary>
/// Something drawn in space: in the scene that the camera sees, or among the canvas elements when it lies below a canvas.
/// </summary>
public abstract class Renderer : Component
{
    /// <summary>
    /// In the scene, lower orders are drawn first, and equal ones from far to near. In the canvas, 0 is drawn at its place
    /// among the elements; any other order sorts like a canvas of that order.
    /// </summary>
    public int Order;

    /// <summary>The live ones, in the order in which they came to life.</summary>
    internal static readonly List<Renderer> Live = [];

    protected override void Enabled() => Live.Add(this);

    protected override void Disabled() => Live.Remove(this);
}
