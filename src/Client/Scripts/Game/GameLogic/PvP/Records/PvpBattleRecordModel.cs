using Pembra.Rpc;

namespace Pembra;

/// <summary>One duel in the player's records. Id, name, level and avatar are the opponent's.</summary>
public class PvpBattleRecordModel
{
    public string BattleId { get; init; } = "";
    public string PlayerId { get; init; } = "";
    public string Name { get; init; } = "";
    public int Level { get; init; }
    public MonsterBattleData? Avatar { get; init; }
    public bool Win { get; init; }
    public bool Attack { get; init; }
    public bool Revenge { get; init; }
    public int Coin { get; init; }
    public required ZonedDateTime Time { get; init; }

    /// <summary>The attacker's declaration, until it is reported.</summary>
    public string Desc { get; set; } = "";

    /// <summary>It happened after the player's last look at the records.</summary>
    public bool Notice { get; set; }

    /// <summary>An opponent whose account is gone has no avatar.</summary>
    public static PvpBattleRecordModel Create(BattleRecord record, BattleRecordList list)
    {
        var opponent = list.Opponents?.GetValueOrDefault(record.OpponentId ?? "");
        return new()
        {
            BattleId = record.BattleId ?? "",
            PlayerId = record.OpponentId ?? "",
            Name = opponent switch
            {
                null => LocManager.DialogString("pvp_opponent_gone_label"),
                { Name: "" } => UserBlobParser.DefaultName,
                _ => opponent.Name ?? "",
            },
            Level = record.OpponentLevel,
            Avatar = opponent?.BasicData is { } captain ? new() { BasicData = captain } : null,
            Win = record.Type is BattleRecordType.AttackWin or BattleRecordType.DefendWin,
            Attack = record.Type is BattleRecordType.AttackWin or BattleRecordType.AttackLose,
            Revenge = record.Revenge,
            Coin = record.Coin,
            Time = GameTimeZoneInfo.Current.fromUnixTime(record.TimeStampEpochSec),
            Desc = record.Declaration ?? "",
            Notice = list.LastGetRecordsTimeStampInSec < record.TimeStampEpochSec,
        };
    }
}

/// <summary>A row of a duel's timeline: an entry of its log, else its result, or last of all the way to the teams.</summary>
public record PvpRecordDetailModel(PvpBattleRecordModel Model, PVPStatsData StatsData, PVPStatsInfo? StatsInfo, bool LastSummary = false);
