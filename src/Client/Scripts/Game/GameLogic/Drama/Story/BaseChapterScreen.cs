namespace Pembra;

/// <summary>How the next filling of a chapter's lists comes onto the screen.</summary>
public enum TableTweenEffect
{
    /// <summary>A chapter opens: its sections come from the right.</summary>
    Mode1,
    /// <summary>A section opens: the sections leave, its episodes come from the right.</summary>
    Mode2,
    /// <summary>Back: the episodes leave, the sections come from the left.</summary>
    Mode3,
    /// <summary>Straight to the episodes, from the left.</summary>
    Mode4,
    /// <summary>A section is finished: the sections come from the left.</summary>
    Mode5,
    ModeNone,
}

/// <summary>How an episode came to be finished for the first time.</summary>
public enum EpisodeFinish { Battle, RewardedBattle, Drama }

/// <summary>Two lists on one page, sections and episodes, of which one shows at a time.</summary>
public class BaseChapterScreen : SlidingScreen
{
    const float RaidNoticeDelay = 1;
    public static readonly Dictionary<string, EpisodeType> EpisodeTypeConvertDict = new()
    {
        ["battle"] = EpisodeType.Battle,
        ["drama"] = EpisodeType.Drama,
    };

    public BaseList? SectionTable;
    public BaseList EpisodeTable = null!;
    public SceneObject ContentRectT = null!;

    protected ChapterScreenModel model = null!;
    protected string? DoSectionItemMovedInDescId;
    protected bool MoveSectionTable2Origin, MoveEpisodeTable2Origin;
    protected List<MainSectionConfig> sectionConfigs = [];
    protected MainChapterConfig chapterConfig = null!;
    protected MainSectionConfig? showingSectionConfig;
    MainEpisodeConfig? refreshEpisodeConfig;
    TableTweenEffect tweenEffect = TableTweenEffect.ModeNone;
    string? justWonEpisodeId;

    /// <summary>Runs once, when the next list has slid in.</summary>
    protected Action? TweenEffectCallback { get; set; }

    /// <summary>What the episode just played has left to show.</summary>
    public FirstTimeRewardModel FirstTimeReward { get; set; } = new();

    /// <summary>A drama episode is being read, and its result is due when this screen is on top again.</summary>
    public bool canRefresh { get; set; }

    SceneObject? sectionRectT => SectionTable?.Node;
    SceneObject episodeRectT => EpisodeTable.Node;

    public static EpisodeType? GetEpisodeType(string text) => EpisodeTypeConvertDict.TryGetValue(text, out var type) ? type : null;

    public static EpisodeType RequireEpisodeType(string text) =>
        GetEpisodeType(text) ?? throw new FormatException($"cannot figure out episode type {text}");

    // The lists take their layout handlers once, when they start.
    public override void Init()
    {
        base.Init();
        SectionTable?.CellRenderCallback = renderSectionItem;
        SectionTable?.ListInitedAction = SectionTableInited;
        EpisodeTable.CellSizeCallback = renderEpisodeItemSize;
        EpisodeTable.ListInitedAction = episodeTableInited;
    }

    public override void ConfigListeners()
    {
        SectionTable?.ItemClickedEvent += handleSectionClicked;
        EpisodeTable.ItemClickedEvent += handleEpisodeClicked;
    }

    public override void RemoveListeners()
    {
        SectionTable?.ItemClickedEvent -= handleSectionClicked;
        EpisodeTable.ItemClickedEvent -= handleEpisodeClicked;
    }

    public BaseEpisodeItemRender? getFirstEpisodeItemFromTable() => EpisodeTable.UsedItems().FirstOrDefault() as BaseEpisodeItemRender;

    public BaseEpisodeItemRender? getEpisodeItemFromTable(string episodeId) =>
        EpisodeTable.UsedItems().OfType<BaseEpisodeItemRender>().FirstOrDefault(cell => cell.episodeConfig.DescId == episodeId);

    public void afterTweenEffect()
    {
        var due = TweenEffectCallback;
        TweenEffectCallback = null;
        due?.Invoke();
    }

    protected virtual void episodeTableInited()
    {
        if (tweenEffect is not (TableTweenEffect.Mode2 or TableTweenEffect.Mode4)) return;
        bool opens = tweenEffect == TableTweenEffect.Mode2;
        Swap(opens ? sectionRectT : null, EpisodeTable, fromLeft: !opens);
    }

    protected virtual void renderTable() { }
    protected virtual void renderChapter() { }
    protected virtual void handleSectionClicked(ItemRender cell) { }
    protected virtual void renderSectionItem(ItemRender cell) { }
    protected virtual void handleEpisodeClicked(ItemRender cell) { }
    protected virtual Vector2 renderEpisodeItemSize(object item, Vector2 size, int index) => default;
    protected virtual bool IsSectionSeen(string sectionId) => false;
    protected virtual bool IsEpisodeSeen(string episodeId) => false;

    protected void doMode1Effect() => Fill(TableTweenEffect.Mode1, sectionsAt: 0, episodesAt: 1);
    protected void doMode2Effect() => Fill(TableTweenEffect.Mode2, sectionsAt: 0, episodesAt: 0);
    protected void doMode3Effect() => Fill(TableTweenEffect.Mode3, sectionsAt: 0, episodesAt: 0);
    protected void doMode4Effect() => Fill(TableTweenEffect.Mode4, sectionsAt: -1, episodesAt: 0);
    protected void doMode5Effect() => Fill(TableTweenEffect.Mode5, sectionsAt: 0, episodesAt: 1);

    protected void doModeNone()
    {
        tweenEffect = TableTweenEffect.ModeNone;
        renderTable();
    }

    protected void RenderSections()
    {
        var listed = sectionConfigs.TakeWhile(section => section.DescId != DoSectionItemMovedInDescId);
        Reload(SectionTable!, Reached(listed, section => IsSectionSeen(section.DescId)), ref MoveSectionTable2Origin);
    }

    protected void RenderEpisodes(List<MainEpisodeConfig> episodes)
    {
        // An episode won just now may be on record already; its successor has yet to move in.
        var listed = Reached(Sorted(episodes), episode => episode.DescId != justWonEpisodeId && IsEpisodeSeen(episode.DescId));
        Reload(EpisodeTable, listed, ref MoveEpisodeTable2Origin);
    }

    /// <summary>The episode's drama opens now, above this screen.</summary>
    public void AwaitDrama(MainEpisodeConfig episode)
    {
        canRefresh = true;
        refreshEpisodeConfig = episode;
    }

    protected virtual void RecordStars(string episodeId, int stars) { }

    /// <summary>Brings in what follows an episode: the next one, or the end of its section.</summary>
    protected virtual void GoOnAfter(string episodeId, EpisodeFinish finish) { }

    protected void TakeModel()
    {
        model = m_data as ChapterScreenModel ?? throw new InvalidOperationException($"{Node.Name} needs a {nameof(ChapterScreenModel)}");
        FirstTimeReward = model.FirstTimeReward ?? new();
    }

    /// <summary>Slides the episodes in, and shows the result of the battle that the model tells of.</summary>
    protected void ShowBattleResult()
    {
        var reward = TakeReward();
        if (model is { isNewEpisode: true, episodeWinFirstTime: true, episodeDescId: { Length: > 0 } won })
        {
            bool isRewarded = reward.FirstReward != null;
            if (!isRewarded) RecordStars(won, model.WinStars);
            justWonEpisodeId = won;
            TweenEffectCallback = () => Present(won, reward, () =>
            {
                justWonEpisodeId = null;
                Finish(won, model.WinStars, isRewarded ? EpisodeFinish.RewardedBattle : EpisodeFinish.Battle);
            });
        }
        else
        {
            if (model is { isNewEpisode: false, episodeDescId: { Length: > 0 } replayed }) RecordStars(replayed, model.WinStars);
            if (model.RaidState != null) CallAfter(RaidNoticeDelay, TouchHold.Lock(Node).Then(ShowRaidBoss));
        }
        doMode4Effect();
    }

    /// <summary>The screen is on top again: after a drama episode with its result, else just with its episodes.</summary>
    protected void ShowDramaResult()
    {
        var reward = TakeReward();
        var read = canRefresh ? refreshEpisodeConfig : null;
        canRefresh = false;
        if (read is null)
        {
            doMode4Effect();
            return;
        }

        bool isNew = !IsEpisodeSeen(read.DescId);
        void Record() => Finish(read.DescId, reward.CompleteStar, isNew ? EpisodeFinish.Drama : null);
        if (reward.FirstReward != null)
        {
            MoveEpisodeTable2Origin = true;
            TweenEffectCallback = () => Present(read.DescId, reward, Record);
            doMode4Effect();
            return;
        }
        Record();
        if (!isNew) doMode4Effect();
    }

    protected void MoveInEpisode(MainEpisodeConfig? next)
    {
        if (next != null) MoveInRow(EpisodeTable, next, ShowRaidBoss);
    }

    protected void ShowRaidBoss()
    {
        if (model.RaidState is { } raid) AriseRaidBossView.Show(raid, () => model.RaidState = null);
    }

    /// <summary>Goes on when the dialog has gone, unless it went because the screen did.</summary>
    protected void After(BaseDialog dialog, Action next) => dialog.CloseDelegate = this.WhileAlive(next);

    /// <summary>Back to the list of all stories. A raid boss that hasn't shown itself here does so there.</summary>
    protected void ShowStory(StoryScreenModel story)
    {
        NotificationCenter.RaiseChangeScene(GameState.GAME_DRAMA, DramaSceneType.STORY_SCREEN, story);
        if (model.RaidState != null) Game.WhenPlayerIsFree(ShowRaidBoss);
    }

    static void Reload(BaseList list, IEnumerable<object> rows, ref bool keepsPlace)
    {
        if (keepsPlace) list.SetDataAndScrollToOriginIndex([.. rows], notCheckCount: true);
        else list.SetListData(rows);
        keepsPlace = false;
    }

    // The places are counted in screen widths.
    void Fill(TableTweenEffect effect, int sectionsAt, int episodesAt)
    {
        tweenEffect = effect;
        sectionRectT?.AnchoredX = sectionsAt * Globals.SimWidth;
        episodeRectT.AnchoredX = episodesAt * Globals.SimWidth;
        renderTable();
    }

    void SectionTableInited()
    {
        if (tweenEffect is not (TableTweenEffect.Mode1 or TableTweenEffect.Mode3 or TableTweenEffect.Mode5)) return;
        Swap(tweenEffect == TableTweenEffect.Mode3 ? episodeRectT : null, SectionTable!, fromLeft: tweenEffect != TableTweenEffect.Mode1);
    }

    void Swap(SceneObject? leaving, BaseList coming, bool fromLeft)
    {
        Action arrived = afterTweenEffect;
        arrived += TouchHold.Lock(Node).Release;
        coming.MoveOutOfScreenNoTween(fromLeft);
        if (leaving is null) SlideIn(coming, arrived);
        else leaving.MoveContentOutOfScreen(!fromLeft, SlideTime, () => SlideIn(coming, arrived));
    }

    FirstTimeRewardModel TakeReward()
    {
        var reward = FirstTimeReward;
        FirstTimeReward = new();
        return reward;
    }

    // The server has counted the episode, so what follows must run whether or not there is anything to show.
    void Present(string episodeId, FirstTimeRewardModel reward, Action shown)
    {
        if (reward.FirstReward is null || getEpisodeItemFromTable(episodeId)?.RewardGroup is not { } icon)
        {
            shown();
            return;
        }
        var view = RewardClaimView.OpenDialog();
        view.MonsterDetailsCollectView = true;
        view.CloseDelegate = shown;
        view.MoveRewardItem(icon, reward, duplicate: false, showDetail: true);
    }

    void Finish(string episodeId, int stars, EpisodeFinish? firstTime)
    {
        RecordStars(episodeId, stars);
        if (!this.IsAlive()) return;
        var popping = getEpisodeItemFromTable(episodeId)?.Celebrate() ?? this.Sequence();
        renderChapter();
        if (firstTime is { } finish) popping.OnComplete(TouchHold.Lock(Node).Then(() => GoOnAfter(episodeId, finish)));
    }
}
