/*
 * Runs one attack on a raid boss, from giving the boss its HP to reporting the damage and showing
 * the end view. SetBattleData must come first, since nearly everything else reads currentData.
 * SendDataToServer measures the damage, and HandleBattleResultData stores the answer through Take,
 * whose fields decide what a loss leads to. A loss can enter a loop of retry dialog, energy check
 * and server call, which ends in the win view once a kill reward arrives and otherwise in the lose
 * view. Both end views close through HandleCloseLogic, which picks the next screen.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>One attack on a raid boss, which keeps its wounds. When only time was lacking, the attack can be repeated without a fight.</summary>
public class RaidBossBattle : EventBattle
{
    RaidBossBattleData currentData = null!;
    MonsterComponent? BossMonster;
    int bossDamage, restHP, lastEnergyCost, retryEnergyCost, guildScore;
    SafeInt bossDamagePts;
    bool hasShared, firstHalf;

    protected override bool battleEndUseWinStar => false;

    static RaidEventManager Raid => RaidEventManager.Instance;

    RaidBossConfig Config => currentData.Config;
    bool IsPlayerBoss => currentData.BossOwnerID == Player.Instance.PlayerId;
    static bool IsKilled => Raid.RaidModel?.BossState == RaidBossState.Killed;
    static bool IsKiller => Raid.RaidModel?.KillerId == Player.Instance.PlayerId;

    public override void SetBattleData(List<MonsterModel>? players, object? data)
    {
        dramaType = DramaType.Raid_Drama;
        currentData = (RaidBossBattleData)data!;
        base.SetBattleData(players, data);
    }

    /// <summary>
    /// The wave's fight starts only from the drama's callback, so a drama before the final wave is
    /// over before anything attacks.
    /// </summary>
    public override void DoMonsterMoveIn() => CheckDarma(GetCurrentDramaID(), _ => StartBattleController(), endBattle: false);

    public override void PostMonsterModelData(MonsterModel monster, bool isEnemy)
    {
        if (!isEnemy) return;
        // RaidBossBattleData.SeatBoss clears IsBoss on all enemies, so the captain is recognised
        // by its id instead.
        monster.IsCaptain = monster.DescId == currentData.BossID;
        if (monster.IsCaptain)
        {
            // The factor is the configured HP over the HP the monster has so far, for example
            // 50000 / 2000 = 25. It has to be computed before the next line overwrites HP, or it
            // would come out as 1.
            monster.SetMonsterHP((float)Config.Hp / (int)monster.HP); // levels gained in battle build on it
            monster.HP = Config.Hp;
            monster.Attack = MonsterModel.CalculateAttackFromSimData(Config.Attack);
            monster.SkillLevel = Config.SkillLevel;
            return;
        }
        monster.SetMonsterHP((float)Config.HpMonster);
        // Other enemies only have their own values scaled. Halves round to the even number: an
        // attack of 15 with a factor of 1.5 gives 22.5 and becomes 22.
        monster.Attack = (int)MathF.Round((int)monster.Attack * (float)Config.AttackMonsters);
    }

    public override void PostMonsterComponentData(MonsterComponent monster, bool isEnemy)
    {
        base.PostMonsterComponentData(monster, isEnemy);
        if (!isEnemy || !monster.Data.IsCaptain) return;
        BossMonster = monster;
        // The boss starts with the HP from the start answer, not with its full HP, so earlier
        // wounds count. The cooldown is divided by 1000 and rounded, so 2600 becomes 3.
        monster.SetRaidBossState(currentData.Boss!.currentHP, MathF.Round(Config.SkillCoolDown / 1000f), currentData.IsMultiAtk == 1);
        // The scale is passed as the growth over normal size: a BossScale of 1.5 adds 0.5, and 1
        // adds nothing.
        monster.AddMonsterScale(currentData.BossScale - 1);
    }

    protected override void battleDropReward(MonsterComponent monster, string casterKey, bool isSkillAttack, Vector3 dropPoint)
    {
        base.battleDropReward(monster, casterKey, isSkillAttack, dropPoint);
        if (monster == BossMonster) MonsterDroper.Create(dropPoint);
    }

    protected override void CreateNextWave()
    {
        base.CreateNextWave();
        if (IsLastWave) manager.PlayerController?.SetBattleWaveDropPointTime(GameConst.RaidSkillPointDropCD);
    }

    protected override void SendDataToServer(bool isWin, int stars)
    {
        int before = currentData.Boss!.currentHP;
        // BossMonster is null as long as the captain has not been set up, so a fight that ends
        // before then leaves the HP as it was and reports no damage. HP below zero counts as zero:
        // 9000 before and -200 now gives 9000 damage, not 9200.
        restHP = BossMonster is null ? before : Math.Max(0, BossMonster.CurrentHP);
        bossDamage = Math.Max(0, before - restHP);
        // Noted here because the statistics and the retry dialog show it later; a paid retry
        // replaces it.
        lastEnergyCost = Raid.GetAttackCost(currentData.TeamNo);
        RaidEventManager.ReportAttack(currentData, bossDamage, restHP, GetAssistantID(), (success, answer) =>
        {
            // After a failed report there is no result to show, so closing the error window leads
            // home, provided the scene still exists.
            if (success) HandleBattleResultData(answer, stars, "1");
            else if (Node.IsAlive()) answer.ErrorWindowCloseCallback = LeaveForHome;
        });
    }

    protected override void HandleBattleResultData(RawResponse answer, int winStars, string battleId)
    {
        var tap = answer.DataAsObject<RaidBossTap>();
        // The new state must be kept before handlerStat runs, since IsKilled and IsKiller read it
        // from the raid model.
        Take(tap.NewState, tap.HurtPoint, tap.NextCost);
        // Rewards go to the player before the check for a living node, so they are not lost when
        // the scene has gone in the meantime.
        var result = Player.Instance.HandlerRewards(tap.Reward, null, "", isFree: true);
        if (!Node.IsAlive()) return;
        firstHalf = tap.FirstHalf;
        guildScore = tap.GuildScore;
        // For the player's own boss, every state but AllowButNotShare counts as shared, and so
        // does a missing raid model. A shared boss rules out the quick retry.
        hasShared = currentData.IsGuildShareBoss || Raid.RaidModel?.BossShareState != RaidBossShareState.AllowButNotShare;
        handlerStat(parseToStatResult(tap.Reward?.Reward), new(), battleId);
        // An invalid hit is explained first, and the result follows once the notice is answered.
        if (tap.Type != RaidBossHurtType.Invalid) HandleBattleResult(winStars, result);
        else Notices.Insistent("title_notice", "raid_too_late_label", "btn_ok").SetButtonCallbacks(() => HandleBattleResult(winStars, result));
    }

    protected override void handlerStat(BattleResultModel reward, BattleResultModel drop, string battleId)
    {
        int level = currentData.BossLevel;
        // The damage is sent as a share of the full HP: 2500 of 10000 is 0.25. The cast keeps the
        // integers from dividing to 0.
        StatNotification.SendRaidBossBattle(level, lastEnergyCost, (float)bossDamage / Config.Hp, IsKilled, currentData.IsGuildShareBoss);
        // Only the first monster card is tracked, and an answer without cards sends no drop event.
        if (reward.MonsterRewards is [var card, ..]) StatNotification.SendRaidBossDrop(level, card.RewardItem, IsKiller);
    }

    protected override void ShowWinResultView() => ShowEndView(isWin: true);

    protected override void ShowLoseResultView()
    {
        bool isLiving = Raid.RaidModel?.BossState == RaidBossState.Living;
        // A retry is offered only when time ran out on the player's own boss, which still lives
        // and is not shared, and the attack earned points. Any other loss goes straight to the end
        // view.
        if (manager.IsTimeOut && IsPlayerBoss && isLiving && !hasShared && bossDamagePts > 0) doQuickRetry(firstTime: true);
        else HandleFinishLoseBattle();
    }

    protected override void HandleFinishLoseBattle() => ShowEndView(isWin: false);

    /// <summary>
    /// The drama belongs to the last wave of the player's own boss; earlier waves and shared bosses
    /// get null.
    /// </summary>
    string? GetCurrentDramaID() => IsLastWave && !currentData.IsGuildShareBoss ? Config.FinalWaveDrama : null;

    /// <summary>
    /// Used for the first attack and for each successful retry. The state is kept first because
    /// restHP is read back from the raid model, with 0 if there is none. bossDamage stays
    /// untouched, so the retry dialog goes on showing the damage of the attack that was really
    /// fought.
    /// </summary>
    void Take(RaidInfo? state, int points, int nextCost)
    {
        Raid.Keep(state);
        bossDamagePts = points;
        retryEnergyCost = nextCost;
        restHP = Raid.RaidModel?.CurrentBossHp ?? 0;
    }

    void ShowEndView(bool isWin)
    {
        RemoveLoseAnim();
        RaidBattleEndDataModel result =
            new(currentBattleResult!, bossDamagePts, isWin, currentData.IsGuildShareBoss, currentData.BossLevel, firstHalf, guildScore);
        RaidBattleEndView.ShowRaidBattleEndView(result).CloseDelegate = HandleCloseLogic;
    }

    /// <summary>
    /// Accepting leads to the energy check and refusing to the lose view. The dialog shows both the
    /// cost already paid and the cost of the next try.
    /// </summary>
    void doQuickRetry(bool firstTime)
    {
        var dialog = SceneObjectHelper.CreateUI<RaidBossBattleRetryDialoig>("UI/Event/Raid/RaidBossBattleRetryDialoig")!;
        dialog.Setup(new(
            currentData.BossLevel, EventManager.GetBossName(), bossDamage, lastEnergyCost, retryEnergyCost, Config.Hp, restHP, firstTime));
        dialog.Ask(checkEnergy, HandleFinishLoseBattle);
    }

    void checkEnergy() => EnergyNotEnoughDialog.Require(retryEnergyCost, doRetryWithServer, HandleFinishLoseBattle);

    void doRetryWithServer() => RaidEventManager.RetryAttack(currentData, (success, answer) =>
    {
        // The answer is handled even when the scene is gone, because energy and rewards must still
        // be booked; the handler checks the node itself.
        if (success) handleBattleRetryResultData(answer.DataAsObject<RaidRetryTap>());
        else if (Node.IsAlive()) answer.ErrorWindowCloseCallback = HandleFinishLoseBattle;
    });

    void handleBattleRetryResultData(RaidRetryTap retry)
    {
        // A retry refused across phases spends no energy and brings no points. Only the new raid
        // state is kept, and the battle then ends as lost, with a reason chosen by the half of the
        // earlier attack.
        if (retry.CrossPhaseFail)
        {
            string reason = firstHalf ? "raid_retry_disable_tip1" : "raid_retry_disable_tip2";
            Raid.Keep(retry.NewState);
            if (Node.IsAlive()) Notices.Insistent("title_notice", reason, "btn_ok").SetButtonCallbacks(HandleFinishLoseBattle);
            return;
        }
        var energy = Player.Instance.PlayerEnergyData;
        // The price just paid has to be saved before Take overwrites retryEnergyCost with the next
        // one. With a retry cost of 2 and a next cost of 3, the dialog then shows 2 as paid and 3
        // as due.
        lastEnergyCost = retryEnergyCost;
        // The local energy never drops by more than is available: a cost of 3 with 2 left takes 2.
        energy.ExpendEnergy(Math.Min(lastEnergyCost, energy.Available));
        Take(retry.NewState, retry.HurtPoint, retry.NextCost);
        var result = Player.Instance.HandlerRewards(retry.KillReward, null, "", isFree: true);
        if (!Node.IsAlive()) return;
        // No kill reward means that the boss survived, so the player is asked again.
        if (retry.KillReward is null) doQuickRetry(firstTime: false);
        else
        {
            // The result of the lost fight is replaced by that of the kill, because ShowEndView
            // reads currentBattleResult.
            currentBattleResult = result;
            manager.RemoveMonsters(isEnemy: true);
            LineUpWinners();
            ShowEndView(isWin: true);
        }
    }

    /// <summary>
    /// A shared boss leads back to the guild, or to the shared tab if the player came from the
    /// event page. The killer of a boss sees the drama after battle before the main view, and all
    /// others go there directly.
    /// </summary>
    void HandleCloseLogic()
    {
        if (!Node.IsAlive()) return;
        RemoveWinAnim();
        BossMonster = null;
        CloseBattle();
        if (currentData.IsGuildShareBoss && !Raid.IsSharedFromEventPage) GuildScreen.Show(GuildScreen.ActivityTab);
        else if (currentData.IsGuildShareBoss) RaidBossEventScreen.Show(RaidBossEventToggleView.SHARED_BOSS_VIEW);
        else if (IsKilled && IsKiller) Raid.OpenBattleAfterDrama(() => RaidBossEventScreen.Show(RaidBossEventToggleView.MAIN_VIEW));
        else RaidBossEventScreen.Show(RaidBossEventToggleView.MAIN_VIEW);
    }
}
