namespace Pembra;

/// <summary>For a screen that is opaque from edge to edge: while it shows, the main background is not painted under it.</summary>
public class CoversBackground : Component
{
    /// <summary>The time that the screen takes to fade in.</summary>
    public float after;

    Graphic? background;

    protected override void Enabled()
    {
        background = SceneManager.Exists ? SceneManager.Instance.MainBGGo?.GetInChildren<Graphic>() : null;
        CallAfter(after, () => background?.IsEnabled = false);
    }

    protected override void Disabled()
    {
        CancelCalls();
        if (background.IsAlive()) background.IsEnabled = true;
    }
}
