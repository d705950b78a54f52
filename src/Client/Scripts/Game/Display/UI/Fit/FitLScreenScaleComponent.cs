namespace Pembra;

/// <summary>Scales a backdrop up until it covers a tall screen.</summary>
public class FitLScreenScaleComponent : FitLScreenComponent
{
    public static void FitScale(SceneObject node) => FitLScreenFixedScaleComponent.FitFixedScale(node, Globals.LScale);

    protected override void Fit() => FitScale(Node);
}
