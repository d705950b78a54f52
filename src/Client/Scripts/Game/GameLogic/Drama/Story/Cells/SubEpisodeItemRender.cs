/*
 * Supplies the shared episode card with a side story's data. setData looks up the section, stars
 * and battle before calling Render, which reads them; CheckDrama later needs the section's id to
 * find the drama.
 */
namespace Pembra;

/// <summary>An episode of a side story. Once it is done, a tap only retells it.</summary>
public class SubEpisodeItemRender : StoryEpisodeItemRender
{
    SubSectionConfig sectionConfig = null!;
    SubBattlePointData? battlePointData;

    protected override BattleKind viewType => TeamsViewType.Sub;

    public override void setData(object? d)
    {
        base.setData(d);
        dramaType = DramaType.Sub_Drama;
        sectionConfig = GameConfig.SubSectionMap.findById(episodeConfig.SecDescId)!;
        completeStar = Player.Instance.StoryData.GetSubEpisodeCompleteStars(episodeConfig.DescId);
        // Stars below 0 mark an episode not yet done: -1 is new, 0 is not.
        newEpisode = completeStar < 0;
        battlePointData = Type == EpisodeType.Battle ? SubBattlePointData.Create(episodeConfig, completeStar) : null;
        Render(showsStars: false, GameConfig.GetSubBattleConfigs(episodeConfig.BattleId));
    }

    protected override BattleData? GetBattleData() => battlePointData;

    protected override void renderTitle() => ShowTitle(LocManager.SubEpisodeTitle(episodeConfig.DescId));
    /// <summary>
    /// With 0 stars on a drama this returns true, so Render finds no reward held; at -1 it returns
    /// false and the reward shows.
    /// </summary>
    protected override bool ForceShowStory() => !newEpisode;

    protected override void CheckDrama(string dramaId, DownloadAssetCallback ready) =>
        DramaLoader.CheckSubDrama(sectionConfig.DescId, dramaId, ready);
}
