namespace Pembra;

/// <summary>Spreads rectangles over a tall screen with equal gaps; the first and the last stay.</summary>
public class FitLScreenAvgTransforms : Component
{
    public SceneObject[] NeedAvgRects = [];

    protected override void Started()
    {
        if (!Globals.LScreenFlag || NeedAvgRects is not [{ Parent: { } space } first, .. var middle, _]) return;

        float height = Globals.Height + Globals.LHeight;
        float gap = (height - NeedAvgRects.Sum(rect => rect.Height)) / (NeedAvgRects.Length - 1);
        float y = height / 2 - first.Height - gap;
        foreach (var rect in middle)
        {
            rect.Position = space.ToWorld(space.ToLocal(rect.Position) with { Y = y });
            y -= rect.Height + gap;
        }
    }
}
