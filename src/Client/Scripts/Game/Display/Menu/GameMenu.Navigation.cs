/*
 * Holds the ways between the scenes: the buttons of the bar, the sliding panel of further actions,
 * the back step and the jump that a notification asks for. WireButtons connects the clicks, while
 * ChangeGameState marks a button when it is told of a new state, so the mark follows the scene and
 * not the click. ShowMore and HideMore both go through SlideMore and share moreTween.
 */
using System.Text.Json;

namespace Pembra;

public partial class GameMenu
{
    const string NotificationKey = DesktopReminders.OpenedKey;
    const float MoreShownY = 130, MoreHiddenY = -142, MoreSlide = 0.2f;

    Tween? moreTween;

    SceneObject MoreActionRectT => MoreActionsGo.Node;

    /// <summary>Goes where the notification that opened the game points; without one, runs <paramref name="next"/>.</summary>
    public void HandleNotificationActions(Action next)
    {
        string data = Settings.GetString(NotificationKey);
        if (data != "")
        {
            // Deleted and saved before the jump, so the same notification is not followed again at
            // the next start.
            Settings.DeleteKey(NotificationKey);
            Settings.Save();
        }
        // A page without a scene of its own would leave the title standing behind the bars.
        if (PageOf(data) is not { } page || !BannerItemRender.JumpToPage(page) || Game.Instance.CurrentState == GameState.NONE) next();
    }

    public void Back()
    {
        if (Game.Instance.CurrentState != GameState.GAME_HOME) Game.Instance.CurrentScene?.PopScreen();
    }

    /// <summary>None for a broken notification, or one older than this start of the game.</summary>
    static int? PageOf(string notification)
    {
        try
        {
            var fields = JsonUtils.JsonToDictionary(notification);
            long now = DateTimeUtils.CurrentTimeSeconds();
            // Without a time stamp the difference is 0 and the notification counts as fresh. With
            // RealTime at 10 the limit is 13: a stamp 12 seconds off passes, one 20 seconds off is
            // stale.
            bool stale = Math.Abs(Convert.ToDouble(fields.GetValueOrDefault("unix", now)) - now) > Clock.RealTime + 3;
            return stale ? null : fields.GetNullableInt32("navigation");
        }
        catch (Exception e) when (e is JsonException or FormatException or InvalidCastException or OverflowException)
        {
            return null;
        }
    }

    void WireButtons()
    {
        homeBtn.Click += Game.ShowHome;
        dramaBtn.Click += Game.ShowDrama;
        monsterBtn.Click += Game.ShowMonster;
        gachaBtn.Click += OpenSummons;
        shopBtn.Click += OpenEvents;
        moreBtn.Click += ShowMore;
        ShowDetailBtn.Click += ShowDetail;
        CaptainBtn.Click += OpenProfile;
        MaskBtn.Click += () => HideMore(tween: true);
        MoreActionsGo.MoveOutAction = HideMore;
    }

    static void OpenSummons()
    {
        // A further tap while the scene is open must not start the intro again.
        if (Game.Instance.CurrentState == GameState.GAME_GACHA) return;
        if (Runtime.getOrDefaultBool("enable.gacha.intro", false)) GachaIntro.Instance.ShowIntroDramas(_ => Game.ShowGacha());
        else Game.ShowGacha();
    }

    static void OpenEvents() => EventManager.ShowIntroDramaFromMenu(enter =>
    {
        if (enter) EventManager.EnterEventScreen();
        else Game.ShowActivity(0);
    });

    static void OpenProfile()
    {
        AvartarScreen.ShowAvartarDetailsScreen(false);
        if (!Me.PvpSwitchOn) AlertManager.Instance.RemoveAlertById(PVPManager.ChallengedAlertKey, 1);
    }

    void positionContents()
    {
        var buttons = GameBarBtns.Children;
        float width = GameBarBtns.Width / buttons.Count;
        // Six buttons on a bar 600 wide get 100 each, with their centres from -250 to 250 around
        // the middle of the bar.
        for (int i = 0; i < buttons.Count; i++) (buttons[i].Width, buttons[i].LocalX) = (width, width * (i + 0.5f) - GameBarBtns.Width / 2);
    }

    void renderLockedBtns()
    {
        homeBtn.Lock(Me.Level < GameConst.NavHomeLockedLevel);
        dramaBtn.Lock(Me.Level < GameConst.NavPVELockedLevel);
        monsterBtn.Lock(Me.Level < GameConst.NavMergeLockedLevel);
        gachaBtn.Lock(Me.Level < GameConst.NavGachaLockedLevel);
        shopBtn.Lock(Me.Level < GameConst.NavEventLockedLevel);
        moreBtn.Lock(Me.Level < GameConst.NavMoreLockedLevel);
        MoreActionsGo.renderLockedBtns();
    }

    void ChangeGameState(GameState state, object? key, object? data)
    {
        // States not named here light moreBtn. For the named ones the selection inside the panel
        // is cleared below, so that two places are not marked at once.
        var current = state switch
        {
            GameState.GAME_HOME or GameState.GAME_AVARTAR => homeBtn,
            GameState.GAME_DRAMA => dramaBtn,
            GameState.GAME_GACHA => gachaBtn,
            GameState.GAME_MONSTER => monsterBtn,
            GameState.GAME_RAID_EVENT or GameState.GAME_ROUTINE or GameState.GAME_TOWER_EVENT => shopBtn,
            _ => moreBtn,
        };
        foreach (var button in (NavButton[])[homeBtn, dramaBtn, monsterBtn, gachaBtn, shopBtn, moreBtn]) button.Select(button == current);
        if (current != moreBtn) MoreActionsGo.changeSelectedState(null);
    }

    void ShowMore()
    {
        MoreActionRectT.SetActive(true);
        // The mask comes on when the slide has ended, so it cannot be tapped to close a panel that
        // is still arriving.
        SlideMore(MoreShownY, () =>
        {
            MoreActionRectT.MoveToFront();
            MaskBtn.Node.SetActive(true);
        });
    }

    void HideMore(bool tween)
    {
        MaskBtn.Node.SetActive(false);
        MoreActionRectT.MoveToBack();
        // A panel 200 high goes to -200, one 100 high to -142, so a taller panel is moved further
        // down.
        SlideMore(Math.Min(MoreHiddenY, -MoreActionRectT.Height), () => MoreActionRectT.SetActive(false));
        // SlideMore has just set moreTween, so it is not null. Completing it puts the panel at its
        // goal and switches it off at once.
        if (!tween) moreTween!.Complete();
    }

    void SlideMore(float y, Action then)
    {
        // The earlier slide is dropped first, or two tweens would pull the panel to different
        // heights.
        moreTween?.Kill();
        moreTween = MoreActionRectT.TweenAnchoredY(y, MoreSlide).Eased(Ease.OutSine).OnComplete(then);
    }
}
