namespace Pembra;

/// <summary>A line of text over a unit, for developers.</summary>
public class BuffDebugInfo : Component
{
    public Text Info = null!;

    public void StartAnimation() => Info.Node.TweenLocalY(150, 1.5f).OnComplete(Node.Destroy);
}
