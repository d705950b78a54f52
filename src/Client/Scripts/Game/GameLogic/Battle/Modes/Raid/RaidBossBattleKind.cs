/*
 * Addresses the start of a raid attack and moves the answer into the RaidBossBattleData that
 * RaidBossBattle later fights with. The player's own bosses and shared ones differ in the server
 * method, the owner id and the drama beforehand. Team choice and energy cost are left to
 * RaidEventManager.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Event;

namespace Pembra;

/// <summary>The attacks on raid bosses, the player's own and those that the guild shares.</summary>
public class RaidBossBattleKind() : BattleKind(BattleType.RAID, () => new RaidBossBattle())
{
    public override bool IsEvent => true;
    public override LoadingUIType Loading => LoadingUIType.Raid;
    public override string TrackedAs => "boss_level";
    public override bool CostsByTeam => true;

    public override (int Battle, int Team) LastStarted
    {
        // Raids remember only the team: the battle number reads as 0, and the setter drops
        // whatever is passed for it.
        get => (0, Raid.LastSelectedTeam);
        protected set => Raid.LastSelectedTeam = value.Team;
    }

    static RaidEventManager Raid => RaidEventManager.Instance;

    public override void ShowAfterRefusal() => Raid.SyncAndShow();

    public override int GetTeamEnergy(BattleData battle, int teamNo) => Raid.GetAttackCost(teamNo);

    public override LocalDataType? MultiSetting(BattleData battle) => Raid.CanOpenMultiAttack() ? LocalDataType.Raid_Multi_Energy : null;

    public override Toggle MultiToggle(NewSelectTeamScreen screen) => screen.MultiAtkToggle;

    public override void Introduce(BattleData battle, Action fight) => LoadRaidBattleAction((RaidBossBattleData)battle, fight);

    protected override void AddressStart(BattleParmas order, bool above)
    {
        var attack = (RaidBossBattleData)order.battleData!;
        // The keys are added to the order's existing parameters, so these must be there before the
        // call.
        var keys = order.param!;
        order.method = attack.IsGuildShareBoss ? StartTapSharedRaidBoss_MethodName : StartTapRaidBoss_MethodName;
        // Only a shared boss needs its owner named; the remaining keys are the same for both
        // methods.
        if (attack.IsGuildShareBoss) keys[StartTapSharedRaidBoss_Param_oid] = attack.BossOwnerID;
        keys[StartTapRaidBoss_Param_bossId] = attack.BossServerID;
        keys[StartTapRaidBoss_Param_partyIndex] = attack.CurrentTeamNo;
        keys[StartTapRaidBoss_Param_in3Atk] = RunsThrice(attack);
        // Without a helper the key is left out altogether.
        if (order.assistant is { } helper) keys[StartTapRaidBoss_Param_helperUId] = helper.PlayerId;
    }

    protected override void TakeStart(BattleParmas order, RawResponse answer)
    {
        var start = answer.DataAsObject<RaidBossBeforeTap>();
        order.CheckPlayerData(start.CheckData);
        LoadRaidBossBattle((RaidBossBattleData)order.battleData!, start);
    }

    // Only the player's own boss has a drama.
    static void LoadRaidBattleAction(RaidBossBattleData attack, Action fight)
    {
        if (attack.IsGuildShareBoss) fight();
        else Raid.OpenBattleBeforeDrama(fight);
    }

    static void LoadRaidBossBattle(RaidBossBattleData attack, RaidBossBeforeTap start)
    {
        // RaidBossBattle subtracts the HP left from this currentHP to get the damage, so it must
        // be the HP at the start of the attack.
        attack.Boss = new() { secrectKey = start.SecretKey, currentHP = start.BossHp, comboKill = start.ComboKill };
        if (start.BattleControlView is { } control) attack.SetServerBattleTime(control.BattleDurationInSecond);
        // The team is fixed at the start, and the energy cost reported after the battle is looked
        // up with it.
        attack.TeamNo = attack.CurrentTeamNo;
        // The server's answer decides on the triple attack, not the request.
        attack.IsMultiAtk = start.In3xAtk ? 1 : -1;
        attack.AlbumAbiltyData = start.ClientAbilityData;
    }
}
