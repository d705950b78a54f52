using Pembra.Rpc;
using static Pembra.Rpc.Methods.Event;

namespace Pembra;

/// <summary>A floor of the tower. Once the event has ended, a tap only retells it.</summary>
public class TowerEpisodeItemRender : StoryEpisodeItemRender
{
    public SceneObject Points = null!;
    public Image PointsImg = null!;
    public Text PointsTxt = null!;

    TowerBattleData? towerBattleData;

    protected override BattleData? Battle => towerBattleData;
    protected override bool ReportsDrama => !ForceShowStory();
    protected override bool OpensWithDrama => base.OpensWithDrama && !IsMultiBattle;
    protected override string CardPicture => Type == EpisodeType.Battle ? "Textures/Images/Tower_Epi_BattleBG" : "Textures/Images/Tower_Epi_DramaBG";

    static EventSettingsConfig Event => EventManager.GetCurrentEventConfig(true)!;

    bool IsMultiBattle => towerBattleData?.IsThreeStarCompletedBefore() == true && TowerEventManager.IsMultiEnergy();

    protected override void Created()
    {
        base.Created();
        dramaType = DramaType.Tower_Drama;
        viewType = TeamsViewType.Tower;
        friendAssistantScene = TowerEventSceneType.SELECT_Assistant_SCREEN;
        teamSelectScene = TowerEventSceneType.SELECT_Team_SCREEN;
        dramaScene = TowerEventSceneType.DRAMA_SCREEN;
        TowerEventIconDownloader.ShowOn(PointsImg);
    }

    public override void setData(object? d)
    {
        base.setData(d);
        chapterConfig = GameConfig.TowerChapterMap.findById(episodeConfig.ChaDescId);
        completeStar = TowerEventManager.Instance.StoryData.GetEpisodeCompleteStars(episodeConfig.DescId);
        newEpisode = completeStar < 0 && !ForceShowStory();
        towerBattleData = Type == EpisodeType.Battle ? TowerBattleData.Create(episodeConfig, completeStar) : null;
        towerBattleData?.EventID = Event.DescId;
        Render(showsStars: !newEpisode && !ForceShowStory(), waves: []);
        Points.SetActive(Type == EpisodeType.Battle && energyShown);
        PointsTxt.text = Numbers.Count(episodeConfig.EventPts);
    }

    protected override void renderTitle() => ShowTitle(EventManager.TowerEpisodeTitle(episodeConfig.DescId));
    protected override bool ForceShowStory() => !EventManager.IsCurrentEventBeforeEnd(fromSave: true);
    protected override int GetTeamEnergy() => episodeConfig.Energy * CardRules.Runs(IsMultiBattle);
    protected override void ResumeMusic() => EventManager.PlayEventMusic(force: true);

    protected override void CheckDrama(string dramaId, DownloadAssetCallback ready) =>
        DramaLoader.CheckEventDrama(Event.AssetsId, dramaId, dramaType, ready);

    protected override void CheckBattleDrama(DownloadAssetCallback ready) => DramaLoader.CheckTowerBattleDrama(Event.AssetsId, towerBattleData!, ready);

    protected override void DisplayBattle()
    {
        Player.Instance.IsSameBattle = BattleNumber == Player.Instance.LastTowerBattle;
        base.DisplayBattle();
    }

    protected override void loadBattle(List<MonsterModel> monsters, int teamNo, BattleFriendAssistantModel? helper)
    {
        var (player, battleNumber) = (Player.Instance, BattleNumber);
        var request = BattleParmas.Create(StartTowerEpisode_MethodName, new() { [StartTowerEpisode_Param_in3x] = IsMultiBattle }, BattleType.TOWER);
        StartBattle(request, monsters, teamNo, helper, () => (player.LastTowerTeam, player.LastTowerBattle) = (teamNo, battleNumber));
    }

    protected override void LoadEnterEpisodeResult(BattleData battle, RawResponse answer)
    {
        var start = answer.DataAsObject<TowerBattleStart>();
        if (start.BattleControlView is { } control) battle.SetServerBattleTime(control.BattleDurationInSecond);
        battle.SetTeamRepressData(start.RaceOverBonusId);
        battle.ParseDropPreviewData(start.CalculatedWavesRewards);
        ((TowerBattleData)battle).AlbumAbiltyData = start.ClientAbilityData;
    }
}
