namespace Pembra;

/// <summary>Gives its object another scale on a tall screen; what is mirrored stays so.</summary>
public class FitLScreenFixedScaleComponent : FitLScreenComponent
{
    public float FitScale = 1;

    public static void FitFixedScale(SceneObject node, float scale)
    {
        if (Globals.LScreenFlag)
            node.LocalScale = new(MathF.CopySign(scale, node.LocalScale.X), MathF.CopySign(scale, node.LocalScale.Y), 1);
    }

    protected override void Fit() => FitFixedScale(Node, FitScale);
}
