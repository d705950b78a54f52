/*
 * Lists the floors of one tower chapter and leads the player on after each. CreateChildren has to
 * find the chapter's row before anything is drawn, since the title, the table and the team's place
 * all read it. Stars go into TowerEventManager's StoryData through RecordStars, and GoOnAfter
 * reads them back to choose between the next floor and the end of the chapter. Frame watches for
 * the end of the event meanwhile.
 */
namespace Pembra;

/// <summary>The episodes of one chapter of the tower, the highest on top.</summary>
public class TowerChapterScreen : BaseChapterScreen
{
    const float RowHeight = 153;

    public TowerEventToggleView toggleView = null!;
    public AssetRawImage ChapterBG = null!;
    public Text ChapterIdTxt = null!;
    public StoryTrail Trail = null!;
    public SceneObject Party = null!;

    bool canClimb = true;

    static TowerStoryDataModel Progress => TowerEventManager.Instance.StoryData;

    public override void Init()
    {
        base.Init();
        SetTitle(TowerEventScreen.EventTitle);
    }

    // From the end on, which may come while the player looks on, the floors only retell their tale.
    protected override void Frame()
    {
        if (!canClimb || EventManager.IsCurrentEventBeforeEnd(fromSave: true)) return;
        // The flag falls before the cells are drawn again, so this happens once for a screen. One
        // opened after the end passes here once too.
        canClimb = false;
        if (TowerEventScreen.IsOver) return; // the next event has no names for these floors
        // A cell given its own data again asks anew whether the event has ended, and so turns from
        // play to retelling.
        foreach (var cell in EpisodeTable.UsedItems()) cell.setData(cell.data);
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        TakeModel();
        toggleView.SetInitSelect(new(TowerEventToggleView.STORY_VIEW, isStoryScreen: true));
        chapterConfig = GameConfig.TowerChapterMap.findById(model.chapterDescId ?? "")
            ?? throw new InvalidOperationException($"The tower has no chapter \"{model.chapterDescId}\"");
        EventAssetsHelper.SetEventUI(ChapterBG, string.Format(TowerChapterItemRender.PictureFormat, chapterConfig.Background));
        var title = StoryTitle.Parse(EventManager.TowerChapterTitle(chapterConfig.DescId));
        ChapterIdTxt.text = title.Label;
        Trail.NameTxt.text = title.Name;
        ShowBattleResult();
    }

    public override void PlayBGM() => EventManager.PlayEventMusic(force: false);

    public override void OnRefresh()
    {
        PlayBGM();
        ShowDramaResult();
    }

    public override void onBack() => TowerStoryScreen.Show(new() { fromBack = true });

    protected override void renderTable()
    {
        renderChapter();
        RenderEpisodes(GameConfig.GetTowerEpisodeConfigsByChapterId(chapterConfig.DescId));
    }

    // The team waits below the list for as long as that leaves it room.
    protected override void renderChapter()
    {
        var stretch = StoryStretch.OfTower(chapterConfig);
        Trail.Show(stretch);
        // The rows counted are those done plus the one to play next, but no more than there are.
        // With 2 of 10 done the team needs 3 * 153 = 459 above its own height; with 10 of 10 it is
        // 1530, not 1683.
        Party.SetActive(Math.Min(stretch.StepsDone + 1, stretch.Steps) * RowHeight + Party.Height <= EpisodeTable.Node.Height);
    }

    protected override Vector2 renderEpisodeItemSize(object item, Vector2 size, int index) => size with { Y = RowHeight };
    protected override bool IsEpisodeSeen(string episodeId) => Progress.IsEpisodeSeen(episodeId);
    protected override void RecordStars(string episodeId, int stars) => Progress.SetEpisodeCompleteStars(episodeId, stars);

    protected override void handleEpisodeClicked(ItemRender cell)
    {
        if (!TowerEventScreen.LeaveIfOver()) ((BaseEpisodeItemRender)cell).onClick();
    }

    protected override void GoOnAfter(string episodeId, EpisodeFinish finish)
    {
        // The floor's stars must be recorded by now, or the last floor of the chapter would still
        // count as unseen and the dialog would not open.
        if (Progress.IsChapterSeen(chapterConfig.DescId)) FinishChapter();
        else doNewEpisodeItemMovedIn(episodeId);
    }

    void doNewEpisodeItemMovedIn(string episodeId) =>
        MoveInEpisode(GameConfig.TowerEpisodeMap.findById(TowerStoryDataModel.GetNextEpisodeId(episodeId)));

    void FinishChapter()
    {
        var view = ChapterFinishedView.OpenDialog(canShowAppRate: false, isTower: true);
        view.TowerFinishedChapterId = chapterConfig.DescId;
        After(view, () => TowerStoryScreen.Show(new() { DoChapterItemMovedInDescId = TowerStoryDataModel.GetNextChapterId(chapterConfig.DescId) }));
    }
}
