/*
 * Drives the title screen from the start prompt to the finished load. Init prepares a hidden view,
 * ShowProgressEffect fades it in, and a tap runs enterGame, which shows the bar and calls
 * GoGameAction. Progress reports arrive through NotificationCenter and are queued; Frame moves the
 * bar towards them at a steady pace and has Complete called half a second after it reaches 100.
 * canUpdateProgress is the shared switch: an error or a running download turns it off and Frame
 * stands still.
 */
namespace Pembra;

/// <summary>The title: it waits for a tap, then follows start-up with a bar and a line of tips.</summary>
public class GameInitLoadingView : UIScreen
{
    /// <summary>
    /// One stop of the bar: the percent to reach, and the tip to show on arrival.
    /// </summary>
    record ProgressData(float progress, string? tips);

    const string defaultGameTitleImg = "Textures/Images/zh_CN_GameTitle";
    const string gameTitleFormatImg = "Textures/Images/{0}_GameTitle";
    const string lockImage = "UI/Msic/{0}Init{1}Screen";
    /// <summary>
    /// At this pace a full bar takes about 100 / 45 = 2.2 seconds, even if all steps are reported
    /// at once.
    /// </summary>
    const float minProgressStep = 45; // percent a second
    /// <summary>
    /// In seconds; the "120+" in LoadTimeText is written out and must change with it.
    /// </summary>
    const int LongestReportedLoad = 120;
    const int RegionTaps = 8, CdnTaps = 10;
    const int AwsCdn = 1, AliCdn = 2, AwsCdnHttps = 3;

    static readonly string[] tipsList =
    [
        "init_connect_server_label", "init_check_assets_label", "init_check_config_label", "init_check_loc_label",
        "init_login_label", "init_load_user_label", "init_initAssets_label", "init_enter_game_label",
    ];

    public AssetRawImage backgroundBG = null!;
    public BytesImage gameTitle = null!;
    public Text tipsField = null!;
    public ProgressPercentBar progressBar = null!;
    public Image zhStartImg = null!, enStartImg = null!;
    public Button StartBtn = null!, ContactUsBtn = null!, ToCnLocale = null!, SetCdnIp = null!;
    public SceneObject ContactUsGo = null!;
    public LocText ContactUsTxt = null!;

    /// <summary>All that fades in after the logo; the start prompts; the bar with its tips.</summary>
    public CanvasGroup Scenery = null!, Prompt = null!, Progress = null!;

    /// <summary>Walks along the bar.</summary>
    public SceneObject? Runner;

    readonly Queue<ProgressData> progressList = [];
    /// <summary>
    /// Index into tipsList for the last report; the first report raises it to 0.
    /// </summary>
    int currentStep = -1;
    float currentProgress, currentMaxProgress;
    bool canUpdateProgress = true, hasDownloadField = true;
    /// <summary>
    /// Taken in Init, so the reported load time includes the wait for the tap.
    /// </summary>
    double startTime;
    Tween? targetAlphaTween;
    TextAssetData? textAssetData;
    int toCnLocaleCounter, cdnClickTimes;

    /// <summary>Starts the work; called a moment after the tap.</summary>
    public Action? GoGameAction { get; set; }
    public Action? CompleteCallback { get; set; }

    public override void Init()
    {
        SceneObjectHelper.CreateUI(string.Format(lockImage, "Game", "Lock"), Node)?.DestroyNow();
        textAssetData = GameInitCardManager.GetLoadingCardData();
        if (textAssetData.assetData is { } card) backgroundBG.LoadFromTextData(card);

        startTime = Clock.RealTime;
        tipsField.text = Tip(tipsList[0]);
        SetBar(0);
        Progress.Alpha = 0;
        RenderLocale();

        StartBtn.Click += enterGame;
        ToCnLocale.Click += toCnLocale;
        SetCdnIp.Click += setCdnIp;
        ContactUsBtn.Click += showFaq;
        ContactUsGo.SetActive(LocalData.HasKey(LocalDataType.Player_ID));
        // Applies the stored CDN before a tap can call GoGameAction.
        if (LocalData.HasKey(LocalDataType.GameCdn)) setCdn(LocalData.Get<int>(LocalDataType.GameCdn));
        ShowProgress(false);
    }

    public override void ConfigListeners()
    {
        // The event's signature picks the overload with percent and tips, not the one that shows
        // or hides the view. RemoveListeners must undo both lines.
        NotificationCenter.InitProgress += ShowProgress;
        NotificationCenter.DownloadProgress += DownloadProgress;
    }

    public override void RemoveListeners()
    {
        NotificationCenter.InitProgress -= ShowProgress;
        NotificationCenter.DownloadProgress -= DownloadProgress;
    }

    public override void OnExit() => textAssetData = null;

    protected override void Frame()
    {
        if (!canUpdateProgress) return;
        // Checked before the queue; switching canUpdateProgress off keeps the following frames
        // from scheduling Complete again.
        if (currentMaxProgress >= 100 && currentProgress >= currentMaxProgress)
        {
            canUpdateProgress = false;
            tipsField.text = Tip(tipsList[^1]);
            CallAfter(0.5f, Complete);
            return;
        }
        // A step is only peeked until the bar gets there. With 30 queued, the bar climbs from 0
        // for about 0.67 seconds, then the step leaves the queue and its tip appears. With nothing
        // queued and the last stop below 100, the bar waits.
        if (progressList.TryPeek(out var step))
        {
            currentMaxProgress = step.progress;
            if (currentProgress >= step.progress) tipsField.text = progressList.Dequeue().tips ?? "";
        }
        else if (currentMaxProgress < 100) return;

        currentProgress += Clock.FrameTime * minProgressStep;
        SetBar(currentProgress);
    }

    public void ShowProgress(bool show)
    {
        Node.SetActive(show);
        if (show) Scenery.Alpha = 1;
    }

    public void ShowProgressEffect(Action? callback)
    {
        Node.SetActive(true);
        MusicManager.Instance.InitVolumeData();
        MusicManager.LoadAndPlay("BGM_Drama_Happy");
        ShowGoButtonAlpha();
        gameTitle.Node.TweenScale(1, 0.8f).From(0.6f).Eased(Ease.OutBack);
        Scenery.TweenAlpha(1, 0.8f).OnComplete(() => callback?.Invoke());
    }

    /// <summary>A report with a text is an error: the bar stops there. Any other queues the next step.</summary>
    public void ShowProgress(float percent, string? tips)
    {
        if (!string.IsNullOrEmpty(tips))
        {
            // Frame now returns at once and leaves the error text and the bar as they are.
            canUpdateProgress = false;
            SetBar(percent);
            tipsField.text = tips;
        }
        else if (percent > 0)
        {
            currentStep++;
            // Reports past the eighth have no tip and blank the line on arrival.
            progressList.Enqueue(new(percent, currentStep < tipsList.Length ? Tip(tipsList[currentStep]) : null));
        }
    }

    /// <summary>The first download borrows the bar; afterwards it starts again from nothing.</summary>
    public void DownloadProgress(float percent)
    {
        // hasDownloadField is true only until the first report. Reports of 40, 70 and 100 set the
        // bar to 40, then 70, then back to 0 with Frame running again; later reports return early
        // while Frame may run.
        if (hasDownloadField) tipsField.text = Tip("init_asset_download_tips");
        else if (canUpdateProgress) return;
        hasDownloadField = false;
        canUpdateProgress = percent >= 100;
        if (!canUpdateProgress)
        {
            SetBar(percent);
            return;
        }
        // Steps queued during the download are still there and now play from 0.
        currentProgress = 0;
        SetBar(0);
        tipsField.text = Tip("init_check_config_label");
    }

    public static string LoadTimeText(double seconds)
    {
        // Rounds up to steps of five: 12.3 becomes 15, 120 stays "120", and 120.1 becomes 125 and
        // is sent as "120+".
        double rounded = Math.Ceiling(seconds / 5) * 5;
        return rounded <= LongestReportedLoad ? $"{rounded}" : "120+";
    }

    static string Tip(string key) => LocManager.DialogString(key) + "...";

    void RenderLocale()
    {
        var language = LocManager.DefaultLocaleCode;
        zhStartImg.Node.SetActive(language == LocaleCode.ZH_CN);
        enStartImg.Node.SetActive(language != LocaleCode.ZH_CN);
        ToCnLocale.Interactable = language is LocaleCode.ZH_CN or LocaleCode.ZH_TW;
        string title = string.Format(gameTitleFormatImg, "ja_JP");
        gameTitle.Sprite = Assets.Optional<Sprite>(title) ?? AssetManager.Load<Sprite>(defaultGameTitleImg);
        gameTitle.SetNativeSize();
    }

    /// <summary>
    /// targetAlphaTween first holds the fade-in, then the endless pulse, so enterGame can kill
    /// whichever is running.
    /// </summary>
    void ShowGoButtonAlpha() => targetAlphaTween = Prompt.TweenAlpha(1, 0.7f).From(0)
        .OnComplete(() => targetAlphaTween = Prompt.TweenAlpha(0.6f, 0.9f).Eased(Ease.Linear).Looped(kind: LoopKind.Yoyo));

    void enterGame()
    {
        targetAlphaTween?.Kill();
        zhStartImg.Node.SetActive(false);
        enStartImg.Node.SetActive(false);
        ContactUsGo.SetActive(false);
        // Blocks a second tap, which would call GoGameAction twice.
        StartBtn.Interactable = SetCdnIp.Interactable = ToCnLocale.Interactable = false;
        cdnClickTimes = 0;
        MusicManager.ForcePlayUISound("SE_UI_Button_Click");
        Progress.TweenAlpha(1, 0.7f).OnComplete(() => GoGameAction?.Invoke());
    }

    void SetBar(float percent)
    {
        progressBar.ProgressBarValue = percent / 100;
        // The bar's middle is 0: on a width of 400, 25 percent gives -100 and 100 percent gives
        // 200. The cap matters because Frame can step past 100.
        Runner?.AnchoredX = (Math.Min(percent, 100) / 100 - 0.5f) * progressBar.Node.Width;
    }

    void Complete()
    {
        if (CompleteCallback is null) return;
        StatNotification.SendLoadTime(LoadTimeText(Clock.RealTime - startTime));
        CompleteCallback();
    }

    // The two menus that support can talk a player into: each opens after many taps on an unmarked corner.
    void toCnLocale()
    {
        if (++toCnLocaleCounter < RegionTaps) return;
        toCnLocaleCounter = 0;
        var dialog = Ask("if_in_cn_label", "check_if_use_cn_network_notice", "btn_cancel", "btn_ok");
        dialog.SetButtonCallbacks(
            () => LocalData.SaveData(LocalDataType.Force_Use_Cn_Network, 0), () => LocalData.SaveData(LocalDataType.Force_Use_Cn_Network, 1));
        dialog.SetCloseCallback(() =>
        {
            LocalData.Delete(LocalDataType.Force_Use_Cn_Network);
            dialog.Close();
        });
    }

    void setCdnIp()
    {
        if (++cdnClickTimes < CdnTaps) return;
        cdnClickTimes = 0;
        Ask("game_cdn_setting_label", "cdn_settings_info", "aws_cdn", "ali_cdn", "aws_https")
            .SetButtonCallbacks(() => askToSaveCdn(AwsCdn), () => askToSaveCdn(AliCdn), () => askToSaveCdn(AwsCdnHttps));
    }

    static void askToSaveCdn(int choice)
    {
        // Takes effect before the question; the second button only decides about storing it for
        // the next Init.
        setCdn(choice);
        Ask("title_notice", "save_cdn_setting_label", "btn_cancel", "btn_ok")
            .SetButtonCallbacks(() => { }, () => LocalData.SaveData(LocalDataType.GameCdn, choice));
    }

    static void setCdn(int choice)
    {
        switch (choice)
        {
            case AwsCdn: ServerUrlManager.Instance.SetGlobalAwsCdn(); break;
            case AliCdn: ServerUrlManager.Instance.SetGlobalAliCdn(); break;
            case AwsCdnHttps: ServerUrlManager.Instance.SetGlobalAwsCdnHttps(); break;
            // Reached from Init when the stored number is none of the three; the key goes, so the
            // next Init skips the call.
            default: LocalData.Delete(LocalDataType.GameCdn); break;
        }
    }

    static void showFaq()
    {
        if (Runtime.TurnOffSupportService) GameUtils.OpenNewSupportEmail();
    }

    static GenericDialog Ask(string titleKey, string messageKey, params string[] buttonKeys)
    {
        var dialog = Notices.Closable(titleKey, messageKey, buttonKeys);
        dialog.SwitchToTopLayer();
        return dialog;
    }
}
