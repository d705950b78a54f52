/*
 * Drives the permanent menu: the player's figures, the navigation buttons and a panel of further
 * actions that slides in. Init subscribes to NotificationCenter and wires the buttons,
 * CreateChildren fills in the present values and starts with the panel shut, and OnExit takes the
 * subscriptions off. In between, the events lead to small update methods that read the player's
 * values from Me. Clicks ask for a scene, and the GameChangeScene event leads to ChangeGameState,
 * which marks the button. ShowMore and HideMore share moreTween, so a new slide replaces the one
 * before.
 */
using System.Text.Json;

namespace Pembra;

/// <summary>The two bars that stay through all scenes: who the player is and what they own, and the way to everything.</summary>
public class GameMenu : BaseView
{
    const string NotificationKey = DesktopReminders.OpenedKey;
    const float MoreShownY = 130, MoreHiddenY = -142, MoreSlide = 0.2f;

    public Text NameTxt = null!, LevelField = null!, CoinField = null!, CashField = null!;
    public ProgressPercentBar ExpBar = null!;
    public TopMenuEnergy EnergyView = null!;
    public SceneObject GameBarBtns = null!;
    public NavButton homeBtn = null!, dramaBtn = null!, monsterBtn = null!, gachaBtn = null!, shopBtn = null!, moreBtn = null!;
    public Button? AddCash;
    public Button ShowDetailBtn = null!, MaskBtn = null!, CaptainBtn = null!;
    public SceneObject TopBar = null!, GameBarStretch = null!, GameBar = null!, CaptainHolder = null!;
    public MoreActions MoreActionsGo = null!;

    /// <summary>
    /// Looked up by OnLevelUp. While it is null, UpdateEnergy leaves the display alone, as it has
    /// no maximum to show.
    /// </summary>
    UserExpLevelConfig? expLevelConfig;
    MonsterRawImage? captainIcon;
    /// <summary>
    /// The DescId whose picture is loaded, kept so that an unchanged captain is not loaded again.
    /// </summary>
    string captainID = "";
    Tween? coinPulse;
    Tween? moreTween;

    /// <summary>Set by the screens on which such messages are read anyway.</summary>
    public bool BlockChatAlertUpdate { get; set; }
    public bool BlockFriendChatAlertUpdate { get; set; }

    static Player Me => Player.Instance;
    SceneObject MoreActionRectT => MoreActionsGo.Node;

    // It subscribes for its whole life rather than while shown: it must be right the moment a battle gives the screen back.
    public override void Init()
    {
        NotificationCenter.GameMenuShow += MenuShowChange;
        NotificationCenter.UpdateCoin += UpdateCoin;
        NotificationCenter.UpdateCash += UpdateCash;
        NotificationCenter.UpdateEnergy += UpdateEnergy;
        NotificationCenter.LevelUp += OnLevelUp;
        NotificationCenter.UpdateExp += UpdateExp;
        NotificationCenter.UpdateName += OnNameChanged;
        NotificationCenter.UpdateFreeGacha += AlertManager.RaiseFreeGachaNumAlert;
        NotificationCenter.UpdateEventGacha += AlertManager.RaiseFreeGachaNumAlert;
        NotificationCenter.GameChangeScene += ChangeGameState;
        NotificationCenter.UpdatePlayerCaptain += UpdateCaptainIcon;
        NotificationCenter.StoreInitialized += OnStoreInitialized;
        if (ChatManager.Exists) ChatManager.Instance.MessageEvent += onWhipserMessage;

        WireButtons();
        UpdateCaptainIcon();
    }

    public override void CreateChildren()
    {
        // Brings the energy and the button locks up to date as well, so neither needs a call of
        // its own here.
        OnLevelUp();
        UpdateCoin();
        UpdateCash();
        UpdateExp();
        OnNameChanged();
        positionContents();
        initAlertItems();
        // Done without a tween, so the panel is not seen sliding away when the menu first appears.
        HideMore(tween: false);
    }

    /// <summary>
    /// Has to mirror Init: a subscription left behind would keep this menu alive and call it after
    /// it has gone. Removing a handler that is no longer subscribed does nothing, which covers
    /// OnStoreInitialized, as that takes itself off.
    /// </summary>
    public override void OnExit()
    {
        NotificationCenter.GameMenuShow -= MenuShowChange;
        NotificationCenter.UpdateCoin -= UpdateCoin;
        NotificationCenter.UpdateCash -= UpdateCash;
        NotificationCenter.UpdateEnergy -= UpdateEnergy;
        NotificationCenter.LevelUp -= OnLevelUp;
        NotificationCenter.UpdateExp -= UpdateExp;
        NotificationCenter.UpdateName -= OnNameChanged;
        NotificationCenter.UpdateFreeGacha -= AlertManager.RaiseFreeGachaNumAlert;
        NotificationCenter.UpdateEventGacha -= AlertManager.RaiseFreeGachaNumAlert;
        NotificationCenter.GameChangeScene -= ChangeGameState;
        NotificationCenter.UpdatePlayerCaptain -= UpdateCaptainIcon;
        NotificationCenter.StoreInitialized -= OnStoreInitialized;
        if (ChatManager.Exists) ChatManager.Instance.MessageEvent -= onWhipserMessage;
    }

    /// <summary>Goes where the notification that opened the game points; without one, runs <paramref name="next"/>.</summary>
    public void HandleNotificationActions(Action next)
    {
        string data = Settings.GetString(NotificationKey);
        if (data != "")
        {
            // Removed before the jump is tried, so even a page that cannot be opened is not asked
            // for again at the next start.
            Settings.DeleteKey(NotificationKey);
            Settings.Save();
        }
        // A page without a scene of its own would leave the title standing behind the bars.
        if (PageOf(data) is not { } page || !BannerItemRender.JumpToPage(page) || Game.Instance.CurrentState == GameState.NONE) next();
        else if (Me.ReplayLostEnergy > 0) HomeScreen.CheckReplayLostEnergy(); // it is held back until then
    }

    public void Back()
    {
        if (Game.Instance.CurrentState != GameState.GAME_HOME) Game.Instance.CurrentScene?.PopScreen();
    }

    void MenuShowChange(MenuShowType type)
    {
        bool bottom = type is MenuShowType.MENU_SHOW_ALL or MenuShowType.MENU_SHOW_BOTTOM;
        TopBar.SetActive(type is MenuShowType.MENU_SHOW_ALL or MenuShowType.MENU_SHOW_TOP);
        GameBar.SetActive(bottom);
        GameBarStretch.SetActive(bottom);
        // The panel belongs to the lower bar and goes with it. It is shut at once, so that no
        // half-finished slide is left when the bar returns.
        if (!bottom) HideMore(tween: false);
        Node.SetActive(type != MenuShowType.MENU_HIDE_ALL);
    }

    void OnLevelUp()
    {
        LevelField.text = $"{Me.Level}";
        // The text just written serves as the key, so the order matters: level 12 is looked up as
        // "12".
        expLevelConfig = GameConfig.UserExpLevelMap.findById(LevelField.text);
        UpdateEnergy();
        renderLockedBtns();
    }

    void UpdateCoin()
    {
        CoinField.text = Player.GetMoneyNum(Me.Wallet.Coin);
        // Quick changes must not add up: a second one that comes while the scale is 1.1 drops the
        // running pulse and starts over from 1.
        coinPulse?.Kill();
        coinPulse = CoinField.Node.TweenScale(1.15f, 0.1f).From(1).Looped(2, LoopKind.Yoyo);
    }

    void UpdateCash() => CashField.text = Player.GetMoneyNum(Me.Wallet.Gold);

    void UpdateEnergy()
    {
        if (expLevelConfig != null) EnergyView.UpdateEnergy(expLevelConfig.MaxHealth);
    }

    void UpdateExp() => ExpBar.ShowPlayerHpPercent(Me.Exp, -1);

    void OnNameChanged() => NameTxt.text = Me.Name;

    void UpdateCaptainIcon()
    {
        var captain = MonsterCache.Get(Me.CaptainMonsterId);
        CaptainHolder.SetActive(captain != null);
        // When the captain goes, only the holder is hidden; captainID and the icon are kept. If
        // one with the same DescId comes back, showing the holder is enough.
        if (captain is null || captain.DescId == captainID) return;
        captainID = captain.DescId;
        // Made for the first captain that is found and then reused with other data.
        captainIcon ??= CaptainHolder.Add(new MonsterRawImage { cardType = MonsterCardType.ICON_ANDROID });
        captainIcon.SetIDData(MonsterModel.GetAssetID(captainID));
    }

    void ShowDetail()
    {
        SceneObjectHelper.CreateUI("UI/Home/TopMenuDetailView", SceneManager.Instance.menuLayer);
        StatNotification.SendSingerEvent(StatsEventNames.HUB_OPEN);
    }

    static void initAlertItems()
    {
        AlertManager.RaiseFreeGachaNumAlert();
        AlertManager.RaiseGuildAlert();
        AlertManager.RaiseEventAlert();
        AlertManager.RaiseFriendMessageAlert();
        AlertManager.RaiseHalfPriceItemAlert();
        AlertManager.RaiseMailBoxCountAlert();
        AlertManager.RaiseAchievementAlert();
        AlertManager.RaiseAnnouncementAlert();
        if (Me.NewPvpRecord) AlertManager.Instance.SetAlert(PVPManager.ChallengedAlertKey, "", 1);
    }

    void OnStoreInitialized()
    {
        NotificationCenter.StoreInitialized -= OnStoreInitialized;
        AlertManager.RaiseDailyGoldAlert();
    }

    void onWhipserMessage(Whisper.Message message)
    {
        if (message.Channel == GuildManager.guildChatChannel && !BlockChatAlertUpdate)
        {
            // Payloads of another type and the player's own comments end here, so they leave
            // LatestChatMessageId as it is.
            if (message.GetPayloadAs<Rpc.GuildBbsComment>() is not { } comment || comment.UserId == Me.PlayerId) return;
            Me.LatestChatMessageId = comment.Id;
            AlertManager.RaiseGuildAlert();
        }
        else if (message.Channel == SocialManager.FriendChatChannel && !BlockFriendChatAlertUpdate)
        {
            if (message.GetPayloadAs<Rpc.TextMessage>() is { } text) SocialManager.Instance.CountUnread(text);
        }
    }

    /// <summary>None for a broken notification, or one older than this start of the game.</summary>
    static int? PageOf(string notification)
    {
        try
        {
            var fields = JsonUtils.JsonToDictionary(notification);
            long now = DateTimeUtils.CurrentTimeSeconds();
            // Stamps ahead of now are judged like those behind it, and a missing stamp counts as
            // now. With RealTime at 60 the limit is 63: a stamp from 62 seconds ago passes, one
            // from 64 seconds ago is stale.
            bool stale = Math.Abs(Convert.ToDouble(fields.GetValueOrDefault("unix", now)) - now) > Clock.RealTime + 3;
            return stale ? null : fields.GetNullableInt32("navigation");
        }
        catch (Exception e) when (e is JsonException or FormatException or InvalidCastException or OverflowException)
        {
            // Malformed data counts as no notification, so the caller goes on with its usual next
            // step.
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
        // The bool comes from MoreActions, which thereby chooses between sliding the panel out and
        // shutting it at once.
        MoreActionsGo.MoveOutAction = HideMore;
    }

    static void OpenSummons()
    {
        // Without this, a tap on the button of the open scene could play the intro again. The
        // intro itself is off unless the setting turns it on.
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
        // The visit clears the challenge alert only while PvpSwitchOn is false; otherwise it
        // stays.
        if (!Me.PvpSwitchOn) AlertManager.Instance.RemoveAlertById(PVPManager.ChallengedAlertKey, 1);
    }

    void positionContents()
    {
        var buttons = GameBarBtns.Children;
        // Positions count from the middle of the bar: six buttons on a width of 720 get 120 each,
        // with centres from -300 to 300.
        float width = GameBarBtns.Width / buttons.Count;
        for (int i = 0; i < buttons.Count; i++)
        {
            buttons[i].Width = width;
            buttons[i].LocalX = width * (i + 0.5f) - GameBarBtns.Width / 2;
        }
    }

    void renderLockedBtns()
    {
        // A button is locked below its level and open from exactly that level on.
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
        // Several states share a button, and those not named fall to moreBtn, so a new state
        // lights that one until it is listed here.
        var current = state switch
        {
            GameState.GAME_HOME or GameState.GAME_AVARTAR => homeBtn,
            GameState.GAME_DRAMA => dramaBtn,
            GameState.GAME_GACHA => gachaBtn,
            GameState.GAME_MONSTER => monsterBtn,
            GameState.GAME_RAID_EVENT or GameState.GAME_ROUTINE or GameState.GAME_TOWER_EVENT => shopBtn,
            _ => moreBtn,
        };
        // Select is called on the unmarked buttons too, which clears the mark of the scene before.
        foreach (var button in (NavButton[])[homeBtn, dramaBtn, monsterBtn, gachaBtn, shopBtn, moreBtn]) button.Select(button == current);
        if (current != moreBtn) MoreActionsGo.changeSelectedState(null);
    }

    void ShowMore()
    {
        // The panel has to be active to be seen sliding in. The mask follows when it has arrived,
        // so a tap on it cannot turn the slide round half-way.
        MoreActionRectT.SetActive(true);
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
        // The lower of the two heights wins: a panel 300 high goes to -300, one 100 high stops at
        // -142. It is switched off only at the end, so the slide stays visible.
        SlideMore(Math.Min(MoreHiddenY, -MoreActionRectT.Height), () => MoreActionRectT.SetActive(false));
        // Completing the tween that SlideMore has just stored jumps to the end, where the panel is
        // switched off.
        if (!tween) moreTween!.Complete();
    }

    void SlideMore(float y, Action then)
    {
        // One tween at a time may move the panel. Opening it during a closing slide replaces that
        // slide, and the new one starts from the height reached so far.
        moreTween?.Kill();
        moreTween = MoreActionRectT.TweenAnchoredY(y, MoreSlide).Eased(Ease.OutSine).OnComplete(then);
    }
}
