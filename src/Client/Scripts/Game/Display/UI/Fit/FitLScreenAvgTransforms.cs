namespace Pembra;

/// <summary>Spreads rectangles over a tall screen with equal gaps; the first and the last stay.</summary>
public class FitLScreenAvgTransforms : Component
{
    public SceneObject[] NeedAvgRects = [];

    protected override void Started()
    {
        if (!Globals.LScreenFlag || NeedAvgRects.Length < 2 || NeedAvgRects[0].Parent is not { } space) return;

        float height = Globals.Height + Globals.LHeight;
        float gap = (height - NeedAvgRects.Sum(rect => rect.Height)) / (NeedAvgRects.Length - 1);
        float y = height / 2 - NeedAvgRects[0].Height - gap;
        foreach (var rect in NeedAvgRects[1..^1])
        {
            rect.Position = space.ToWorld(space.ToLocal(rect.Position) with { Y = y });
            y -= rect.Height + gap;
        }
    }
}
