/*
 * Draws the scenery, trail and camp around a chapter's episode list. A subclass names the current
 * stretch through Stretch, and renderChapter takes the pictures and the step counts from it.
 */
namespace Pembra;

/// <summary>A list of episodes beneath a picture of the place where they play.</summary>
public abstract class SceneryChapterScreen : BaseChapterScreen
{
    public const string ChapterBGPathFormat = "Textures/Drama/pve_bg_{0}_m";
    const float DramaRow = 124, BattleRow = 152, TallestRow = 168;

    public AssetRawImage ChapterBG = null!;
    public Image Backdrop = null!, Camp = null!;
    public StoryTrail Trail = null!;
    public SceneObject Party = null!;

    protected static StoryDataModel Progress => Player.Instance.StoryData;

    /// <summary>What the picture tells of now.</summary>
    protected abstract StoryStretch Stretch();

    public override void OnRefresh() => ShowDramaResult();

    protected override void renderChapter()
    {
        var stretch = Stretch();
        ChapterBG.LoadImageAtPath(string.Format(ChapterBGPathFormat, stretch.Scenery));
        // If no background loads, the sprite already there stays.
        Backdrop.Sprite = AssetManager.Load<Sprite>(DramaScreen.GetDramaBackgroundPath(stretch.Scenery)) ?? Backdrop.Sprite;
        Camp.Sprite = AssetManager.Load<Sprite>(stretch.CampPath);
        Trail.Show(stretch);
        // Counts the finished steps and the next one, but no more than there are: 2 of 8 gives 3
        // rows, 8 of 8 gives 8. The party shows only if it fits below them, reckoned at 168 a row,
        // so 3 rows take 504.
        int rows = Math.Min(stretch.StepsDone + 1, stretch.Steps);
        Party.SetActive(rows * TallestRow + Party.Height <= EpisodeTable.Node.Height);
    }

    protected override void handleEpisodeClicked(ItemRender cell) => ((BaseEpisodeItemRender)cell).onClick();

    protected override Vector2 renderEpisodeItemSize(object item, Vector2 size, int index) =>
        size with { Y = RequireEpisodeType(((MainEpisodeConfig)item).Type) == EpisodeType.Drama ? DramaRow : BattleRow };
}
