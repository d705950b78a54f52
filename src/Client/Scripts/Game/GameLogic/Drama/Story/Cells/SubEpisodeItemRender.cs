namespace Pembra;

/// <summary>An episode of a side story. Once it is done, a tap only retells it.</summary>
public class SubEpisodeItemRender : StoryEpisodeItemRender
{
    SubSectionConfig sectionConfig = null!;
    SubBattlePointData? battlePointData;

    protected override EpisodeBattleData? Battle => battlePointData;

    public override void setData(object? d)
    {
        base.setData(d);
        dramaType = DramaType.Sub_Drama;
        sectionConfig = GameConfig.SubSectionMap.findById(episodeConfig.SecDescId)!;
        completeStar = Player.Instance.StoryData.GetSubEpisodeCompleteStars(episodeConfig.DescId);
        newEpisode = completeStar < 0;
        battlePointData = Type == EpisodeType.Battle ? SubBattlePointData.Create(episodeConfig, completeStar) : null;
        Render(showsStars: false, GameConfig.GetSubBattleConfigs(episodeConfig.BattleId));
    }

    protected override void renderTitle() => ShowTitle(LocManager.SubEpisodeTitle(episodeConfig.DescId));
    protected override bool ForceShowStory() => !newEpisode;

    protected override void CheckDrama(string dramaId, DownloadAssetCallback ready) =>
        DramaLoader.CheckSubDrama(sectionConfig.DescId, dramaId, ready);

    protected override void CheckBattleDrama(DownloadAssetCallback ready) =>
        DramaLoader.CheckSubBattleDrama(sectionConfig.DescId, battlePointData!, ready);

    protected override void loadBattle(List<MonsterModel> monsters, int teamNo, BattleFriendAssistantModel? helper) =>
        StartBattle(BattleParmas.Create(Rpc.Methods.Story.StartSubEpisode_MethodName, [], BattleType.SUB),
            monsters, teamNo, helper, null);
}
