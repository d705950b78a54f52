/*
 * Runs an attack from the entry screen to the return to the boss screen. SetBattleData only stores
 * its arguments and dresses the scene; the callback of the entry screen that StartBattle opens
 * hands them to the base class and then fills the HUD. PostMonsterComponentData catches the boss's
 * component, which later supplies the damage and remaining HP for the report. A refused, late or
 * finished attack ends in Leave.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Wb;

namespace Pembra;

/// <summary>One attack on the world boss: its entry, then as much damage as time and team allow.</summary>
public class WorldBossBattle : WaveBattle
{
    WorldBossBattleData currentBossData = null!;
    List<MonsterModel>? playerData;
    WorldBossComponent? bossComponent;
    WorldBossBattleEndDataModel model = null!;

    protected override bool canBattleRevieFlag => false;
    protected override bool battleEndUseWinStar => false;

    public override void SetBattleBG(string? bgi) { }

    /// <summary>The units are made only after the entry.</summary>
    public override void SetBattleData(List<MonsterModel>? players, object? data)
    {
        // Kept for SetBossBattleData, because the base method is not called at this point.
        playerData = players;
        currentBattleData = currentBossData = (WorldBossBattleData)data!;
        manager.SetBackGround(currentBossData.BattleBG);
        manager.battleBGController.WaveUpdate(2, 2);
    }

    public override void StartBattle()
    {
        StopBattle();
        PlayBattleMusic("BGM_FinalBattle");
        WorldBossEnterView.ShowEnter(currentBossData, () =>
        {
            SetBossBattleData();
            FinishStartAnim();
        });
    }

    public override MonsterModel CreateEnemyMonster(BattleMonsterData enemy) => MonsterModel.CreateWorldBossModel(enemy.Id);

    public override void PostMonsterComponentData(MonsterComponent monster, bool isEnemy)
    {
        // Player units and enemies of another component type are passed over, so bossComponent
        // stays null until a boss arrives.
        if (!isEnemy || monster is not WorldBossComponent boss) return;
        bossComponent = boss;
        boss.BossData = currentBossData;
    }

    protected override void PostBattleStartData() { } // the music of the entry plays on

    protected override void SendDataToServer(bool isWin, int stars)
    {
        // Without a boss component the report says 0 damage and the HP at the start: a boss that
        // began with 5000 is reported with 5000 left.
        Dictionary<string, object?> report = new()
        {
            [EndTapWorldBoss_Param_secretKey] = currentBossData.SecKey,
            [EndTapWorldBoss_Param_hurtPoint] = bossComponent?.GetBossDamageData() ?? 0,
            [EndTapWorldBoss_Param_restPoint] = bossComponent?.GetBossRestHPData() ?? currentBossData.CurrentBossHP,
            [EndTapWorldBoss_Param_helperUId] = GetAssistantID(),
            [EndTapWorldBoss_Param_duration] = manager.GetBattleTime(),
        };
        SendResult(EndTapWorldBoss_MethodName, stars, "1", report, refused: Leave);
    }

    protected override void HandleBattleResultData(RawResponse answer, int winStars, string battleId)
    {
        var tap = answer.DataAsObject<WorldBossTap>();
        if (tap.NewRank == WorldBossTap.TooLate)
        {
            // model stays unset on this path, so Leave shows no reward tip.
            Notices.Insistent("title_notice", "worldboss_too_late_label", "btn_ok").SetButtonCallbacks(Leave);
            return;
        }
        model = new()
        {
            BossId = currentBossData.BossID!,
            BossLevel = currentBossData.BossLevel,
            Damage = tap.HurtPoint,
            OldRank = currentBossData.OldPlayerRank,
            NewRank = tap.NewRank,
            NoCoolDown = tap.NoCoolDown,
        };
        HandleBattleResult(winStars, new());
    }

    protected override void ShowWinResultView() => WorldBossBattleEndView.Show(model).CloseDelegate = HandleFinishWinBattle;

    protected override void HandleFinishWinBattle()
    {
        RemoveWinAnim();
        Leave();
    }

    protected override void ShowLoseResultView()
    {
        // After a win the animation stays until the view is closed; here it goes before the view
        // opens.
        RemoveLoseAnim();
        WorldBossBattleEndView.Show(model).CloseDelegate = HandleFinishLoseBattle;
    }

    protected override void HandleFinishLoseBattle() => Leave();

    void SetBossBattleData()
    {
        // The call must name base: the override in this class would only store the same two values
        // and dress the scene again.
        base.SetBattleData(playerData, currentBossData);
        manager.PlayerController?.SetBattleWaveDropPointTime(GameConst.WorldBossPointDropRate);
        var hud = (WorldBossBattleHUD)manager.HUD!;
        hud.UpdateBossHPData(currentBossData.CurrentBossHP);
        hud.SetBossLvAndIcon(currentBossData.BossID!, currentBossData.BossLevel);
    }

    // Others may have left the boss so weak that even a lost battle gave it the last blow.
    void Leave()
    {
        // A callback that comes after the node is gone does nothing.
        if (!Node.IsAlive()) return;
        CloseBattle();
        RoutineEventScreen.Show(RoutineScreenType.WORLD_BOSS);
        // The pattern also fails on null, which model is until a result has been accepted; reading
        // NoCoolDown directly would throw then.
        if (model is { NoCoolDown: true }) GenericDialog.ShowTips("worldboss_kill_boss_reward_label");
    }
}
