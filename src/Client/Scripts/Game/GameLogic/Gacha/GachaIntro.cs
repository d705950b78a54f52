/*
 * Plays the open intro dramas that the player has not completed, then hands control back through
 * the callback. ShowIntroDramas collects the ids, Download fetches them one after the other, and
 * Play shows them in the same order. Playing starts after the last download succeeds; if one
 * fails, a restart is offered and the callback does not run.
 */
namespace Pembra;

/// <summary>The featured monsters introduce themselves, once, on the way to the summon screen.</summary>
public class GachaIntro
{
    public static GachaIntro Instance { get; } = new();

    public void ShowIntroDramas(Action<bool> callback)
    {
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
        var busy = TouchHold.Busy(Game.Instance.CurrentScene!.Node); // a second tap would start the dramas twice
        // Download empties its queue, so Play gets a fresh one from the same list.
        Download(new(pending), success =>
        {
            busy.Release();
            if (success) Play(new(pending), callback);
            else DramaLoader.OfferRestart();
        });
    }

    /// <summary>
    /// Calls itself for the next id after a success. The first failure ends the chain and leaves
    /// the rest unfetched.
    /// </summary>
    static void Download(Queue<string> dramas, Action<bool> done)
    {
        if (!dramas.TryDequeue(out string? id))
        {
            done(true);
            return;
        }
        DramaLoader.CheckGachaDrama(id, success =>
        {
            if (success) Download(dramas, done);
            else done(false);
        });
    }

    static void Play(Queue<string> dramas, Action<bool> callback)
    {
        if (!dramas.TryDequeue(out string? id))
        {
            // The callback runs before the menu returns, so whatever it opens is started while the
            // menu is still hidden.
            callback(false);
            NotificationCenter.RaiseShowMenu(MenuShowType.MENU_SHOW_ALL);
            return;
        }
        if (Game.Instance.CurrentScene?.CurrentScreen is HomeScreen home && home.IsAlive()) home.Node.SetActive(false);
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_HIDE_ALL);
        // Declared ahead of the call because Finished captures it, and Finished is passed into the
        // very call that creates the screen.
        DramaScreen? screen = null;
        screen = DramaScreen.CreateDrama(
            DramaModel.Create(DramaType.Gacha_Drama, id, null, newEpisode: true, null, Finished, black: false, delay: true));

        // The drama stays until the server has answered, so that no gap shows before what follows.
        void Finished(bool skipped) => GachaCalls.ReportIntro(id, () =>
        {
            if (screen.IsAlive()) screen.Node.Destroy();
            Play(dramas, callback);
        });
    }
}
