namespace Pembra;

/// <summary>The hard version of a story battle, with stars of its own.</summary>
public class NightmareEpisodeItemRender : BattleGroupItemRender
{
    public Text EpisodeID = null!, EpisodeTitle = null!;
    public Button? ShowInfoBtn;
    public Button ShowEpisodeBtn = null!, ItemClickBtn = null!;
    public MonsterImage BattleBossImg = null!;
    public SceneObject WinStarsHolder = null!;
    public Image NewImg = null!;

    MainHardConfig episodeConfig = null!;
    BattlePointData battlePointData = null!;
    BattleWinStars? winStars;

    protected override BattleKind viewType { get; } = new NightmareBattleKind();

    public MainChapterConfig? chapterConfig { get; private set; }
    public bool newEpisode { get; private set; }

    protected override void Created()
    {
        ShowEpisodeBtn.Click += onClick;
        ItemClickBtn.Click += onClick;
    }

    public override void setData(object? d)
    {
        base.setData(d);
        episodeConfig = (MainHardConfig)d!;
        BaseChapterScreen.RequireEpisodeType(episodeConfig.Type);
        chapterConfig = GameConfig.MainChapterMap.findById(episodeConfig.ChaDescId);
        int stars = Player.Instance.StoryData.GetEpisodeCompleteStars(episodeConfig.DescId, hard: true);
        newEpisode = stars < 0;
        battlePointData = BattlePointData.Create(episodeConfig, stars);

        // Titles that bring a line break of their own are parted there.
        string title = LocManager.MainEpisodeTitle(episodeConfig.DescId);
        (EpisodeID.text, EpisodeTitle.text) = StoryTitle.Parse(title, title?.Contains("<br/>") == true ? "<br/>" : " ");
        winStars ??= SceneObjectHelper.CreateStretchUI<BattleWinStars>("UI/Drama/BattleWinStars", WinStarsHolder)!;
        winStars.WinStars = stars;
        NewImg.Node.SetActive(newEpisode);
        BattleBossImg.SetIDData("100001");
    }

    /// <summary>A nightmare shows nothing of its drops.</summary>
    public void UpdatePointData(Dictionary<string, Dictionary<string, List<string>>> drops) { }

    protected override BattleData GetBattleData() => battlePointData;
}
