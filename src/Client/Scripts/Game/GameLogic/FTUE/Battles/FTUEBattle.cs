using static Pembra.Rpc.Methods.Ftue2;

namespace Pembra;

/// <param name="CallBack">Continues the step once the battle has closed.</param>
/// <param name="InBattleDramas">Drama ids; each mode has its own way of grouping them.</param>
public record FTUEBattleData(Action? CallBack, string InBattleDramas, FtueAction FTUEAction);

/// <summary>A battle of the tutorial: no stars, no revive, no end by the clock, and the lesson goes on whoever wins.</summary>
public class FTUEBattle : WaveBattle
{
    protected BattlePointData currentData = null!;
    protected FTUEBattleData extraData = null!;

    protected override bool onlyWinShowDeadEffect => false;
    protected override bool canBattleRevieFlag => false;
    protected override bool showAddFriendFlag => false;
    protected override bool battleEndUseWinStar => false;

    public override void OnInit()
    {
        base.OnInit();
        dramaType = DramaType.Pve_Drama;
    }

    public override void SetBattleData(List<MonsterModel>? players, object? data)
    {
        currentData = (BattlePointData)data!;
        base.SetBattleData(players, data);
    }

    public override void SetExtraData(object? data) => extraData = (FTUEBattleData)data!;

    public override void BattleTimeOut() { }

    /// <summary>Nobody has abilities yet.</summary>
    public override void DoMonsterStartAttack() { }

    public override void DoMonsterMoveIn() => CheckDarma(currentWaveData.GetPveConfig()?.StDramaId, _ => StartBattleController(), endBattle: false);

    public override bool CanShowDrama(string? dramaID, bool endBattle) => currentData.CanShowDrama(dramaID, endBattle);

    protected override void battleShowFixBonus() { }

    protected override void battleShowRandomBonus() { }

    protected override void PostBattleStartData() =>
        PlayBattleMusic(currentWaveData.GetPveConfig()?.Bgm is { Length: > 0 } own ? own : MusicManager.BGM_Battle);

    protected override void StartBattleController()
    {
        base.StartBattleController();
        InitPlayerMonsterTotalHP(); // the bar that the dream explains has to move
    }

    protected override void SendDataToServer(bool isWin, int stars)
    {
        JRPC.JRPCErrorNotShowClose = true;
        JRPC.Call(EndBattle_MethodName, new() { [EndBattle_Param_action] = (int)extraData.FTUEAction }, (success, answer) =>
        {
            JRPC.JRPCErrorNotShowClose = false;
            if (success) HandleBattleResultData(answer, stars, currentData.BattleId);
            else FTUECalls.AfterTelling(answer, Restart);
        });
    }

    protected override void ShowWinResultView() => winAnim!.ShowTouchScreen(() =>
    {
        if (winAnim != null) HandleFinishWinBattle(); // and not on a second tap
    });

    protected override void HandleFinishWinBattle()
    {
        base.HandleFinishWinBattle();
        if (CheckDarma(currentData.WinBattleDramaId, _ => Leave(), endBattle: true)) MusicManager.PlayMusic(MusicManager.BGM_Home);
    }

    protected override void HandleFinishLoseBattle()
    {
        base.HandleFinishLoseBattle();
        Leave();
    }

    /// <summary>Plays a drama over the field, with the battle paused.</summary>
    protected void OpenOrderDrama(string dramaId, Action next)
    {
        manager.DisableBattle();
        currentAction = _ => next();
        openDrama(dramaId, CloseDrama, endBattle: false);
    }

    /// <summary>An ending that is the same for a win and a loss: the enemies are gone, and a drama has the last word.</summary>
    protected void EndWithDrama(string dramaId)
    {
        foreach (var enemy in MonsterManager.Instance.RightMonsters.Values.ToList()) enemy.SetMonsterActive(false);
        OpenOrderDrama(dramaId, Leave);
    }

    void Leave()
    {
        CloseBattle();
        extraData.CallBack?.Invoke();
    }

    // The next start takes the tutorial up at the step that the server has.
    void Restart()
    {
        CloseBattle();
        Game.Reload();
    }
}

/// <summary>The first battle awake, which a drama ends.</summary>
public class FTUEFirstBattle : FTUEBattle
{
    protected override void ShowBattleWinAnimations() => handleLose();

    protected override void ShowBattleLoseAnimations() => handleLose();

    protected virtual void handleLose() => EndWithDrama(extraData.InBattleDramas);
}
