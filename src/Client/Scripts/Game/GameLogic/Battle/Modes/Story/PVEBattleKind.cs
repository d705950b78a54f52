/*
 * Adapts the common episode start to the main story, with its own rules, a remembered battle and
 * team, and the triple setting. The drama check finds the chapter through the battle's section.
 */
using static Pembra.Rpc.Methods.Story;

namespace Pembra;

/// <summary>The battles of the main story.</summary>
public class PVEBattleKind() : EpisodeBattleKind(BattleType.PVE, () => new PVEBattle(), DramaType.Pve_Drama, StartEpisode_MethodName)
{
    public override BattleRules Rules => new() { ShowsHpGoal = true, HasSoloFeat = true, AlwaysHasHelper = false };
    public override string TrackedAs => "battle_id";

    public override (int Battle, int Team) LastStarted
    {
        get => (Player.Instance.LastPvEBattle, Player.Instance.LastPvETeam);
        protected set => (Player.Instance.LastPvEBattle, Player.Instance.LastPvETeam) = value;
    }

    /// <summary>
    /// Offered only if the switch is on and the battle was won with three stars before.
    /// </summary>
    public override LocalDataType? MultiSetting(BattleData battle) =>
        Runtime.PveIn3xEnable && battle.IsThreeStarCompletedBefore() ? LocalDataType.Pve_Multi_Energy : null;

    protected override void CheckBattleDrama(BattleData battle, DownloadAssetCallback ready)
    {
        var story = (BattlePointData)battle;
        // The section must exist in the configuration, since its chapter is read without a null
        // check.
        DramaLoader.CheckBattleDrama(GameConfig.MainSectionMap.findById(story.SectionId)!.ChapDescId, story, ready);
    }

    protected override void AddressStart(BattleParmas order, bool above)
    {
        // The base call addresses the order first; the triple choice is then added to its
        // parameters.
        base.AddressStart(order, above);
        order.param![StartBattle_Param_in3x] = RunsThrice(order.battleData!);
    }
}
