using System.Text.Json;
using static Pembra.Rpc.Methods.Story;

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

/// <summary>The hard versions of the story's battles. Once they have begun, they are battles of the story like any other.</summary>
public class NightmareBattleKind() : BattleKind(BattleType.PVE, () => new PVEBattle())
{
    protected override void AddressStart(BattleParmas order, bool above)
    {
        order.method = EnterMainHard_MethodName;
        order.param![EnterMainHard_Param_id] = ((BattlePointData)order.battleData!).EpisodeId;
    }

    // The battle's loader takes these as a failed start.
    protected override void TakeStart(BattleParmas order, RawResponse answer)
    {
        if (answer.d is not { ValueKind: JsonValueKind.Object } entry) throw new FormatException("handle enter episode error!");
        string? episodeId = ((BattlePointData)order.battleData!).EpisodeId;
        bool fits = entry.TryGetProperty("key", out var key) && $"{key}" == episodeId && entry.TryGetProperty("calculatedRewards", out _);
        if (!fits) throw new FormatException($"story.enterEpisode format error {entry}");
    }
}
