/*
 * Lists the tower's chapters on top of BaseStoryScreen, which asks back through getChapterMap and
 * IsChapterSeen for the chapters and for which of them have been seen. Show is the way in and
 * chapterItemSelected the way on to a chapter, and both stop when TowerEventScreen.LeaveIfOver
 * returns true. Above starts out by the number of chapters reached and is hidden once the event
 * has ended.
 */
namespace Pembra;

/// <summary>The chapters of the tower that the player has reached.</summary>
public class TowerStoryScreen : BaseStoryScreen
{
    public TowerEventToggleView toggleView = null!;
    public SceneObject Above = null!;

    public static void Show(StoryScreenModel? model)
    {
        if (TowerEventScreen.LeaveIfOver()) return;
        NotificationCenter.RaiseChangeScene(GameState.GAME_TOWER_EVENT, TowerEventSceneType.TOWER_STORY_SCREEN, model);
    }

    public override void Init()
    {
        base.Init();
        SetTitle(TowerEventScreen.EventTitle);
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        toggleView.SetInitSelect(new(TowerEventToggleView.STORY_VIEW, isStoryScreen: true));
        // Above shows while Reached returns fewer chapters than there are: 3 of 5 shows it, 5 of 5
        // does not. Frame can only hide it, so this line alone turns it on.
        Above.SetActive(Reached(chapterConfigs, chapter => IsChapterSeen(chapter.DescId)).Count < chapterConfigs.Count);
    }

    // From the end on, which may come while the player looks on, nobody climbs any further.
    protected override void Frame()
    {
        if (!EventManager.IsCurrentEventBeforeEnd(fromSave: true)) Above.SetActive(false);
    }

    public override void PlayBGM() => EventManager.PlayEventMusic(force: false);

    protected override ConfigMap<MainChapterConfig> getChapterMap() => GameConfig.TowerChapterMap;
    protected override bool IsChapterSeen(string chapterId) => TowerEventManager.Instance.StoryData.IsChapterSeen(chapterId);

    protected override void chapterItemSelected(ItemRender cell)
    {
        // The event can end while the list is open, so the check made in Show is repeated before a
        // chapter opens.
        if (TowerEventScreen.LeaveIfOver()) return;
        var model = new ChapterScreenModel { chapterDescId = ((TowerChapterItemRender)cell).ChapterConfig.DescId };
        SlideAway(ContentRectT, left: true, () => PushScreen(TowerEventSceneType.TOWER_CHAPTER_SCREEN, model));
    }
}
