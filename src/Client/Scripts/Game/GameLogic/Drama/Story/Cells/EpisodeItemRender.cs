/*
 * Looks up an episode's section, chapter and stars when the cell gets its data, and from them
 * decides what it shows and whether a tap leads to a battle or a story.
 */
namespace Pembra;

/// <summary>An episode of the main story.</summary>
public class EpisodeItemRender : StoryEpisodeItemRender
{
    MainSectionConfig sectionConfig = null!;
    BattlePointData? battlePointData;

    protected override bool ReportsDrama => !ForceShowStory();

    public override void setData(object? d)
    {
        base.setData(d);
        dramaType = DramaType.Pve_Drama;
        // Has to precede the Render call below, whose ForceShowStory test reads the section.
        sectionConfig = GameConfig.MainSectionMap.findById(episodeConfig.SecDescId)!;
        chapterConfig = GameConfig.MainChapterMap.findById(sectionConfig.ChapDescId);
        completeStar = Player.Instance.StoryData.GetEpisodeCompleteStars(episodeConfig.DescId, hard: false);
        // A negative count marks an episode not yet finished; 0 stars already counts as finished.
        newEpisode = completeStar < 0;
        battlePointData = Type == EpisodeType.Battle ? BattlePointData.Create(episodeConfig, completeStar) : null;
        Render(showsStars: !newEpisode && !ForceShowStory(), GameConfig.GetBattleConfigs(episodeConfig.BattleId));
    }

    protected override BattleData? GetBattleData() => battlePointData;

    protected override bool ForceShowStory() => sectionConfig is { ChapDescId: "1", DescId: StoryStretch.TutorialSectionId };

    protected override void CheckDrama(string dramaId, DownloadAssetCallback ready) =>
        DramaLoader.CheckDrama(chapterConfig!.DescId, dramaId, ready);
}
