namespace Pembra;

public enum PopupTransitionStyle { Default, Zoom, Slide }

public enum PopupScreenAnchor { Default, None, Center, Top, Right, Bottom, Left }

/// <summary>The popup layer: the open dialogs, each over its scrim, and those that wait until none is open.</summary>
public class PopupManager : SceneSingleton<PopupManager>
{
    const float ScrimAlpha = 170 / 255f;
    const float ScrimFade = 0.15f;

    public SceneObject RootParent = null!;
    public Ease DialogOpenEase = Ease.InBounce;
    public PopupTransitionStyle DialogOpenTransition = PopupTransitionStyle.Zoom;
    public PopupScreenAnchor DialogOpenStartScreenAnchor = PopupScreenAnchor.Center;
    public PopupScreenAnchor DialogOpenEndScreenAnchor = PopupScreenAnchor.Center;
    public float DialogOpenDuration = 1;
    public Ease DialogCloseEase = Ease.InBounce;
    public PopupTransitionStyle DialogCloseTransition = PopupTransitionStyle.Zoom;
    public PopupScreenAnchor DialogCloseEndScreenAnchor = PopupScreenAnchor.Center;
    public float DialogCloseDuration = 1;

    readonly List<BaseDialog> _openDialogs = [], _queuedDialogs = [];
    Canvas _rootCanvas = null!;
    int _activeDialogCount;

    protected override void AfterAwake() => _rootCanvas = Node.GetInParents<Canvas>()!;

    protected override void Frame()
    {
        if (_openDialogs.Find(static dialog => dialog.Asker is { IsDestroyed: true }) is { } orphan) RemoveDialog(orphan);
    }

    /// <summary>Makes a dialog from its template and shows it once it is filled.</summary>
    public static T Open<T>(string template, Action<T>? fill = null) where T : BaseDialog
    {
        var dialog = SceneObjectHelper.CreateUI<T>(template)!;
        fill?.Invoke(dialog);
        AddDialog(dialog);
        return dialog;
    }

    /// <summary>Shows a dialog that was made from its template: now, or in the queue when no other is open.</summary>
    public static void AddDialog(BaseDialog? dialog, bool InQueue = false)
    {
        if (dialog == null) return;

        if (InQueue) Instance._queuedDialogs.Add(dialog);
        else Instance.Spawn(dialog);
        Instance.CycleQueue();
    }

    /// <summary>Removes it at once, whatever <paramref name="useEffect"/> says. A second call does nothing.</summary>
    public static void RemoveDialog(BaseDialog dialog, bool useEffect = false)
    {
        if (dialog.IsRemoved) return;

        dialog.IsRemoved = true;
        dialog.CloseDelegate?.Invoke();
        if (dialog.IsCancel) dialog.CancelDelegate?.Invoke();
        if (Exists) Instance.Release(dialog);
        (dialog.dialogContainer ?? dialog.Node).Destroy();
    }

    /// <summary>Closes them unanswered, whoever opened them: only the tutorial, which owns the whole screen, has reason to.</summary>
    public static void ClearAllDialogs()
    {
        // The queue goes first, or removing the last open dialog would open a waiting one.
        var open = Instance._openDialogs;
        Instance._queuedDialogs.ForEach(waiting => waiting.Node.Destroy());
        Instance._queuedDialogs.Clear();
        for (int i = open.Count - 1; i >= 0; i--)
            if (i < open.Count) RemoveDialog(open[i]);
    }

    public bool AnyOpenDialogs() => _openDialogs.Count > 0;

    /// <summary>The last one is on top.</summary>
    public List<BaseDialog> GetOpenDialogs() => _openDialogs;

    public Vector3 GetPositionForScreenAnchor(PopupScreenAnchor anchor, Vector3 offset) =>
        offset + new Vector3(Towards(anchor) * _rootCanvas.Node.Size / 2, 0);

    /// <summary>The direction of a screen edge from the middle.</summary>
    public static Vector2 Towards(PopupScreenAnchor anchor) => anchor switch
    {
        PopupScreenAnchor.Top => Vector2.UnitY,
        PopupScreenAnchor.Right => Vector2.UnitX,
        PopupScreenAnchor.Bottom => -Vector2.UnitY,
        PopupScreenAnchor.Left => -Vector2.UnitX,
        _ => default,
    };

    static void Cover(SceneObject scrim, BaseDialog dialog)
    {
        scrim.Add(new Box { Color = Shade.Ink with { A = dialog.isModal ? ScrimAlpha : 0 } });
        scrim.Add<CloseSheet>().Click += dialog.CloseDialogByClickingOutside;
        scrim.Add<CanvasGroup>().TweenAlpha(1, ScrimFade).From(0).Unpausable();
    }

    void Spawn(BaseDialog dialog)
    {
        var container = dialog.dialogContainer = new SceneObject($"{dialog.Node.Name} (Dialog Container)", RootParent);
        var scrim = dialog.dialogScrim = new SceneObject($"{dialog.Node.Name} (Dialog Scrim)", container);
        container.FillParent();
        scrim.FillParent();
        if (dialog.isModal || dialog.DismissOnFocusOutside) Cover(scrim, dialog);

        dialog.Node.SetParent(container);
        dialog.Node.LocalPosition = default;
        dialog.Node.LocalRotation = Quaternion.Identity;
        dialog.Node.Scale = 1;
        _openDialogs.Add(dialog);
        _activeDialogCount++;
        dialog.OpenDialog();
    }

    void Release(BaseDialog dialog)
    {
        _queuedDialogs.Remove(dialog);
        if (!_openDialogs.Contains(dialog)) return;

        _activeDialogCount--;
        CycleQueue();
        _openDialogs.Remove(dialog);
    }

    void CycleQueue()
    {
        if (_activeDialogCount > 0 || _queuedDialogs is not [var next, ..]) return;

        _queuedDialogs.RemoveAt(0);
        Spawn(next);
        next.OnQueueShow();
    }
}
