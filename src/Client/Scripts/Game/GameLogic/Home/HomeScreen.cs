namespace Pembra;

/// <summary>Where the player arrives: the season's scenery, the banners, and a guide who talks.</summary>
public partial class HomeScreen : SceneScreen
{
    const string BackgroundPath = "Textures/HomeBG/{0}";

    public SceneObject PromosContainer = null!;
    public AssetRawImage DramaBytesBG = null!;
    public Button SpeakerBtn = null!, MusicBtn = null!;
    public OnUpdateComponent? onUpate;

    BannerView? bannerView;

    /// <summary>The guide has greeted the player since start-up.</summary>
    public static bool LoginDramaShowed { get; set; }

    static Player Me => Player.Instance;

    /// <summary>Opens the home scene, and above it, one after the other, whatever has waited for the player.</summary>
    public static void Show()
    {
        if (Me.LoginBonusBr is null) CheckReplayLostEnergy();
        else PlayerLoginRewardView.Show().ViewExitAction = CheckReplayLostEnergy;
        NotificationCenter.RaiseChangeScene(GameState.GAME_HOME);
    }

    /// <summary>Shows the energy coming back that an unfinished battle had taken.</summary>
    public static void CheckReplayLostEnergy()
    {
        if (Me.ReplayLostEnergy <= 0)
        {
            CheckUnlockPvP();
            return;
        }
        var dialog = Notices.Insistent("title_notice", "replay_lost_energy_message", "btn_ok");
        dialog.SetLocReplacements(new() { ["num"] = Me.ReplayLostEnergy });
        dialog.SetButtonCallbacks(() => Game.Instance.GameMenuInstance.EnergyView.PlayAnimation(Me.ReplayLostEnergy, () =>
        {
            Me.ReplayLostEnergy = 0;
            Me.PlayerEnergyData.AddEnergy(0, isPercent: false, isOverflow: true);
            CheckUnlockPvP();
        }, expend: false));
    }

    public static void CheckUnlockPvP()
    {
        if (Me.StoryData.IsChapterSeen($"{PVPManager.UnlockChapter}")) PVPManager.CheckUnlockPvP(null);
    }

    public override void Init()
    {
        base.Init();
        RawImageLoader.SaveTexture2Cache();
        DropStarterPackBanner();
        resetBanner();
        SpeakerBtn.Click += TapSpeaker;
        MusicBtn.Click += () => HomeMusicSelectPopup.Show(SceneObjectHelper.GetUIPosition(MusicBtn.Node));
        StatNotification.SendSingerEvent(StatsEventNames.ENTRY_HOME);
        if (LoginRewardManager.Exists) LoginRewardManager.Instance.SetRefreshable(true);
    }

    public override void ConfigListeners()
    {
        NotificationCenter.RefreshLoginReward += ClaimLoginReward;
        NotificationCenter.RemoveStarterPackBanner += resetBanner;
        NotificationCenter.ResetBanner += resetBanner;
        StatNotification.SendBeginLoginEvent(StatsEventNames.HOME_STAY_TIME);
    }

    public override void RemoveListeners()
    {
        NotificationCenter.RefreshLoginReward -= ClaimLoginReward;
        NotificationCenter.RemoveStarterPackBanner -= resetBanner;
        NotificationCenter.ResetBanner -= resetBanner;
        StatNotification.SendEndLoginEvent(StatsEventNames.HOME_STAY_TIME);
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        var now = Me.timeZoneInfo.now();
        var season = GameConfig.HomeBgMap.allValue.Where(row => Interval.ParseWithServerZone(row.Start, row.End).contains(now));
        DramaBytesBG.LoadImageAtPath(string.Format(BackgroundPath, season.MinBy(row => row.Order)?.DescId ?? "1"));

        Speak(LoginDramaShowed ? DramaActionType.Idle : DramaActionType.Login);
        LoginDramaShowed = true;
    }

    public override void OnExit()
    {
        RawImageLoader.ClearTextureCache();
        Hush();
        if (LoginRewardManager.Exists) LoginRewardManager.Instance.SetRefreshable(false);
    }

    public override void OnHardwareBackButtonPressed() =>
        Notices.Closable("title_notice", "quit_game_label", "btn_cancel", "btn_ok").SetButtonCallbacks(() => { }, GameUtils.GameQuit);

    /// <summary>A pack that is no longer on sale is no longer advertised.</summary>
    static void DropStarterPackBanner()
    {
        if (!IapManager.IsOpen || GameConfig.GetStarterPackBannerId() is not { } banner) return;
        if (!IapManager.Instance.ActiveItemsConfig.ContainsKey(IapHelper.StarterPackId)) Me.BannerIds.Remove(banner);
    }

    static void ClaimLoginReward() => LoginRewardManager.Instance.ClaimLoginRewardNextDay(() =>
    {
        if (Me.LoginBonusBr != null) PlayerLoginRewardView.Show();
    });

    void resetBanner()
    {
        bannerView?.Node.Destroy();
        bannerView = SceneObjectHelper.CreateUI<BannerView>("UI/Banner/BannerView", PromosContainer);
        bannerView?.Create(Navigation.Home, null);
    }
}
