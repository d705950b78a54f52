namespace Pembra;

/// <summary>For a screen that is opaque from edge to edge: while it shows, the main background is neither painted under it nor kept.</summary>
public class CoversBackground : Component
{
    /// <summary>The time that the screen takes to fade in.</summary>
    public float after;

    SceneManager? covered;

    protected override void Enabled()
    {
        if (after > 0) CallAfter(after, Cover);
        else Cover();
    }

    protected override void Disabled()
    {
        CancelCalls();
        if (covered.IsAlive()) covered.BackgroundCovers--;
        covered = null;
    }

    void Cover()
    {
        if (!SceneManager.Exists) return;
        covered = SceneManager.Instance;
        covered.BackgroundCovers++;
    }
}
