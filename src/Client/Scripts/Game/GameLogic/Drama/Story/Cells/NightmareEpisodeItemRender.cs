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

    public override void onClick() => checkCardbagAndDisplayBattle();

    /// <summary>A nightmare shows nothing of its drops.</summary>
    public void UpdatePointData(Dictionary<string, Dictionary<string, List<string>>> drops) { }

    protected override BattleData GetBattleData() => battlePointData;

    protected override void loadBattle(List<MonsterModel> monsters, int teamNo, BattleFriendAssistantModel? helper) =>
        checkAndExpendEnergy(() => Enter(episodeConfig, monsters), episodeConfig.Energy, expend: true, playAnim: true);

    // The battle's loader takes these as a failed start.
    static void CheckAnswer(RawResponse answer, string episodeId)
    {
        if (answer.d is not { ValueKind: JsonValueKind.Object } entry) throw new FormatException("handle enter episode error!");
        bool fits = entry.TryGetProperty("key", out var key) && $"{key}" == episodeId && entry.TryGetProperty("calculatedRewards", out _);
        if (!fits) throw new FormatException($"story.enterEpisode format error {entry}");
    }

    void Enter(MainHardConfig episode, List<MonsterModel> monsters)
    {
        var request = BattleParmas.Create(EnterMainHard_MethodName, new() { [EnterMainHard_Param_id] = episode.DescId }, BattleType.PVE);
        request.battleBG = battlePointData.BattleBG;
        request.SetBattleData(monsters, battlePointData, null, null);
        BattleManager.LoadBattle(request, (_, answer) =>
        {
            CheckAnswer(answer, episode.DescId);
            StatNotification.SendBattleStart(BattleType.PVE, episode.BattleId, Player.Instance.Level, monsters);
        });
    }
}
