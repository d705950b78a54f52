/*
 * Leads through start-up in three phases. Started sets the culture, adds the managers needed early
 * and creates the title view, which gets StartInit and LoadComplete as callbacks. StartInit adds
 * the steps to the graph and has progress set to 100 when they are complete. LoadComplete removes
 * the graph, creates the menu, opens the home screen or the tutorial, adds the remaining managers
 * and destroys this component.
 */
using System.Globalization;

namespace Pembra;

/// <summary>Leads from the first frame of the main scene to a game that can be played, then removes itself.</summary>
public class GameInitManager : Component
{
    /// <summary>What is logged when the game can be played.</summary>
    public const string Finished = "Start-up finished";

    internal const string TitlePath = "UI/Msic/GameInitLoading";

    GameInitLoadingView initView = null!;

    /// <summary>The logo shows once in a process, not at each restart.</summary>
    internal static bool isAppFirstStartUp { get; set; } = true;

    static SceneObject GameNode => Game.Instance.Node;

    protected override void Started()
    {
        _ = Platform.Locale; // read while the culture is still the user's
        // Numbers and dates now read and print alike whatever the device's language: 1.5 stays
        // "1.5", where a German culture would write "1,5". The defaults cover threads without a
        // culture of their own.
        CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
        CultureInfo.CurrentUICulture = CultureInfo.DefaultThreadCurrentUICulture = CultureInfo.InvariantCulture;
        // Holds during start-up only; LoadComplete sets it back to false.
        JRPC.JRPCErrorNotShowClose = true;
        // The setter ignores this while IsBackButtonCanChange is false; a restart of the client
        // sets that to true again.
        HardwareUtil.IsBackButtonEnabled = true;

        GameNode.Add<ServerUrlManager>();
        SceneObjectHelper.GetOrCreateSceneObject("AssetBundles").Add<AssetsManifestManager>();
        GameNode.Add<LocManager>();
        GameNode.Add<ServerErrorManager>();
        GameNode.Add<CrashReportManager>();

        // Before the title, whose windows have buttons too.
        SpritesCache.AddSpriteFramesFromAtlas("Share");
        SpritesCache.AddSpriteFramesFromAtlas("Share2");

        initView = SceneObjectHelper.CreateUI<GameInitLoadingView>(TitlePath, SceneManager.Instance.sceneLayer)!;
        initView.GoGameAction = StartInit;
        initView.CompleteCallback = LoadComplete;
        AndroidPermissionGranter.SetUp();

        if (!isAppFirstStartUp) initView.ShowProgress(true);
        else CompanyLogoEffect.Show(() =>
        {
            initView.ShowProgressEffect(null);
            isAppFirstStartUp = false;
        });
    }

    /// <summary>Adds the steps of start-up to the graph's object. They run from the next frame on.</summary>
    public static void AddInitActions()
    {
        // The order of these lines isn't the order of the run, which follows from the predecessors
        // that the steps name in their constructors. LocalNotificationsInitAction, for one, is
        // added fifth but names UserLoadInitAction, added eighth. A new step needs a line here as
        // well as its predecessors.
        var graph = InitActionManager.Instance.Node;
        graph.Add<ServerMetaInitAction>();
        graph.Add<AssetManifestInitAction>();
        graph.Add<GameConfigInitAction>();
        graph.Add<LocInitAction>();
        graph.Add<LocalNotificationsInitAction>();
        graph.Add<DeviceAccountInitAction>();
        graph.Add<UserLoginInitAction>();
        graph.Add<UserLoadInitAction>();
        graph.Add<AnalyticsInitAction>();
        graph.Add<StatInitAction>();
        graph.Add<PostLoadInitAction>();
        graph.Add<AssetsPreloadInitAction>();
        graph.Add<LocalShareAssetLoadInitAction>();
        graph.Add<MonsterLocStringInitAction>();
        graph.Add<ChatInitAction>();
        graph.Add<EventInitAction>();
    }

    void StartInit()
    {
        NotificationCenter.RaiseInitProgress(0);
        AddInitActions();
        InitActionManager.CallWhenComplete(InitComplete);
    }

    static void InitComplete() => NotificationCenter.RaiseInitProgress(100);

    void LoadComplete()
    {
        NotificationCenter.RaiseShowMainBG(true);
        Game.CanPauseGameFlag = true;
        if (InitActionManager.Exists) InitActionManager.Instance.Node.Destroy();
        JRPC.JRPCErrorNotShowClose = false;
        NotificationCenter.RaiseGameDidLoad();

        // GoHome calls into this instance, so the menu has to be created before the branch below.
        Game.Instance.GameMenuInstance = SceneObjectHelper.CreateUI<GameMenu>("UI/HUD/GameMenu", SceneManager.Instance.menuLayer)!;
        GameNode.Add<BannerManager>();

        // The saved progress of the first tutorial series decides: Done leads home, and another
        // value is the step at which the tutorial goes on.
        string step = FTUEManager.GetData().GetSeriesProgress(FTUEData.FirstSeries);
        if (step == FTUEData.Done) GoHome();
        else ContinueTutorial(step);
        if (!FTUEManager.IsNewUser) MusicManager.PlayMusic(MusicManager.BGM_Home, true);

        GameNode.Add<ParticleManager>();
        GameNode.Add<RoutineManager>();
        GameNode.Add<IapManager>();
        GameNode.Add<SnAccountBindingManager>();
        GameNode.Add<AnnouncementManager>();
        SceneObjectHelper.GetOrCreateSceneObject(PushNotificationManager.GO_NAME).Add<PushNotificationManager>();
        // The cards in season come from GameConfig, which a step of the graph has loaded by now.
        GameNode.Add<GameInitCardManager>().CheckLoadingCard();
        DestroyComponent();
        Log.Info(Finished);
    }

    static void GoHome()
    {
        HomeScreen.LoginDramaShowed = false;
        Game.Instance.GameMenuInstance.HandleNotificationActions(HomeScreen.Show);
    }

    static void ContinueTutorial(string step)
    {
        // The title view was created on this layer, so it is cleared away before the tutorial step
        // starts.
        SceneObjectHelper.ClearUI(SceneManager.Instance.sceneLayer);
        FTUEManager.Instance.StartFTUEStep(FTUEData.FirstSeries, step);
        // Step "1" alone takes back the main background that LoadComplete has just shown.
        if (step == "1") NotificationCenter.RaiseShowMainBG(false);
    }
}
