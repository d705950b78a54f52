using Pembra.Rpc;

namespace Pembra;

public enum EventRewardType { Half1, Half2, All, Level }

/// <summary>What every kind of event knows of the player: scores, ranks from 0, and the dramas watched.</summary>
public class EventStateModel
{
    public string? EventId { get; set; }

    /// <summary>How far along the event was when the server told this. A half that has ended since brings a rank reward.</summary>
    public EventPhase Phase { get; } = EventManager.GetCurrentEventPhase(true);

    public EventRankRewardGrantedStat RankRewardStat { get; set; }
    public long PhaseFirstScore { get; set; }
    public long PhaseFirstRank { get; set; }
    public long PhaseLastScore { get; set; }
    public long PhaseLastRank { get; set; }
    public long PhaseFullScore { get; set; }
    public long PhaseFullRank { get; set; }
    public HashSet<string> DramaIdRead { get; set; } = [];

    public static EventRewardType BucketOf(EventRankRewardGrantedStat due) => due switch
    {
        EventRankRewardGrantedStat.CanClaimFirst => EventRewardType.Half1,
        EventRankRewardGrantedStat.CanClaimSecond => EventRewardType.Half2,
        _ => EventRewardType.All,
    };

    /// <summary>A rank as players count it; a dash for one who has none yet.</summary>
    public static string PlaceText(long rank) => rank < 0 ? "-" : Numbers.Amount(rank + 1);

    public bool IsDramaDue(string? dramaId) => !string.IsNullOrEmpty(dramaId) && !DramaIdRead.Contains(dramaId);

    public long RankIn(EventRewardType bucket) => bucket switch
    {
        EventRewardType.Half1 => PhaseFirstRank,
        EventRewardType.Half2 => PhaseLastRank,
        _ => PhaseFullRank,
    };

    public void SetRanks(EventScoreAndRank? ranks)
    {
        if (ranks is null) return;
        PhaseFirstScore = ranks.ScoreFirst;
        PhaseLastScore = ranks.ScoreSecond;
        PhaseFullScore = ranks.ScoreFirst + ranks.ScoreSecond;
        PhaseFirstRank = ranks.RankFirst;
        PhaseLastRank = ranks.RankSecond;
        PhaseFullRank = ranks.RankTotal;
    }

    public void SetMyRank(EventRankType rankType, int rank)
    {
        if (rankType == EventRankType.Half1) PhaseFirstRank = rank;
        else if (rankType == EventRankType.Half2) PhaseLastRank = rank;
        else PhaseFullRank = rank;
    }
}
