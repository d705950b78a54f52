/*
 * Wraps a wave battle in the scenes of an episode and brings the player back to where the episode
 * was chosen. The opening drama runs before the fight is started, and a win or a loss may play a
 * closing one before the battle is left. Subclasses supply the result call, the episode table, the
 * list screen and the chapter lookup. Whether the episode was won before, which currentData knows,
 * decides on the first-time reward, the opening drama and the scene after a loss.
 */
using static Pembra.Rpc.Methods.Story;

namespace Pembra;

/// <summary>The battle of an episode: its music and dramas, its result call, and the way back to the list it was started from.</summary>
public abstract class EpisodeBattle : WaveBattle
{
    /// <summary>The banner of a defeat can be read before a scene covers it.</summary>
    const float BannerHold = 1;

    protected EpisodeBattleData currentData = null!;

    public override bool IsNewBattle => currentData.IsNewBattle();

    protected abstract string ResultMethod { get; }
    protected abstract ConfigMap<MainEpisodeConfig> Episodes { get; }
    protected abstract DramaSceneType ListScreen { get; }

    public override void SetBattleData(List<MonsterModel>? players, object? data)
    {
        currentData = (EpisodeBattleData)data!;
        base.SetBattleData(players, data);
    }

    public override void DoMonsterMoveIn()
    {
        // A wave that is entered again after a revival gets an empty drama id, which CanShowDrama
        // refuses, so its opening isn't shown twice.
        string? drama = reviveWaveIndex == GetWaveIndex() ? "" : currentWaveData.GetPveConfig()?.StDramaId;
        CheckDarma(drama, _ => StartBattleController(), endBattle: false);
    }

    public override bool CanShowDrama(string? dramaID, bool endBattle) => currentData.CanShowDrama(dramaID, endBattle);

    /// <summary>What the list screen knows the section's chapter by; null when the tables lack the section.</summary>
    protected abstract string? ChapterOf(string? sectionId);

    /// <summary>
    /// The wave's own music wins; a missing or empty name falls back to the common battle music.
    /// </summary>
    protected override void PostBattleStartData() =>
        PlayBattleMusic(currentWaveData.GetPveConfig()?.Bgm is { Length: > 0 } own ? own : MusicManager.BGM_Battle);

    /// <summary>
    /// The helper's avatar is read from the last entry of players, so the list must not be empty
    /// and its order matters here.
    /// </summary>
    protected override void SendDataToServer(bool isWin, int stars) => SendResult(ResultMethod, stars, currentData.BattleId, new()
    {
        [SecureEndEpisode_Param_episodeDescId] = currentData.EpisodeId,
        [SecureEndEpisode_Param_star] = stars,
        [SecureEndEpisode_Param_sKilledMonsters] = currentData.SkillKillList,
        [SecureEndEpisode_Param_helperUId] = GetAssistantID(),
        [SecureEndEpisode_Param_helperAvatarId] = players[^1].DescId,
        [SecureEndEpisode_Param_teamIndex] = currentData.CurrentTeamNo,
        [SecureEndEpisode_Param_achievements] = Feats(isWin),
    });

    /// <summary>Only a story's battle can be a quick win.</summary>
    protected override List<string> Feats(bool isWin)
    {
        var quickWin = AchievementManager.GetAchievement(AchievementClient.BattleQuickWin) as AchievementBattleQuickWin;
        // The achievement must learn the battle's time before the base collects the feats, or this
        // battle's quick win would be missing from the report.
        quickWin?.TriggerTimeOut(manager.GetBattleTime());
        return base.Feats(isWin);
    }

    protected override void handlerStat(BattleResultModel reward, BattleResultModel drop, string battleId) =>
        TrackResult(BattleType.PVE, reward, drop, battleId);

    protected override void PostHandleResultData()
    {
        // The first-time reward is added only while the episode counts as never won; an episode
        // without a table row passes null.
        if (IsNewBattle) AddFirstTimeReward(Episodes.findById(currentData.EpisodeId)?.RewardF);
    }

    protected override void HandleFinishWinBattle()
    {
        base.HandleFinishWinBattle();
        // Home music is started only when CheckDarma answers true; the way back is taken from its
        // callback.
        if (CheckDarma(currentData.WinBattleDramaId, _ => Leave(Homecoming(won: true)), endBattle: true))
            PlayBattleMusic(MusicManager.BGM_Home);
    }

    protected override void DoBattleLoseNext()
    {
        // With a scene to show, the base's next step waits for the drama's callback, and the drama
        // itself for one second on the defeat animation. Without one the base goes on directly.
        if (SceneOfLoss() is { } scene)
            loseAnim!.CallAfter(BannerHold, () => CheckDarma(scene, _ => base.DoBattleLoseNext(), endBattle: true));
        else base.DoBattleLoseNext();
    }

    protected override void HandleFinishLoseBattle()
    {
        base.HandleFinishLoseBattle();
        StatNotification.SendBattleLose(manager.Kind.Type, currentData.BattleId, Player.Instance.Level, currentIndex);
        Leave(Homecoming(won: false));
    }

    // Once a sitting, until the battle is won: advice wears thin.
    string? SceneOfLoss()
    {
        if (!IsNewBattle || currentData.LostBattleDramaId is not { Length: > 0 } scene) return null;
        // Add answers true only when the scene wasn't in the set yet, so asking uses up the
        // showing: a second call for the same scene gives null.
        return Player.Instance.StoryData.LossesTalkedOver.Add(scene) ? scene : null;
    }

    /// <summary>
    /// Packs what the list screen needs to show the episode again, or gives null when the section
    /// has no chapter, which sends Leave home. A first win needs both a never-won episode and a
    /// victory. After a loss there is no raid state, and the stars are LostStars instead of those
    /// of the battle.
    /// </summary>
    ChapterScreenModel? Homecoming(bool won)
    {
        if (ChapterOf(currentData.SectionId) is not { } chapter) return null;
        return new()
        {
            chapterDescId = chapter,
            sectionDescId = currentData.SectionId!,
            episodeDescId = currentData.EpisodeId!,
            isNewEpisode = IsNewBattle,
            episodeWinFirstTime = IsNewBattle && won,
            FirstTimeReward = currentBattleResult?.FirstTimeReward,
            RaidState = won ? currentBattleResult?.RaidState : null,
            WinStars = won ? currentData.GetWinStar() : LostStars,
        };
    }

    // Without a list to return to, the player goes home.
    void Leave(ChapterScreenModel? list)
    {
        CloseBattle();
        if (list == null) NotificationCenter.RaiseChangeScene(GameState.GAME_HOME);
        else NotificationCenter.RaiseChangeScene(GameState.GAME_DRAMA, ListScreen, list);
    }
}
