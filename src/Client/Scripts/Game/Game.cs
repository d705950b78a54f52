namespace Pembra;

/// <summary>Owns navigation: swaps the scene when the state changes, restarts the client, and hears the back key and the window.</summary>
public class Game : SceneSingleton<Game>
{
    const float UnloadDelay = 1.5f;
    const float Lull = 1; // one scene follows another within less

    static readonly Dictionary<GameState, SceneStateData> sceneTypes = new()
    {
        [GameState.GAME_HOME] = SceneStateData.Create(typeof(HomeSceneType)),
        [GameState.GAME_DRAMA] = SceneStateData.Create(typeof(DramaSceneType)),
        [GameState.GAME_GACHA] = SceneStateData.Create(typeof(GachaSceneType)),
        [GameState.GAME_MONSTER] = SceneStateData.Create(typeof(MonsterSceneType)),
        [GameState.GAME_SCENE_TEST] = SceneStateData.Create(typeof(GachaTestScreenType)),
        [GameState.GAME_GUILD] = SceneStateData.Create(typeof(GuildScreenType)),
        [GameState.GAME_RAID_EVENT] = SceneStateData.Create(typeof(RaidEventSceneType)),
        [GameState.GAME_ROUTINE] = SceneStateData.Create(typeof(RoutineSceneType)),
        [GameState.GAME_TOWER_EVENT] = SceneStateData.Create(typeof(TowerEventSceneType), music: ""),
        [GameState.GAME_AVARTAR] = SceneStateData.Create(typeof(AvartarScreenType)),
    };

    readonly Queue<Action> news = [];   // what waits until the player is free
    ZonedDateTime? pauseGameTime;
    float idleTime;
    static MoreActions More => Instance.GameMenuInstance.MoreActionsGo;

    static Game() => GameClient.Restarted += () => CanPauseGameFlag = false;

    /// <summary>False until start-up has finished: before that, minimising the window means nothing.</summary>
    public static bool CanPauseGameFlag { get; set; }

    /// <summary>The menu bar; there is none before the end of start-up.</summary>
    public GameMenu GameMenuInstance { get; set; } = null!;
    public Canvas MainCanvasView => SceneManager.Instance.mainCanvas;
    public GameState CurrentState { get; private set; }

    /// <summary>None in a battle, whose manager has a scene of its own.</summary>
    public UIScene? CurrentScene { get; private set; }

    /// <summary>
    /// In the menus, with nothing open or moving. Something may be about to follow all the same: see <see cref="WhenPlayerIsFree"/>.
    /// </summary>
    public static bool IsPlayerFree => CanPauseGameFlag && !FTUEManager.IsNewUser && Instance.GameMenuInstance is { Node.IsActive: true }
        && !BattleManager.Exists && DramaScreen.IsShowingInstance is null && Instance.CurrentScene?.CurrentScreen is not BaseGachaResultScreen
        && !PopupManager.Instance.AnyOpenDialogs() && !HardwareUtil.AreTouchesHeld;

    static bool useScreenCover => Globals.SimWidth > Globals.MaxWidth;

    protected override void AfterAwake()
    {
        JRPC.GoHome = TryGoHome;
        NotificationCenter.GameChangeScene += ChangeGameState;
        NotificationCenter.UpdateGuild += GuildScreen.Follow;
        NotificationCenter.GamePreInitComplete += GamePreInitCompleteEvent;
        NotificationCenter.GameInitComplete += GameInitCompleteEvent;
        Globals.Measure(Globals.ScreenWidth, Globals.ScreenHeight);
    }

    protected override void Started()
    {
        if (JRPC.Exists) JRPC.UnhandledRPCError += LeaveDeprecatedGuild; // the layers alone have no line to a server
        if (useScreenCover) SceneObjectHelper.CreateUI("UI/Msic/TopScreenCover", SceneManager.Instance.sceneLayer.Parent);
    }

    protected override void Frame()
    {
        if (Keys.WentUp(Key.Escape)) HardwareUtil.RespondToBackButton();
        if (news.Count > 0) WaitToShowNews();
    }

    protected override void AppPaused(bool paused)
    {
        if (!CanPauseGameFlag) return;
        var now = GameTimeZoneInfo.Current.now();
        if (paused) pauseGameTime = now;
        else if (pauseGameTime != null && (now - pauseGameTime).TotalSeconds > GameConst.GameHoldTime * 60)
        {
            pauseGameTime = null;
            Reload();
        }
        SaveChoices();
    }

    protected override void AppQuitting() => SaveChoices();

    static void SaveChoices()
    {
        MonsterDetailViewHelper.SaveViewedDataToDisk();
        LocalData.SaveToDisk();
    }

    protected override void BeforeDestroy()
    {
        NotificationCenter.GameChangeScene -= ChangeGameState;
        NotificationCenter.UpdateGuild -= GuildScreen.Follow;
        NotificationCenter.GamePreInitComplete -= GamePreInitCompleteEvent;
        NotificationCenter.GameInitComplete -= GameInitCompleteEvent;
    }

    /// <summary>For what nobody has tapped for: it waits for a lull in the player's doings, and for whatever waits already.</summary>
    public static void WhenPlayerIsFree(Action show) => Instance.news.Enqueue(show);

    /// <summary>Back to the title, at the end of this frame.</summary>
    public static void Reload()
    {
        CanPauseGameFlag = false;
        NotificationCenter.ClearGameDidLoad();
        World.LoadScene(Bootstrap.FirstScene);
    }

    public static void CreateNewAccount(Action? beforeReload = null)
    {
        string language = LocManager.Instance.UserPreferedLocale;
        DeviceManager.Instance.DeleteUser();
        Settings.DeleteAll();
        if (language != "") LocManager.Instance.UserPreferedLocale = language; // the account goes, its reader stays
        Settings.Save();
        beforeReload?.Invoke();
        Reload();
    }

    public static void DataOutOfSync()
    {
        var dialog = ErrorHandlers.OpenOnTop("error_label", "label_data_outofsync", null, "btn_ok");
        dialog.ShowCloseButton = true;
        dialog.SetCloseBtnAutoClose();
        dialog.CloseDelegate = Reload;
    }

    /// <summary>Asks for a rating, once for each version of a game that is in a store.</summary>
    public static void DoRateGameAction()
    {
        string version = PluginFunctions.GetBundleVersion();
        if (Deployment.Current.PackageId == "" || LocalData.Get<string>(LocalDataType.AppRateGameVer) == version) return;
        RateAppDialog.Show();
        LocalData.SaveData(LocalDataType.AppRateGameVer, version);
    }

    /// <summary>Once the next scene has settled, lets go of what only the old one held.</summary>
    public void ClearUnusedAssets() => CallAfter(UnloadDelay, () => GC.Collect(GC.MaxGeneration, GCCollectionMode.Optimized, blocking: false));

    // The cipher texts are completed at each start, from their seeds and the pieces that the title's lock template hands over.
    public static string GetEventKey(string baseText, string piece) => KeyPieces.Complete(baseText, piece, KeyPieces.AssetPrefix);

    public static string GetEventKey2(string baseText, string piece) => KeyPieces.Complete(baseText, piece, KeyPieces.RpcPrefix);

    public static void ShowHome() => Show(GameState.GAME_HOME, null, StatsEventNames.NAV_TAP_HOME);

    public static void ShowDrama() => Show(GameState.GAME_DRAMA, DramaSceneType.STORY_SCREEN, StatsEventNames.NAV_TAP_PVE);

    public static void ShowGacha() => Show(GameState.GAME_GACHA, GachaSceneType.Gacha_SCREEN, StatsEventNames.NAV_TAP_SUMMON);

    public static void ShowMonster() => Show(GameState.GAME_MONSTER, MonsterSceneType.Monster_Merge_SCREEN, StatsEventNames.NAV_TAP_CARD);

    /// <summary>Opens the events screen with the number of a tab, or with whatever else it understands.</summary>
    public static void ShowActivity(object? data) => Show(GameState.GAME_ROUTINE, RoutineSceneType.ROUTINE_EVENT_SCREEN, null, data);

    public static void ShowShop() => More.SwitchToShowCashBuy();

    public static void ShowTeamEdit(bool eventTeams) => More.SwitchToShowTeamEdit(eventTeams);

    public static void ShowGoods() => More.SwitchToShowGoods();

    // There is no home before the end of start-up and tutorial, nor while a battle's result has its rewards to hand over.
    static bool TryGoHome()
    {
        var battle = BattleManager.Exists ? BattleManager.Instance.GetCurrentBattle() as WaveBattle : null;
        if (!CanPauseGameFlag || FTUEManager.IsNewUser || battle is { ShowsResult: true }) return false;

        battle?.CloseBattle(); // or one that waits for its result or a revive would stay behind the home screen
        PopupManager.Instance.GetOpenDialogs().OfType<MonsterDetailsView>().ToList().ForEach(details => details.CloseDialog(immediately: true));
        ShowHome();
        return true;
    }

    // A merge has moved the player on while they were looking at a page about their old guild.
    static void LeaveDeprecatedGuild(RawResponse answer)
    {
        if (answer.errCode == (int)GameErrorCodes.DeprecatedGuildPage) GuildScreen.Show(0);
    }

    void ChangeGameState(GameState state, object? screenKey, object? data)
    {
        if (state != CurrentState) Enter(state);
        if (CurrentScene is GameScene scene && sceneTypes.ContainsKey(state))
            scene.PushScreen(screenKey is null ? scene.GetDefaultType() : Convert.ToInt32(screenKey), data);
    }

    void Enter(GameState state)
    {
        if (CurrentScene.IsAlive()) CurrentScene.Remove();
        CurrentScene = null;
        CurrentState = state;
        ClearUnusedAssets();
        if (state == GameState.GAME_BATTLE)
        {
            SaveChoices(); // behind the loading screen, where nobody waits for the disk; a crash costs only what was chosen since
            return;
        }

        var layer = SceneManager.Instance.sceneLayer;
        SceneObjectHelper.ClearUI(layer);
        string template = AssetURL.UI(state == GameState.GAME_UISCENE ? "UIScene" : "GameScene", "Scenes");
        CurrentScene = SceneObjectHelper.CreateUI<UIScene>(template, layer)!;
        if (CurrentScene is not GameScene scene || !sceneTypes.TryGetValue(state, out var row)) return;

        if (row.backgroundMusic != "") MusicManager.PlayMusic(row.backgroundMusic, true);
        scene.SetSceneType(row.type);
        scene.cacheMode = row.mode;
    }

    void WaitToShowNews()
    {
        idleTime = IsPlayerFree ? idleTime + Clock.FrameTime : 0;
        if (idleTime < Lull) return;
        idleTime = 0;
        news.Dequeue()();
    }

    void GamePreInitCompleteEvent(string key1, string key2, string key3, string key4)
    {
        GameConst.AssetsSalt = GetEventKey(GameConst.AssetsSalt, key1);
        GameConst.AssetsPassword = GetEventKey(GameConst.AssetsPassword, key2);
        GameConst.AssetsPasswordSalt = GetEventKey(GameConst.AssetsPasswordSalt, key3);
        GameConst.AssetIV = GetEventKey(GameConst.AssetIV, key4);
    }

    void GameInitCompleteEvent(string key1, string key2, string key3, string key4)
    {
        GameConst.EncyptSalt = GetEventKey2(GameConst.EncyptSalt, key1);
        GameConst.DefaultPassword = GetEventKey2(GameConst.DefaultPassword, key2);
        GameConst.PasswordSalt = GetEventKey2(GameConst.PasswordSalt, key3);
    }

    static void Show(GameState state, Enum? screen, string? usageEvent, object? data = null)
    {
        NotificationCenter.RaiseChangeScene(state, screen, data);
        if (usageEvent != null) StatNotification.SendSingerEvent(usageEvent);
    }
}
