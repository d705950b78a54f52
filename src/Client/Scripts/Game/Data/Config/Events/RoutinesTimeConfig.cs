/*
 * Decides whether a timed battle is open to a player at a given moment. Three filters combine: the
 * date range from Period, the weekday list in IsHeldOn, and the hours of the day in IsOpen. Player
 * level and passes already used are judged apart, by Admits and IsUsedUp, so a caller has to ask
 * for those as well. postLoad must run before the boss id and level are read.
 */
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

    /// <summary>
    /// Splits BossId into the boss's id and level. Until this has run the id is empty and the level
    /// is 1.
    /// </summary>
    public void postLoad()
    {
        MainEpisodeConfig.ParseMonsterBoss(BossId, out string id, out int level);
        MonsterBossID = id;
        MonsterBosslevel = level;
    }

    /// <summary>
    /// Both bounds are inclusive: with 10 and 20, levels 10 and 20 are admitted and 21 is not.
    /// </summary>
    public bool Admits(int playerLevel) => playerLevel >= RequirePlayerLevel && (MaxLevel <= 0 || playerLevel <= MaxLevel);

    public bool IsUsedUp(int passes) => MaxLimit > 0 && passes >= MaxLimit;

    /// <summary>The dates between which it is held at all.</summary>
    public Interval Period(TimeSpan playerZone)
    {
        // Cst changes only how Start1 and End1 are read; weekdays and hours stay in the zone of
        // the time that is passed in.
        var zone = Cst ? ZonedDateTime.ServerZone : playerZone;
        return new(Start1 == "" ? ZonedDateTime.Min : ZonedDateTime.Parse(Start1, zone),
            End1 == "" ? ZonedDateTime.Max : ZonedDateTime.Parse(End1, zone));
    }

    /// <summary>Weekdays and hours are those of the time's own zone.</summary>
    public bool IsHeldOn(ZonedDateTime time)
    {
        // DayOfWeek counts Sunday as 0 but the column wants 7. The pieces are compared as exact
        // text, so a space after a comma would stop a day from matching.
        var day = time.localDateTime.DayOfWeek;
        return Weekdays.Split(',').Contains($"{(day == DayOfWeek.Sunday ? 7 : (int)day)}") && Period(time.zoneOffset).contains(time);
    }

    /// <summary>
    /// Both ends count as open. With "12:00" and "13:00", 13:00:00 sharp is still open; without a
    /// StartTime it opens as the day starts.
    /// </summary>
    public bool IsOpen(ZonedDateTime time) => IsHeldOn(time) && (StartTime == "" || At(StartTime, time) <= time) && time <= ClosesOn(time);

    public ZonedDateTime ClosesOn(ZonedDateTime day) => EndTime == "" ? day.EndOfDay() : At(EndTime, day);

    /// <summary>
    /// An empty text makes TimeSpan.Parse throw, which is why both callers test for "" first.
    /// </summary>
    static ZonedDateTime At(string hourAndMinute, ZonedDateTime day) =>
        day.StartOfDay().Add(TimeSpan.Parse(hourAndMinute, System.Globalization.CultureInfo.InvariantCulture));
}
