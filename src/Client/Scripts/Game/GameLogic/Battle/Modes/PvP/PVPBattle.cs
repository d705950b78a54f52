/*
 * Plays a duel as a single wave whose enemies come from the defender's team and not from wave
 * tables. The hooks adjust levels, HP, energy and resistance while the two sides are built, and
 * record each side for the log sent at the end. SendDataToServer grades the outcome by comparing
 * the survivors with the head counts taken in SetBattleData. The answer fills summary and maxCoin
 * for the end view, and closing that leads through DoAfterBattle to the screen the duel was
 * started from.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Pvp;

namespace Pembra;

/// <summary>A duel: one wave, which is another player's defence team. Nobody is revived and there are no stars.</summary>
public class PVPBattle : WaveBattle
{
    readonly List<PVPMonsterInfo> attacker = [], defenser = [];
    PVPBattleData currentData = null!;
    int startPlayers, startEnemies;
    PvpSummary summary = new();
    bool maxCoin;
    FriendDetailModel? friendDetail;    // the next opponent, when the player has searched one from the result

    protected override bool canBattleRevieFlag => false;
    protected override bool showAddFriendFlag => false;
    protected override bool battleEndUseWinStar => false;

    public override void SetBattleData(List<MonsterModel>? players, object? data)
    {
        currentData = (PVPBattleData)data!;
        // Head counts from before the fight, which Outcome needs later; the list of players must
        // not be null here.
        startPlayers = players!.Count;
        startEnemies = currentData.EnemyTeam.Count;
        base.SetBattleData(players, data);
        manager.PlayerController?.SetBattleWaveDropPointTime(GameConst.PVPSkillPointDrop);
    }

    public override void PostMonsterModelData(MonsterModel monster, bool isEnemy)
    {
        // The defender's bonus levels may go past the card's limit, hence no check. The level is
        // reset before the HP rate is set, and the two sides have rates of their own.
        if (isEnemy) monster.ResetLevel(monster.Level + currentData.EnemyLevel, checkLimit: false);
        monster.SetMonsterHP(isEnemy ? GameConst.PVPDefHpRate : GameConst.PVPHPTimes);
    }

    public override void PostMonsterComponentData(MonsterComponent monster, bool isEnemy)
    {
        // An enemy never starts with more energy than its cast costs: with a starting value of 5
        // and a cost of 3 it gets 3.
        if (isEnemy) monster.InitEnergy(Math.Min(GameConst.PVPEnemyEnergyInit, monster.Data.CastEnergy));
        monster.AddAllResistData(GameConst.PVPDebuffMiss);
    }

    /// <summary>
    /// The list handed in is ignored, because a duel's wave is empty and the enemies are already
    /// complete cards.
    /// </summary>
    public override void CreateEnemy(List<BattleMonsterData> enemies) => CreateEnemy(currentData.EnemyTeam);

    public override void PostMonsterListData(List<MonsterComponent> monsters, bool isEnemy)
    {
        (isEnemy ? defenser : attacker).AddRange(monsters.Select(PVPMonsterInfo.CreateInfo));
        // The defender's assistants stay off the field, but count for abilities that ask who is in a team.
        if (isEnemy) EnemyKinds.AddRange(currentData.subEnemyTeam.Select(card => card.DescId));
    }

    protected override void SendDataToServer(bool isWin, int stars)
    {
        var duels = PVPManager.Instance;
        duels.PvPBattleTime = manager.GetBattleTime(); // here, since giving up comes this way too
        Dictionary<string, object?> report = new()
        {
            [FinishDirectBattle_Param_key] = currentData.BattleKey,
            [FinishDirectBattle_Param_declaration] = duels.GetDeclaration(),
            [FinishDirectBattle_Param_log] = duels.GetStatsLog(manager.IsTimeOut, isWin, attacker, defenser),
            [FinishDirectBattle_Param_battleResult] = (int)Outcome(isWin),
        };
        // When the server refuses the result there is no end view to show, so the battle is closed
        // and left by the default way, which leads home.
        SendResult(FinishDirectBattle_MethodName, stars, "1", report, refused: () => DoAfterBattle(PVPFrom.Default));
    }

    protected override void HandleBattleResultData(RawResponse answer, int winStars, string battleId)
    {
        var finish = answer.DataAsObject<PvpBattleFinish>();
        // A missing summary becomes an empty one, so the end view can count on having it.
        summary = finish.PvpSummary ?? new();
        maxCoin = finish.MaxCoin;
        HandleBattleResult(winStars, Player.Instance.HandlerRewards(finish.PropertiesChange, null, "", isFree: true));
    }

    protected override void ShowWinResultView()
    {
        // Only a win runs this step; DoBattleLoseNext opens the same view without it.
        PostHandleResultData();
        ShowEndView(HandleFinishWinBattle);
    }

    protected override void DoBattleLoseNext() => ShowEndView(HandleFinishLoseBattle);

    protected override void HandleFinishWinBattle()
    {
        base.HandleFinishWinBattle();
        DoAfterBattle(currentData.EnemyData!.PvpFrom);
    }

    protected override void HandleFinishLoseBattle()
    {
        base.HandleFinishLoseBattle();
        DoAfterBattle(currentData.EnemyData!.PvpFrom);
    }

    /// <summary>
    /// A win is perfect when nobody fell: of 4 players, 4 left is PerfectWin and 3 left is Win. A
    /// loss is complete when the defenders still have everyone they started with.
    /// </summary>
    BattleResultType Outcome(bool isWin)
    {
        var units = MonsterManager.Instance;
        if (isWin) return units.LeftMonsters.Count == startPlayers ? BattleResultType.PerfectWin : BattleResultType.Win;
        return units.RightMonsters.Count == startEnemies ? BattleResultType.CompleteLose : BattleResultType.Lose;
    }

    void ShowEndView(Action finish)
    {
        var view = PvPBattleEndView.ShowBattleEndView(currentBattleResult!, summary, maxCoin);
        view.CloseCallBack = finish;
        // A search ends the duel the same way as closing the view, but the found player must be
        // stored first, for DoAfterBattle looks at it to choose the screen.
        view.SearchCallBack = found =>
        {
            friendDetail = found;
            finish();
        };
    }

    void DoAfterBattle(PVPFrom origin)
    {
        CloseBattle();
        // A searched opponent comes before the origin, so the player goes on to that duel instead
        // of back.
        if (friendDetail != null)
        {
            AvartarScreen.ShowDirectPvPSearch(new(friendDetail));
            return;
        }
        switch (origin)
        {
            case PVPFrom.Friend: ShowMyFriendsScreen.Show(); break;
            case PVPFrom.Guild: GuildScreen.Show(0, null); break;
            case PVPFrom.PlayerRecord: AvartarScreen.ShowAvartarDetailsScreen(directOpenRecord: true); break;
            case PVPFrom.TowerEventRank: TowerEventScreen.Show(TowerEventToggleView.RANK_VIEW); break;
            case PVPFrom.RaidEventRank: RaidBossEventScreen.Show(RaidBossEventToggleView.RANK_VIEW); break;
            default: NotificationCenter.RaiseChangeScene(GameState.GAME_HOME); break;
        }
    }
}
