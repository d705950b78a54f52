/*
 * Draws a section's banner from its MainSectionConfig: title, progress ring, scenery and marks.
 * The screen that owns the cell sets onItemSelected, and showEpisodes hands it this cell; without
 * a handler it does nothing.
 */
namespace Pembra;

/// <summary>The banner of a section.</summary>
public class SectionItemRender : ItemRender
{
    public Text SectionTitle = null!, SectionID = null!;
    public ProgressCircle chapterProgress = null!;
    public CanvasGroup AlphaGroup = null!;
    public AssetRawImage SceneryImg = null!;
    public StoryMarks Marks = null!;

    public MainSectionConfig SectionConfig { get; private set; } = null!;
    public Action<SectionItemRender>? onItemSelected { get; set; }

    public override void setData(object? d)
    {
        base.setData(d);
        SectionConfig = (MainSectionConfig)d!;
        string id = SectionConfig.DescId;
        (SectionID.text, SectionTitle.text) = StoryTitle.Parse(LocManager.MainSectionTitle(id));
        // The tutorial section shows a full ring without asking the story data for a rate.
        chapterProgress.PercentValue = id == StoryStretch.TutorialSectionId
            ? 1
            : Player.Instance.StoryData.GetSectionBattleCompleteRate(id, out _, out _);

        var stretch = StoryStretch.Of(SectionConfig);
        SceneryImg.LoadImageAtPath(stretch.BannerPath);
        Marks.Show(stretch);
    }

    public void showEpisodes() => onItemSelected?.Invoke(this);
}
