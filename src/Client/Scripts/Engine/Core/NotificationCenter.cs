namespace Pembra;

public enum MenuShowType { MENU_SHOW_ALL, MENU_SHOW_TOP, MENU_SHOW_BOTTOM, MENU_HIDE_ALL }

/// <summary>Announces changes to whoever listens. The lists outlive a restart, so every subscriber unsubscribes itself.</summary>
public static partial class NotificationCenter
{
    static NotificationCenter() => GameClient.Restarted += ClearGameDidLoad;

    public static event Action? GameDidLoad;
    public static void RaiseGameDidLoad() => GameDidLoad?.Invoke();
    public static void ClearGameDidLoad() => GameDidLoad = null;

    public delegate void InitProgressHandler(float percent, string? tips);
    public static event InitProgressHandler? InitProgress;
    public static void RaiseInitProgress(float percent, string? tips = null) => InitProgress?.Invoke(percent, tips);

    public delegate void DownloadProgressHandler(float percent);
    public static event DownloadProgressHandler? DownloadProgress;
    public static void RaiseDownloadProgress(float percent) => DownloadProgress?.Invoke(percent);

    public delegate void ChangeFrameRateHandler(int frameRate);
    public static event ChangeFrameRateHandler? ChangeGameFrameRate;
    public static void RaiseChangeGameFrameRate(int frameRate) => ChangeGameFrameRate?.Invoke(frameRate);

    public static event Action? InitPhase1Finished;
    public static void RaiseInitPhase1Finished() => InitPhase1Finished?.Invoke();

    public static event Action? AlertManagerUpdate;
    public static void RaiseAlertManagerUpdate() => AlertManagerUpdate?.Invoke();

    public static event Action? UpdatePlayerCaptain;
    public static void RaiseUpdatePlayerCaptin() => UpdatePlayerCaptain?.Invoke();

    public delegate void SceneChangeHandler(GameState state, object? key, object? data);
    public static event SceneChangeHandler? GameChangeScene;
    public static void RaiseChangeScene(GameState state, object? key = null, object? data = null) =>
        GameChangeScene?.Invoke(state, key, data);

    public delegate void GameChangeInitCompleteHandler(string key1, string key2, string key3, string key4);
    public static event GameChangeInitCompleteHandler? GamePreInitComplete;
    public static void RaiseGamePreInitLock(string key1, string key2, string key3, string key4) =>
        GamePreInitComplete?.Invoke(key1, key2, key3, key4);

    public static event GameChangeInitCompleteHandler? GameInitComplete;
    public static void RaseGameInitLock(string key1, string key2, string key3, string key4) =>
        GameInitComplete?.Invoke(key1, key2, key3, key4);

#pragma warning disable CS0067 // kept as a hook: nothing raises it
    public static event GameChangeInitCompleteHandler? GamePostInitComplete;
#pragma warning restore CS0067

    public delegate void MenuHandler(MenuShowType type);
    public static event MenuHandler? GameMenuShow;
    public static void RaiseShowMenu(MenuShowType type) => GameMenuShow?.Invoke(type);

    public static event Action<bool>? MainBGShow;
    public static void RaiseShowMainBG(bool show) => MainBGShow?.Invoke(show);
}
