namespace Pembra;

public interface IHardwareBackButtonHandler
{
    void OnHardwareBackButtonPressed();
}

/// <summary>Keeps every touch from what lies behind it, and the back key with them.</summary>
public interface ITouchHolder;

/// <summary>Hands the back key to whatever lies in front, and to nothing that a finger couldn't reach.</summary>
public static class HardwareUtil
{
    static bool isBackButtonEnabled;

    static HardwareUtil() => GameClient.Restarted += () => IsBackButtonCanChange = true;

    public static bool IsBackButtonCanChange { get; set; } = true;

    public static bool IsBackButtonEnabled
    {
        get => isBackButtonEnabled && !AreTouchesHeld;
        set
        {
            if (IsBackButtonCanChange) isBackButtonEnabled = value;
        }
    }

    public static bool AreTouchesHeld => SceneManager.Instance.mainCanvas.Node.GetInChildren<ITouchHolder>(hiddenToo: false) != null;

    public static void RespondToBackButton()
    {
        if (!isBackButtonEnabled || FTUEManager.IsNewUser) return;
        foreach (var handler in InFront()?.GetAll<IHardwareBackButtonHandler>() ?? []) handler.OnHardwareBackButtonPressed();
    }

    // A dialog in front swallows the key even if it doesn't answer to it.
    static SceneObject? InFront()
    {
        var dialogs = PopupManager.Instance.GetOpenDialogs();
        if (dialogs.FindLast(dialog => dialog.IsLifted) is { } lifted) return ForemostOn(lifted.Node);
        if (AreTouchesHeld) return null;

        var popup = ForemostOn(SceneManager.Instance.tipsLayer);
        if (popup != null || dialogs.Count > 0) return popup ?? ForemostOn(dialogs[^1].Node);

        return ForemostOn(SceneManager.Instance.menuLayer)
            ?? ForemostOn(DramaScreen.IsShowingInstance?.Node ?? Game.Instance.CurrentScene?.CurrentScreen?.Node);
    }

    static SceneObject? ForemostOn(SceneObject? layer) =>
        (layer?.GetAllInChildren<IHardwareBackButtonHandler>(hiddenToo: false).LastOrDefault() as Component)?.Node;
}
