namespace Pembra;

/// <summary>How an episode came to be finished for the first time.</summary>
public enum EpisodeFinish { Battle, RewardedBattle, Drama }

// What happens when the player comes back from a battle or a drama: the reward flies, the stars appear, the story goes on.
public partial class BaseChapterScreen
{
    const float RaidNoticeDelay = 1;

    string? justWonEpisodeId;

    /// <summary>The episode's drama opens now, above this screen.</summary>
    public void AwaitDrama(MainEpisodeConfig episode) => (canRefresh, refreshEpisodeConfig) = (true, episode);

    protected virtual void RecordStars(string episodeId, int stars) { }

    /// <summary>Brings in what follows an episode: the next one, or the end of its section.</summary>
    protected virtual void GoOnAfter(string episodeId, EpisodeFinish finish) { }

    protected void TakeModel()
    {
        model = m_data as ChapterScreenModel ?? throw new InvalidOperationException($"{Node.Name} needs a {nameof(ChapterScreenModel)}");
        FirstTimeReward = model.FirstTimeReward ?? new();
    }

    /// <summary>Slides the episodes in, and shows the result of the battle that the model tells of.</summary>
    protected void ShowBattleResult()
    {
        var reward = TakeReward();
        if (model is { isNewEpisode: true, episodeWinFirstTime: true, episodeDescId: { Length: > 0 } won })
        {
            bool isRewarded = reward.FirstReward != null;
            if (!isRewarded) RecordStars(won, model.WinStars);
            justWonEpisodeId = won;
            TweenEffectCallback = () => Present(won, reward, () =>
            {
                justWonEpisodeId = null;
                Finish(won, model.WinStars, isRewarded ? EpisodeFinish.RewardedBattle : EpisodeFinish.Battle);
            });
        }
        else
        {
            if (model is { isNewEpisode: false, episodeDescId: { Length: > 0 } replayed }) RecordStars(replayed, model.WinStars);
            if (model.RaidState != null) CallAfter(RaidNoticeDelay, HoldInput() + ShowRaidBoss);
        }
        doMode4Effect();
    }

    /// <summary>The screen is on top again: after a drama episode with its result, else just with its episodes.</summary>
    protected void ShowDramaResult()
    {
        var reward = TakeReward();
        var read = canRefresh ? refreshEpisodeConfig : null;
        canRefresh = false;
        if (read is null)
        {
            doMode4Effect();
            return;
        }

        bool isNew = !IsEpisodeSeen(read.DescId);
        void Record() => Finish(read.DescId, reward.CompleteStar, isNew ? EpisodeFinish.Drama : null);
        if (reward.FirstReward != null)
        {
            MoveEpisodeTable2Origin = true;
            TweenEffectCallback = () => Present(read.DescId, reward, Record);
            doMode4Effect();
            return;
        }
        Record();
        if (!isNew) doMode4Effect();
    }

    protected void MoveInEpisode(MainEpisodeConfig? next)
    {
        if (next != null) MoveInRow(EpisodeTable, next, ShowRaidBoss);
    }

    protected void ShowRaidBoss()
    {
        if (model.RaidState is { } raid) AriseRaidBossView.Show(raid, () => model.RaidState = null);
    }

    /// <summary>Goes on when the dialog has gone, unless it went because the screen did.</summary>
    protected void After(BaseDialog dialog, Action next) => dialog.CloseDelegate = () =>
    {
        if (this.IsAlive()) next();
    };

    protected static void ShowStory(StoryScreenModel model) =>
        NotificationCenter.RaiseChangeScene(GameState.GAME_DRAMA, DramaSceneType.STORY_SCREEN, model);

    FirstTimeRewardModel TakeReward()
    {
        var reward = FirstTimeReward;
        FirstTimeReward = new();
        return reward;
    }

    // The server has counted the episode, so what follows must run whether or not there is anything to show.
    void Present(string episodeId, FirstTimeRewardModel reward, Action shown)
    {
        if (reward.FirstReward is null || getEpisodeItemFromTable(episodeId)?.RewardGroup is not { } icon)
        {
            shown();
            return;
        }
        var view = RewardClaimView.OpenDialog();
        view.MonsterDetailsCollectView = true;
        view.CloseDelegate = shown;
        view.MoveRewardItem(icon, reward, duplicate: false, showDetail: true);
    }

    void Finish(string episodeId, int stars, EpisodeFinish? firstTime)
    {
        RecordStars(episodeId, stars);
        if (!this.IsAlive()) return;
        var popping = getEpisodeItemFromTable(episodeId)?.Celebrate() ?? this.Sequence();
        renderChapter();
        if (firstTime is { } finish) popping.OnComplete(HoldInput() + (() => GoOnAfter(episodeId, finish)));
    }
}
