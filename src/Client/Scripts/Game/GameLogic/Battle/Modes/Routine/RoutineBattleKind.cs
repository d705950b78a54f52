/*
 * Turns a routine battle into a start request and gives the answer to RoutineBattleData.TakeStart.
 * It also keeps the last battle and team on the player and decides whether the triple setting is
 * offered.
 */
using static Pembra.Rpc.Methods.Routine;

namespace Pembra;

/// <summary>The battles that open on certain days.</summary>
public class RoutineBattleKind() : BattleKind(BattleType.ROUTINE, () => new RoutineBattle())
{
    public override LoadingUIType Loading => LoadingUIType.Daily;
    public override string TrackedAs => "battle_id";

    public override (int Battle, int Team) LastStarted
    {
        get => (Player.Instance.LastRoutineBattle, Player.Instance.LastRoutineTeam);
        // Both player fields are written together, so battle and team always belong to the same
        // start.
        protected set => (Player.Instance.LastRoutineBattle, Player.Instance.LastRoutineTeam) = value;
    }

    public override void ShowAfterRefusal() => RoutineEventScreen.Show(RoutineScreenType.ROUTINE);

    /// <summary>
    /// The setting needs the feature switch and at least one earlier pass; null means that there is
    /// none to offer.
    /// </summary>
    public override LocalDataType? MultiSetting(BattleData battle) =>
        Runtime.RoutineIn3xEnable && battle.IsThreeStarCompletedBefore() ? LocalDataType.Routine_Multi_Energy : null;

    protected override void AddressStart(BattleParmas order, bool above)
    {
        var routine = (RoutineBattleData)order.battleData!;
        var keys = order.param!;
        order.method = StartBattle_MethodName;
        keys[StartBattle_Param_descId] = routine.MainConfig.DescId;
        keys[StartBattle_Param_isAbove] = above;
        keys[StartBattle_Param_teamIndex] = routine.CurrentTeamNo;
        keys[StartBattle_Param_in3x] = RunsThrice(routine);
        // Both helper keys are sent or neither. A helper without avatar data sends null as the
        // avatar id.
        if (order.assistant is { } helper)
        {
            keys[StartBattle_Param_helperUId] = helper.PlayerId;
            keys[StartBattle_Param_helperAvatarId] = helper.Avatar?.BasicData?.DescId;
        }
    }

    protected override void TakeStart(BattleParmas order, RawResponse answer) =>
        ((RoutineBattleData)order.battleData!).TakeStart(answer.DataAsObject<Rpc.RoutineStartBattle>());
}
