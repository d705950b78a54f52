/*
 * Shows the story's chapters and its side stories under two tabs, and opens the screen of the row
 * tapped. onStoryChanged switches the lists and renders the one now visible; CreateChildren goes
 * straight to the side stories if the model says toSub. A side story just finished comes in with
 * that model: its row is listed once more, scrolled to, paid out, and then replaced by the
 * monster's next story or closed. RenderParty follows each such change, since the team is shown
 * only where the rows leave it room.
 */
namespace Pembra;

/// <summary>Where the story begins: its chapters under one tab, the side stories under the other.</summary>
public class StoryScreen : BaseStoryScreen
{
    const int MainTab = 0, SubTab = 1;
    const float SubRowHeight = 174;

    public Toggle[] StoryToggles = [];
    public Image[] StoryToggleImg = [], StoryToggleHLImg = [];
    public BaseList SubSectionList = null!;
    public SceneObject SubSectionListRectT = null!, NoSubSections = null!;
    public Text SubTitle = null!, SubTitleHL = null!;
    public LocText NoSubSectionsTxt = null!;
    public SceneObject Party = null!;

    readonly bool nightmareMode = false;
    /// <summary>
    /// Side stories by monster, each list in order of its number. Built on the first call of
    /// ActiveSubSections and kept; what the player has seen is checked anew on each call.
    /// </summary>
    Dictionary<string, List<SubSectionConfig>>? subSectionConfigs;
    int currentIndex = MainTab;
    /// <summary>
    /// The finished side story whose reward is still to be shown. It comes from the screen model,
    /// and TurnIntoNext sets it to null, which also marks the payout as done.
    /// </summary>
    string? pendingFirstRewardSubDescId;
    SubSectionConfig? pendingFirstRewardConfig;
    /// <summary>
    /// Rows in the side-story list, or -1 until they are first counted. Set by renderSubSections or
    /// RenderSubTitle, and lowered by CloseRow.
    /// </summary>
    int savedSubtitleCount = -1;

    static StoryDataModel Progress => Player.Instance.StoryData;

    public override void Init()
    {
        base.Init();
        StoryToggles.OnChanged(onStoryChanged);
        SubSectionList.ListInitedAction = subSectionListInited;
        // A row marked ItemRemoved measures 0 instead of 174, which is how a closed row gives up
        // its space.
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
            pendingFirstRewardSubDescId = screenModel.DoChapterItemMovedInDescId;
            screenModel.DoChapterItemMovedInDescId = null;
            // The pending id must be in its field by now, because choosing the tab leads to
            // ActiveSubSections, which reads it.
            showSubView(SubTab);
        }
        else
        {
            // No tab is chosen on this path, so the title's count and the party are drawn
            // directly.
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
        if (tab != currentIndex) StoryToggles[tab].Choose();
    }

    void onStoryChanged(int tab, bool on)
    {
        StoryToggleImg[tab].Node.SetActive(!on);
        // The tab being switched off only swaps its picture; the one switched on does the rest, so
        // the lists are rendered once.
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
        // Reached also counts the first unfinished chapter: three finished chapters out of ten
        // make four rows.
        int chapters = Reached(chapterConfigs, chapter => IsChapterSeen(chapter.DescId)).Count;
        float listed = currentIndex == MainTab ? chapters * ChapterTable.CellItemSize.Y : savedSubtitleCount * SubRowHeight;
        // With a table 1000 high and a party of 300, four side stories take 4 * 174 = 696 and the
        // party fits at 996; a fifth brings it to 1170 and hides it.
        Party.SetActive(listed + Party.Height <= ChapterTable.Node.Height);
        NoSubSections.SetActive(currentIndex == SubTab && savedSubtitleCount == 0);
        // Tells a player who has seen every side story from one for whom none is open at the
        // moment.
        bool allTold = GameConfig.SubSectionMap.allValue.All(row => Progress.IsSubSectionSeen(row.DescId));
        NoSubSectionsTxt.SetLocale(allTold ? "sub_story_all_told" : "sub_story_none");
    }

    void renderSubSections()
    {
        var items = ActiveSubSections();
        savedSubtitleCount = items.Count;
        RenderSubTitle();
        SubSectionList.SetListData(items);
    }

    void RenderSubTitle()
    {
        if (savedSubtitleCount < 0) savedSubtitleCount = ActiveSubSections().Count;
        SubTitle.text = SubTitleHL.text = $"{LocManager.DialogString("sub_story_title")}({savedSubtitleCount})";
    }

    // Each monster's next open side story. One that was just finished keeps its successor's place until it has paid out.
    List<SubSectionItemRenderModel> ActiveSubSections()
    {
        subSectionConfigs ??= Sorted(GameConfig.SubSectionMap.allValue).GroupBy(row => row.MonsterDescId)
            .ToDictionary(monster => monster.Key, monster => monster.ToList());
        // Yields at most one row per monster; a monster with nothing open gives null, which OfType
        // drops.
        var active = subSectionConfigs.Values
            .Select(rows => rows.Find(row => !Progress.IsSubSectionSeen(row.DescId) && row.CanShow())).OfType<SubSectionConfig>().ToList();
        pendingFirstRewardConfig = null;
        if (GameConfig.SubSectionMap.findById(pendingFirstRewardSubDescId ?? "") is { } finished)
        {
            // The finished story counts as seen, so the search above passed it over. Its successor
            // is set aside and the finished one put in, which keeps the monster at one row; Sorted
            // then puts it in its place by number.
            pendingFirstRewardConfig = active.Find(row => row.MonsterDescId == finished.MonsterDescId);
            active = [.. active.Where(row => row != pendingFirstRewardConfig), finished];
        }
        return [.. Sorted(active).Select(row => new SubSectionItemRenderModel { Config = row })];
    }

    /// <summary>
    /// The payout is handed to Enter only when a reward is pending; otherwise the rows just come
    /// in.
    /// </summary>
    void subSectionListInited() => Enter(SubSectionList, pendingFirstRewardSubDescId is null ? null : afterTweenEffect);

    void afterTweenEffect()
    {
        int index = SubSectionList.getDataProvider()
            .FindIndex(item => ((SubSectionItemRenderModel)item).Config.DescId == pendingFirstRewardSubDescId);
        if (index < 0) return;
        SubSectionList.ScrollToItemWithEffect(index, top: false, TouchHold.Lock(Node).Then(() =>
        {
            // The cell is fetched only after the scroll, and if the list has none at this index
            // the payout is left out.
            if (SubSectionList.CellAtIndex(index) is SubSectionItemRender cell) PayOut(cell);
        }));
    }

    void PayOut(SubSectionItemRender cell)
    {
        if (cell.RewardGroup is not { } icon)
        {
            TurnIntoNext(cell);
            return;
        }
        var reward = BattleReward.Parse(cell.Config.CompleteReward)!;
        // A monster reward names its own kind; with any other reward the dialog gets the monster
        // the story belongs to.
        string kind = reward.Type == RewardType.Monster ? reward.RewardItem : cell.Config.MonsterDescId;
        var monster = MonsterCache.Instance.AllConfigMonsters.GetValueOrDefault(kind)
            ?? MonsterModel.CreateLv1MonsterModel(kind, "reward", MonsterOwnerType.Npc);
        var view = RewardClaimView.OpenDialog();
        view.MonsterDetailsCollectView = true;
        // The row fades out as its reward leaves, so its text changes unseen; TurnIntoNext fades
        // it in again.
        view.BeforeItemMoveToPositionCallback = () => cell.FadeTo(0, 0.5f);
        view.RewardItemMovedToPositionCallback = () => TurnIntoNext(cell);
        view.MoveRewardItem(icon, new() { FirstReward = reward, MonsterReward = monster }, duplicate: true, showDetail: true);
    }

    // The reward view reports a second time after it has shown a monster's details.
    void TurnIntoNext(SubSectionItemRender cell)
    {
        if (!cell.IsAlive()) return;
        // True only for the first report. The second skips the swap, or it would find no successor
        // and close a row that has just received one.
        if (pendingFirstRewardSubDescId != null)
        {
            pendingFirstRewardSubDescId = null;
            cell.Model.ItemRemoved = pendingFirstRewardConfig is null;
            cell.Model.Config = pendingFirstRewardConfig ?? cell.Config;
            pendingFirstRewardConfig = null;
            if (cell.Model.ItemRemoved) CloseRow(cell);
            else cell.setModel(cell.Model);
        }
        // A closed row must stay invisible; one with a new story comes back over 1.5 seconds.
        if (!cell.Model.ItemRemoved) cell.FadeTo(1, 1.5f);
    }

    void CloseRow(SubSectionItemRender cell)
    {
        cell.FadeTo(0, 0);
        // ItemRemoved was set before this call, so the size callback already answers 0 for the
        // row.
        SubSectionList.ExpandCellValue(cell.idx, null);
        savedSubtitleCount--;
        RenderSubTitle();
        RenderParty();
    }

    void subSectionItemSelected(ItemRender cell)
    {
        var model = new ChapterScreenModel { sectionDescId = ((SubSectionItemRender)cell).Config.DescId };
        // The next screen is pushed only once the list has slid out.
        SlideAway(SubSectionListRectT, left: true, () => PushScreen(DramaSceneType.SUBSECTION_SCREEN, model));
    }
}
