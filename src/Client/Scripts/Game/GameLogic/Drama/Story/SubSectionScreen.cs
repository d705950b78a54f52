/*
 * Lists the episodes of one side story and decides what follows when one of them is finished.
 * CreateChildren looks the story up by the model's sectionDescId and then either plays the
 * entrance or shows the result of an episode. The overrides point the inherited chapter logic to
 * side-story progress. The way out is always ShowStory with toSub, so the player lands on the
 * side-story tab.
 */
namespace Pembra;

/// <summary>The episodes of one side story.</summary>
public class SubSectionScreen : SceneryChapterScreen
{
    const float LeftDecorateX = -90, RightDecorateX = 190;

    public Text SubSectionTitle = null!, HeroTxt = null!;

    SubSectionConfig subSectionConfig = null!;
    List<MainEpisodeConfig> subEpisodeConfigs = [];

    public override void CreateChildren()
    {
        base.CreateChildren();
        TakeModel();
        subSectionConfig = GameConfig.SubSectionMap.findById(model.sectionDescId ?? "")
            ?? throw new InvalidOperationException($"There is no side story \"{model.sectionDescId}\"");
        subEpisodeConfigs = getConfigs(subSectionConfig.DescId);
        SubSectionTitle.text = LocManager.SubSectionTitle(subSectionConfig.DescId);
        HeroTxt.text = LocManager.MonsterName(subSectionConfig.MonsterDescId);
        // An empty chapterDescId means the screen was opened from the list; otherwise there is a
        // result to show.
        if (string.IsNullOrEmpty(model.chapterDescId)) doMode2Effect();
        else ShowBattleResult();
    }

    public override void onBack() => ShowStory(new() { fromBack = true, toSub = true });

    protected override StoryStretch Stretch() => StoryStretch.Of(subSectionConfig);

    protected override void renderTable()
    {
        renderChapter();
        RenderEpisodes(subEpisodeConfigs);
    }

    protected override bool IsSectionSeen(string sectionId) => Progress.IsSubSectionSeen(sectionId);
    protected override bool IsEpisodeSeen(string episodeId) => Progress.IsSubEpisodeSeen(episodeId);
    protected override void RecordStars(string episodeId, int stars) => Progress.SetSubEpisodeCompleteStars(episodeId, stars);

    protected override void GoOnAfter(string episodeId, EpisodeFinish finish)
    {
        // While the story is unfinished, the next episode moves in. After the last one a rewarded
        // battle goes straight to the reward; a drama or any other battle gets its celebration
        // first, and the reward follows.
        if (!IsSectionSeen(subSectionConfig.DescId)) doNewEpisodeItemMovedIn(episodeId);
        else if (finish == EpisodeFinish.RewardedBattle) CollectReward();
        else After(finish == EpisodeFinish.Drama ? CelebrateDrama() : CelebrateBattle(), CollectReward);
    }

    static List<MainEpisodeConfig> getConfigs(string subSectionId) => Sorted(GameConfig.GetSubEpisodeConfigsBySubSectionId(subSectionId));

    void doNewEpisodeItemMovedIn(string episodeId) =>
        MoveInEpisode(GameConfig.SubEpisodeMap.findById(Progress.GetNextEpisodeId(episodeId)!));

    BaseDialog CelebrateBattle()
    {
        var view = ChapterFinishedView.OpenDialog(canShowAppRate: true, isTower: false);
        view.FinishedChapterId = model.chapterDescId;
        return view;
    }

    static BaseDialog CelebrateDrama()
    {
        var view = SectionFinishedView.OpenDialog(LocManager.DialogString("substory_title"));
        view.LeftDecorate.LocalX = LeftDecorateX;
        view.RightDecorate.LocalX = RightDecorateX;
        return view;
    }

    /// <summary>
    /// Hands the finished story's id to the story screen, which pays out its reward there. onBack
    /// leaves the id out, so plain leaving triggers no payout.
    /// </summary>
    void CollectReward() => ShowStory(new() { toSub = true, DoChapterItemMovedInDescId = subSectionConfig.DescId });
}
