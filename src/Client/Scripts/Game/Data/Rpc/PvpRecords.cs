/*
 * Carries the JSON of player-versus-player calls and pushes as plain objects for System.Text.Json;
 * the types hold data and have no behaviour. A fight runs through PvpMatch, PvpBattleStart and
 * PvpBattleFinish, the last of which brings a PvpSummary together with the gains. The strings in
 * the attributes are the contract: if one no longer matches the JSON, nothing is thrown and the
 * property stays null, zero or false. Short keys are local to their type, so "r" is a rank in
 * PvpSummary but the list of records in BattleRecordList.
 */
using System.Text.Json.Serialization;

namespace Pembra.Rpc;

/// <summary>Rank, wins and whether a challenge is possible.</summary>
public class PvpSummary
{
    [JsonPropertyName("dt")] public int DefTimes { get; set; }
    [JsonPropertyName("dwt")] public int DefWinTimes { get; set; }
    [JsonPropertyName("cs")] public ChallengeState ChallengeState { get; set; }
    [JsonPropertyName("oct")] public long OpponentCdTime { get; set; } // unix seconds
    [JsonPropertyName("r")] public int Rank { get; set; }
    [JsonPropertyName("rrs")] public RivalRankState RivalRankState { get; set; }
    [JsonPropertyName("at")] public int AtkTimes { get; set; }
    [JsonPropertyName("awt")] public int AtkWinTimes { get; set; }
}

/// <summary>Answers "pvp.makeMatch".</summary>
public class PvpMatch
{
    [JsonPropertyName("f")] public FriendDetail? FriendDetailView { get; set; }
}

/// <summary>Answers "pvp.startDirectBattle".</summary>
public class PvpBattleStart
{
    [JsonPropertyName("bt")] public BattleControl? BattleControlView { get; set; }
    [JsonPropertyName("randomBuff")] public int RandomBuff { get; set; }
    [JsonPropertyName("key")] public string? Key { get; set; }
}

/// <summary>Answers "pvp.finishDirectBattle".</summary>
public class PvpBattleFinish
{
    [JsonPropertyName("ps")] public PvpSummary? PvpSummary { get; set; }
    [JsonPropertyName("mc")] public bool MaxCoin { get; set; }
    [JsonPropertyName("propertiesChange")] public UserPropertiesChange? PropertiesChange { get; set; }
}

/// <summary>Pushed when the player has been attacked.</summary>
public class PvpMessage
{
    /// <summary>
    /// Told from the attacker's side: the player was the one attacked, so true means the player
    /// lost.
    /// </summary>
    [JsonPropertyName("w")] public bool AttackerWin { get; set; }
    [JsonPropertyName("lc")] public int LostCoin { get; set; }
}

/// <summary>Answers "pvp.getBattleRecords".</summary>
public class BattleRecordList
{
    [JsonPropertyName("r")] public List<BattleRecord>? Records { get; set; }
    [JsonPropertyName("l")] public long LastGetRecordsTimeStampInSec { get; set; } // unix seconds
    /// <summary>
    /// A BattleRecord has its opponent's id and level but no name, while the entries here have a
    /// name and monster data. Nothing guarantees an entry for each record, so a lookup must cope
    /// with a missing key.
    /// </summary>
    [JsonPropertyName("o")] public Dictionary<string, MonsterSimpleBattleData>? Opponents { get; set; }
}

public class BattleRecord
{
    [JsonPropertyName("cc")] public int Coin { get; set; }
    [JsonPropertyName("t")] public long TimeStampEpochSec { get; set; } // unix seconds
    [JsonPropertyName("d")] public string? Declaration { get; set; }
    [JsonPropertyName("olv")] public int OpponentLevel { get; set; }
    [JsonPropertyName("ir")] public bool Revenge { get; set; }
    [JsonPropertyName("id")] public string? BattleId { get; set; }
    [JsonPropertyName("oid")] public string? OpponentId { get; set; }
    [JsonPropertyName("tp")] public BattleRecordType Type { get; set; }
}

public class MonsterSimpleBattleData
{
    [JsonPropertyName("n")] public string? Name { get; set; }
    [JsonPropertyName("b")] public MonsterBasicData? BasicData { get; set; }
}

public class ArenaState
{
    [JsonPropertyName("bts")] public List<ArenaBattle>? Battles { get; set; }
    [JsonPropertyName("t")] public long TimeStamp { get; set; }
}

public class ArenaBattle
{
    [JsonPropertyName("id")] public string? BattleId { get; set; }
    [JsonPropertyName("player")] public FriendInList? Player { get; set; }
}

/// <summary>
/// Ready is 0 and therefore also what an absent "cs" yields; the other members each name a reason
/// that blocks the challenge.
/// </summary>
public enum ChallengeState
{
    Ready, OpponentInVoyage, OpponentTeamLimit, OpponentLevelLimit, OpponentInBattleLimit, OpponentInRestLimit,
    OpponentIsShuraLimit, OpponentNotShuraLimit,
}

public enum RivalRankState { Invalid, Weak, Common, Strong, Awful, Deadly }

/// <summary>
/// Members count up from 0, and System.Text.Json reads enums as numbers by default, so 2 becomes
/// DefendWin. Reordering them would change the meaning of received records without an error.
/// </summary>
public enum BattleRecordType { AttackWin, AttackLose, DefendWin, DefendLose }

public enum BattleResultType { PerfectWin, Win, Lose, CompleteLose }
