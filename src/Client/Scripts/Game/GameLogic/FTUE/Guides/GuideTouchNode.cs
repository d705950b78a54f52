namespace Pembra;

/// <summary>Lies over a guide's target, wherever that slides, and lets the guide go on once the target has had its tap.</summary>
public class GuideTouchNode : Component
{
    const float Margin = 10;

    public SceneObject Indicator = null!;

    SceneObject target = null!;
    Button? button;
    GuideIndicator? guideIndicator;
    bool isLock, isValidDown;

    /// <summary>A button tells of its click by itself.</summary>
    bool UseTouchUpdate => button == null;

    protected override void Created() => Pointer.Clicking += NoteClick;

    protected override void Frame()
    {
        if (isValidDown) DoNextClickTouch();
    }

    protected override void LateFrame()
    {
        if (target.IsAlive()) Follow();
    }

    protected override void Destroyed()
    {
        Pointer.Clicking -= NoteClick;
        button?.Click -= DoNextClickTouch;
    }

    public void Cover(SceneObject covered, Button? coveredButton)
    {
        target = covered;
        button = coveredButton;
        Node.Name = $"{target.Name}_guide";
        button?.Click += DoNextClickTouch;
        Follow();
    }

    public void SetIndicator()
    {
        guideIndicator = SceneObjectHelper.CreateUI<GuideIndicator>("UI/FTUE/GuideIndicator", Node.Parent)!;
        Follow();
    }

    public void DoNextClickTouch()
    {
        if (isLock) return;

        isLock = true;
        Indicator.SetActive(false);
        Node.Destroy();
        guideIndicator?.Node.Destroy();
        FTUELayerManager.Instance.ClickTouchHandler();
    }

    // A press that turned into a drag, or that an overlay took, does nothing on the screen, and so must not move the guide on.
    void NoteClick(SceneObject clicked)
    {
        if (!UseTouchUpdate || !Node.Contains(Pointer.Position) || clicked.Get<Control>() is { Responds: false }) return;
        isValidDown |= clicked.IsWithin(target) || target.IsWithin(clicked);
    }

    void Follow()
    {
        var rect = target.RectIn(Node.Parent);
        Node.LocalPosition = new(rect.Center, 0);
        Node.Size = rect.Size - new Vector2(2 * Margin);
        guideIndicator?.SetHandPos(Node.LocalPosition);
    }
}

/// <summary>The hand that taps where the player should.</summary>
public class GuideIndicator : Component
{
    const float HandLength = 120;

    public SceneObject Hand = null!;
    public float scaleRate = 0.9f;

    protected override void Started() => Hand.TweenScale(scaleRate, 0.4f).Looped(kind: LoopKind.Yoyo);

    /// <summary>At the screen's lower edge it comes from above.</summary>
    public void SetHandPos(Vector3 position)
    {
        Hand.LocalPosition = position;
        Hand.Turn = position.Y - HandLength < -Display.Size.Y / 2 ? 110 : 0;
    }
}
