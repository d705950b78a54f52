/*
 * Runs a routine's battle, reports it with its secret key and returns to the routine screens.
 * BattleEnd lets only a loss or the last wave through, and SendDataToServer then sends the report.
 * After a win, PostHandleResultData handles the first prize or the pass count, and
 * HandleFinishWinBattle hands the result on to the activity screen. A loss is tracked and shows
 * the routine list.
 */
using static Pembra.Rpc.Methods.Routine;

namespace Pembra;

/// <summary>The battle of a routine: won or lost, without stars.</summary>
public class RoutineBattle : WaveBattle
{
    RoutineBattleData currentData = null!;

    protected override bool battleEndUseWinStar => false;

    public override void SetBattleData(List<MonsterModel>? players, object? data)
    {
        currentData = (RoutineBattleData)data!;
        base.SetBattleData(players, data);
    }

    public override void BattleEnd(bool isWin)
    {
        // Winning an earlier wave does not end the battle.
        if (isWin && !IsLastWave) return;
        // The loop runs over a copy, so a change to the monster dictionary on the way cannot break
        // it.
        foreach (var unit in MonsterManager.Instance.Monsters.Values.ToList()) unit.RemoveBattleState();
        base.BattleEnd(isWin);
    }

    /// <summary>
    /// The wave's own music plays if it names any, otherwise the common battle music.
    /// </summary>
    protected override void PostBattleStartData() =>
        PlayBattleMusic(currentWaveData.config is RoutineBattleConfig { BgMusic.Length: > 0 } wave ? wave.BgMusic : MusicManager.BGM_Battle);

    protected override void SendDataToServer(bool isWin, int stars)
    {
        // Routines know no stars: a win with 3 is sent as 0, while a negative number for a loss
        // stays as it is.
        stars = Math.Min(stars, 0);
        Dictionary<string, object?> report = new()
        {
            [SecureFinishBattle_Param_descId] = currentData.MainConfig.DescId,
            [SecureFinishBattle_Param_secretKey] = currentData.SecretKey,
            [SecureFinishBattle_Param_helperUId] = GetAssistantID(),
            [SecureFinishBattle_Param_helperAvatarId] = players[^1].DescId,
            [SecureFinishBattle_Param_sKilledMonsters] = currentData.SkillKillList,
            [SecureFinishBattle_Param_teamIndex] = currentData.CurrentTeamNo,
            [SecureFinishBattle_Param_star] = stars,
            [SecureFinishBattle_Param_achievements] = Feats(isWin),
        };
        SendResult(SecureFinishBattle_MethodName, stars, currentData.BattleId, report);
    }

    protected override void handlerStat(BattleResultModel reward, BattleResultModel drop, string battleId) =>
        TrackResult(BattleType.ROUTINE, reward, drop, battleId);

    /// <summary>A first pass with a prize is counted by the list, when the prize has flown.</summary>
    protected override void PostHandleResultData()
    {
        var routine = currentData.MainConfig;
        // Only one of the two happens, so a first pass with a prize is not counted here as well. A
        // battle that has reopened is not counted either.
        if (currentData.Info.Passed == 0 && routine.BattleReward != "") AddFirstTimeReward(routine.BattleReward);
        else if (!RoutineManager.HasReopened(currentData)) RoutineManager.UpdateEventPassTimes(routine.DescId);
    }

    protected override void HandleFinishWinBattle()
    {
        base.HandleFinishWinBattle();
        // The result is taken before the battle closes, because the screen model needs it
        // afterwards.
        var result = currentBattleResult!;
        CloseBattle();
        Game.ShowActivity(new RoutineScreenModel
        {
            RoutineDescId = currentData.MainConfig.DescId,
            FirstTimeReward = result.FirstTimeReward,
            RaidState = result.RaidState,
            BattleData = currentData,
        });
    }

    protected override void HandleFinishLoseBattle()
    {
        base.HandleFinishLoseBattle();
        StatNotification.SendBattleLose(BattleType.ROUTINE, currentData.BattleId, Player.Instance.Level, currentIndex);
        CloseBattle();
        RoutineEventScreen.Show(RoutineScreenType.ROUTINE);
    }
}
