/*
 * Describes the endless mode to the code that starts battles: its rules, its cost and its start
 * call. AddressStart fills the request with the team, the helper and the open abilities, and
 * TakeStart hands the reward terms in the answer to the run. The waves aren't in that answer;
 * EndlessBattleData builds them from the config tables.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Routine;

namespace Pembra;

/// <summary>The endless run.</summary>
public class EndlessBattleKind() : BattleKind(BattleType.ENDLESS, () => new EndlessBattle())
{
    public override BattleRules Rules => new()
    {
        HudTemplate = "UI/Battle/EndlessBattleHUD",
        HasTimeLimit = false,
        CastsByItself = true,
        MostCastPoints = GameConst.EndlessCastEnergy,
        WaveSkillPoints = GameConst.EndlessWavePoint,
        AutoCastSeconds = GameConst.EndlessSkillCD,
    };

    public override bool ShowsBossInfo => false;

    /// <summary>
    /// There is no battle to remember, so its number reads as 0 and is dropped when set; only the
    /// team is kept.
    /// </summary>
    public override (int Battle, int Team) LastStarted
    {
        get => (0, EndlessEventManager.LastSelectedTeam);
        protected set => EndlessEventManager.LastSelectedTeam = value.Team;
    }

    public override int GetTeamEnergy(BattleData battle, int teamNo) => EndlessEventManager.Instance.GetCost();

    /// <summary>
    /// The order must already carry its battle data and its parameter dictionary. Without an
    /// assistant the helper's key is left out, and the ability list is asked for with no helper
    /// monster.
    /// </summary>
    protected override void AddressStart(BattleParmas order, bool above)
    {
        var teamNo = order.battleData!.CurrentTeamNo;
        var keys = order.param!;
        order.method = EndlessStartBattle_MethodName;
        keys[EndlessStartBattle_Param_teamIndex] = teamNo;
        if (order.assistant is { } helper) keys[EndlessStartBattle_Param_helperUId] = helper.PlayerId;
        keys[EndlessStartBattle_Param_abilityIds] = EndlessEventManager.GetOpenBattleAbilityList(
            teamNo, order.assistant is null ? null : EndlessEventManager.GetHelperMonster(order.playerData));
    }

    protected override void TakeStart(BattleParmas order, RawResponse answer) =>
        LoadEndlessBattle((EndlessBattleData)order.battleData!, answer.DataAsObject<EndlessBattleStart>());

    static void LoadEndlessBattle(EndlessBattleData run, EndlessBattleStart start) => run.SetEndlessReward(start);
}
