/*
 * Switches between a chapter's sections and the episodes of one section. showingSectionConfig
 * holds the state: null means sections, and Stretch, renderTable and onBack all go by it, so it is
 * changed before the effect that shows the new table. After an episode, GoOnAfter moves on to the
 * next episode, section or chapter, with a dialog in between when a section or chapter is
 * finished.
 */
namespace Pembra;

/// <summary>One chapter of the story: its sections, or the episodes of one of them.</summary>
public class ChapterScreen : SceneryChapterScreen
{
    public Text ChapterIdTxt = null!;

    public override void CreateChildren()
    {
        base.CreateChildren();
        TakeModel();
        // A missing or unknown chapter id stops the screen here, before anything reads
        // chapterConfig.
        chapterConfig = GameConfig.MainChapterMap.findById(model.chapterDescId ?? "")
            ?? throw new InvalidOperationException($"There is no chapter \"{model.chapterDescId}\"");
        sectionConfigs = getConfigs();
        // No section, or an unknown one, opens the list of sections; a known one opens its
        // episodes and the result of the battle.
        showingSectionConfig = GameConfig.MainSectionMap.findById(model.sectionDescId ?? "");
        if (showingSectionConfig is null) doMode1Effect();
        else ShowBattleResult();
        StatNotification.SendChapterEnter(chapterConfig.DescId, Player.Instance.Level);
    }

    public override void onBack()
    {
        // Going back takes two steps: from episodes to sections, and from there to the story.
        if (showingSectionConfig is null)
        {
            ShowStory(new() { fromBack = true });
            return;
        }
        showingSectionConfig = null;
        doMode3Effect();
    }

    protected override StoryStretch Stretch() =>
        showingSectionConfig is { } section ? StoryStretch.Of(section) : StoryStretch.Of(chapterConfig);

    protected override void renderTable()
    {
        var section = showingSectionConfig;
        var title = StoryTitle.Parse(
            section is null ? LocManager.ChapterTitle(chapterConfig.DescId) : LocManager.MainSectionTitle(section.DescId));
        // FinishSection later reads this text for its banner, where it still holds the label of
        // the section just shown.
        if (title.Label != "") ChapterIdTxt.text = title.Label;
        Trail.NameTxt.text = title.Name;
        renderChapter();
        if (section is null) RenderSections();
        else RenderEpisodes(GameConfig.GetEpisodeConfigsBySectionId(section.DescId));
    }

    protected override void handleSectionClicked(ItemRender cell)
    {
        showingSectionConfig = ((SectionItemRender)cell).SectionConfig;
        doMode2Effect();
    }

    protected override void renderSectionItem(ItemRender cell) => ((SectionItemRender)cell).onItemSelected = handleSectionClicked;
    protected override bool IsSectionSeen(string sectionId) => Progress.IsSectionSeen(sectionId);
    protected override bool IsEpisodeSeen(string episodeId) => Progress.IsEpisodeSeen(episodeId, hard: false);
    protected override void RecordStars(string episodeId, int stars) => Progress.SetEpisodeCompleteStars(episodeId, stars, hard: false);

    protected override void GoOnAfter(string episodeId, EpisodeFinish finish)
    {
        string sectionId = showingSectionConfig!.DescId;
        // The widest case is asked first: the last episode of a chapter ends its section too, and
        // only the chapter is to be celebrated. When neither is finished, a next episode is taken
        // to exist.
        if (Progress.IsChapterSeen(chapterConfig.DescId)) FinishChapter();
        else if (IsSectionSeen(sectionId)) FinishSection(sectionId, finish == EpisodeFinish.Drama ? doMode3Effect : doMode5Effect);
        else MoveInEpisode(GameConfig.MainEpisodeMap.findById(Progress.GetNextEpisodeId(episodeId)!));
    }

    List<MainSectionConfig> getConfigs() => Sorted(GameConfig.GetSectionConfigsByChapterId(chapterConfig.DescId));

    void FinishChapter()
    {
        var view = ChapterFinishedView.OpenDialog(canShowAppRate: true, isTower: false);
        view.FinishedChapterId = chapterConfig.DescId;
        // The story opens only once the dialog is done, and is given the next chapter's id to move
        // in.
        After(view, () => ShowStory(new() { DoChapterItemMovedInDescId = Progress.GetNextChapterId(chapterConfig.DescId) }));
    }

    void FinishSection(string sectionId, Action showSections)
    {
        showingSectionConfig = null;
        // Kept until MoveInNewSection takes it, after the dialog and the return to the sections.
        DoSectionItemMovedInDescId = Progress.GetNextSectionId(sectionId);
        After(SectionFinishedView.OpenDialog(ChapterIdTxt.text), () =>
        {
            // Set before the sections are shown, so that the effect finds it when it ends.
            TweenEffectCallback = MoveInNewSection;
            showSections();
        });
    }

    void MoveInNewSection()
    {
        var next = GameConfig.MainSectionMap.findById(DoSectionItemMovedInDescId ?? "");
        // Cleared at once, so that the section moves in only one time. With no next section
        // nothing moves.
        DoSectionItemMovedInDescId = null;
        if (next != null) MoveInRow(SectionTable!, next, ShowRaidBoss);
    }
}
