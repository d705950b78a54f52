namespace Pembra;

/// <summary>Carries its object across its parent; what leaves on one side comes back on the other.</summary>
public class Drift : Component
{
    /// <summary>Canvas units a second.</summary>
    public Vector2 speed;

    protected override void Frame()
    {
        var span = Node.Parent!.Size + Node.Size;
        var moved = Node.AnchoredPosition + speed * Clock.FrameTime;
        Node.AnchoredPosition = moved - span * Vector2.Round(moved / span);
    }
}
