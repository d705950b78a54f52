namespace Stage;

/// <summary>Game time, real time and the device's date: three clocks, all moved by the frame loop.</summary>
public static class Clock
{
    public const float FixedStep = 0.02f;
    public const float LongestFrame = 1f / 3;

    static DateTime? dateAtStart;

    /// <summary>The length of this frame, at most <see cref="LongestFrame"/>.</summary>
    public static float FrameTime { get; private set; }

    /// <summary>This frame in thirtieths of a second: the factor for steps that are tuned per frame.</summary>
    public static float Thirtieths => FrameTime * 30;

    /// <summary>The sum of all frame times.</summary>
    public static double Time { get; private set; }

    /// <summary>Seconds since the start, hitches and pauses included.</summary>
    public static double RealTime { get; private set; }

    public static int FrameCount { get; private set; }

    /// <summary>The device's date. Once set it moves with the frames instead of the machine's clock.</summary>
    public static DateTime UtcNow
    {
        get => dateAtStart?.AddSeconds(RealTime) ?? DateTime.UtcNow;
        set => dateAtStart = DateTime.SpecifyKind(value, DateTimeKind.Utc).AddSeconds(-RealTime);
    }

    public static void FollowDevice() => dateAtStart = null;

    internal static void Advance(float seconds)
    {
        FrameTime = Math.Min(seconds, LongestFrame);
        Time += FrameTime;
        RealTime += seconds;
        FrameCount++;
    }

    internal static void Rewind()
    {
        dateAtStart = dateAtStart is null ? null : UtcNow;
        Time = 0;
        RealTime = 0;
        FrameTime = 0;
    }
}
