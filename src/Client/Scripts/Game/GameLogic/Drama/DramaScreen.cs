/*
 * Runs a whole drama, from its first line to the report of its end. CreateChildren hands the model
 * to Setup, which shows the first line; from then on taps, the timer in Frame and the auto toggle
 * lead to ShowNextDramaLine, which calls setupDramaConfig for the next index or DramaFinished
 * after the last. A line waits for its voice or its reading time, and Frame then moves on or shows
 * the arrow. DramaFinished takes effect once and leads to End, which tidies up and calls
 * FinishAction.
 */
namespace Pembra;

/// <summary>Plays a drama line by line, as a screen of its own or over whatever is showing. Its lines must be downloaded by then.</summary>
public class DramaScreen : SceneScreen
{
    public const string DramaBGResourceDir = "Textures/Drama/pve_bg_{0}_L";
    public const string DramaEffectResourceDir = "Textures/Drama/Effect/";
    public const string DramaLineResourceDir = "Textures/Drama/DramaLineBG/";

    const float EnglishFontSize = 37;
    const float ToBlack = 1, FromBlack = 0.5f;
    const string StopMusic = "BGM_Drama_Clear", UnknownSpeaker = "???", LineBreak = "<br/>";
    const float PortraitFade = 0.3f;
    const string MeetVoice = "vo_meet_";
    const float SecondsPerLetter = 0.08f, HornStep = 0.34f;
    static readonly Vector2 ArrowRest = new(-16, 20);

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
    /// <summary>
    /// Also the index of the next line: the line in view is at showingDramaLine - 1.
    /// </summary>
    int showingDramaLine;           // how many lines have been shown
    double dramaStartTime;
    /// <summary>
    /// canShowNextLine holds taps back while a line is being set up. canAutoPlay is the choice in
    /// force, which the log turns off for a while without touching the saved one.
    /// </summary>
    bool isSetup, finished, canShowNextLine, canAutoPlay = true;
    /// <summary>
    /// isDramaLinePlayComplete means that the timer of this line has run out, so switching auto
    /// play on can go ahead at once.
    /// </summary>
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
        // These three caches are switched on here and let go in OnExit, so the two methods must
        // stay in step.
        BytesImage.SaveSDTextures2Cache(true);
        SoundLoader.SaveAssetbundle2Cache();
        RawImageLoader.SaveTexture2Cache();
        DramaHornOnUpdate.OnUpdateAction = StepHorn;
        LogCloseBtn.Click += hideLogView;
        Node.Get<Button>()!.Click += ShowNextDramaLine;
        IsShowingInstance = this;
        if (LocManager.IsEnUsLocalCode)
        {
            DramaLine.FontSize = EnglishFontSize;
            DramaLine.LineSpacing = 1;
        }
        Platform.KeepScreenAwake(true);
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        if (m_data is DramaModel drama) Setup(drama, drama.FinishAction);
    }

    public override void OnExit()
    {
        // A newer drama may have taken the place already, and the older one must not clear it on
        // leaving.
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
        // The model's own action is replaced by one that removes the screen and then calls the old
        // one, so the caller's code runs after the removal unless the model's DelayDestroy is set.
        model.FinishAction = skipped =>
        {
            if (!model.DelayDestroy) screen.Remove();
            finish?.Invoke(skipped);
        };
        // Comes before SetData, since Setup and SetScene ask IsInBattleDrama whether they may
        // change the music.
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
        // A second call would attach the click handlers again and make one tap count twice.
        if (isSetup) return;
        isSetup = true;
        model = drama;
        FinishAction = finish;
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
        // The order matters: a tap on unfinished text completes it and is used up by that.
        // Otherwise the tap counts if the line has been unlocked and the drama isn't over.
        if (CompleteText() || !canShowNextLine || finished) return;
        if (showingDramaLine >= model.DramaLines.Count)
        {
            DramaFinished(skipped: false);
            return;
        }
        // The old value is passed and the count then grows: the first call passes 0 and leaves 1,
        // which in a drama of four lines puts the bar at 0.25.
        setupDramaConfig(showingDramaLine++);
        DramaProgressBar.ProgressBarValue = (float)showingDramaLine / model.DramaLines.Count;
    }

    public void showPrevLine()
    {
        // At least two lines must have been shown. With a count of 3 the line at index 2 is in
        // view; the count drops to 2 and index 1 is set up again.
        if (!canShowNextLine || showingDramaLine <= 1) return;
        CompleteText();
        showingDramaLine--;
        setupDramaConfig(showingDramaLine - 1);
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
        // The log closes first. Otherwise the key acts as the skip button and follows its
        // visibility, so it does nothing while skipping isn't offered.
        if (LogMaskBG.ActiveSelf) hideLogView();
        else if (isSetup && SkipDrama.Node.IsActive) SkipDramaPlay();
    }

    public void showDramaLog()
    {
        LogMaskBG.SetActive(true);
        LogView.Node.SetActive(true);
        LogView.Model = logViewModel;
        LogView.Render();
        // While the log is open, a timer that runs out shows the arrow instead of changing the
        // line; hideLogView takes the choice back from the toggle.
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
            // 60 seconds over 8 lines are sent as 7.50, with a point in any culture. The count
            // check above keeps an empty drama from dividing by zero.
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

    /// <summary>Fills in times and names, and cuts the text into its lines.</summary>
    public static string[] extendDramaLine(string text)
    {
        var player = Player.Instance;
        text = LocManager.ReplaceTimeFormat(text).Replace("{Username}", player.Name);
        if (player.Team.GetTeamLeader(0, TeamType.pve) is { } leader)
            text = text.Replace("{monstername}", LocManager.MonsterName(leader.DescId));
        return text == "" ? [] : text.Split(text.Contains(LineBreak) ? LineBreak : @"\n");
    }

    /// <summary>How much there is to read: spaces count nothing, a whole tag counts one.</summary>
    public static int GetWordLength(string text)
    {
        IEnumerable<int> Places(char sign) => Enumerable.Range(0, text.Length).Where(i => text[i] == sign);

        return text.Length - Places(' ').Count() - Places('<').Zip(Places('>'), (open, close) => close - open).Sum();
    }

    // How long a line stays: as long as its voice or its reading takes. Then it goes on by itself, or an arrow asks for a tap.
    protected override void Frame()
    {
        if (!AutoPlayNextDramaInDelay) return;
        currentDelayTime += Clock.FrameTime;
        if (currentDelayTime < delayPlayTime) return;
        // Stopped before moving on, because the next line may start its own timer inside MoveOn,
        // and stopping afterwards would cancel it.
        StopTimer();
        isDramaLinePlayComplete = true;
        if (canAutoPlay) MoveOn();
        else ShowArrow();
    }

    public void doAutoDisplayDrama(bool on)
    {
        canAutoPlay = on;
        LocalData.SaveData(LocalDataType.Drama_Auto_Read, on ? 1 : 0);
        if (on && isDramaLinePlayComplete) MoveOn();
    }

    void End(bool skipped)
    {
        if (!this.IsAlive()) return; // the scene changed while it grew dark
        dramaEffect.CancelCalls();
        dramaSpeakerEffect.RemoveTween();
        // No monster speaks any more, so a unit faded for the last speaker is let back in.
        ClearField(speaker: 0);
        // With the model's DelayDestroy set, voice and music are left alone until the caller calls
        // the method of that name.
        if (!model.DelayDestroy) Silence();
        FinishAction?.Invoke(skipped);
        if (IsShowingInstance == this) IsShowingInstance = null; // the caller may have opened the next drama
    }

    void Silence()
    {
        StopVoice();
        if (!IsInBattleDrama) MusicManager.ClearMusic();
    }

    /// <summary>0 is the player, and stands for the narrator too.</summary>
    static int SpeakerOf(DramaConfig? line) => line is null or { SpeakerId: "" } ? 0 : ConfigNumber.Parse(line.SpeakerId);

    static string NameOf(DramaConfig line)
    {
        if (line.HideSpeakerName) return UnknownSpeaker;
        return SpeakerOf(line) > 0 ? LocManager.MonsterName(line.SpeakerId) : Player.Instance.Name;
    }

    void setupDramaConfig(int index)
    {
        var line = model.DramaLines[index];
        // What the previous line left running ends first; a late callback of it could otherwise
        // unlock this line or bring in the wrong portrait.
        StopVoice();
        StopTimer();
        canShowNextLine = isDramaLinePlayComplete = false;
        KillAllTweens();
        SetScene(line, index);
        ExpectPortrait(model.DramaLines.ElementAtOrDefault(index + 1));

        int speaker = SpeakerOf(line);
        ClearField(speaker);
        string name = NameOf(line);
        string words = string.Join('\n', extendDramaLine(model.Kind.TextOf(line.DescId)));
        // An empty id is the narrator and stays nameless, while an explicit 0 is named as the
        // player. HideName affects the name plate alone; the log still gets the name.
        bool isNamed = speaker >= 0 && line.SpeakerId != "";
        if (index >= logViewModel.Lines.Count) logViewModel.Lines.Add(new(isNamed ? name : "", words));
        logViewModel.EndLineNum = index + 1;

        void Speak() => ShowText(line, isNamed && !line.HideName ? name : null, words);
        var previous = model.DramaLines.ElementAtOrDefault(index - 1);
        int before = SpeakerOf(previous);
        // If monster 5 spoke before and now speaks with another emotion, its portrait fades out
        // and enters again; with the same emotion it enters without the fade. After a line of the
        // player there is nothing to fade.
        bool isPortraitShown = before > 0 && !noImageList.Contains(before);
        SpeakerImg.SetImageActive(speaker > 0 && isPortraitShown);
        if (speaker <= 0) Speak();
        else if (!isPortraitShown || (before == speaker && previous!.SpeakerEmotion == line.SpeakerEmotion)) Enter(line, Speak);
        else speakerSequence = SpeakerImg.TweenAlpha(0, PortraitFade).OnComplete(() => Enter(line, Speak));
    }

    /// <summary>In a battle, whoever speaks would stand before his own double.</summary>
    void ClearField(int speaker)
    {
        if (!IsInBattleDrama || !MonsterManager.Exists) return;
        // Looked up with one fixed emotion whatever the line's own, since the result is compared
        // with the unit's AssetID and not shown.
        string portrait = speaker > 0 ? GameConfig.GetDramaSpeakerImg(speaker, SpeakerEmotion.Narutal) : "";
        // Units that don't match get false in the same pass, so the previous speaker's unit is
        // released when the speaker changes.
        foreach (var unit in MonsterManager.Instance.Monsters.Values) unit.Spot.Fade(away: unit.Data.Config.AssetID == portrait);
    }

    static void ExpectPortrait(DramaConfig? line)
    {
        if (line is null || SpeakerOf(line) <= 0) return;
        string portrait = GameConfig.GetDramaSpeakerImg(SpeakerOf(line), line.SpeakerEmotion);
        Assets.Optional<Texture>(MonsterImage.GetResourcePath(MonsterCardType.DRAMA, portrait))?.Expect();
    }

    void SetScene(DramaConfig line, int index)
    {
        if (line.BgImg != "") DramaBytesBG.LoadImageAtPath(GetDramaBackgroundPath(line.BgImg));
        if (line.Bgm != "" && !IsInBattleDrama)
        {
            // StopMusic is a marker in the music field, not a track; an empty field leaves the
            // music as it is.
            if (line.Bgm == StopMusic) MusicManager.ClearMusic();
            else MusicManager.LoadAndPlay(line.Bgm);
        }
        // Lines count from 1 here: with a limit of 3, a new drama reaches it at index 2. One that
        // isn't new passes from the start, though its Kind must still allow skipping.
        bool isReadEnough = !model.NewDrama || index + 1 >= GameConst.NewDramaCanSkipLineCount;
        SkipDrama.Node.SetActive(model.Kind.CanSkip && isReadEnough);
        DramaLine.text = "";
        HideArrow();
        DramaSpeakerNameGroup.SetActive(false);
        DramaSound.Node.SetActive(false);
        dramaEffect.Setup(line.BgEffect, viewContainer);
        dramaLineEffect.ResumePos();
    }

    void Enter(DramaConfig line, Action entered)
    {
        int speaker = SpeakerOf(line);
        SpeakerImg.SetImageActive(!noImageList.Contains(speaker));
        SpeakerImg.SetIDData(GameConfig.GetDramaSpeakerImg(speaker, line.SpeakerEmotion));
        // Read after SetIDData, so that a speaker left without an active image is remembered and
        // later lines skip the fade.
        if (!SpeakerImg.Node.IsActive) noImageList.Add(speaker);
        dramaSpeakerEffect.Excute(line.SpeakerShown, entered);
    }

    string EpisodeTitle() => model.EpisodeId is null or "" ? "" : model.Kind.TitleOf(model.EpisodeId);

    void ShowText(DramaConfig line, string? name, string words)
    {
        DramaSpeakerNameGroup.SetActive(name != null);
        DramaSpeakerNameTxt.text = name ?? "";
        DramaTitle.text = EpisodeTitle().Replace(LineBreak, "\n");
        // The line has one clock: the end of the voice starts the timer, or the reading time does
        // when there is no voice to play.
        if (!startVoice(line.Voice)) StartTimer(ReadingTime(words));

        dramaLineTween = DramaLine.TweenText(words, 0);
        dramaEffect.Excute(() => canShowNextLine = true);
        dramaLineEffect.Excute(line.LineEffect);
    }

    /// <summary>True when the text was still on its way.</summary>
    bool CompleteText()
    {
        if (dramaLineTween is not { IsDone: false }) return false;
        dramaLineTween.Complete();
        return true;
    }

    void KillAllTweens()
    {
        dramaEffect.RemoveTween();
        dramaSpeakerEffect.RemoveTween();
        dramaLineEffect.RemoveTween();
        dramaLineTween?.Kill();
        speakerSequence?.Kill();
        nextDramaLineImageTween?.Kill();
    }

    void MoveOn()
    {
        // Auto play doesn't wait for the scene effect's call. With the gate shut the step would be
        // lost, and the timer is already spent.
        canShowNextLine = true;
        ShowNextDramaLine();
    }

    float ReadingTime(string words)
    {
        float reading = GetWordLength(words) * SecondsPerLetter * GameConst.DramaLineSpeakerSpeedParameter;
        return canAutoPlay ? reading * 1.5f + 0.8f : reading + 0.2f;
    }

    void StartTimer(float seconds)
    {
        AutoPlayNextDramaInDelay = true;
        currentDelayTime = 0;
        delayPlayTime = seconds;
    }

    void StopTimer()
    {
        AutoPlayNextDramaInDelay = false;
        currentDelayTime = 0;
        delayPlayTime = 0;
    }

    void ShowArrow()
    {
        // The bounce is relative, so it must start from the rest position or the arrow could end
        // up somewhere else with a new showing.
        HideArrow();
        NextDramaLine.Node.SetActive(true);
        NextDramaLine.TweenAlpha(1, 0.25f).From(0.2f);
        nextDramaLineImageTween = NextDramaLine.Node.TweenAnchoredY(10, 0.3f).Relative().Eased(Ease.InOutQuad).Looped(kind: LoopKind.Yoyo);
    }

    void HideArrow()
    {
        nextDramaLineImageTween?.Kill();
        NextDramaLine.Node.SetActive(false);
        NextDramaLine.Node.AnchoredPosition = ArrowRest;
    }

    /// <summary>False when there is nothing to hear yet; the text then times the line.</summary>
    bool startVoice(string voice)
    {
        if (voice == "") return false;
        currentVoice = voice.StartsWith(MeetVoice)
            ? MusicManager.PlayMonsterVoiceFullID(voice[(voice.LastIndexOf('_') + 1)..], MonsterVoiceType.Meet, Node)
            : MusicManager.PlayVoice(voice, voiceInResources: false, Node);
        if (currentVoice?.SourceAudio.Clip is null) return false;

        currentVoice.PlayCompleteAction = () =>
        {
            // The callback doesn't change the line itself but goes through the timer: a pause of
            // 0.3 seconds before the next line, or the arrow almost at once.
            StartTimer(canAutoPlay ? 0.3f : 0.02f);
            currentVoice = null;
            DramaHornOnUpdate.IsEnabled = false;
            DramaSoundHorn.FillAmount = 1;
        };
        DramaSound.Node.SetActive(true);
        DramaHornOnUpdate.IsEnabled = true;
        return true;
    }

    void StopVoice()
    {
        // FinishNoCallback keeps PlayCompleteAction from running, so a voice cut short can't set
        // the timer of the line that follows.
        if (currentVoice.IsAlive()) currentVoice.FinishNoCallback();
        currentVoice = null;
    }

    void StepHorn() => DramaSoundHorn.FillAmount = DramaSoundHorn.FillAmount > 0.999f ? 0 : DramaSoundHorn.FillAmount + HornStep;
}
