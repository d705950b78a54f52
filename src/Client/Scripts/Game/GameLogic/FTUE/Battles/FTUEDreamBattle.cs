namespace Pembra;

/// <summary>The dream with which the game begins: borrowed giants teach skills in the first wave, and the boss of the last can't be beaten.</summary>
public class FTUEDreamBattle : FTUEOrderMoveInBattle
{
    const float LessonGap = 5, BossPatience = 10, BossHurtShare = 0.2f, BossSkillTime = 5;

    Dictionary<int, string[]> dramasDict = [];
    bool firstGuidePast, secondGuidePast;

    /// <summary>The first wave has only the three orbs of its lessons.</summary>
    public bool CanDropSkillPoint => !IsFirstWave;
    public bool CanFirstGuide => IsFirstWave && !firstGuidePast;
    public bool CanSecondGuide => IsFirstWave && firstGuidePast && !secondGuidePast;

    bool IsFirstWave => GetWaveIndex() == 1;

    public override void SetExtraData(object? data)
    {
        base.SetExtraData(data);
        dramasDict = extraData.InBattleDramas.Split(';').Index()
            .ToDictionary(group => group.Index + 1, group => group.Item.Trim('[', ']').Split(','));
    }

    public override void PostMonsterModelData(MonsterModel monster, bool isEnemy)
    {
        if (isEnemy || GameConfig.GetTutorialMonsterOverrideConfig(monster.DescId) is not { } dreamt) return;
        monster.HP = dreamt.Hp;
        monster.Attack = dreamt.Attack;
        monster.SkillLevel = dreamt.SkillLevel;
    }

    public override void PostMonsterComponentData(MonsterComponent monster, bool isEnemy)
    {
        if (!FTUEMonsterHelper.IsDreamBattleBoss(monster.Data)) return;

        monster.SetDreamBattleBossState(BossPatience, BossHurtShare);
        monster.Data.Skill = SkillModel.CreateDreamBossSkill(monster.Data.Config.SkillId, monster.Data.SkillLevel);
    }

    /// <summary>Should the first wave fall before its lessons are over, they end with it.</summary>
    public override void DoMonsterMoveOut()
    {
        FTUEManager.Instance.endGuide();
        base.DoMonsterMoveOut();
    }

    public override void CloseBattle()
    {
        FTUEManager.Instance.endGuide();
        base.CloseBattle();
    }

    public void WaitWave1ForNextDrop() => After(LessonGap, () =>
    {
        SkillPointDroper.CreateFTUEDreamDroper();
        SkillPointDroper.CreateFTUEDreamDroper();
        firstGuidePast = true;
    });

    public void WaitWave1ForNextTip()
    {
        secondGuidePast = true; // or the card would stop the battle again when its cost falls, for a guide that has gone by
        After(LessonGap, () =>
        {
            if (FTUEManager.IsInGuide) NotificationCenter.RaiseShowMessageTip();
        });
    }

    public void WaitForBossDrama()
    {
        NotificationCenter.RaiseLockMonsterSkill();
        OpenOrderDrama(dramasDict[2][0], () => FlashlightAnim.PlayAnim(() =>
        {
            NotificationCenter.RaiseCastBossSkill();
            After(BossSkillTime, WakeUp);
        }));
    }

    protected override void SetMoveInOrder() => MonsterMoveInOrder = IsFirstWave ? MoveInOrder.PlayerFirst : MoveInOrder.Same;

    protected override void FinishStartAnim() => OpenOrderDrama(dramasDict[1][0], base.FinishStartAnim);

    protected override void checkFinishFirstMoveIn()
    {
        if (IsFirstWave) OpenOrderDrama(dramasDict[1][1], base.checkFinishFirstMoveIn);
        else base.checkFinishFirstMoveIn();
    }

    protected override void checkFinishSecondMoveIn()
    {
        base.checkFinishSecondMoveIn();
        if (IsFirstWave) After(LessonGap, SkillPointDroper.CreateFTUEDreamDroper);
    }

    protected override void ShowBattleWinAnimations() => handleLose();

    protected override void ShowBattleLoseAnimations() => handleLose();

    protected virtual void handleLose() => EndWithDrama(dramasDict[2][1]);

    // Neither the boss nor the starter can fall to anything else, so a blow that was dodged or shielded would leave the dream without an end.
    void WakeUp()
    {
        if (manager.BattleEndFlag) return;
        foreach (var unit in MonsterManager.Instance.LeftMonsters.Values.Where(unit => !unit.Dead).ToList()) unit.ForceDead();
    }

    // Only the time in which the battle runs counts.
    void After(float seconds, Action next)
    {
        StartRoutine(Count());

        IEnumerator Count()
        {
            for (float passed = 0; passed < seconds; passed += manager.IsBattleStop ? 0 : manager.DeltaTime) yield return null;
            next();
        }
    }
}

/// <summary>The dream on its own, to be started by hand: it reports nothing and leads home.</summary>
public class FTUETestDreamBattle : FTUEDreamBattle
{
    public override void OnInit()
    {
        base.OnInit();
        FTUEManager.SetNewUser(true);
    }

    public override void BattleEnd(bool isWin)
    {
        manager.BattleLocked = true;
        FTUEManager.SetNewUser(false);
        if (isWin && !IsLastWave) return;

        SkillPointDroper.WaveEndAutoCollect();
        manager.SetBattleEnded();
        handleLose();
    }

    protected override void handleLose()
    {
        CloseBattle();
        NotificationCenter.RaiseChangeScene(GameState.GAME_HOME);
    }
}
