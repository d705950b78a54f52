namespace Pembra;

/// <summary>A window above the screens. <see cref="PopupManager.Open"/> makes and shows it.</summary>
public class BaseDialog : BaseGuide
{
    const float Tiny = 0.01f;

    public bool isModal = true;
    public bool DismissOnFocusOutside;
    public bool usingOpenEase;      // off: ease and duration are the manager's
    public Ease openEaseType = Ease.OutBack;
    public float openDuration = 0.5f;
    public PopupScreenAnchor OpenStartScreenAnchor;
    public PopupScreenAnchor OpenEndScreenAnchor;
    public PopupTransitionStyle OpenTransitionStyle;
    public bool usingCloseEase;
    public Ease closeEaseType = Ease.OutBack;
    public float closeDuration = 0.5f;
    public PopupScreenAnchor CloseEndScreenAnchor;
    public PopupTransitionStyle CloseTransitionStyle;

    Tween? transition;
    bool isClosing;

    /// <summary>Can be listened to, but no dialog tells of it.</summary>
    public Action? DismissedOnTap { get; set; }

    public SceneObject? dialogContainer { get; internal set; }
    public SceneObject? dialogScrim { get; internal set; }

    /// <summary>Runs whenever the dialog is removed.</summary>
    public Action? CloseDelegate { get; set; }

    /// <summary>Runs after <see cref="CloseDelegate"/> when the dialog was cancelled.</summary>
    public Action? CancelDelegate { get; set; }
    public bool IsCancel { get; set; }
    public bool IsRemoved { get; internal set; }

    /// <summary>The screen that the question goes with; see <see cref="Notices.AskedBy"/>.</summary>
    public UIScreen? Asker { get; set; }

    /// <summary>It stands above the tutorial, the tips and the busy overlay.</summary>
    public bool IsLifted => dialogContainer?.Get<Canvas>() != null;

    static PopupManager Manager => PopupManager.Instance;

    /// <summary>The opening transition; the manager calls it.</summary>
    public void OpenDialog()
    {
        var start = Or(OpenStartScreenAnchor, Manager.DialogOpenStartScreenAnchor);
        var end = Or(OpenEndScreenAnchor, Manager.DialogOpenEndScreenAnchor);
        bool zooms = Or(OpenTransitionStyle, Manager.DialogOpenTransition) == PopupTransitionStyle.Zoom;
        var (ease, seconds) = usingOpenEase ? (openEaseType, openDuration) : (Manager.DialogOpenEase, Manager.DialogOpenDuration);

        if (PlaceAt(start, outside: true) is { } from) Node.LocalPosition = from;
        if (zooms) Node.LocalScale = new(Tiny, Tiny, 1);
        // Whoever clicks again while it opens can't have read what they would agree to.
        var touches = dialogContainer!.Add(new CanvasGroup { Interactable = false });
        Play(PlaceAt(end, outside: false), zooms ? 1 : null, ease, seconds).OnComplete(() =>
        {
            touches.Interactable = true;
            afterTweenIn();
        });
    }

    public virtual void CloseDialog(bool immediately = false)
    {
        if (immediately) PopupManager.RemoveDialog(this);
        if (IsRemoved || isClosing) return;

        isClosing = true;
        var end = Or(CloseEndScreenAnchor, Manager.DialogCloseEndScreenAnchor);
        bool zooms = Or(CloseTransitionStyle, Manager.DialogCloseTransition) == PopupTransitionStyle.Zoom;
        var (ease, seconds) = usingCloseEase ? (closeEaseType, closeDuration) : (Manager.DialogCloseEase, Manager.DialogCloseDuration);

        dialogScrim?.Get<CanvasGroup>()?.TweenAlpha(0, seconds).Unpausable();
        Play(PlaceAt(end, outside: true), zooms ? Tiny : null, ease, seconds).OnComplete(() =>
        {
            afterTweenOut();
            PopupManager.RemoveDialog(this);
        });
    }

    /// <summary>Closes it by its transition; for the buttons of templates.</summary>
    public void Dismiss() => CloseDialog(false);

    public void CancelDialog()
    {
        IsCancel = true;
        PopupManager.RemoveDialog(this);
    }

    public virtual void CloseDialogByClickingOutside()
    {
        if (DismissOnFocusOutside) CloseDialog(false);
        else (this as IHardwareBackButtonHandler)?.OnHardwareBackButtonPressed();
    }

    /// <summary>It has waited in the queue and shows now.</summary>
    public virtual void OnQueueShow() { }

    protected void LiftToTopLayer()
    {
        if (!IsLifted) dialogContainer?.Add(new Canvas { Order = 1 });
    }

    protected virtual void afterTweenIn() { }

    protected virtual void afterTweenOut() { }

    static T Or<T>(T own, T fallback) where T : struct, Enum => own.Equals(default(T)) ? fallback : own;

    Vector3? PlaceAt(PopupScreenAnchor anchor, bool outside)
    {
        if (anchor == PopupScreenAnchor.None) return null;
        var offset = outside ? PopupManager.Towards(anchor) * Node.Size / 2 : default;
        return Manager.GetPositionForScreenAnchor(anchor, new(offset, Node.LocalPosition.Z));
    }

    Tween Play(Vector3? place, float? scale, Ease ease, float seconds)
    {
        var sequence = this.Sequence();
        if (place is { } position) sequence.Join(Node.TweenLocalPosition(position, seconds).Eased(ease));
        if (scale is { } size) sequence.Join(Node.TweenScale(size, seconds).Eased(ease));
        transition?.Kill();
        return transition = sequence.Unpausable();
    }
}
