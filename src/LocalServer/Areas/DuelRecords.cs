using Pembra.Rpc;
using static Pembra.Rpc.Methods.Pvp;

namespace Pembra.Server;

/// <summary>A duel as one of its two sides keeps it.</summary>
[Document("duel"), Index(nameof(Owner))]
public sealed class Duel
{
    public string Owner { get; set; } = "";
    public BattleRecord Record { get; set; } = new();
    public string Log { get; set; } = "";
    public bool IsReported { get; set; }
}

/// <summary>A player's latest duels, with their logs.</summary>
sealed class DuelRecords(Store store, ServerClock clock, Profiles profiles, Standings standings)
{
    const int MostKept = 30, MostBadNews = 10;

    /// <summary>An opponent whose account is gone is left out of the map.</summary>
    [Method(GetBattleRecords_MethodName)]
    public BattleRecordList GetBattleRecords(Account player)
    {
        var records = Of(player.Id).ConvertAll(duel => duel.Record);
        var opponents = records.Select(record => record.OpponentId!).Distinct().Select(profiles.Find).OfType<Profile>();
        var standing = standings.Of(player.Id);
        long seenBefore = standing.RecordsSeenAt;
        standing.RecordsSeenAt = clock.Seconds;
        standing.HasNewRecord = false;
        return new()
        {
            Records = records,
            LastGetRecordsTimeStampInSec = seenBefore,
            Opponents = opponents.ToDictionary(
                opponent => opponent.Id,
                opponent => new MonsterSimpleBattleData { Name = opponent.Name, BasicData = opponent.Avatar?.BasicData }),
        };
    }

    [Method(GetBattleDetail_MethodName)]
    public string GetBattleDetail(Account player, string battleId) => Own(player, battleId).Log;

    /// <summary>Whoever reports a declaration doesn't have to read it again.</summary>
    [Method(BadDeclaration_MethodName)]
    public void BadDeclaration(Account player, string battleId)
    {
        var duel = Own(player, battleId);
        duel.IsReported = true;
        duel.Record.Declaration = "";
    }

    /// <summary>Newest first, only to look at.</summary>
    public List<Duel> Of(string playerId) => store.PeekAll<Duel>("WHERE Owner = ?1 ORDER BY Added DESC", playerId);

    /// <summary>What a duel has cost a player who doesn't know it yet outlasts newer ones that cost nothing.</summary>
    public void Keep(Account owner, BattleRecord record, string log)
    {
        if (owner.IsSimulated) return;

        var known = Of(owner.Id);
        long seenAt = standings.Peek(owner.Id).RecordsSeenAt;
        var badNews = known.Where(duel => duel.Record.Coin < 0 && duel.Record.TimeStampEpochSec > seenAt).Take(MostBadNews);
        foreach (var old in badNews.Concat(known).Distinct().Skip(MostKept - 1)) store.Remove<Duel>(IdOf(owner, old.Record.BattleId!));
        store.Add(IdOf(owner, record.BattleId!), new Duel { Owner = owner.Id, Record = record, Log = log });
    }

    /// <summary>The opponents keep their own records.</summary>
    public void Forget(Account owner) => Of(owner.Id).ForEach(duel => store.Remove<Duel>(IdOf(owner, duel.Record.BattleId!)));

    static string IdOf(Account owner, string battleId) => $"{owner.Id} {battleId}";

    Duel Own(Account player, string battleId) =>
        store.Find<Duel>(IdOf(player, battleId)) ?? throw new GameError(GameErrorCodes.InvalidPvpBattleId);
}
