using static Pembra.Rpc.Methods.Story;

namespace Pembra;

/// <summary>An episode of the main story.</summary>
public class EpisodeItemRender : StoryEpisodeItemRender
{
    MainSectionConfig sectionConfig = null!;
    BattlePointData? battlePointData;

    protected override EpisodeBattleData? Battle => battlePointData;
    protected override bool ReportsDrama => !ForceShowStory();

    bool RunsThrice => battlePointData?.IsThreeStarCompletedBefore() == true && Runtime.PveIn3xEnable && IsMultiEnergy();

    /// <summary>Whether the player wants mastered battles to count three times.</summary>
    public static bool IsMultiEnergy() => LocalData.Get<int>(LocalDataType.Pve_Multi_Energy) == 1;

    public override void setData(object? d)
    {
        base.setData(d);
        dramaType = DramaType.Pve_Drama;
        sectionConfig = GameConfig.MainSectionMap.findById(episodeConfig.SecDescId)!;
        chapterConfig = GameConfig.MainChapterMap.findById(sectionConfig.ChapDescId);
        completeStar = Player.Instance.StoryData.GetEpisodeCompleteStars(episodeConfig.DescId, hard: false);
        newEpisode = completeStar < 0;
        battlePointData = Type == EpisodeType.Battle ? BattlePointData.Create(episodeConfig, completeStar) : null;
        Render(showsStars: !newEpisode && !ForceShowStory(), GameConfig.GetBattleConfigs(episodeConfig.BattleId));
    }

    protected override bool ForceShowStory() => sectionConfig is { ChapDescId: "1", DescId: StoryStretch.TutorialSectionId };
    protected override int GetTeamEnergy() => episodeConfig.Energy * CardRules.Runs(RunsThrice);

    protected override void CheckDrama(string dramaId, DownloadAssetCallback ready) =>
        DramaLoader.CheckDrama(chapterConfig!.DescId, dramaId, ready);

    protected override void CheckBattleDrama(DownloadAssetCallback ready) =>
        DramaLoader.CheckBattleDrama(chapterConfig!.DescId, battlePointData!, ready);

    protected override void DisplayBattle()
    {
        Player.Instance.IsSameBattle = BattleNumber == Player.Instance.LastPvEBattle;
        base.DisplayBattle();
    }

    protected override void loadBattle(List<MonsterModel> monsters, int teamNo, BattleFriendAssistantModel? helper)
    {
        var (player, battleNumber) = (Player.Instance, BattleNumber);
        var request = BattleParmas.Create(StartEpisode_MethodName, new() { [StartBattle_Param_in3x] = RunsThrice }, BattleType.PVE);
        StartBattle(request, monsters, teamNo, helper, () => (player.LastPvETeam, player.LastPvEBattle) = (teamNo, battleNumber));
    }
}
