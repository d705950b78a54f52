namespace Pembra;

/// <summary>The player's clock: the device's, corrected to the server's, in the player's zone.</summary>
public class GameTimeZoneInfo
{
    public long ServerOffsetInSecond { get; set; }
    public TimeSpan ZoneOffset { get; set; }

    /// <summary>The loaded player's clock; before that, the device's own.</summary>
    public static GameTimeZoneInfo Current => Player.Exists && Player.Instance.timeZoneInfo is { } known
        ? known
        : new() { ZoneOffset = TimeSpan.FromMinutes(DateTimeUtils.getLocalAndUtcOffsetInMinutes()) };

    public ZonedDateTime fromUnixTime(long seconds) => ZonedDateTime.ZonedFromUnixTime(seconds, ZoneOffset);

    public ZonedDateTime now() => new(Clock.UtcNow + ZoneOffset + TimeSpan.FromSeconds(ServerOffsetInSecond), ZoneOffset);

    public long unixTimeNowMilli() => DateTimeUtils.CurrentTimeMilliseconds() + ServerOffsetInSecond * 1000;

    public static long systemUnixTimeNow() => DateTimeUtils.CurrentTimeSeconds();
}
