/*
 * Fills a chapter's banner through overrides that the base class calls: the titles and picture
 * come from the chapter's config row and the event's texts, the bar and marks from the player's
 * progress in TowerEventManager.
 */
namespace Pembra;

/// <summary>The banner of a tower's chapter.</summary>
public class TowerChapterItemRender : BaseChapterItemRender
{
    public const string PictureFormat = "tower_bg_{0}_s";
    const string ChapterTitlePathFormat = "TowerChapterTitle/tower_chapter_{0}";

    public AssetRawImage ChapterImg = null!;
    public AssetLocRawImage ChapterTitleImg = null!;
    public Text ChapterNum = null!;
    public StoryMarks Marks = null!;

    protected override void renderTitle() =>
        EventAssetsHelper.SetBnnerLocUI(ChapterTitleImg, string.Format(ChapterTitlePathFormat, ChapterConfig.DescId));

    protected override void renderSubTitle() => ChapterNum.text = StoryTitle.Parse(EventManager.TowerChapterTitle(ChapterConfig.DescId)).Label;

    protected override void renderChapterImage() => EventAssetsHelper.SetEventUI(ChapterImg, string.Format(PictureFormat, ChapterConfig.Background));

    protected override void renderProgress()
    {
        chapterProgress.PercentValue = TowerEventManager.Instance.StoryData.GetChapterBattleCompleteRate(ChapterConfig.DescId, out _, out _);
        Marks.Show(StoryStretch.OfTower(ChapterConfig));
        // Comes after Marks.Show so that it has the last word: once the event has ended the new
        // mark is hidden, whatever the stretch says.
        if (!EventManager.IsCurrentEventBeforeEnd(fromSave: true)) Marks.NewMark?.SetActive(false);
    }
}
