namespace Pembra;

/// <summary>Marks what would have to avoid a notch. No screen of ours has one, so nothing moves.</summary>
public class FitLScreenIOSXTopOffsetComponent : FitLScreenComponent
{
    public int Offset;

    public static void FitTopOffset(SceneObject node, int offset) { }

    protected override void Fit() => FitTopOffset(Node, Offset);
}
