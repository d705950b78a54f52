namespace Pembra;

/// <summary>Stand-in until tower events are built: what the badges read of a tower.</summary>
public class TowerStateModel
{
    public Rpc.EventRankRewardGrantedStat RankRewardStat { get; set; }
}
