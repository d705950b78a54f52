/*
 * Supplies the rules, the remembered team and the start request of a world boss attack.
 * AddressStart writes the request into the order, and TakeStart reads the answer into the same
 * order's battleData, which must be a WorldBossBattleData in both. The HP and key stored there are
 * what WorldBossBattle later shows and reports.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Wb;

namespace Pembra;

/// <summary>The attacks on the world boss.</summary>
public class WorldBossBattleKind() : BattleKind(BattleType.WorldBoss, () => new WorldBossBattle())
{
    public override BattleRules Rules =>
        new() { HudTemplate = "UI/Battle/WorldBossBattleHUD", AllowsGivingUp = false, WaveSkillPoints = GameConst.WorldBossInitSkillPoint };

    public override bool ShowsBossInfo => false;

    public override (int Battle, int Team) LastStarted
    {
        // The battle number reads as 0 and is dropped on writing; only the team is remembered.
        get => (0, WorldBossEventManager.LastSelectedTeam);
        protected set => WorldBossEventManager.LastSelectedTeam = value.Team;
    }

    public override void ShowAfterRefusal() => WorldBossEventManager.SyncAndShow();

    public override int GetTeamEnergy(BattleData battle, int teamNo) => GameConst.WorldBossCostEnergy;

    protected override void AddressStart(BattleParmas order, bool above)
    {
        var attack = (WorldBossBattleData)order.battleData!;
        var keys = order.param!;
        order.method = StartTapWorldBoss_MethodName;
        order.preUseEnergy = 0; // the answer's side data take it
        // The level goes out uncapped, so it can be higher than attack.BossLevel, which chose the
        // table row.
        keys[StartTapWorldBoss_Param_bossLevel] = attack.ServerBossLevel;
        keys[StartTapWorldBoss_Param_partyIndex] = attack.CurrentTeamNo;
        // Without an assistant neither helper key is added.
        if (order.assistant is not { } helper) return;

        keys[StartTapWorldBoss_Param_helperUId] = helper.PlayerId;
        keys[StartTapWorldBoss_Param_helperAvatarId] = helper.Avatar?.BasicData?.DescId;
    }

    protected override void TakeStart(BattleParmas order, RawResponse answer)
    {
        var start = answer.DataAsObject<WorldBossBeforeTap>();
        order.CheckPlayerData(start.CheckData);
        LoadWBBattleAction((WorldBossBattleData)order.battleData!, start);
    }

    static void LoadWBBattleAction(WorldBossBattleData attack, WorldBossBeforeTap start)
    {
        attack.CurrentBossHP = start.BossHp;
        attack.SecKey = start.SecretKey;
        // An answer without a control view leaves the battle time from Create standing.
        if (start.BattleControlView is { } control) attack.SetServerBattleTime(control.BattleDurationInSecond);
    }
}
