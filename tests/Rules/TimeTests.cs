namespace Pembra.Tests;

public class TimeTests
{
    const long Minute = 60_000;

    long now = 1_000 * Minute;

    static ZonedDateTime At(string time) => ZonedDateTime.ParseWithServerZone(time);

    [Theory]
    [InlineData("2027-03-05 00:00", "2027-03-05 23:59", true, true)]
    [InlineData("2027-03-05 12:00", "2027-03-06 00:00", false, true)]
    [InlineData("2027-03-05 12:00", "2027-04-05 12:00", false, false)]
    [InlineData("2027-03-05 12:00", "2028-03-05 12:00", false, false)]
    public void The_same_day_and_month_are_of_the_same_year(string one, string other, bool day, bool month)
    {
        var elsewhere = At(other).convertTo(TimeSpan.FromHours(-7));
        Assert.Equal((day, month), (At(one).isTheSameDay(elsewhere), At(one).isTheSameMonth(elsewhere)));
    }

    [Theory]
    [InlineData(337, 330)]
    [InlineData(338, 345)]
    [InlineData(-232, -225)]
    [InlineData(8, 15)]
    public void A_zone_is_rounded_to_quarter_hours(int minutes, int expected) =>
        Assert.Equal(expected, DateTimeUtils.ToQuarterHours(TimeSpan.FromMinutes(minutes)));

    [Theory]
    [InlineData("2027-03-28 08:59", "2027-03-28 01:59:00 +01:00")]
    [InlineData("2027-03-28 09:00", "2027-03-28 03:00:00 +02:00")]
    [InlineData("2027-10-31 08:59", "2027-10-31 02:59:00 +02:00")]
    [InlineData("2027-10-31 09:00", "2027-10-31 02:00:00 +01:00")]
    public void A_moment_on_the_device_has_the_summer_time_of_its_own_day(string time, string expected)
    {
        Platform.Zone = TimeZoneInfo.FindSystemTimeZoneById("Europe/Berlin");
        Assert.Equal(expected, $"{At(time).ConvertToDeviceTime()}");
    }

    [Fact]
    public void The_calendar_steps_forward_and_comparisons_ignore_fractions()
    {
        Assert.Equal("2027-03-15 09:00:00 +08:00", $"{At("2027-03-08 09:00").NextDayOfWeek(DayOfWeek.Monday)}");
        Assert.Equal("2027-12-15 00:00:00 +08:00", $"{At("2027-12-14 23:00").NextMidMonth()}");
        Assert.Equal("2028-01-15 00:00:00 +08:00", $"{At("2027-12-15 00:00").NextMidMonth()}");
        Assert.Equal("2020-02-29 16:00:00 +00:00", $"{At("2020-03-01 00:30").StartOfDay().ConvertToUtcTime()}");

        ZonedDateTime early = At("2027-03-08 10:00:00.2"), late = At("2027-03-08 10:00:00.9");
        Assert.True(late <= early);
        Assert.Equal(-0.7, (early - late).TotalSeconds, 3);
        Assert.True(Interval.ParseWithServerZone("", "-").contains(ZonedDateTime.Max));
    }

    [Theory]
    [InlineData("[1200,1400],[1800,2000]", "14:00:00", 12, 18)]
    [InlineData("[1200,1400],[1800,2000]", "14:00:01", null, 18)]
    [InlineData("[1200,1400], [1800,2000]", "19:00:00", null, null)]
    [InlineData("[2200,2400]", "23:59:59", 22, null)]
    [InlineData("[2200,0200]", "23:00:00", null, null)]
    public void Daily_windows_open_and_close(string windows, string time, int? openSince, int? next)
    {
        var periods = PeriodsInAday.Parse(windows);
        var moment = At($"2027-03-08 {time}");
        Assert.Equal((openSince, next), (periods.find(moment)?.start / 3600, periods.findNextAvailablePeriod(moment)?.start / 3600));
    }

    [Theory]
    [InlineData(3, 12.5, 5, 150)]
    [InlineData(3, 999, 10, 0)]
    [InlineData(14, 999, 14, 0)]
    [InlineData(3, -12, 3, 300)] // the clock has been set back
    public void Energy_comes_back_by_the_clock(int stored, double minutesAgo, int expected, int secondsToNext)
    {
        var energy = Energy(stored, minutesAgo);
        Assert.Equal((expected, secondsToNext), (energy.getCurrentValue(), energy.getSecondsUntilNextIncrement()));
    }

    [Fact]
    public void Energy_spent_from_a_full_bar_stays_spent()
    {
        var energy = Energy(10, minutesAgo: 600);
        energy.expend(4);
        now += 2000;
        Assert.Equal((6, 298), (energy.getCurrentValue(), energy.getSecondsUntilNextIncrement()));
        Assert.Throws<ArgumentException>(() => energy.expend(7));

        energy.add(50, isPercent: true, isOverflow: true);
        Assert.Equal(11, energy.getCurrentValue());
    }

    Regenerating Energy(int stored, double minutesAgo) =>
        new(10, TimeSpan.FromMinutes(5), 1, stored, now - (long)(minutesAgo * Minute), () => now);
}
