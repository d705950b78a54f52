namespace Pembra;

/// <summary>What follows an episode that is only a drama: the report to the server, its reward, and the way back to the chapter.</summary>
public class StoryDramaLogic(DramaModel model, SceneScreen parentScreen, DramaType dramaType)
{
    public const int DramaWinStars = 0, DramaReadAllStars = 1;
    const int NeverFinished = -1;
    const string RewardSource = "drama";

    readonly DramaKind kind = DramaKind.Of(dramaType);
    BattleResultModel? finishEpisodeRewards;

    BaseChapterScreen? ChapterScreen => parentScreen as BaseChapterScreen;

    MainEpisodeConfig? Episode => kind.Episodes().findById(model.EpisodeId);

    public void DramaFinished(bool skipped) =>
        Decide(skipped, episode => MainSectionConfig.GetChapterId(ConfigNumber.Parse(MainEpisodeConfig.GetSectionId(episode))));

    public void TowerDramaFinished(bool skipped) => Decide(skipped, MainEpisodeConfig.GetTowerChapterId);

    /// <summary>Returns without a report, and leaves the chapter nothing to record.</summary>
    public void BackToScreen(bool skipped)
    {
        ChapterScreen?.canRefresh = false;
        Return();
    }

    void Decide(bool skipped, Func<int, string> chapterOf)
    {
        int episode = ConfigNumber.Parse(model.EpisodeId!);
        if (chapterOf(episode) != chapterOf(episode + 1)) Report(DramaReadAllStars); // the server counts a chapter by its last episode
        else if (model.CompleteStar == NeverFinished) Report(skipped ? DramaWinStars : DramaReadAllStars);
        else if (model.CompleteStar == DramaWinStars && !skipped) Report(DramaReadAllStars);
        else BackToScreen(skipped);
    }

    void Report(int star) => kind.Report?.Invoke(model.EpisodeId!, star, (success, answer) =>
    {
        if (success) Accept(kind.RewardIn(answer), star);
        else Refused(answer);
    });

    void Refused(RawResponse answer)
    {
        var code = (GameErrorCodes)answer.errCode;
        // This refusal has no window: it sends the player home, where the menu must be.
        if (code == GameErrorCodes.PleaseReturnToMainPage) NotificationCenter.RaiseShowMenu(MenuShowType.MENU_SHOW_ALL);
        // The cell took the energy in advance and the server took none. Where that found too little, its count has been fetched already.
        if (model.CompleteStar == NeverFinished && code != GameErrorCodes.NoEnoughEnergy && Episode is { } episode)
            Player.Instance.PlayerEnergyData.AddEnergy(episode.Energy, isPercent: false, isOverflow: true);
        answer.ErrorWindowCloseCallback = kind.Refused ?? (() => BackToScreen(skipped: true));
    }

    void Accept(Rpc.BattleReward? won, int star)
    {
        if (won?.RewardChange is { } change) finishEpisodeRewards = BattleResultModel.ParseRewardInfo(change, null);
        if (finishEpisodeRewards is not { } rewards || rewards.isEmpty())
        {
            ChapterScreen?.FirstTimeReward = new() { CompleteStar = star };
            Return();
            return;
        }
        ChapterScreen?.FirstTimeReward = new()
        {
            FirstReward = rewards.MonsterRewards.FirstOrDefault()
                ?? (Episode?.RewardF is { Length: > 0 } text ? BattleReward.Parse(text) : null),
            MonsterReward = rewards.MonsterModels.FirstOrDefault(),
            CompleteStar = star,
        };

        Player.Instance.HandlerRewards(rewards, RewardSource, isFree: true);
        PlayerLevelUpView.ShowAfter(rewards, Return);
    }

    void Return()
    {
        if (model.NewDrama) BlackOutUI.Create().SetFixFadeTime(1, 0.5f, Leave);
        else Leave();
    }

    void Leave()
    {
        kind.PlayMusic();
        if (parentScreen.IsAlive()) parentScreen.Pop();
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_SHOW_ALL);
    }
}
