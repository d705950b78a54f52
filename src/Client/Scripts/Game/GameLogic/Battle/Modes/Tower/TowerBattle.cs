/*
 * Runs a tower episode and brings the player back to its chapter. SendDataToServer reports the
 * result, and HandleBattleResultData takes points and rank from the answer before the common
 * handling of rewards. A win shows the end view and then, unless the battle ran three times, the
 * closing drama; a loss skips both. Both ways end in handleFinishBattle, which builds the chapter
 * model, closes the battle and changes the scene.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Event;

namespace Pembra;

/// <summary>The battle of one episode of the tower, which pays event points and leads back to its chapter.</summary>
public class TowerBattle : EventBattle
{
    TowerBattleData currentData = null!;
    SafeInt eventPts;
    bool firstHalf;

    bool IsMultiBattle => manager.Kind.RunsThrice(currentData);
    MainEpisodeConfig? Episode => GameConfig.TowerEpisodeMap.findById(currentData.EpisodeId);

    public override void SetBattleData(List<MonsterModel>? players, object? data)
    {
        dramaType = DramaType.Tower_Drama;
        currentData = (TowerBattleData)data!;
        base.SetBattleData(players, data);
    }

    public override void DoMonsterMoveIn() => CheckDarma(GetCurrentDramaID(), _ => StartBattleController(), endBattle: false);

    protected override void SendDataToServer(bool isWin, int stars) => SendResult(EndTowerEpisode_MethodName, stars, currentData.BattleId, new()
    {
        [EndTowerEpisode_Param_episodeDescId] = currentData.EpisodeId,
        [EndTowerEpisode_Param_star] = stars,
        [EndTowerEpisode_Param_sKilledMonsters] = currentData.SkillKillList,
        [EndTowerEpisode_Param_helperUId] = GetAssistantID(),
        [EndTowerEpisode_Param_helperAvatarId] = players[^1].DescId,
        [EndTowerEpisode_Param_teamIndex] = currentData.CurrentTeamNo,
        [EndTowerEpisode_Param_achievements] = Feats(isWin),
    });

    // Its rewards and experience have the keys of a story's result.
    protected override void HandleBattleResultData(RawResponse answer, int winStars, string battleId)
    {
        var finish = answer.DataAsObject<TowerBattleFinish>();
        // An answer without a rank leaves the known one in place.
        if (finish.TowerRank is { } rank) TowerEventManager.Instance.TowerModel = TowerEventManager.ParseTowerRankModel(rank);
        eventPts = finish.EventPoint;
        firstHalf = finish.FirstHalf;
        // Points and half are stored before this call, so they are ready if it goes on to the win
        // view.
        base.HandleBattleResultData(answer, winStars, battleId);
    }

    protected override void ShowWinResultView()
    {
        // The first-time reward has to be added before the end view receives the result.
        PostHandleResultData();
        TowerBattleEndView.ShowBattleEndView(currentBattleResult!, eventPts, firstHalf).CloseDelegate = HandleFinishWinBattle;
    }

    protected override void PostHandleResultData()
    {
        // Only a new battle pays it; the episode may be unknown, in which case null is passed.
        if (IsNewBattle) AddFirstTimeReward(Episode?.RewardF);
    }

    protected override void HandleFinishWinBattle()
    {
        base.HandleFinishWinBattle();
        // A triple battle goes straight back to the chapter without the closing drama.
        if (IsMultiBattle) handleFinishBattle(success: true);
        else CheckDarma(currentData.WinBattleDramaId, _ => handleFinishBattle(success: true), endBattle: true);
    }

    protected override void HandleFinishLoseBattle()
    {
        base.HandleFinishLoseBattle();
        handleFinishBattle(success: false);
    }

    /// <summary>
    /// In the wave where the player revived, the start drama is not taken from the configuration,
    /// so it does not play a second time.
    /// </summary>
    string? GetCurrentDramaID() => reviveWaveIndex == GetWaveIndex() ? "" : currentWaveData.GetTowerConfig()?.StartDramaId;

    void handleFinishBattle(bool success)
    {
        // Without its episode there is no chapter to return to, so the player goes home.
        if (Episode is not { } episode)
        {
            LeaveForHome();
            return;
        }
        // The model is filled before CloseBattle because it reads the state of the battle. A lost
        // new battle is still marked as a new episode, but not as a first win.
        ChapterScreenModel chapter = new()
        {
            chapterDescId = episode.ChaDescId,
            episodeDescId = episode.DescId,
            isNewEpisode = IsNewBattle,
            episodeWinFirstTime = IsNewBattle && success,
            FirstTimeReward = currentBattleResult?.FirstTimeReward,
            WinStars = success ? currentData.GetWinStar() : LostStars,
        };
        CloseBattle();
        NotificationCenter.RaiseChangeScene(GameState.GAME_TOWER_EVENT, TowerEventSceneType.TOWER_CHAPTER_SCREEN, chapter);
    }
}
