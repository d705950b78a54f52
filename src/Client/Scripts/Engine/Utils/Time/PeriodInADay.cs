namespace Pembra;

/// <summary>A time of day.</summary>
public readonly record struct LocalTime(TimeSpan spanFromZero)
{
    public int SecondFromZero => (int)spanFromZero.TotalSeconds;

    public static LocalTime Of(int hour, int minute, int second = 0) => new(new TimeSpan(hour, minute, second));
}

/// <summary>A window that opens every day, both ends included. One that ends before it starts is never open.</summary>
public readonly record struct PeriodInADay(LocalTime startTime, LocalTime endTime)
{
    public int start => startTime.SecondFromZero;
    public int end => endTime.SecondFromZero;

    public int comepareToTime(ZonedDateTime time) => comepareToTime(time.localDateTime);

    /// <summary>1 while the window lies ahead, 0 while it is open, -1 when it is over.</summary>
    public int comepareToTime(DateTime time)
    {
        int second = time.Hour * 3600 + time.Minute * 60 + time.Second;
        if (second < start) return 1;
        return second > end ? -1 : 0;
    }
}
