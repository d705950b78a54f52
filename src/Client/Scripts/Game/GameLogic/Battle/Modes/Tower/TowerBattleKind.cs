/*
 * Ties the tower into the shared way of starting an episode battle, with its own server method,
 * story scenes, loading screen and rules. The last started battle and team are kept on the player,
 * not here. AddressStart adds the triple-run flag to the outgoing call, and LoadEnterEpisodeResult
 * puts the answer into the battle data.
 */
using static Pembra.Rpc.Methods.Event;

namespace Pembra;

/// <summary>The battles on the floors of the tower.</summary>
public class TowerBattleKind() : EpisodeBattleKind(BattleType.TOWER, () => new TowerBattle(), DramaType.Tower_Drama, StartTowerEpisode_MethodName)
{
    public override BattleRules Rules => new() { ShowsHpGoal = true, DropsEventPoints = true };
    public override bool IsEvent => true;
    public override LoadingUIType Loading => LoadingUIType.Tower;

    public override (int Battle, int Team) LastStarted
    {
        get => (Player.Instance.LastTowerBattle, Player.Instance.LastTowerTeam);
        protected set => (Player.Instance.LastTowerBattle, Player.Instance.LastTowerTeam) = value;
    }

    public override void ShowAfterRefusal() => TowerEventManager.Instance.SyncAndShow();

    /// <summary>
    /// Null unless the battle had three stars before, so 2 stars give no multi-run setting.
    /// </summary>
    public override LocalDataType? MultiSetting(BattleData battle) =>
        battle.IsThreeStarCompletedBefore() ? LocalDataType.Tower_Multi_Energy : null;

    /// <summary>
    /// Needs a current event, whose assets id leads to the scenes, and a battle that is
    /// TowerBattleData.
    /// </summary>
    protected override void CheckBattleDrama(BattleData battle, DownloadAssetCallback ready) =>
        DramaLoader.CheckTowerBattleDrama(EventManager.GetCurrentEventConfig(true)!.AssetsId, (TowerBattleData)battle, ready);

    /// <summary>Whoever runs three times has read it often enough.</summary>
    protected override bool OpensWithDrama(IEpisodeBattle battle) => base.OpensWithDrama(battle) && !RunsThrice((BattleData)battle);

    /// <summary>
    /// The flag goes in after the base call, into a param table that has to exist by then.
    /// </summary>
    protected override void AddressStart(BattleParmas order, bool above)
    {
        base.AddressStart(order, above);
        order.param![StartTowerEpisode_Param_in3x] = RunsThrice(order.battleData!);
    }

    protected override void LoadEnterEpisodeResult(BattleData battle, RawResponse answer)
    {
        var start = answer.DataAsObject<Rpc.TowerBattleStart>();
        battle.TakeStart(start.BattleControlView, start.RaceOverBonusId, start.CalculatedWavesRewards);
        ((TowerBattleData)battle).AlbumAbiltyData = start.ClientAbilityData;
    }
}
