namespace Pembra;

/// <summary>The two bars that stay through all scenes: who the player is and what they own, and the way to everything.</summary>
public partial class GameMenu : BaseView
{
    public Text NameTxt = null!, LevelField = null!, CoinField = null!, CashField = null!;
    public ProgressPercentBar ExpBar = null!;
    public TopMenuEnergy EnergyView = null!;
    public SceneObject GameBarBtns = null!;
    public NavButton homeBtn = null!, dramaBtn = null!, monsterBtn = null!, gachaBtn = null!, shopBtn = null!, moreBtn = null!;
    public Button? AddCash;
    public Button ShowDetailBtn = null!, MaskBtn = null!, CaptainBtn = null!;
    public SceneObject TopBar = null!, GameBarStretch = null!, GameBar = null!, CaptainHolder = null!;
    public MoreActions MoreActionsGo = null!;

    UserExpLevelConfig? expLevelConfig;
    MonsterRawImage? captainIcon;
    string captainID = "";
    Tween? coinPulse;

    /// <summary>Set by the screens on which such messages are read anyway.</summary>
    public bool BlockChatAlertUpdate { get; set; }
    public bool BlockFriendChatAlertUpdate { get; set; }

    static Player Me => Player.Instance;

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
        OnLevelUp();
        UpdateCoin();
        UpdateCash();
        UpdateExp();
        OnNameChanged();
        positionContents();
        initAlertItems();
        HideMore(tween: false);
    }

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

    void MenuShowChange(MenuShowType type)
    {
        bool bottom = type is MenuShowType.MENU_SHOW_ALL or MenuShowType.MENU_SHOW_BOTTOM;
        TopBar.SetActive(type is MenuShowType.MENU_SHOW_ALL or MenuShowType.MENU_SHOW_TOP);
        GameBar.SetActive(bottom);
        GameBarStretch.SetActive(bottom);
        if (!bottom) HideMore(tween: false);
        Node.SetActive(type != MenuShowType.MENU_HIDE_ALL);
    }

    void OnLevelUp()
    {
        LevelField.text = $"{Me.Level}";
        expLevelConfig = GameConfig.UserExpLevelMap.findById(LevelField.text);
        UpdateEnergy();
        renderLockedBtns();
    }

    void UpdateCoin()
    {
        CoinField.text = Player.GetMoneyNum(Me.Wallet.Coin);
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
        if (captain is null || captain.DescId == captainID) return;
        captainID = captain.DescId;
        captainIcon ??= CaptainHolder.Add(new MonsterRawImage { cardType = MonsterCardType.ICON_ANDROID });
        captainIcon.SetIDData(MonsterModel.GetAssetID(captainID));
    }

    void ShowDetail()
    {
        SceneObjectHelper.CreateUI("UI/Home/TopMenuDetailView", SceneManager.Instance.menuLayer);
        StatNotification.SendSingerEvent(StatsEventNames.HUB_OPEN);
    }
}
