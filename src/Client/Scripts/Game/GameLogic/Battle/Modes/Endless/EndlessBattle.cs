/*
 * Runs the endless mode on top of the wave battle, with the enemies coming in batches that
 * currentData holds. CreateNextWave steps loadCurrentIndex through the batch, and
 * ClearWaveAndStartNextWave either starts the next wave or, at the batch's end, has
 * LoadNextWaveAssets fetch another one. A batch that comes back empty ends the run as a win.
 * SendDataToServer reports the run, HandleBattleResultData turns the answer into
 * currentBattleResultData, and both result views read that, so it has to be filled before either
 * is shown. Closing a view leads back to the endless screen.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Routine;

namespace Pembra;

/// <summary>Wave after wave, each stronger than the last and loaded a batch at a time, until the team falls or the player has enough.</summary>
public class EndlessBattle : WaveBattle
{
    EndlessBattleData currentData = null!;
    int loadCurrentIndex;   // within the batch, from 1
    EndlessBossHPView? bossHPView;
    MonsterComponent? endlessWaveBoss;
    EndlessBattleEndData currentBattleResultData = null!;

    protected override bool canBattleRevieFlag => false;

    int loadCoutWave => currentData.BattleWaves.Count;

    public override void SetBattleData(List<MonsterModel>? players, object? data)
    {
        currentData = (EndlessBattleData)data!;
        // Zero means that no wave of the batch has begun; CreateNextWave counts up to 1 for the
        // first.
        loadCurrentIndex = 0;
        base.SetBattleData(players, data);
        // Set after the base call, so that the total is the number of rows in the whole endless
        // table and not the size of the loaded batch.
        waveCount = GameConfig.EndlessBattleMap.Count;
        bossHPView = manager.HUD?.Node.GetInChildren<EndlessBossHPView>();
        bossHPView?.HideBossHP();
    }

    /// <summary>
    /// An enemy is strengthened before it is taken as the wave's boss, so the boss bar is set up
    /// only after the HP modifier has been applied.
    /// </summary>
    public override void PostMonsterStartAttack(MonsterComponent target)
    {
        base.PostMonsterStartAttack(target);
        if (target.IsEnemy) Strengthen(target, currentWaveData);
        if (target.IsEndlessBoss) SetEndlessWaveBoss(target);
    }

    protected override void PostBattleStartData() => PlayBattleMusic("BGM_Battle_Chase");

    protected override void CreateNextWave()
    {
        // Counted up before the base creates the wave, because GetCurrentWaveData looks the wave
        // up by this number.
        loadCurrentIndex++;
        base.CreateNextWave();
    }

    protected override WaveData GetCurrentWaveData() => currentData.GetCurrentWaveData(loadCurrentIndex);

    protected override void ClearWaveAndStartNextWave()
    {
        ClearEndlessWaveBoss();
        SendEndlessProgressData();

        // Enemies are only removed when the resources of the waves are all loaded; otherwise the
        // assets on the finished wave's release list go with them.
        if (EndlessEventManager.IsEndlessWaveResourceAllLoad) manager.RemoveMonsters(isEnemy: true);
        else manager.RemoveAndReleaseEnemyMonsters(GetCurrentWaveAssetsReleaseList());

        // In a batch of 8, waves 1 to 7 lead straight to the next one, and wave 8 loads a new
        // batch.
        if (loadCurrentIndex < loadCoutWave) StartNextWave();
        else LoadNextWaveAssets();
    }

    protected override void SendDataToServer(bool isWin, int stars)
    {
        // The report names the first wave not beaten: a win at wave 12 sends 13, a loss at wave 12
        // sends 12.
        int firstUncleared = GetWaveIndex() + (isWin ? 1 : 0);
        if (isWin) UpdateRewardEnergy(GetWaveIndex());
        Dictionary<string, object?> report = new()
        {
            [EndlessFinishBattle_Param_descId] = firstUncleared,
            [EndlessFinishBattle_Param_secretKey] = currentData.BattleSecKey,
            [EndlessFinishBattle_Param_duration] = (int)manager.CurrentTime,
        };
        SendResult(EndlessFinishBattle_MethodName, stars, "-1", report);
    }

    /// <summary>The energy that was won has come with the answer's side data.</summary>
    protected override void HandleBattleResultData(RawResponse answer, int winStars, string battleId)
    {
        // The wave that the team fell in doesn't count: a loss at wave 12 gives 11. The floor
        // keeps the result from going below zero.
        int cleared = Math.Max(0, GetWaveIndex() - (winStars == LostStars ? 1 : 0));
        currentBattleResultData = new()
        {
            CurrentWave = cleared,
            HighestWave = EndlessEventManager.Instance.GetHighestWave(cleared),
            time = (int)manager.CurrentTime,
            endData = answer.DataAsObject<EndlessBattleFinish>(),
        };
        // The reward model stays empty, since the end view takes what was won from endData.
        HandleBattleResult(winStars, new());
    }

    protected override void PlayWinEnd()
    {
        // The win animation and the wait for it are overridden with empty bodies below, so the
        // result view is opened from here.
        base.PlayWinEnd();
        ShowWinResultView();
    }

    protected override void StartWaitMonsterAnimEnd() { }

    protected override void PlayBattleWinAnim() { }

    protected override void ShowWinResultView() => EndlessBattleEndView.CreateView(currentBattleResultData).CloseDelegate = HandleFinishWinBattle;

    protected override void HandleFinishWinBattle()
    {
        base.HandleFinishWinBattle();
        CloseBattleAndShowEndless();
    }

    /// <summary>
    /// No defeat animation is played; the result view opens at once.
    /// </summary>
    protected override void ShowBattleLoseAnimations() => ShowLoseResultView();

    protected override void ShowLoseResultView() => EndlessBattleEndView.CreateView(currentBattleResultData).CloseDelegate = HandleFinishLoseBattle;

    protected override void HandleFinishLoseBattle()
    {
        base.HandleFinishLoseBattle();
        CloseBattleAndShowEndless();
    }

    /// <summary>
    /// Adds the wave's bonuses to one enemy as percentages, where zero means no change. The shield
    /// value is negated, so 20 becomes a modifier of -20. HP comes last because its check returns
    /// early, and because the enemy's HP must be updated once the modifier is in.
    /// </summary>
    static void Strengthen(MonsterComponent enemy, WaveData wave)
    {
        var stat = enemy.Stat;
        if (wave.NormAtkEndless > 0) stat.NomrDamageModifer.AddModify(Percent(wave.NormAtkEndless));
        if (wave.SkillEndless > 0) stat.SkillDamageModifer.AddModify(Percent(wave.SkillEndless));
        if (wave.ShieldEndless != 0) stat.ShieldModifer.AddModify(StatModify.Create(ModifyType.MOFIFY_PERCENT, -wave.ShieldEndless));
        if (wave.HPEndless <= 0) return;
        stat.HPModifer.AddModify(Percent(wave.HPEndless));
        enemy.UpdateMonsterHPModify();

        static StatModify Percent(float value) => StatModify.Create(ModifyType.MOFIFY_PERCENT, value);
    }

    void SetEndlessWaveBoss(MonsterComponent boss)
    {
        // Lets go of an earlier boss first, so that its callback can't move the bar that now
        // belongs to the new one.
        ClearEndlessWaveBoss();
        endlessWaveBoss = boss;
        bossHPView?.InitHP(boss.CurrentHP);
        boss.SetEndlessBossAction(ChangeBossHPView);
    }

    void ClearEndlessWaveBoss()
    {
        // The callback is detached before the field is emptied; ChangeBossHPView relies on a boss
        // being set whenever it is called for one that still lives.
        endlessWaveBoss?.SetEndlessBossAction(null);
        endlessWaveBoss = null;
        bossHPView?.HideBossHP();
    }

    void ChangeBossHPView(bool isBossDead)
    {
        if (isBossDead) ClearEndlessWaveBoss();
        else bossHPView?.UpdateBossHP(endlessWaveBoss!);
    }

    void SendEndlessProgressData()
    {
        // Progress is reported only on reward waves, the same ones that raise the count on the
        // HUD.
        if (UpdateRewardEnergy(GetWaveIndex())) EndlessEventManager.ReportProgress(GetWaveIndex(), currentData.BattleSecKey);
    }

    bool UpdateRewardEnergy(int wave)
    {
        // With a reward every 5 waves, 5 and 10 pass and 7 doesn't. RewardWave must not be zero;
        // SetEndlessReward sees to that by falling back to the usual number.
        if (wave % currentData.RewardWave != 0) return false;
        manager.HUD?.UpdateCardCount(currentData.RewardEnergy);
        return true;
    }

    void LoadNextWaveAssets()
    {
        // Must be back at zero before StartNextWave, or the new batch would be entered past its
        // first wave.
        loadCurrentIndex = 0;
        currentData.UpdateNextEndlessWaves();
        if (loadCoutWave == 0)
        {
            // The tables have no more waves to give, so the total is cut down to the waves reached
            // and the run ends as won.
            waveCount = currentIndex;
            manager.HUD?.WaveMoveIn();
            BattleEnd(isWin: true);
            return;
        }

        // The new batch's monsters need their reference data and pools before its first wave
        // starts.
        ParseMonsterRefData();
        foreach (string id in currentData.GetAllMonsterIDS()) EntityPool.CreateMonsterPool(EntityPool.GetMonsterTemplateKey(id), drawable: true);
        StartNextWave();
    }

    void CloseBattleAndShowEndless()
    {
        // A result view may be closed after the battle's node is gone; then there is nothing left
        // to close or to leave.
        if (!Node.IsAlive()) return;
        ClearEndlessWaveBoss();
        CloseBattle();
        RoutineEventScreen.Show(RoutineScreenType.ENDLESS);
    }
}
