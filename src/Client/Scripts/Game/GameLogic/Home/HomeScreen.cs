/*
 * Opens the home page and keeps the guide talking on it. Show chains what waits for the player,
 * the login bonus, the returned energy and the PvP check, through closing and button callbacks,
 * and raises the scene change without waiting for them. Init wires the buttons and the banner,
 * CreateChildren picks the scenery and starts the first line, and OnExit silences the guide. The
 * talk runs in a ring from Speak through setupDramaConfig, Enter, Type and DelayShowIdelDrama back
 * to Speak; these share canShowNextLine, the last speaker and the running tweens, which Hush stops
 * before a new line.
 */
namespace Pembra;

/// <summary>Where the player arrives: the season's scenery, the banners, and a guide who talks.</summary>
public class HomeScreen : SceneScreen
{
    const string BackgroundPath = "Textures/HomeBG/{0}";
    const string DefaultSpeaker = "140001";
    const float SecondsPerCharacter = 0.08f;

    public SceneObject PromosContainer = null!;
    public AssetRawImage DramaBytesBG = null!;
    public Button SpeakerBtn = null!, MusicBtn = null!;
    public OnUpdateComponent? onUpate;
    public Text DramaLine = null!, SpeakerName = null!;
    public MonsterRawImage SpeakerImg = null!;
    public Image FarCloud = null!, NearCloud = null!;
    public DramaSpeakerEffect dramaSpeakerEffect = null!;
    /// <summary>The speech bubble, with all that is written on it.</summary>
    public CanvasGroup DramaLineBG = null!;
    /// <summary>Squashes under a tap.</summary>
    public SceneObject SpeakerBody = null!;

    BannerView? bannerView;
    SoundEffectComponent? currentVoice;
    bool canShowNextLine = true;
    /// <summary>
    /// Zero until the first Enter, so the first line has no earlier portrait to fade out.
    /// </summary>
    int lastDramaSpeakerId;
    SpeakerEmotion lastSpeakerEmotion;
    Tween? fadeDramaLineSeq, dramaLineTween, speakerSequence;

    /// <summary>The guide has greeted the player since start-up.</summary>
    public static bool LoginDramaShowed { get; set; }

    static Player Me => Player.Instance;

    /// <summary>Opens the home scene, and above it, one after the other, whatever has waited for the player.</summary>
    public static void Show()
    {
        // With a bonus waiting, the energy check hangs on ViewExitAction, so that its dialog comes
        // up only when the player leaves the reward view.
        if (Me.LoginBonusBr is null) CheckReplayLostEnergy();
        else PlayerLoginRewardView.Show().ViewExitAction = CheckReplayLostEnergy;
        NotificationCenter.RaiseChangeScene(GameState.GAME_HOME);
    }

    /// <summary>Shows the energy coming back that an unfinished battle had taken.</summary>
    public static void CheckReplayLostEnergy()
    {
        // Nothing to give back must still lead on to the PvP check, or the chain would end here.
        if (Me.ReplayLostEnergy <= 0)
        {
            CheckUnlockPvP();
            return;
        }
        var dialog = Notices.Insistent("title_notice", "replay_lost_energy_message", "btn_ok");
        dialog.SetLocReplacements(new() { ["num"] = Me.ReplayLostEnergy });
        dialog.SetButtonCallbacks(() => Game.Instance.GameMenuInstance.EnergyView.PlayAnimation(Me.ReplayLostEnergy, () =>
        {
            // Cleared in the callback of the animation, which has taken its amount by then; the
            // next Show therefore skips this dialog.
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
        // Goes before resetBanner, so that the id is already out of BannerIds when the banner view
        // is created.
        DropStarterPackBanner();
        resetBanner();
        SpeakerBtn.Click += TapSpeaker;
        MusicBtn.Click += () => HomeMusicSelectPopup.Show(SceneObjectHelper.GetUIPosition(MusicBtn.Node));
        StatNotification.SendSingerEvent(StatsEventNames.ENTRY_HOME);
        if (LoginRewardManager.Exists) LoginRewardManager.Instance.SetRefreshable(true);
    }

    public override void ConfigListeners()
    {
        // These events are static and outlive the screen. Each handler added here must be taken
        // off in RemoveListeners, or a screen that has gone would stay referenced and still be
        // called.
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
        // Of the rows open now, the lowest Order wins: with 3 and 1 both open, 1 is taken. With
        // none open MinBy gives null, and the background falls back to number 1.
        var place = GameConfig.HomeBgMap.Where(row => row.IsOpen(now)).MinBy(row => row.Order);
        DramaBytesBG.LoadImageAtPath(string.Format(BackgroundPath, place?.DescId ?? "1"));
        if (place is { Clouds: not "" }) FarCloud.Color = NearCloud.Color = Color.Parse(place.Clouds);

        // Read before it is set below. The flag is static and so outlives the screen: the first
        // visit asks for a Login line, and later ones for an Idle line while the flag stays set.
        Speak(LoginDramaShowed ? DramaActionType.Idle : DramaActionType.Login);
        LoginDramaShowed = true;
    }

    public override void OnExit()
    {
        RawImageLoader.ClearTextureCache();
        // Takes away the waiting Idle call and the voice's callback, either of which could start
        // another line after the player has left.
        Hush();
        if (LoginRewardManager.Exists) LoginRewardManager.Instance.SetRefreshable(false);
    }

    public override void OnHardwareBackButtonPressed() =>
        Notices.Closable("title_notice", "quit_game_label", "btn_cancel", "btn_ok").SetButtonCallbacks(() => { }, GameUtils.GameQuit);

    /// <summary>Spaces take no time, and a tag counts as one character.</summary>
    public static float TypingTime(string line) => DramaScreen.GetWordLength(line) * SecondsPerCharacter;

    /// <summary>A pack that is no longer on sale is no longer advertised.</summary>
    static void DropStarterPackBanner()
    {
        // With the shop closed or no starter pack banner configured, the player's banner list is
        // left as it is.
        if (!IapManager.IsOpen || GameConfig.GetStarterPackBannerId() is not { } banner) return;
        if (!IapManager.Instance.ActiveItemsConfig.ContainsKey(IapHelper.StarterPackId)) Me.BannerIds.Remove(banner);
    }

    static void ClaimLoginReward() => LoginRewardManager.Instance.ClaimLoginRewardNextDay(() =>
    {
        // The claim can come back without a bonus, so the view opens only when one is there to
        // show.
        if (Me.LoginBonusBr != null) PlayerLoginRewardView.Show();
    });

    void resetBanner()
    {
        // The old view goes first, so that a repeated event replaces the banner instead of
        // stacking a second one in PromosContainer.
        bannerView?.Node.Destroy();
        bannerView = SceneObjectHelper.CreateUI<BannerView>("UI/Banner/BannerView", PromosContainer);
        bannerView?.Create(Navigation.Home, null);
    }

    void TapSpeaker()
    {
        // False while a portrait is being swapped: there is no text to complete yet, and another
        // line would collide with the one coming in.
        if (!canShowNextLine) return;
        SpeakerBody.TweenScale(1, 0.5f).From(0.95f).Eased(Ease.OutElastic);
        // A tap has three outcomes: during typing it completes the text, while the voice alone
        // sounds it brings only the squash, and in silence it asks for a Tap line.
        if (dramaLineTween is { IsDone: false }) dramaLineTween.Complete();
        else if (!currentVoice.IsAlive())
        {
            StatNotification.SendSingerEvent(StatsEventNames.SUNA_TAP);
            onUpate?.ResetNextCall();
            Speak(DramaActionType.Tap);
        }
    }

    void Speak(DramaActionType occasion)
    {
        var now = Me.timeZoneInfo.now();
        // A line must be open both by its dates and by its hours, where 0 from comepareToTime is
        // taken as a match. An occasion without lines gives an empty list, not null.
        var lines = (HomeDramaConfig.homeDramasByActionType.GetValueOrDefault(occasion) ?? [])
            .FindAll(line => line.OpenTime.contains(now) && line.OpenTimeInADay.comepareToTime(now) == 0);
        if (GameUtils.randomByWeight(lines, line => line.Weight) is { } chosen)
        {
            setupDramaConfig(chosen);
            return;
        }
        // Nothing else would carry the ring on from here, so the default portrait is shown, the
        // bubble fades at once and an Idle line is tried again in five seconds.
        SpeakerImg.SetIDData(DefaultSpeaker);
        DelayShowIdelDrama(fadeDelay: 0, wait: 5); // no line is open in the day's last minute
    }

    void setupDramaConfig(HomeDramaConfig line)
    {
        StatNotification.SendSingerEvent(StatsEventNames.SUNA_CHAT);
        canShowNextLine = false;
        // Comes before any new tween: the old sequence still holds a call to Speak, which would
        // break into this line.
        Hush();
        DramaLine.text = "";

        // Throws on an id that is not a whole number, so the drama rows must hold numeric speaker
        // ids.
        int speaker = int.Parse(line.SpeakerId);
        // Only a visible change is worth a fade: the same speaker with the same emotion enters
        // directly, while the same speaker with another emotion is faded out for 0.3 seconds
        // first.
        if (lastDramaSpeakerId <= 0 || (speaker, line.SpeakerEmotion) == (lastDramaSpeakerId, lastSpeakerEmotion)) Enter(line, speaker);
        else speakerSequence = SpeakerImg.TweenAlpha(0, 0.3f).OnComplete(() => Enter(line, speaker));
    }

    void Enter(HomeDramaConfig line, int speaker)
    {
        // Recorded where the portrait changes, so that the next comparison is made with the one on
        // view.
        lastDramaSpeakerId = speaker;
        lastSpeakerEmotion = line.SpeakerEmotion;
        SpeakerImg.SetIDData(GameConfig.GetDramaSpeakerImg(speaker, line.SpeakerEmotion));
        SpeakerName.text = LocManager.MonsterName(line.SpeakerId);
        // The words wait for the effect's callback, and taps stay shut out until Type runs.
        dramaSpeakerEffect.Excute(line.SpeakerShown, () => Type(line));
    }

    void Type(HomeDramaConfig line)
    {
        // A bubble that has faded pops up again; one still fully visible keeps its size and just
        // takes the new words.
        if (DramaLineBG.Alpha < 1) DramaLineBG.Node.TweenScale(1, 0.25f).From(0.85f).Eased(Ease.OutBack);
        DramaLineBG.Alpha = 1;
        canShowNextLine = true;

        string words = VLoc.T("home_drama", line.DescId).Replace("<br/>", "\n");
        // The later of typing and voice to end starts the pause. Typing of 2 seconds with a voice
        // of 5 fades the bubble at 6 and speaks again at 10; typing of 4 with a voice of 2 fades
        // at 7 and speaks at 11.
        dramaLineTween = DramaLine.TweenText(words, TypingTime(words)).OnComplete(() =>
        {
            if (!currentVoice.IsAlive()) DelayShowIdelDrama(fadeDelay: 3, wait: 7);
        });
        currentVoice = line.Voice == "" ? null : MusicManager.PlayVoice(line.Voice, voiceInResources: false);
        currentVoice?.PlayCompleteAction = () =>
        {
            currentVoice = null;
            if (dramaLineTween.IsDone) DelayShowIdelDrama(fadeDelay: 1, wait: 5); // a short voice must not cut a long line off
        };
    }

    void DelayShowIdelDrama(float fadeDelay, float wait)
    {
        // One waiting sequence at a time, or two calls to Speak would be pending. Both delays
        // count from now: 3 and 7 mean a fade after three seconds and a new line four seconds
        // later.
        fadeDramaLineSeq?.Kill();
        fadeDramaLineSeq = this.Sequence()
            .Insert(fadeDelay, DramaLineBG.TweenAlpha(0, 0.1f).Eased(Ease.Linear))
            .InsertCall(wait, () => Speak(DramaActionType.Idle));
    }

    void Hush()
    {
        fadeDramaLineSeq?.Kill();
        dramaLineTween?.Kill();
        speakerSequence?.Kill();
        dramaSpeakerEffect.RemoveTween();
        // Ends the voice without its PlayCompleteAction, which could otherwise schedule a new
        // round after the tweens were killed.
        if (currentVoice.IsAlive()) currentVoice.FinishNoCallback();
        currentVoice = null;
    }
}
