namespace Pembra;

public interface IHardwareBackButtonHandler
{
    void OnHardwareBackButtonPressed();
}

/// <summary>Hands the back key to the top dialog, else to the drama, else to the current screen.</summary>
public static class HardwareUtil
{
    static bool isBackButtonEnabled;

    static HardwareUtil() => GameClient.Restarted += () => IsBackButtonCanChange = true;

    public static bool IsBackButtonCanChange { get; set; } = true;

    public static bool IsBackButtonEnabled
    {
        get => isBackButtonEnabled;
        set => isBackButtonEnabled = IsBackButtonCanChange ? value : isBackButtonEnabled;
    }

    public static void RespondToBackButton()
    {
        if (!IsBackButtonEnabled || FTUEManager.IsNewUser) return;

        if (PopupManager.Instance.AnyOpenDialogs()) Press(PopupManager.Instance.GetOpenDialogs()[^1].Node);
        else if (DramaScreen.IsShowingInstance is { } drama) drama.OnHardwareBackButtonPressed();
        else if (Game.Instance.CurrentScene is { Node.IsActive: true, CurrentScreen: { } screen }) Press(screen.Node);
    }

    static void Press(SceneObject target)
    {
        foreach (var handler in target.GetAll<IHardwareBackButtonHandler>()) handler.OnHardwareBackButtonPressed();
    }
}
