/*
 * Draws one floor and hands the base class its battle, its drama check and its drama's end.
 * setData looks up the chapter and the recorded stars and prepares the battle before it calls
 * Render. ForceShowStory, true once the event has ended, turns off the new mark, the stars and the
 * drama reports together.
 */
namespace Pembra;

/// <summary>A floor of the tower. Once the event has ended, a tap only retells it.</summary>
public class TowerEpisodeItemRender : StoryEpisodeItemRender
{
    public SceneObject Points = null!;
    public Image PointsImg = null!;
    public Text PointsTxt = null!;

    TowerBattleData? towerBattleData;

    protected override BattleKind viewType => TeamsViewType.Tower;
    protected override bool ReportsDrama => !ForceShowStory();
    protected override string CardPicture => Type == EpisodeType.Battle ? "Textures/Images/Tower_Epi_BattleBG" : "Textures/Images/Tower_Epi_DramaBG";

    static EventSettingsConfig Event => EventManager.GetCurrentEventConfig(true)!;

    protected override void Created()
    {
        base.Created();
        dramaType = DramaType.Tower_Drama;
        dramaScene = TowerEventSceneType.DRAMA_SCREEN;
        TowerEventIconDownloader.ShowOn(PointsImg);
    }

    public override void setData(object? d)
    {
        base.setData(d);
        chapterConfig = GameConfig.TowerChapterMap.findById(episodeConfig.ChaDescId);
        completeStar = TowerEventManager.Instance.StoryData.GetEpisodeCompleteStars(episodeConfig.DescId);
        // Only -1 means unplayed, so a floor passed with 0 stars is no longer new.
        newEpisode = completeStar < 0 && !ForceShowStory();
        // Set with each row, to null for a drama, so that a cell given another row doesn't keep
        // the battle of the one before.
        towerBattleData = Type == EpisodeType.Battle ? TowerBattleData.Create(episodeConfig, completeStar) : null;
        towerBattleData?.EventID = Event.DescId;
        Render(showsStars: !newEpisode && !ForceShowStory(), waves: []);
        Points.SetActive(Type == EpisodeType.Battle && energyShown);
        PointsTxt.text = Numbers.Count(episodeConfig.EventPts);
    }

    protected override BattleData? GetBattleData() => towerBattleData;

    protected override void renderTitle() => ShowTitle(EventManager.TowerEpisodeTitle(episodeConfig.DescId));
    protected override bool ForceShowStory() => !EventManager.IsCurrentEventBeforeEnd(fromSave: true);
    protected override void FinishDrama(StoryDramaLogic logic, bool skipped) => logic.TowerDramaFinished(skipped);

    protected override void CheckDrama(string dramaId, DownloadAssetCallback ready) =>
        DramaLoader.CheckEventDrama(Event.AssetsId, dramaId, dramaType, ready);
}
