using Pembra.Rpc;

namespace Pembra;

public enum EventRankType { None = -1, Half1, Half2, All, Friend }

/// <summary>The player's standing in one ranking.</summary>
/// <param name="MyRank">From 0; -1 without a score.</param>
/// <param name="NextRank">The place to aim for, from 1; 0 for the leader.</param>
public record MyRankModel(int MyRank = -1, int MyLevel = 0, long MyScore = 0, long DeltaScore = 0, int NextRank = 0);

/// <summary>One row of a ranking.</summary>
public class EventRankModel
{
    public long Score, DeltaScore;
    public string? UserId;      // none on the row that stands for the player above a list
    public string Name = "";
    public MonsterBattleData? Avatar;
    public int Rank, NextRank, Level;
    public int ShownLevel;      // a raid's highest boss, a tower's highest episode
    public bool IsFriend, IsMine;
    public HelperType PlayerType;

    public static EventRankModel Of(PlayerInRankingList row) => new()
    {
        Score = row.Score,
        UserId = row.UserId,
        Name = UserBlobParser.NameOrDefault(row.Name),
        Avatar = row.Avatar2,
        Rank = row.Rank,
        Level = row.Level,
        ShownLevel = row.BossLevel,
        PlayerType = row.PlayerType,
    };

    public static EventRankModel Of(MyRankModel own) => new()
    {
        Score = own.MyScore,
        DeltaScore = own.DeltaScore,
        Name = Player.Instance.Name,
        Avatar = MonsterCache.Get(Player.Instance.CaptainMonsterId) is { } captain
            ? new() { BasicData = new() { DescId = captain.DescId, Level = captain.Level, ExceedTime = captain.ExceedTime } }
            : null,
        Rank = own.MyRank,
        NextRank = own.NextRank,
        Level = Player.Instance.Level,
        ShownLevel = own.MyLevel,
        IsMine = true,
    };
}
