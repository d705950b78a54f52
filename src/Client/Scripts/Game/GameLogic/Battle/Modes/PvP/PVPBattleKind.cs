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
        (order.method, order.param) = (StartDirectBattle_MethodName, PVPManager.Challenge(duel.EnemyData!, duel.RunsThrice));
    }

    protected override void TakeStart(BattleParmas order, RawResponse answer)
    {
        var (duel, start) = ((PVPBattleData)order.battleData!, answer.DataAsObject<Rpc.PvpBattleStart>());
        duel.SetServerBattleTime(start.BattleControlView?.BattleDurationInSecond ?? duel.BattleTime);
        (duel.BattleKey, duel.EnemyLevel) = (start.Key, start.RandomBuff);
    }
}
