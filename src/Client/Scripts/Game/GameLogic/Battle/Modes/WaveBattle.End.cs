/*
 * Ends a battle and, after a loss, can begin the current wave again. The last kill stores facts
 * about the win and slows the scene; BattleEnd then hands the stars to HandleBattleEnd, which
 * offers a revive or reports through SendDataToServer. hasHandleBattleEndFlag lets one end through
 * and stays set while the revive question is open. RevivePlayers clears it; a refusal goes on to
 * ShowReviveLose.
 */
namespace Pembra;

// How a battle ends: the last kill, the rating, and the way back in after a loss.
public partial class WaveBattle
{
    protected const int LostStars = -1, AllStars = 3;
    const float SlowMotion = 0.3f, DyingSpeed = 0.2f, LastKillShade = 0.3f;

    static readonly AchievementClient[] ReviveAchievements =
    [
        AchievementClient.BattleRevive2Times, AchievementClient.BattleRevive5Times,
        AchievementClient.BattleRevive10Times, AchievementClient.BattleRevive20Times,
    ];

    /// <summary>
    /// After a revive the team is whole again, so the count alone would hide the earlier deaths.
    /// </summary>
    bool DidMonsterNoDead => Units.LeftMonsters.Count == players.Count && !manager.HasRevived;

    /// <summary>
    /// Loses at once, with no revive offered. It goes past HandleBattleEnd but sets the same flag,
    /// so a later BattleEnd reports nothing more.
    /// </summary>
    public override void KillBattle()
    {
        if (hasHandleBattleEndFlag) return;
        hasHandleBattleEndFlag = true;
        manager.BattleLocked = true; // nobody fights on behind the defeat
        ShowReviveLose();
    }

    public override void BattleEnd(bool isWin)
    {
        // The last enemy of a wave may finish falling when the next wave has already been unlocked.
        if (isWin && !IsLastWave) return;
        base.BattleEnd(isWin);
        if (!isWin)
        {
            HandleBattleEnd(false, LostStars);
            return;
        }

        // Undoes what the last kill did to speed, units and background, or the victory would stay
        // slow and dark.
        manager.ChangeForceSpeed(1);
        foreach (var unit in Team)
        {
            unit.ResetBrightness();
            unit.ModelComponent.ResetMonsterColor();
        }
        manager.battleBGController.SetBattleBGColor(0);
        HandleBattleEnd(true, currentBattleData.IsThreeStarCompletedBefore() ? AllStars : currentBattleData.GetWinStar());
    }

    /// <summary>The same wave again, with a fresh team and a full clock.</summary>
    public virtual void RevivePlayers()
    {
        hasHandleBattleEndFlag = false;
        MusicManager.PlayBattleSFX("SFX_Revive", manager.VFXLayer);
        manager.RemoveMonsters(isEnemy: false);
        manager.PlayerController?.ResetWaveAddPointTime();
        // If this wave's abilities have been applied, ApplyAbilities won't apply them again, so it
        // has to give the new units their auras back.
        teamLacksAuras = lastWaveWithAbilities > 0;
        // Makes DoMonsterInitMoveIn take the base way in later waves too, where otherwise only
        // enemies are counted.
        IsReviveMoveIn = true;
        manager.BattleEndFlag = manager.BattleLocked = false;
        reviveWaveIndex = currentIndex;
        InitMoveCount = 0;
        foreach (var card in players) card.ResetBattleMonsterData();
        CreatePlayer(players);
        // Comes before CreateReviveWave, whose SetBattleTime starts from the manager's current
        // time.
        SetInitBattleTime();
        CreateReviveWave();
        offsetManager?.SetMonsterPositionOffSet(isInit: false);
        foreach (var id in ReviveAchievements) (AchievementManager.GetAchievement(id) as AchievementBattleRevive2Times)?.TriggerRevive();
    }

    public void ShowReviveLose()
    {
        manager.SetBattleEnded();
        SendDataToServer(false, LostStars);
    }

    /// <summary>An enemy falls for good; it is still registered.</summary>
    protected virtual void battleDropReward(MonsterComponent monster, string casterKey, bool isSkillAttack, Vector3 dropPoint)
    {
        string? key = monster.Data.EnemyKeyIndex;
        if (isSkillAttack) currentBattleData.AddSkillKillEnemy(key);
        // The victim still counts, so 1 means that no other enemy is left. One that can respawn
        // doesn't end the battle.
        if (IsLastWave && Units.RightMonsters.Count == 1 && !monster.CanRespawn)
            LastKill(monster, Units.GetMonster(casterKey), isSkillAttack);
        if (!currentWaveData.HasMonsterDropRewards(key, isSkillAttack, out var rewards)) return;

        // Each event point reward gets its own drop, and a count of 0 is raised to 1. Without such
        // rewards, one ordinary drop stands for the rest.
        var points = rewards!.FindAll(reward => reward.Type == RewardType.EventSummonPoints);
        foreach (var reward in points)
            MonsterDroper.CreateSafeTowerMultiDroper(dropPoint, Math.Max(1, reward.RewardCount), reward.multiDrop);
        if (points.Count == 0) MonsterDroper.Create(dropPoint);
    }

    protected void CheckBattleEndHandler()
    {
        bool teamIsGone = Units.LeftMonsters.Count == 0;
        bool enemiesAreGone = Units.RightMonsters.Count == 0;
        if (!IsLastWave || (!teamIsGone && !enemiesAreGone)) return;
        manager.BattleEndFlag = manager.BattleLocked = true;
        // A win gets its slow motion from LastKill. A lost team gets it here, but only in a mode
        // that turns onlyWinShowDeadEffect off.
        if (!teamIsGone || onlyWinShowDeadEffect) return;
        manager.ChangeForceSpeed(SlowMotion);
        DamageLabel.HideAllDamage();
        BattleLastKillAnim.ShowLastKillAnim(null);
    }

    protected virtual void HandleBattleEnd(bool isWin, int stars)
    {
        if (hasHandleBattleEndFlag) return;
        hasHandleBattleEndFlag = true;
        if (!isWin && canBattleRevieFlag)
        {
            ShowRevive();
            return;
        }
        manager.SetBattleEnded();
        BattlePerformanceMonitor.LogBattlePerformanceStatus();
        SendDataToServer(isWin, stars);
    }

    /// <summary>The mode's result call.</summary>
    protected virtual void SendDataToServer(bool isWin, int stars) { }

    void LastKill(MonsterComponent victim, MonsterComponent? caster, bool isSkillAttack)
    {
        // Noted while the victim is still registered and before the battle is stopped.
        currentBattleData.NoDead = DidMonsterNoDead;
        currentBattleData.TotalHPEnough = Units.IsPlayerMonsterHPEnough();
        currentBattleData.SkillKillEnd = isSkillAttack;
        currentBattleData.QuickWin = manager.IsQuickWin();
        manager.LastDeadFlag = victim.LastDeadFlag = true;
        manager.ChangeForceSpeed(SlowMotion);
        DamageLabel.HideAllDamage();
        manager.StopBattle();
        StopCastAction(caster);
        victim.ChangeForceSpeed(DyingSpeed);
    }

    // All eyes on whoever struck the last blow.
    void StopCastAction(MonsterComponent? caster)
    {
        manager.BattleLocked = true;
        foreach (var unit in Team)
        {
            unit.HideSkillHpBar();
            if (unit == caster) continue;
            unit.ModelComponent.SetMonsterDark();
            // Without a known caster the team goes idle instead of standing by, and nobody is lit
            // up.
            if (caster == null)
            {
                unit.Play(MonsterAnimationState.Idle);
                continue;
            }
            unit.SetStandBy();
            unit.ModelComponent.ClearVFX();
        }
        caster?.SetLoopBrightness();
        manager.battleBGController.SetBattleBGColor(LastKillShade);
        BattleLastKillAnim.ShowLastKillAnim(manager.ResumeBattle);
    }

    void ShowRevive()
    {
        if (!manager.IsTimeOut) manager.StopBattle();
        // A timeout is final, and without enemies the wave could not be fought again, so the loss
        // is reported without asking.
        if (manager.IsTimeOut || Units.RightMonsters.Count == 0) ShowReviveLose();
        else ReviveManager.Instance.ShowRevive(RevivePlayers, ShowReviveLose);
    }

    /// <summary>
    /// Keeps the surviving enemies instead of creating new ones. Each loses its wave-end buffs,
    /// goes back to its move-in position and is reported as ready, because the count after a revive
    /// is not the enemies-only one.
    /// </summary>
    void CreateReviveWave()
    {
        Units.ResetCheck();
        manager.battleBGController.WaveUpdate(waveCount, currentIndex);
        manager.HasRevived = true;
        SetBattleTime();
        manager.HUD?.ResetTimeStat();

        var enemies = Units.GetMonsterList(BattleSide.RIGHT, doTarget: false);
        if (Runtime.getOrDefaultBool("revive.position.reset.enabled", false)) PutBossInFront(enemies);
        foreach (var enemy in enemies)
        {
            enemy.ClearWaveEndBuffs();
            enemy.ResetMoveInPosition();
            NotificationCenter.RaiseMonsterInitMoveIn();
        }
        FinishStartAnim();
    }

    static void PutBossInFront(List<MonsterComponent> enemies)
    {
        int place = enemies.FindLastIndex(enemy => enemy.Data.IsCaptain && enemy.isMeleeAttack);
        // -1 means no melee captain and 0 that it already leads; both leave the order alone.
        if (place <= 0) return;
        // The insert shifts everyone by one, so the old entry is now at place + 1: a, b, c with
        // place 2 becomes c, a, b, c, and index 3 goes.
        enemies.Insert(0, enemies[place]);
        enemies.RemoveAt(place + 1);
        BattlePositionHelper.ReCaucalateRevivePosition(enemies, isLeft: false);
    }
}
