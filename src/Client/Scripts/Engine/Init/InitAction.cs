namespace Pembra;

/// <summary>One step of start-up. Added to the <see cref="InitActionManager"/>'s object, it registers itself with what it needs.</summary>
public abstract class InitAction(params Type[] needs) : Component
{
    protected override void Created() => InitActionManager.AddInitAction(StartupInitAction, needs);

    public abstract IEnumerator StartupInitAction();

    protected static T AddToGame<T>() where T : Component, new() => Game.Instance.Node.Add<T>();

    /// <summary>This step can't go on: offers a restart, once the player has read whatever the server had to say.</summary>
    protected void GiveUp(string reason)
    {
        if (!this.IsAlive()) return;
        Log.Warning($"Start-up stopped in {GetType().Name}: {reason}");
        InitActionManager.Instance.OfferRestart();
    }

    /// <summary>Keeps start-up standing behind a notice.</summary>
    protected static IEnumerator Halt()
    {
        while (true) yield return Wait.Seconds(10);
    }

    /// <summary>A notice with one button that leaves it open.</summary>
    protected static GenericDialog OpenDeadEnd(string titleKey, string messageKey, string buttonKey, Action action)
    {
        var dialog = GenericDialog.OpenLocalized(titleKey, messageKey, buttonKey);
        dialog.DismissOnAnyButton = false;
        dialog.ShowCloseButton = false;
        dialog.SetButtonCallbacks(action);
        return dialog;
    }

    protected static void OpenUpgradeDialog(Action upgrade) =>
        OpenDeadEnd("new_game_version_available", "app_upgrade_info", "upgrade_now_label", upgrade);

    /// <summary>False when the server has named no page.</summary>
    protected static bool OpenStorePage() => PluginFunctions.OpenUrl(
        Runtime.getOrDefaultString($"{GameConst.RUNTIME_REVIEW_URL_PREFIX}{GameConst.PLATFORM}".ToLowerInvariant(), ""));
}
