namespace Pembra;

// The course of a battle by its events, and who raises each. It begins after the start banner, or after the world boss's entry.
//
// MonsterInitMoveIn   each new unit, when it stands ready beside the field. After the last one, both sides walk in.
// MonsterMoveIn       the clock, a moment into each wave. Its story scene plays, if it has one; then skill points begin to come.
// MonsterStartAttack  each unit that has reached its place, and may fight from then on. After the last one, abilities are laid.
// CheckBattleEnd      each unit that falls for good. When a side of the last wave is gone, nobody is hurt or healed any more.
// MonsterMoveOut      the last enemy of a wave, as it falls. If another wave follows, the team walks off, and all begins anew.
// BattleEnd           the last unit of a side, when it lies still. A win counts only in the last wave.
// BattleTimeOut       the clock. The battle is lost.
//
// After a loss, a revive may begin the same wave anew. Otherwise, and when the player gives up, the mode reports to the server. Its answer
// brings the victory or the defeat, and the mode leads out of them. Modes change single steps; the tutorial's leave some out.

/// <summary>The mode that every playable battle runs on. This file sets it up and leads the team from wave to wave.</summary>
public partial class WaveBattle : Battle
{
    const float MoveOutPatience = 10, MoveInPatience = 3;

    protected BattleData currentBattleData = null!;
    protected WaveData currentWaveData = null!;

    /// <summary>By kind, how many units of this battle still need its assets.</summary>
    protected Dictionary<string, int> monstersRefCountData = [];

    protected SafeInt currentIndex, waveCount;
    protected BattleResultModel? currentBattleResult;
    protected MonsterComponent? winMonster;
    protected BattleWinAnim? winAnim;
    protected BattleLoseAnim? loseAnim;
    protected int reviveWaveIndex = -1;
    protected bool monsterWinFinished, animWinFirstFinished;

    /// <summary>The last fall is slowed down only for an enemy.</summary>
    protected virtual bool onlyWinShowDeadEffect => true;

    /// <summary>After a loss the player may pay for a second chance.</summary>
    protected virtual bool canBattleRevieFlag => true;

    /// <summary>After a win a helper who is no friend yet can be asked.</summary>
    protected virtual bool showAddFriendFlag => true;

    /// <summary>A win shows its stars.</summary>
    protected virtual bool battleEndUseWinStar => true;

    /// <summary>The server has settled the battle, and the windows that follow lead out of it.</summary>
    public bool ShowsResult => currentBattleResult != null;

    WaveProtectedHelper? waveMoveHelper;
    bool hasMoveoutCallFlag, hasStartMoveInCallFlag, hasHandleBattleEndFlag;
    bool teamLacksAuras;
    int lastWaveWithAbilities;

    protected bool IsLastWave => GetWaveIndex() >= (int)waveCount;

    static MonsterManager Units => MonsterManager.Instance;
    static List<MonsterComponent> Team => [.. Units.LeftMonsters.Values];

    public override void OnInit()
    {
        NotificationCenter.BattleDropReward += battleDropReward;
        NotificationCenter.BattleShowFixBonus += battleShowFixBonus;
        NotificationCenter.BattleShowRandomBonus += battleShowRandomBonus;
        NotificationCenter.CheckBattleEnd += CheckBattleEndHandler;
        base.OnInit();
    }

    public override void Dispose()
    {
        NotificationCenter.BattleDropReward -= battleDropReward;
        NotificationCenter.BattleShowFixBonus -= battleShowFixBonus;
        NotificationCenter.BattleShowRandomBonus -= battleShowRandomBonus;
        NotificationCenter.CheckBattleEnd -= CheckBattleEndHandler;
        base.Dispose();
    }

    /// <summary>1 for the first wave.</summary>
    public int GetWaveIndex() => currentIndex;

    public override void SetBattleData(List<MonsterModel>? players, object? data)
    {
        base.SetBattleData(players, data);
        currentBattleData = (BattleData)data!;
        SetBattleBG(currentBattleData.BattleBG);
        SetInitBattleTime();
        currentIndex = 0;
        waveCount = currentBattleData.WaveCount;
        manager.HasRevived = false;
        ParseMonsterRefData();
        CreateNextWave();
        PostBattleStartData();
        InitOffsetManager();
    }

    public override void StartBattle() => manager.PlayStartAnim(FinishStartAnim);

    public override void CloseBattle()
    {
        manager.CamReset();
        currentBattleData.ClearBattleData();
        base.CloseBattle();
    }

    /// <summary>In later waves only the new enemies report.</summary>
    public override void DoMonsterInitMoveIn()
    {
        if (GetWaveIndex() == 1 || IsReviveMoveIn) base.DoMonsterInitMoveIn();
        else if (++InitMoveCount >= Units.RightMonsters.Count) StartWaveMonsterMoveIn();
    }

    public override void DoMonsterMoveIn() => StartBattleController();

    public override void PostMonsterInit()
    {
        if (!CanApplyPlayerEnterData) return;
        CanApplyPlayerEnterData = false;
        var bonus = currentBattleData.CanApplyRandomBonus() ? currentBattleData.BonusData : null;
        foreach (var unit in Team)
        {
            currentBattleData.ApplyTeamRepress(unit);
            if (bonus?.IsMonsterEffectBonus() == true) bonus.ApplyBonus(unit);
        }
        manager.PlayerController?.WavePointBonus = bonus?.IsSkillBallBonus() == true ? bonus.GetSkillBallBonusCout() : 0;
    }

    public override void PostMonsterStartAttack(MonsterComponent target)
    {
        base.PostMonsterStartAttack(target);
        if (IsLastWave) target.ApplyBattleLastWaveAbility();
        (target as WorldBossComponent)?.StartWorldBossAttack();
    }

    public override void ApplyPlayerAssistantWaveAbility()
    {
        if (Team is not [var caster, ..]) return;
        AbilityActionHelper.CaucalateAssistantWaveAbilityActionBuff(caster, currentBattleData.AssistantAbilityWaveList);
        if (IsLastWave) AbilityActionHelper.CaucalateAssistantWaveAbilityActionBuff(caster, currentBattleData.AssistantAbilityLastWaveList);
    }

    public override void InitPlayerMonsterTotalHP()
    {
        if (GetWaveIndex() == 1) Units.InitPlayerMonsterTotalHP(manager.CanShowBattleHpStar());
    }

    /// <summary>The wave is cleared: the team takes a breath and walks on.</summary>
    public override void DoMonsterMoveOut()
    {
        if (IsLastWave) return;
        if (Team.MinBy(unit => unit.Position.X) is not { } hindmost)
        {
            BattleEnd(isWin: false); // the last of both sides fell together
            return;
        }

        manager.BattleLocked = true;
        manager.StopController();
        SkillPointDroper.WaveEndAutoCollect();
        foreach (var unit in Team)
        {
            unit.RemoveBattleState();
            unit.AddMonsterWaveReward();
            unit.MoveOut();
        }
        hasMoveoutCallFlag = false;
        manager.CamReset();
        hindmost.SetBattleDarkFlag();
        hindmost.SetMoveEndAction(DoMoveOutActionDone);
        manager.CamMoveOut();
        AddWaveProtected(MoveOutPatience, DoMoveOutActionDone);
    }

    /// <summary>Abilities act once a wave, however often the team walks into it.</summary>
    protected override void ApplyAbilities()
    {
        if (teamLacksAuras) Team.ForEach(unit => unit.RestoreAuras());
        if (lastWaveWithAbilities != GetWaveIndex()) base.ApplyAbilities();
        teamLacksAuras = false;
        lastWaveWithAbilities = GetWaveIndex();
    }

    protected virtual void FinishStartAnim()
    {
        base.StartBattle();
        BattlePerformanceMonitor.LogBattlePerformance();
    }

    protected virtual void ParseMonsterRefData()
    {
        var enemies = currentBattleData.BattleWaves.SelectMany(wave => wave.EnemiesRefCoutData);
        monstersRefCountData = players.CountBy(card => card.DescId).Concat(enemies)
            .AggregateBy(use => use.Key, 0, (sum, use) => sum + use.Value).ToDictionary();
    }

    protected virtual Dictionary<string, int> GetWaveReleaseAssetIDList() => new(currentWaveData.EnemiesRefCoutData);

    /// <summary>Counts this wave's enemies off, and names the kinds that nobody needs after it.</summary>
    protected virtual List<string> GetCurrentWaveAssetsReleaseList()
    {
        List<string> unused = [];
        foreach (var (kind, count) in GetWaveReleaseAssetIDList())
        {
            monstersRefCountData.Remove(kind, out int needed);
            if (needed > count) monstersRefCountData[kind] = needed - count;
            else unused.Add(kind);
        }
        return unused;
    }

    protected virtual void CreateNextWave()
    {
        if (IsLastWave) return;
        currentIndex = GetWaveIndex() + 1;
        InitMoveCount = InitMonsterStartAttackCount = 0;
        Units.ResetCheck();
        manager.battleBGController.WaveUpdate(waveCount, currentIndex);
        currentWaveData = GetCurrentWaveData();
        SetMoveInOrder();
        SetBattleTime();
        CreateEnemy(currentWaveData.EnemiesData);
        manager.BattleLocked = false;
        UpdateHUDWaveField();
    }

    protected virtual WaveData GetCurrentWaveData() => currentBattleData.GetCurrentWaveData(currentIndex);

    protected virtual void UpdateHUDWaveField() => manager.HUD?.UpdateBattleWaveNum(currentIndex, waveCount);

    protected virtual void PostBattleStartData() => PlayBattleMusic(MusicManager.BGM_Battle);

    protected virtual void SetInitBattleTime() => manager.InitBattleTime(currentBattleData.ServerBattleTime);

    protected virtual void SetBattleTime() => manager.resetBattleTime(manager.CurrentTime);

    protected virtual void SetMoveInOrder() => MonsterMoveInOrder = MoveInOrder.Same;

    protected virtual void StartBattleController() => manager.StartController();

    protected virtual void ClearWaveAndStartNextWave()
    {
        if (Runtime.getOrDefaultBool("wave.monster.clear.resource.enabled", true))
            manager.RemoveAndReleaseEnemyMonsters(GetCurrentWaveAssetsReleaseList());
        else manager.RemoveMonsters(isEnemy: true);
        StartNextWave();
    }

    protected virtual void StartNextWave()
    {
        CreateNextWave();
        offsetManager?.SetMonsterPositionOffSet(isInit: false);
        foreach (var unit in Team)
        {
            unit.ResetBattleState();
            unit.ResetMoveInPosition();
        }
        SetAllMonsterActive();
        hasStartMoveInCallFlag = false;
        AddWaveProtected(MoveInPatience, StartWaveMonsterMoveIn);
    }

    void DoMoveOutActionDone()
    {
        if (hasMoveoutCallFlag || hasHandleBattleEndFlag) return;
        hasMoveoutCallFlag = true;
        RemoveWaveProtected();
        BattleManager.ClearVFX();
        DamageLabel.ClearAllDamage();
        ClearWaveAndStartNextWave();
    }

    void StartWaveMonsterMoveIn()
    {
        if (hasStartMoveInCallFlag) return;
        hasStartMoveInCallFlag = true;
        RemoveWaveProtected();
        InitMoveCount = 0;
        manager.HUD?.WaveMoveIn();
        StartNextWavePlayerMonstersMoveIn();
        manager.CamMoveIn();
    }

    void AddWaveProtected(float delay, Action callback)
    {
        RemoveWaveProtected();
        waveMoveHelper = Node?.Add(new WaveProtectedHelper(delay, manager.Speed, callback));
    }

    void RemoveWaveProtected()
    {
        waveMoveHelper?.DestroyComponentNow();
        waveMoveHelper = null;
    }

    protected virtual void battleShowFixBonus()
    {
        if (currentBattleData.raceOverType != RaceOverType.Same) manager.HUD?.TeamRepress.ShowFixBonus(currentBattleData);
    }

    protected virtual void battleShowRandomBonus()
    {
        if (currentBattleData.CanApplyRandomBonus()) manager.HUD?.TeamRepress.ShowRandomBonus();
    }
}
