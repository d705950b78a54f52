namespace Stage.Screen;

/// <summary>
/// Tells from the frames' work whether there is time for finish. Whether finish would make them late shows only by trying, so a
/// try that soon fails doubles the wait for the next.
/// </summary>
public sealed class Tempo
{
    const double LateFrame = 1 / 55.0; // a little more than the wait for a screen of 60 Hz

    // In frames.
    const int Patience = 20, ShortRest = 60, LongRest = 3600;

    int late, sinceChange = LongRest, rest = ShortRest;

    /// <summary>Frames have been coming late, so speed counts for more than finish.</summary>
    public bool IsHurried { get; private set; }

    /// <param name="seconds">The work of the last frame.</param>
    public void Heed(double seconds)
    {
        sinceChange++;
        late = Math.Clamp(late + (seconds > LateFrame ? 1 : -1), 0, Patience);
        if (!IsHurried && late == Patience)
        {
            rest = sinceChange <= 2 * rest ? Math.Min(2 * rest, LongRest) : ShortRest;
            IsHurried = true;
            sinceChange = 0;
        }
        else if (IsHurried && late == 0 && sinceChange >= rest)
        {
            IsHurried = false;
            sinceChange = 0;
        }
    }
}
