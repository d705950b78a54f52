namespace Pembra;

public enum EventRewardType { Half1, Half2, All, Level }

/// <summary>Stand-in until raid events are built: what the badges read of a raid.</summary>
public class RaidStateModel
{
    public Rpc.RaidBossState BossState { get; set; }
    public Rpc.EventRankRewardGrantedStat RankRewardStat { get; set; }
    public string? KillerId { get; set; }
}
