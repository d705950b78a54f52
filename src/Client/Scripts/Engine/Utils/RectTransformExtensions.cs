namespace Pembra;

public static class RectTransformExtensions
{
    public static Vector2 GetSize(this SceneObject trans) => trans.Size;
    public static float GetWidth(this SceneObject trans) => trans.Width;
    public static float GetHeight(this SceneObject trans) => trans.Height;

    public static void SetSize(this SceneObject trans, Vector2 newSize) => trans.Size = newSize;
    public static void SetWidth(this SceneObject trans, float newSize) => trans.Width = newSize;
    public static void SetHeight(this SceneObject trans, float newSize) => trans.Height = newSize;

    /// <summary>Moves the pivot while the rectangle stays where it is.</summary>
    public static void SetPivot(this SceneObject rectT, Vector2 newPivot)
    {
        rectT.AnchoredPosition += (newPivot - rectT.Pivot) * rectT.SizeDelta;
        rectT.Pivot = newPivot;
    }

    /// <summary>Moves it a screen's width aside. <paramref name="next"/> runs only after an animated move.</summary>
    public static void MoveContentOutOfScreen(this SceneObject rectT, bool left, float delay = 0, Action? next = null, bool animate = true)
    {
        float target = rectT.AnchoredX + (left ? -Globals.SimWidth : Globals.SimWidth);
        if (animate) rectT.TweenLocalX(target, delay).OnComplete(() => next?.Invoke());
        else rectT.AnchoredX = target;
    }
}

public static class RectTransformHelper
{
    /// <summary>Slides the items to <paramref name="xPos"/>, each a little after the one before.</summary>
    public static Sequence MoveInItems(IReadOnlyList<SceneObject> list, float xPos, float delay, float itemDelay)
    {
        var sequence = new Sequence(list.Count > 0 ? list[0].Parent ?? list[0] : Game.Instance);
        for (int i = 0; i < list.Count; i++) sequence.Insert(i * itemDelay, list[i].TweenLocalX(xPos, delay));
        return sequence;
    }
}
