/*
 * Fills the list of chapters from the model and the chapter map, then slides it in once the list
 * reports that it is laid out. A chapter that the model names as newly opened is held back from
 * the first filling and moves into its row after the slide. Subclasses supply the map, the seen
 * test, the cells and the taps.
 */
namespace Pembra;

/// <summary>The chapters reached so far, into which a chapter that has just opened moves.</summary>
public class BaseStoryScreen : SlidingScreen
{
    public BaseList ChapterTable = null!;
    public SceneObject ContentRectT = null!;

    protected List<MainChapterConfig> chapterConfigs = [];
    protected StoryScreenModel? screenModel;

    public override void Init()
    {
        base.Init();
        SetRoot(true);
        ChapterTable.CellRenderCallback = renderChapterItem;
        ChapterTable.ListInitedAction = chapterListInited;
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        // Data of another type gives null here, and the screen then enters from the right with no
        // chapter to move in.
        screenModel = m_data as StoryScreenModel;
        chapterConfigs = getChapterMap() is { } chapters ? Sorted(chapters.allValue) : [];
        renderChapters();
    }

    public override void ConfigListeners() => ChapterTable.ItemClickedEvent += chapterItemSelected;
    public override void RemoveListeners() => ChapterTable.ItemClickedEvent -= chapterItemSelected;
    public override void OnHardwareBackButtonPressed() => Game.ShowHome();

    protected virtual void renderChapterItem(ItemRender cell) { }
    protected virtual void chapterItemSelected(ItemRender cell) { }
    protected virtual ConfigMap<MainChapterConfig>? getChapterMap() => null;
    protected virtual bool IsChapterSeen(string chapterId) => false;

    protected void renderChapters()
    {
        // Stops before the chapter that is to move in: with 1, 2, 3 sorted and "3" named, only 1
        // and 2 are candidates.
        var listed = chapterConfigs.TakeWhile(chapter => chapter.DescId != screenModel?.DoChapterItemMovedInDescId);
        ChapterTable.SetListData(Reached(listed, chapter => IsChapterSeen(chapter.DescId)));
    }

    /// <summary>From the side that the player comes from. With something to follow, nothing may be tapped meanwhile.</summary>
    protected void Enter(BaseList list, Action? following)
    {
        // The lock is taken before the slide starts, and what follows runs through it on arrival.
        var arrived = following is null ? null : TouchHold.Lock(Node).Then(following);
        list.MoveOutOfScreenNoTween(left: screenModel?.fromBack == true);
        SlideIn(list, arrived);
    }

    void chapterListInited() => Enter(ChapterTable, screenModel?.DoChapterItemMovedInDescId is null ? null : MoveInNewChapter);

    void MoveInNewChapter()
    {
        if (screenModel?.DoChapterItemMovedInDescId is not { } id) return;
        // Cleared before the move, so that a later layout or filling doesn't treat the chapter as
        // new again.
        screenModel.DoChapterItemMovedInDescId = null;
        if (getChapterMap()?.findById(id) is { } chapter) MoveInRow(ChapterTable, chapter);
    }
}
