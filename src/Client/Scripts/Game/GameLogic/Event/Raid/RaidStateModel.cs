using Pembra.Rpc;

namespace Pembra;

/// <summary>The player's raid as the server last told it. It is replaced whole, never merged.</summary>
public class RaidStateModel : EventStateModel
{
    public int HighestLevelReached { get; set; }
    public int AccumulatedHp { get; set; }
    public string? BossId { get; set; }
    public int CurrentBossLevel { get; set; }
    public int CurrentBossHp { get; set; }
    public string? KillerId { get; set; }
    public RaidBossShareState BossShareState { get; set; }
    public RaidBossState BossState { get; set; }
    public ZonedDateTime BossSearchedTime { get; set; } = ZonedDateTime.Min;
    public ZonedDateTime LastBossEscapedTime { get; set; } = ZonedDateTime.Min;
    public int LastBossEscapedLevel { get; set; }

    // Only a guild raid sets these two.
    public string BossAssetID { get; set; } = "351";
    public ZonedDateTime NextAutoGuildBossTime { get; set; } = ZonedDateTime.Min;

    /// <summary>A state that knows only its boss so far.</summary>
    public static RaidStateModel Of(RaidBoss? boss) => boss is null ? new() { BossState = RaidBossState.Clear } : new()
    {
        BossId = boss.HashId,
        CurrentBossLevel = boss.CurrentLevel,
        CurrentBossHp = boss.CurrentBossHp,
        KillerId = boss.TerminatorId,
        BossShareState = boss.BossShareState,
        BossState = boss.BossState,
        BossSearchedTime = GameTimeZoneInfo.Current.fromUnixTime(boss.CurrentBossOpenAtEpochSec),
        LastBossEscapedTime = GameTimeZoneInfo.Current.fromUnixTime(boss.EscapedTime),
        LastBossEscapedLevel = boss.EscapedLevel,
    };
}

/// <summary>Somebody who has hurt the player's boss.</summary>
public record RaidBossHelperModel(string Name, int Damage, string AvatarId = "");

/// <summary>A boss that a guild mate wants help with.</summary>
public class SharedRaidModel(GuildSharedRaidDataInList entry)
{
    public string UserId => entry.UserId ?? "";
    public string Nickname => UserBlobParser.NameOrDefault(entry.Nickname);
    public int UserLevel => entry.UserLevel;
    public string BossId => entry.BossId ?? "";
    public int BossLevel => entry.BossLevel;
    public int BossRestHp => entry.BossRestHp;

    /// <summary>Who is fighting it now; empty for nobody.</summary>
    public string LockerId => entry.LockerId ?? "";
    public string LockerName => UserBlobParser.NameOrDefault(entry.LockerName);

    public ZonedDateTime BossSearchedTime => GameTimeZoneInfo.Current.fromUnixTime(entry.BossEncounterTimeStampSecond);
    public ZonedDateTime BossEscapeTime => BossSearchedTime.AddMinutes(GameConfig.GetRaidBossConfig($"{BossLevel}")?.DurationInMinute ?? 0);

    /// <summary>Whether the player can still help with it.</summary>
    public bool Filter() => UserId != Player.Instance.PlayerId && BossRestHp > 0 && !GameTimeZoneInfo.HasPassed(BossEscapeTime);
}
