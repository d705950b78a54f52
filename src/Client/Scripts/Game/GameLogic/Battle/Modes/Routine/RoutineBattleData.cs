/*
 * Holds a routine's configuration, its state from the server and what the start answer brings.
 * Create builds it with waves and energy cost, and TakeStart adds the secret key, which the final
 * report sends back.
 */
namespace Pembra;

/// <summary>A battle that opens on certain days.</summary>
public class RoutineBattleData : BattleData
{
    public bool ItemRemoved;

    public required RoutinesTimeConfig MainConfig { get; set; }
    public required Rpc.RoutineInfo Info { get; set; }
    public Rpc.RoutineStartBattle? StartRes { get; set; }
    public string? SecretKey { get; set; }
    public BattleResultModel? DropRewards { get; set; }

    /// <summary>
    /// A negative end time closes the routine, while 0 still counts as open.
    /// </summary>
    public bool IsActive => Info.EndTime >= 0 && !MainConfig.IsUsedUp(Info.Passed);

    public static RoutineBattleData Create(string descId, Rpc.RoutineInfo info)
    {
        var routine = GameConfig.GetRoutinesTimeConfig(descId) ?? throw new ArgumentException($"No routine {descId}");
        var data = new RoutineBattleData { Info = info, MainConfig = routine, BattleId = routine.BattleId, BossID = routine.MonsterBossID };
        data.Energy = routine.EnergyCost;
        data.SetWaves(GameConfig.GetRoutineBattleConfigs(routine.BattleId));
        return data;
    }

    /// <summary>
    /// Without stars, a single pass counts as full completion, which RoutineBattleKind requires for
    /// the triple setting.
    /// </summary>
    public override bool IsThreeStarCompletedBefore() => Info.Passed > 0;

    public void TakeStart(Rpc.RoutineStartBattle start)
    {
        StartRes = start;
        SecretKey = start.SecretKey;
        // Passes the common parts to the inherited overload.
        TakeStart(start.BattleControlView, start.RaceOverBonusId, start.WavesRewards);
    }
}
