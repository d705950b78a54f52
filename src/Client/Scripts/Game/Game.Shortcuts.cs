/*
 * Gives the rest of the client static calls for moving between screens. Scene changes go through
 * Show, which raises a notification that ChangeGameState answers; shop, team editing and goods go
 * to the menu's MoreActions instead.
 */
namespace Pembra;

public partial class Game
{
    /// <summary>
    /// Looked up at each call, and usable only once GameMenuInstance has been set.
    /// </summary>
    static MoreActions More => Instance.GameMenuInstance.MoreActionsGo;

    public static void ShowHome() => Show(GameState.GAME_HOME, null, StatsEventNames.NAV_TAP_HOME);
    public static void ShowDrama() => Show(GameState.GAME_DRAMA, DramaSceneType.STORY_SCREEN, StatsEventNames.NAV_TAP_PVE);
    public static void ShowGacha() => Show(GameState.GAME_GACHA, GachaSceneType.Gacha_SCREEN, StatsEventNames.NAV_TAP_SUMMON);
    public static void ShowMonster() => Show(GameState.GAME_MONSTER, MonsterSceneType.Monster_Merge_SCREEN, StatsEventNames.NAV_TAP_CARD);

    /// <summary>Opens the events screen with the number of a tab, or with whatever else it understands.</summary>
    public static void ShowActivity(object? data) => Show(GameState.GAME_ROUTINE, RoutineSceneType.ROUTINE_EVENT_SCREEN, null, data);

    public static void ShowShop() => More.SwitchToShowCashBuy();
    public static void ShowTeamEdit(bool eventTeams) => More.SwitchToShowTeamEdit(eventTeams);
    public static void ShowGoods() => More.SwitchToShowGoods();

    /// <summary>
    /// A null screen makes the scene choose its default one, as for home. A null usageEvent, as for
    /// the events screen, sends no statistics.
    /// </summary>
    static void Show(GameState state, Enum? screen, string? usageEvent, object? data = null)
    {
        NotificationCenter.RaiseChangeScene(state, screen, data);
        if (usageEvent != null) StatNotification.SendSingerEvent(usageEvent);
    }
}
