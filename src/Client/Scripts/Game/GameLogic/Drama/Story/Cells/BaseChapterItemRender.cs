/*
 * Draws a chapter's banner through a fixed series of hooks, which subclasses fill in for title,
 * subtitle, picture and progress.
 */
namespace Pembra;

/// <summary>Base of the banners in a list of chapters.</summary>
public class BaseChapterItemRender : ItemRender
{
    public ProgressCircle chapterProgress = null!;
    public CanvasGroup AlphaGroup = null!;

    public string ChapterBGPathFormat { get; protected set; } = "Textures/Drama/pve_bg_{0}_s";
    public MainChapterConfig ChapterConfig { get; private set; } = null!;

    public override void setData(object? d)
    {
        base.setData(d);
        // Set before the hooks run, as they take no argument and read the chapter from here.
        ChapterConfig = (MainChapterConfig)d!;
        renderTitle();
        renderSubTitle();
        renderChapterImage();
        renderProgress();
    }

    protected virtual void renderTitle() { }
    protected virtual void renderSubTitle() { }
    protected virtual void renderChapterImage() { }
    protected virtual void renderProgress() { }
}
