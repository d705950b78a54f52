namespace Pembra;

/// <summary>The featured monsters introduce themselves, once, on the way to the summon screen.</summary>
public class GachaIntro
{
    bool isRunning;

    GachaIntro() => GameClient.Restarted += () => isRunning = false;

    public static GachaIntro Instance { get; } = new();

    public void ShowIntroDramas(Action<bool> callback)
    {
        if (isRunning) return;

        var now = GameTimeZoneInfo.Current.now();
        List<string> pending =
        [
            .. GameConfig.GachaIntroMap.Where(intro => intro.IsOpen(now) && !Player.Instance.StoryData.IsGachaEpisodeComplete(intro.DescId))
                .Select(intro => intro.DescId).OrderDescending(),
        ];
        if (pending.Count == 0)
        {
            callback(false);
            return;
        }
        isRunning = true;
        Download(new(pending), () => Play(new(pending), callback));
    }

    static void Download(Queue<string> dramas, Action then)
    {
        if (!dramas.TryDequeue(out string? id))
        {
            then();
            return;
        }
        DramaLoader.CheckGachaDrama(id, success =>
        {
            if (success) Download(dramas, then);
            else Notices.Insistent("title_notice", "battle_download_error_label", "reboot_label").SetButtonCallbacks(Game.Reload);
        });
    }

    void Play(Queue<string> dramas, Action<bool> callback)
    {
        if (!dramas.TryDequeue(out string? id))
        {
            isRunning = false;
            callback(false);
            NotificationCenter.RaiseShowMenu(MenuShowType.MENU_SHOW_ALL);
            return;
        }
        if (Game.Instance.CurrentScene?.CurrentScreen is HomeScreen home && home.IsAlive()) home.Node.SetActive(false);
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_HIDE_ALL);
        DramaScreen? screen = null;
        screen = DramaScreen.CreateDrama(DramaModel.Create(DramaType.Gacha_Drama, id, null, newEpisode: true, null, Finished, black: false, delay: true));

        // The drama stays until the server has answered, so that no gap shows before what follows.
        void Finished(bool skipped) => GachaCalls.ReportIntro(id, () =>
        {
            if (screen.IsAlive()) screen.Node.Destroy();
            Play(dramas, callback);
        });
    }
}
