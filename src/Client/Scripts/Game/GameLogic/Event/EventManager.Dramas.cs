/*
 * Plays an event's intro and end dramas and reports them to the server. OpenEventDrama fades to
 * black, loads the drama and opens it; when it finishes, FinishDrama records it, removes the
 * screen and lets the caller go on. The drama on screen and the note that the home screen was
 * cleared are shared through Instance.
 */
using static Pembra.Rpc.Methods.Event;

namespace Pembra;

// An event's dramas: each stays on the screen until the server has noted it as watched.
public partial class EventManager
{
    public const float BlackTime = 0.5f;

    DramaScreen? currentDrama;
    bool homeIsGone;

    static DramaType CurrentDramaType => GetCurrentEventType() switch
    {
        EventType.Tower => DramaType.Tower_Drama,
        EventType.GuildRaid => DramaType.GuildRaid_Drama,
        _ => DramaType.Raid_Drama,
    };

    public static void OpenIntroDrama(Action<bool> callback, bool updated) => OpenEventDrama(callback, updated, GetCurrentEventConfig(true)!.DramaId);

    public static void OpenEndDrama(Action<bool> callback, bool updated) => OpenEventDrama(callback, updated, GetCurrentEventConfig(true)!.DramaEndId);

    /// <summary>Fades to the drama, plays it, and then hands <paramref name="updated"/> to the callback.</summary>
    public static void OpenEventDrama(Action<bool> callback, bool updated, string dramaId)
    {
        // Read before the fade, so that the assets belong to the same event as dramaId even if
        // another becomes current meanwhile.
        string assets = GetCurrentEventConfig(true)!.AssetsId;
        BlackOutUI.Create().setData(BlackTime, 0, 1, () =>
        {
            // Remembered because clearing the stack leaves no home screen to return to if the
            // server refuses.
            Instance.homeIsGone = Game.Instance.CurrentScene?.CurrentScreen is HomeScreen;
            if (Instance.homeIsGone) Game.Instance.CurrentScene!.ClearStack();
            DramaLoader.CheckEventDrama(assets, dramaId, CurrentDramaType, Play);
        }, null);

        void Play(bool loaded)
        {
            // A failed load can't go on: the notice's button reloads the game.
            if (!loaded) Notices.Insistent("title_notice", "battle_download_error_label", "reboot_label").SetButtonCallbacks(Game.Reload);
            else OpenDrama(dramaId, _ => FinishDrama(dramaId, Watched));
        }

        void Watched()
        {
            // A saved 1 goes back to 0, and other values are left alone.
            foreach (var triple in (LocalDataType[])[LocalDataType.Raid_Multi_Energy, LocalDataType.Tower_Multi_Energy])
                if (LocalData.Get<int>(triple) == 1) LocalData.SaveData(triple, 0);
            callback(updated);
        }
    }

    public static void OpenDrama(string dramaId, Action<bool> finishAction)
    {
        var drama = DramaModel.Create(CurrentDramaType, dramaId, null, newEpisode: true, null, finishAction, black: false, delay: true);
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_HIDE_ALL);
        Instance.currentDrama = DramaScreen.CreateDrama(drama);
    }

    /// <summary>When the server refuses, the drama stays unwatched and nothing is called back.</summary>
    public static void FinishDrama(string dramaId, Action? callback) =>
        JRPC.Call(RecordWatchedDrama_MethodName, new() { [RecordWatchedDrama_Param_dramaId] = dramaId }, (success, answer) =>
        {
            if (!success)
            {
                // The drama is taken away when the error window closes, not before.
                answer.ErrorWindowCloseCallback = Instance.AbandonDrama;
                return;
            }
            // The drama is marked as read and removed before the callback runs, so the callback
            // finds both done.
            Kind.AddDramaRead(dramaId);
            Instance.RemoveDrama();
            callback?.Invoke();
        }, lockScreen: callback != null);

    void AbandonDrama()
    {
        // Worked out before RemoveDrama, which resets homeIsGone.
        bool nothingIsBehind = homeIsGone || Game.Instance.CurrentState == GameState.GAME_BATTLE;
        RemoveDrama();
        if (nothingIsBehind) NotificationCenter.RaiseChangeScene(GameState.GAME_HOME);
    }

    void RemoveDrama()
    {
        homeIsGone = false;
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_SHOW_ALL);
        // The menu returns even when no drama is open; the fade needs one.
        if (!currentDrama.IsAlive()) return;
        BlackOutUI.Create().SetFadeOut(BlackTime, null);
        currentDrama.DelayDestroy();
        currentDrama = null;
    }
}
