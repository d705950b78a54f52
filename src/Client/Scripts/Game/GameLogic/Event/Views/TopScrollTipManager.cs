/*
 * Runs messages from right to left across the strip. ShowTip creates the manager when none exists,
 * and each message becomes a TopScrollTipItem that moves itself. An item reports back twice, once
 * when its width is known so that it can be placed behind the last one, and once when it has left
 * so that it can be removed.
 */
namespace Pembra;

/// <summary>Lines that drift across the top of the screen, one behind the other.</summary>
public class TopScrollTipManager : SceneSingleton<TopScrollTipManager>
{
    const float minDistance = 300;

    public SceneObject TipContainer = null!;

    /// <summary>
    /// The tips that have been placed, in the order in which they run. The last one decides where
    /// the next may start.
    /// </summary>
    readonly List<TopScrollTipItem> items = [];

    public static void ShowTip(string message, Action? callback)
    {
        if (!Exists)
            SceneObjectHelper.CreateStretchUI<TopScrollTipManager>("UI/Event/Raid/TopScrollTipView", SceneManager.Instance.sceneLayer);
        Instance.Show(message, callback);
    }

    public static void RemoveTip()
    {
        if (Exists) Instance.Node.DestroyNow();
    }

    void Show(string message, Action? callback)
    {
        var tip = SceneObjectHelper.CreateUI<TopScrollTipItem>("UI/Event/Raid/TopScrollTipItem", TipContainer)!;
        tip.SetData(message, callback);
        // The tip waits just beyond the right edge until its text has been measured.
        tip.Node.AnchoredPosition = new(TipContainer.Width, 0);
        tip.rectInitCallback = () =>
        {
            // In a strip 1000 wide, a last tip at 800 with a width of 400 puts the new one at 800
            // + 400 + 300 = 1500. Had the last one got to 100 with a width of 200, the sum would
            // be 600, and the new tip starts at the edge, 1000. All tips move at one speed, so the
            // gap lasts.
            if (items is [.., var last]) tip.Node.AnchoredX = Math.Max(TipContainer.Width, last.Node.AnchoredX + last.Node.Width + minDistance);
            items.Add(tip);
        };
        tip.removeCallback = () =>
        {
            items.Remove(tip);
            tip.Node.Destroy();
        };
    }
}

public class TopScrollTipItem : Component
{
    const float moveSpeed = 50;

    public LocText TipLabel = null!;
    public Button ClickBtn = null!;

    bool rectInit;

    /// <summary>It knows its width now, and wants its place.</summary>
    public Action? rectInitCallback { get; set; }

    /// <summary>It has left the strip.</summary>
    public Action? removeCallback { get; set; }

    public void SetData(string message, Action? callback)
    {
        TipLabel.text = message;
        ClickBtn.Click += () => callback?.Invoke();
    }

    protected override void Frame()
    {
        // Without a width the tip could not be placed behind another, so it neither moves nor
        // reports until the label has one.
        if (TipLabel.Node.Width <= 0) return;
        if (!rectInit) rectInitCallback?.Invoke();
        rectInit = true;
        Node.AnchoredX -= Clock.FrameTime * moveSpeed;
        // The right end has to pass the left edge: a tip 300 wide goes once its position is below
        // -300.
        if (Node.AnchoredX + Node.Width < 0) removeCallback?.Invoke();
    }
}
