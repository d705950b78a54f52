namespace Pembra;

/// <summary>Where the story begins: its chapters under one tab, the side stories under the other.</summary>
public partial class StoryScreen : BaseStoryScreen
{
    const int MainTab = 0, SubTab = 1;

    public Toggle[] StoryToggles = [];
    public Image[] StoryToggleImg = [], StoryToggleHLImg = [];
    public BaseList SubSectionList = null!;
    public SceneObject SubSectionListRectT = null!, NoSubSections = null!;
    public Text SubTitle = null!, SubTitleHL = null!;
    public SceneObject Party = null!;

    readonly bool nightmareMode = false;
    Dictionary<string, List<SubSectionConfig>>? subSectionConfigs;
    int currentIndex = MainTab;
    string? pendingFirstRewardSubDescId;
    SubSectionConfig? pendingFirstRewardConfig;
    int savedSubtitleCount = -1;

    static StoryDataModel Progress => Player.Instance.StoryData;

    public override void Init()
    {
        base.Init();
        foreach (var (tab, toggle) in StoryToggles.Index()) toggle.Changed += on => onStoryChanged(tab, on);
        SubSectionList.ListInitedAction = subSectionListInited;
        SubSectionList.CellSizeCallback =
            (item, size, _) => size with { Y = ((SubSectionItemRenderModel)item).ItemRemoved ? 0 : SubRowHeight };
        SubSectionList.Node.SetActive(false);
        StoryToggles[SubTab].Node.SetActive(Runtime.getOrDefaultBool("enable.substory", false));
        StatNotification.SendSingerEvent(StatsEventNames.ENTRY_PVE);
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        if (screenModel is { toSub: true })
        {
            // Taken out of the model, or the chapter of the same number would move in as a new one.
            (pendingFirstRewardSubDescId, screenModel.DoChapterItemMovedInDescId) = (screenModel.DoChapterItemMovedInDescId, null);
            showSubView(SubTab);
        }
        else
        {
            RenderSubTitle();
            RenderParty();
        }
    }

    public override void ConfigListeners()
    {
        base.ConfigListeners();
        SubSectionList.ItemClickedEvent += subSectionItemSelected;
    }

    public override void RemoveListeners()
    {
        base.RemoveListeners();
        SubSectionList.ItemClickedEvent -= subSectionItemSelected;
    }

    protected override void renderChapterItem(ItemRender cell) => ((ChapterItemRender)cell).SetNightmareMode(nightmareMode);
    protected override ConfigMap<MainChapterConfig> getChapterMap() => GameConfig.MainChapterMap;
    protected override bool IsChapterSeen(string chapterId) => Progress.IsChapterSeen(chapterId);

    protected override void chapterItemSelected(ItemRender cell)
    {
        var model = new ChapterScreenModel { chapterDescId = ((ChapterItemRender)cell).ChapterConfig.DescId };
        SlideAway(ContentRectT, left: true, () => PushScreen(DramaSceneType.CHAPTER_SCREEN, model));
    }

    void showSubView(int tab)
    {
        if (tab == currentIndex) return;
        if (StoryToggles[tab].IsOn) onStoryChanged(tab, true);
        else StoryToggles[tab].IsOn = true;
    }

    void onStoryChanged(int tab, bool on)
    {
        StoryToggleImg[tab].Node.SetActive(!on);
        if (!on) return;
        currentIndex = tab;
        ChapterTable.Node.SetActive(tab == MainTab);
        SubSectionList.Node.SetActive(tab == SubTab);
        if (tab == SubTab) renderSubSections();
        else renderChapters();
        RenderParty();
    }

    // The team waits below the list for as long as that leaves it room.
    void RenderParty()
    {
        int chapters = Reached(chapterConfigs, chapter => IsChapterSeen(chapter.DescId)).Count;
        float listed = currentIndex == MainTab ? chapters * ChapterTable.CellItemSize.Y : savedSubtitleCount * SubRowHeight;
        Party.SetActive(listed + Party.Height <= ChapterTable.Node.Height);
        NoSubSections.SetActive(currentIndex == SubTab && savedSubtitleCount == 0);
    }
}
