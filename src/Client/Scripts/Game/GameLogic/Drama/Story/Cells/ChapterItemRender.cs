/*
 * Fills in the banner hooks for a story chapter: the label comes from the parsed title, the
 * subtitle and picture from paths built with the chapter's id and background, and the progress and
 * marks from one StoryStretch. Nightmare mode is set separately and changes only the backdrop.
 */
namespace Pembra;

/// <summary>The banner of a story chapter.</summary>
public class ChapterItemRender : BaseChapterItemRender
{
    const string ChapterSubTitlePathFormat = "ChapterTitle/chapter_{0}";

    public AssetLocImage ChapterTitle = null!;
    public Text ChapterNum = null!;
    public Image ChapterBG = null!;
    public SceneObject NightmareBGMock = null!;
    public AssetRawImage ChapterImg = null!;
    public StoryMarks Marks = null!;

    public bool nightmareMode { get; private set; }

    public void SetNightmareMode(bool on)
    {
        nightmareMode = on;
        NightmareBGMock.SetActive(on);
        ChapterBG.Sprite = SpritesCache.GetSpriteFrame(on ? "Share2_bg_8" : "Share2_bg_13");
    }

    protected override void renderTitle()
    {
        string label = StoryTitle.Parse(LocManager.ChapterTitle(ChapterConfig.DescId)).Label;
        if (label != "") ChapterNum.text = label;
    }

    protected override void renderSubTitle() => ChapterTitle.SetImageData(string.Format(ChapterSubTitlePathFormat, ChapterConfig.DescId));
    protected override void renderChapterImage() =>
        ChapterImg.LoadImageAtPath(string.Format(ChapterBGPathFormat, ChapterConfig.Background));

    protected override void renderProgress()
    {
        var stretch = StoryStretch.Of(ChapterConfig);
        // The cast keeps the fraction, so 3 of 12 stars give 0.25 rather than 0; a chapter that
        // needs no stars shows 0 instead of dividing by zero.
        chapterProgress.PercentValue = stretch.StarsNeeded > 0 ? (float)stretch.Stars / stretch.StarsNeeded : 0;
        Marks.Show(stretch);
    }
}
