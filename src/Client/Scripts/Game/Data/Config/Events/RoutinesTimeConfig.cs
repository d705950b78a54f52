using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A battle that opens on certain weekdays and hours.</summary>
public class RoutinesTimeConfig : Discriptive, IExtensisbleConfig
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("battleId")] public string BattleId { get; set; } = "";
    [JsonPropertyName("bossId")] public string BossId { get; set; } = "";
    [JsonPropertyName("energyCost")] public int EnergyCost { get; set; }
    [JsonPropertyName("rf")] public string BattleReward { get; set; } = ""; // for the first pass
    [JsonPropertyName("weekdays")] public string Weekdays { get; set; } = ""; // 1 Monday to 7 Sunday, joined by ","
    [JsonPropertyName("start")] public string StartTime { get; set; } = ""; // hours:minutes
    [JsonPropertyName("end")] public string EndTime { get; set; } = "";
    [JsonPropertyName("start1")] public string Start1 { get; set; } = "";
    [JsonPropertyName("end1")] public string End1 { get; set; } = "";
    [JsonPropertyName("cst")] public bool Cst { get; set; } // Start1 and End1 are server times, not the player's
    [JsonPropertyName("rpl")] public int RequirePlayerLevel { get; set; }
    [JsonPropertyName("maxLevel")] public int MaxLevel { get; set; } // 0: none
    [JsonPropertyName("maxLimit")] public int MaxLimit { get; set; } // passes a day; 0: any number
    [JsonPropertyName("sdt")] public string StrStartDateTime { get; set; } = "";
    [JsonPropertyName("fn")] public bool FireNotification { get; set; }
    [JsonPropertyName("edt")] public string StrEndDateTime { get; set; } = "";
    [JsonPropertyName("countd")] public bool Countdown { get; set; }
    [JsonPropertyName("exp")] public int Exp { get; set; }
    [JsonPropertyName("coin")] public int Coin { get; set; }

    [JsonIgnore] public string MonsterBossID { get; private set; } = "";
    [JsonIgnore] public int MonsterBosslevel { get; private set; } = 1;

    public void postLoad()
    {
        MainEpisodeConfig.ParseMonsterBoss(BossId, out string id, out int level);
        (MonsterBossID, MonsterBosslevel) = (id, level);
    }
}
