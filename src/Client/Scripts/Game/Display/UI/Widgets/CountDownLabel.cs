namespace Pembra;

/// <summary>Shows the hours, minutes and seconds up to a moment on the text of its object.</summary>
public class CountDownLabel : OnUpdateComponent
{
    public bool TwoDigits;  // 26:03:04, with the days among the hours

    Text? label;
    bool finished;
    long shownSeconds = -1;

    public Action? CountDownFinished { get; set; }

    public ZonedDateTime? CountDownTime
    {
        get;
        set
        {
            field = value;
            finished = false;
        }
    }

    protected override void Created()
    {
        label = Node.Get<Text>();
        OnUpdateAction = updateTime;
    }

    void updateTime()
    {
        if (CountDownTime == null || finished) return;

        var span = TimeSpan.FromMilliseconds(Math.Max(0, CountDownTime.toUnixTime() * 1000 - GameTimeZoneInfo.Current.unixTimeNowMilli()));
        if (shownSeconds != (long)span.TotalSeconds)
            label?.text = TwoDigits ? Numbers.Time((long)span.TotalSeconds) : $"{span.Hours}:{span.Minutes}:{span.Seconds}";
        shownSeconds = (long)span.TotalSeconds;
        finished = span == TimeSpan.Zero;
        if (finished) CountDownFinished?.Invoke();
    }
}
