/*
 * Puts a boss's drama before the routine tab when the cached status and boss info call for it, and
 * otherwise runs the callback at once. After the drama MarkDramaAsRead reports it, and both
 * outcomes pass through Finish, which restores the menu and the home music before moving on.
 */
namespace Pembra;

/// <summary>The drama with which a world boss introduces itself.</summary>
public class WorldBossIntro
{
    public static WorldBossIntro Instance { get; } = new();

    /// <summary>A drama that the server could not note stays unwatched, and the tab is drawn all the same.</summary>
    public void ShowIntroDrama(Action callback)
    {
        var manager = WorldBossEventManager.Instance;
        // Null fails these patterns as well, so a missing status, window, drama id or boss info
        // skips the drama.
        if (manager.LastEventStatus is not { Phase: WorldBossEventPhase.InBattle, Config: { DramaId.Length: > 0 } window }
            || manager.LastBossInfo is not { DramaWatched: false })
        {
            callback();
            return;
        }

        // Once the home screen's stack is cleared, a refused report has to lead to Game.ShowHome,
        // not to the callback.
        bool homeIsGone = Game.Instance.CurrentScene?.CurrentScreen is HomeScreen;
        if (homeIsGone) Game.Instance.CurrentScene!.ClearStack();
        DramaLoader.CheckWorldBossDrama(window.DramaId, loaded =>
        {
            if (loaded) Play();
            else DramaLoader.OfferRestart();
        });

        void Play()
        {
            var drama = DramaModel.Create(DramaType.WorldBoss_Drama, window.DramaId, null, newEpisode: true, null,
                _ => manager.MarkDramaAsRead(window, () => Finish(callback), () => Finish(homeIsGone ? Game.ShowHome : callback)),
                black: false, delay: false);
            NotificationCenter.RaiseShowMenu(MenuShowType.MENU_HIDE_ALL);
            DramaScreen.CreateDrama(drama);
        }

        static void Finish(Action next)
        {
            NotificationCenter.RaiseShowMenu(MenuShowType.MENU_SHOW_ALL);
            MusicManager.LoadAndPlay(MusicManager.BGM_Home);
            next();
        }
    }
}
