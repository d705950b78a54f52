namespace Pembra;

/// <summary>What every episode's cell has: title, stars, cost and first reward, and the way into its dramas.</summary>
public class BaseEpisodeItemRender : BattleGroupItemRender
{
    const float BlackoutTime = 0.5f;

    public Image ItemBG = null!, AchivedImg = null!;
    public Text EpisodeID = null!, EpisodeTitle = null!, EnergyValue = null!;
    public SceneObject EnergyBGGo = null!, EnergyPart = null!, BonusPart = null!, MonsterBonus = null!, ItemBonusHolder = null!;
    public Image[] Stars = [];
    public SceneObject StarContainer = null!;
    public CanvasGroup AlphaGroup = null!;

    protected MainChapterConfig? chapterConfig;
    protected bool newEpisode;
    protected int completeStar;
    protected DramaType dramaType;

    public MainEpisodeConfig episodeConfig { get; private set; } = null!;
    public EpisodeType Type { get; private set; }

    /// <summary>The icon of the first reward; none while it doesn't show.</summary>
    public SceneObject? RewardGroup { get; protected set; }

    protected bool energyShown => Type == EpisodeType.Drama ? newEpisode : !ForceShowStory();

    /// <summary>What reading the episode costs now.</summary>
    protected int DramaCost => Type == EpisodeType.Drama && newEpisode && !ForceShowStory() ? episodeConfig.Energy : 0;

    public override void setData(object? d)
    {
        base.setData(d);
        episodeConfig = (MainEpisodeConfig)d!;
        Type = BaseChapterScreen.RequireEpisodeType(episodeConfig.Type);
        renderTitle();
    }

    /// <summary>A drama's energy is only checked here: it is taken when the drama opens, which a failed download prevents.</summary>
    public override void onClick()
    {
        if (Type == EpisodeType.Drama) BattleTeamAssistantHelper.checkAndExpendEnergy(DisplayDramma, DramaCost, playAnim: false);
        else if (ForceShowStory()) DisplayStoryDrama();
        else base.onClick();
    }

    /// <summary>Redraws the cell of an episode just finished; its stars and its mark pop up.</summary>
    public Sequence Celebrate()
    {
        float from = newEpisode ? 0 : 1.4f;
        setData(episodeConfig);
        var popping = this.Sequence();
        foreach (var (order, mark) in Stars.Append(AchivedImg).Where(mark => mark.Node.IsActive).Index())
        {
            mark.Node.Scale = from;
            popping.Insert(0.12f * order, mark.Node.TweenScale(1, 0.3f).Eased(Ease.OutBack));
        }
        return popping;
    }

    protected virtual void renderTitle() => ShowTitle(LocManager.MainEpisodeTitle(episodeConfig.DescId));

    /// <summary>Whether a tap only retells the episode.</summary>
    protected virtual bool ForceShowStory() => false;

    protected virtual void OnDisplayDrama(string dramaId) { }
    protected virtual void OnDisplayStoryDrama(string dramaId, string winDramaId) { }

    protected void ShowTitle(string? title)
    {
        string[] parts = (title ?? "").Split("<br/>", 2);
        EpisodeID.text = parts[0];
        EpisodeTitle.text = parts.ElementAtOrDefault(1) ?? "";
    }

    protected void showStar(int count) => BattleWinStars.Show(Stars, count);

    protected void renderReward()
    {
        RewardGroup = RewardIcon.Show(episodeConfig.RewardF, MonsterBonus, ItemBonusHolder);
        BonusPart.SetActive(RewardGroup != null);
    }

    /// <param name="wait">It stays black until the drama loader, which <paramref name="half"/> must start, has the lines.</param>
    public static void callBlackoutUI(Action half, Action? finish, bool wait)
    {
        var overlay = BlackOutUI.Create();
        overlay.setData(BlackoutTime, 0, 1, TouchHold.Lock(overlay.Node).Then(() =>
        {
            if (wait) overlay.FadeOutWhenDramaArrives();
            half();
        }), finish, wait);
    }

    void DisplayDramma() => callBlackoutUI(() => OnDisplayDrama(DramaModel.IdOf(episodeConfig.DramaId)), null, wait: true);

    void DisplayStoryDrama()
    {
        var before = DramaModel.IdOf(episodeConfig.DramaId);
        var after = DramaModel.IdOf(episodeConfig.WinDramaId);
        if (after == "") DisplayDramma();
        else callBlackoutUI(() => OnDisplayStoryDrama(before, after), null, wait: true);
    }
}
