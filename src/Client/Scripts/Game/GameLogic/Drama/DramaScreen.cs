namespace Pembra;

/// <summary>Plays a drama line by line, as a screen of its own or over whatever is showing. Its lines must be downloaded by then.</summary>
public partial class DramaScreen : SceneScreen
{
    public const string DramaBGResourceDir = "Textures/Drama/pve_bg_{0}_L";
    public const string DramaEffectResourceDir = "Textures/Drama/Effect/";
    public const string DramaLineResourceDir = "Textures/Drama/DramaLineBG/";

    const float EnglishFontSize = 37;
    const float ToBlack = 1, FromBlack = 0.5f;

    public SceneObject viewContainer = null!;
    public AssetRawImage DramaBytesBG = null!;
    public MonsterRawImage SpeakerImg = null!;
    public Text DramaLine = null!, DramaTitle = null!, DramaSpeakerNameTxt = null!;
    public SceneObject DramaSpeakerNameGroup = null!;
    public Row SpeakerNameBGVertical = null!;
    public Button SkipDrama = null!, DramaSound = null!, PrevLineBtn = null!, DramaLogBtn = null!, LogCloseBtn = null!;
    public Image DramaSoundHorn = null!, NextDramaLine = null!;
    public OnUpdateComponent DramaHornOnUpdate = null!;
    public ProgressPercentBar DramaProgressBar = null!;
    public Toggle AutoToggle = null!;
    public DramaEffect dramaEffect = null!;
    public DramaSpeakerEffect dramaSpeakerEffect = null!;
    public DramaLineEffect dramaLineEffect = null!;
    public SceneObject LogMaskBG = null!;
    public DramaLogView LogView = null!;

    readonly DramaLogViewModel logViewModel = new();
    readonly HashSet<int> noImageList = [];
    DramaModel model = null!;
    Action<bool>? FinishAction;
    Tween? dramaLineTween, nextDramaLineImageTween, speakerSequence;
    SoundEffectComponent? currentVoice;
    int showingDramaLine;           // how many lines have been shown
    double dramaStartTime;
    bool isSetup, finished, canShowNextLine, canAutoPlay = true;
    bool AutoPlayNextDramaInDelay, isDramaLinePlayComplete;
    float currentDelayTime, delayPlayTime;

    /// <summary>The back key goes to it.</summary>
    public static DramaScreen? IsShowingInstance { get; private set; }

    public bool IsInBattleDrama { get; private set; }

    public override void Init()
    {
        base.Init();
        DramaTitle.text = "";
        SpeakerImg.clearType = ImageClearType.Clear;
        BytesImage.SaveSDTextures2Cache(true);
        SoundLoader.SaveAssetbundle2Cache();
        RawImageLoader.SaveTexture2Cache();
        DramaHornOnUpdate.OnUpdateAction = StepHorn;
        LogCloseBtn.Click += hideLogView;
        Node.Get<Button>()!.Click += ShowNextDramaLine;
        IsShowingInstance = this;
        if (LocManager.IsEnUsLocalCode) (DramaLine.FontSize, DramaLine.LineSpacing) = (EnglishFontSize, 1);
        Platform.KeepScreenAwake(true);
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        if (m_data is DramaModel drama) Setup(drama, drama.FinishAction);
    }

    public override void OnExit()
    {
        if (IsShowingInstance == this) IsShowingInstance = null;
        BytesImage.SaveSDTextures2Cache(false);
        SoundLoader.ClearAssetbundleCache();
        RawImageLoader.ClearTextureCache();
        Platform.KeepScreenAwake(IsShowingInstance != null || BattleManager.isLoad);
    }

    /// <summary>A drama over the present screen. It removes itself at its end, unless the model says that the caller will.</summary>
    public static DramaScreen CreateDrama(DramaModel model, bool inBattle = false)
    {
        var screen = SceneObjectHelper.CreateStretchUI<DramaScreen>("UI/Drama/DramaScreen", SceneManager.Instance.sceneLayer)!;
        var finish = model.FinishAction;
        model.FinishAction = skipped =>
        {
            if (!model.DelayDestroy) screen.Remove();
            finish?.Invoke(skipped);
        };
        screen.InitDramaMode(inBattle);
        screen.SetData(model);
        return screen;
    }

    public static string GetDramaBackgroundPath(string bg) => string.Format(DramaBGResourceDir, bg);

    /// <summary>In a battle, the battle stays in view and keeps its music.</summary>
    public void InitDramaMode(bool inBattle)
    {
        IsInBattleDrama = inBattle;
        DramaBytesBG.Node.SetActive(!inBattle);
    }

    public void Setup(DramaModel drama, Action<bool>? finish)
    {
        if (isSetup) return;
        isSetup = true;
        (model, FinishAction) = (drama, finish);
        SkipDrama.Node.SetActive(true);
        PrevLineBtn.Node.SetActive(false);
        SkipDrama.Click += SkipDramaPlay;
        PrevLineBtn.Click += showPrevLine;
        DramaLogBtn.Click += showDramaLog;
        AutoToggle.Changed += doAutoDisplayDrama;
        canAutoPlay = LocalData.Get<int>(LocalDataType.Drama_Auto_Read) != 0;
        AutoToggle.SetSilently(canAutoPlay);

        if (!IsInBattleDrama) MusicManager.ClearMusic();
        dramaStartTime = Clock.RealTime;
        canShowNextLine = true;
        ShowNextDramaLine();
    }

    public void ShowNextDramaLine()
    {
        if (CompleteText() || !canShowNextLine || finished) return;
        if (showingDramaLine >= model.DramaLines.Count)
        {
            DramaFinished(skipped: false);
            return;
        }
        setupDramaConfig(showingDramaLine++);
        DramaProgressBar.ProgressBarValue = (float)showingDramaLine / model.DramaLines.Count;
    }

    public void showPrevLine()
    {
        if (!canShowNextLine || showingDramaLine <= 1) return;
        CompleteText();
        setupDramaConfig(--showingDramaLine - 1);
    }

    public void SkipDramaPlay()
    {
        StopVoice();
        StopTimer();
        canAutoPlay = false;
        KillAllTweens();
        DramaFinished(skipped: true);
    }

    public override void OnHardwareBackButtonPressed()
    {
        if (LogMaskBG.ActiveSelf) hideLogView();
        else if (isSetup && SkipDrama.Node.IsActive) SkipDramaPlay();
    }

    public void showDramaLog()
    {
        LogMaskBG.SetActive(true);
        LogView.Node.SetActive(true);
        LogView.Model = logViewModel;
        LogView.Render();
        canAutoPlay = false;
    }

    public void hideLogView()
    {
        LogView.Node.SetActive(false);
        LogMaskBG.SetActive(false);
        canAutoPlay = AutoToggle.IsOn;
    }

    public virtual void DramaFinished(bool skipped)
    {
        if (finished) return;
        finished = true;
        StopTimer();
        if (skipped) StatNotification.SendDramaSkip(model.Id, model.Type);
        else if (model.DramaLines.Count > 0)
        {
            double secondsPerLine = (Clock.RealTime - dramaStartTime) / model.DramaLines.Count;
            StatNotification.SendDramaTime(model.Id, model.Type, FormattableString.Invariant($"{secondsPerLine:0.00}"));
        }

        if (model.BlackFadeOut) BlackOutUI.Create().SetFixFadeTime(ToBlack, FromBlack, () => End(skipped));
        else End(skipped);
    }

    /// <summary>For the caller of a drama whose model has the flag of this name.</summary>
    public void DelayDestroy()
    {
        Silence();
        Remove();
    }

    void End(bool skipped)
    {
        if (!this.IsAlive()) return; // the scene changed while it grew dark
        dramaEffect.CancelCalls();
        dramaSpeakerEffect.RemoveTween();
        if (!model.DelayDestroy) Silence();
        FinishAction?.Invoke(skipped);
        if (IsShowingInstance == this) IsShowingInstance = null; // the caller may have opened the next drama
    }

    void Silence()
    {
        StopVoice();
        if (!IsInBattleDrama) MusicManager.ClearMusic();
    }
}
