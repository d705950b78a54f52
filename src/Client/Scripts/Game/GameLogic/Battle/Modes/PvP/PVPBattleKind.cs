/*
 * Starts a duel by replacing the order's parameters with a challenge built from the opponent and
 * the triple choice. The answer then completes the same PVPBattleData with the battle time, the
 * key and the enemy level.
 */
using static Pembra.Rpc.Methods.Pvp;

namespace Pembra;

/// <summary>Duels.</summary>
public class PVPBattleKind() : BattleKind(BattleType.PVP, () => new PVPBattle())
{
    public override BattleRules Rules => new() { WaveSkillPoints = GameConst.PVPSkillPointInit };

    protected override bool IsPve => false;

    protected override void AddressStart(BattleParmas order, bool above)
    {
        var duel = (PVPBattleData)order.battleData!;
        order.method = StartDirectBattle_MethodName;
        order.param = PVPManager.Challenge(duel.EnemyData!, duel.RunsThrice);
    }

    protected override void TakeStart(BattleParmas order, RawResponse answer)
    {
        var duel = (PVPBattleData)order.battleData!;
        var start = answer.DataAsObject<Rpc.PvpBattleStart>();
        // Without a control view in the answer, the duel keeps the time it already has.
        duel.SetServerBattleTime(start.BattleControlView?.BattleDurationInSecond ?? duel.BattleTime);
        duel.BattleKey = start.Key;
        duel.EnemyLevel = start.RandomBuff;
    }
}
