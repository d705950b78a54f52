namespace Pembra;

/// <summary>What the screens were last told about a <see cref="Regenerating"/>.</summary>
public class RegeneratingData
{
    public int Count { get; set; }
    public TimeSpan NextUpdateSpan { get; set; }
}

/// <summary>
/// A counter that refills over time, such as energy. Times are unix milliseconds of the player's clock, or of the one given.
/// </summary>
public class Regenerating(int maxValue, TimeSpan increments, int incrementAmount, int lastValue, long lastTime, Func<long>? clock = null)
{
    const long refreshCooldown = 1000;

    readonly long incrementDuration = (long)increments.TotalMilliseconds;
    long lastRefreshTime;
    int secondsUntilNextIncrement;

    public int maxValue { get; } = maxValue;
    public int lastValue { get; private set; } = lastValue;
    public long lastIncrementTime { get; private set; } = lastTime;

    long Now => clock?.Invoke() ?? GameTimeZoneInfo.Current.unixTimeNowMilli();

    public int getCurrentValue()
    {
        Recompute();
        return lastValue;
    }

    public int getSecondsUntilNextIncrement()
    {
        Recompute();
        return secondsUntilNextIncrement;
    }

    public void expend(int amount)
    {
        if (amount < 0) throw new ArgumentException("amount must be non-negative");
        if (getCurrentValue() < amount) throw new ArgumentException("Not enough energy");

        bool wasFull = lastValue >= maxValue;
        lastValue -= amount;
        if (!wasFull || lastValue >= maxValue) return;
        lastIncrementTime = Now; // time spent at the cap earns nothing
        lastRefreshTime = 0;
    }

    public void add(int amount, bool isPercent, bool isOverflow)
    {
        lastValue += isPercent ? amount * maxValue / 100 : amount;
        if (lastValue < maxValue) return;
        if (!isOverflow) lastValue = maxValue;
        lastIncrementTime = Now;
    }

    void Recompute()
    {
        if (lastValue >= maxValue)
        {
            secondsUntilNextIncrement = 0;
            return;
        }
        long now = Now;
        if (lastRefreshTime != 0 && Math.Abs(now - lastRefreshTime) < refreshCooldown) return;

        if (lastIncrementTime > now + incrementDuration) lastIncrementTime = now; // the clock has been set back
        lastRefreshTime = now;
        long steps = incrementDuration == 0 ? 0 : Math.Max(0, (now - lastIncrementTime) / incrementDuration);
        lastValue = (int)Math.Min(maxValue, lastValue + incrementAmount * steps);
        lastIncrementTime += incrementDuration * steps;
        secondsUntilNextIncrement = lastValue < maxValue ? (int)((lastIncrementTime + incrementDuration - now) / 1000) : 0;
    }
}
