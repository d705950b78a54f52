using System.Text.Json.Serialization;

namespace Pembra.Rpc;

/// <summary>The time a battle may take.</summary>
public class BattleControl
{
    [JsonPropertyName("bde")] public int BattleDurationInSecond { get; set; }
}

/// <summary>The server's word on one team member's stats.</summary>
public class BattleTeamCheck
{
    [JsonPropertyName("s")] public int Speed { get; set; }
    [JsonPropertyName("c")] public int Chit { get; set; }
    [JsonPropertyName("ma")] public int MaxAtk { get; set; }
    [JsonPropertyName("bh")] public int BaseHp { get; set; }
    [JsonPropertyName("mh")] public int MaxHp { get; set; }
    [JsonPropertyName("l")] public int Level { get; set; }
    [JsonPropertyName("et")] public int ExceedTimes { get; set; }
    [JsonPropertyName("ba")] public int BaseAtk { get; set; }
}

/// <summary>Someone else's monster, complete enough to fight.</summary>
public class MonsterBattleData
{
    [JsonPropertyName("a")] public List<string>? UnlockAbility { get; set; }
    [JsonPropertyName("b")] public MonsterBasicData? BasicData { get; set; }
    [JsonPropertyName("s")] public List<string>? SaverAbility { get; set; }
    [JsonPropertyName("e")] public List<MonsterBasicData>? Entanglements { get; set; }
}

/// <summary>Answers "pvp.prepareDirectBattle".</summary>
public class TeamBattleData
{
    [JsonPropertyName("b")] public List<MonsterBattleData>? BackupBattleDataList { get; set; }
    [JsonPropertyName("l")] public List<MonsterBattleData>? MonsterBattleDataList { get; set; }
}
