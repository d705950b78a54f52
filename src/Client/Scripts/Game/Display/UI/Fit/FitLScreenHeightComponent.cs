namespace Pembra;

/// <summary>Makes its object as high as a tall screen.</summary>
public class FitLScreenHeightComponent : FitLScreenComponent
{
    public static void FitHeight(SceneObject node, float offset = 0)
    {
        if (Globals.LScreenFlag) node.Height = Globals.Height + Globals.LHeight + offset;
    }

    protected override void Fit() => FitHeight(Node);
}
