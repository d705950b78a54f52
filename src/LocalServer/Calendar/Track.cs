using System.Collections.Concurrent;

namespace Pembra.Server;

/// <summary>Turns that follow each other round and round.</summary>
sealed class Track
{
    const int MostKnown = 1000;

    readonly RotaConfig[] rows;
    readonly GameConfigData undated;
    readonly Track? former;
    readonly long from;
    readonly Turn? first;
    readonly ConcurrentDictionary<long, Turn> known = [];

    /// <param name="rows">None when the release has dropped the track.</param>
    /// <param name="former">That of the release before, which holds until this one takes over.</param>
    public Track(RotaConfig[] rows, GameConfigData undated, Track? former, long from)
    {
        this.rows = rows;
        this.undated = undated;
        this.former = former;
        this.from = from;
        if (rows is not [] && from > long.MinValue) first = Shifted(from);
    }

    public Turn? At(long seconds)
    {
        if (seconds < from && former != null) return former.At(seconds);
        if (rows is []) return null;
        if (from <= seconds && seconds < first?.Over) return first;

        var (row, start, over) = Planned(seconds);
        if (known.TryGetValue(start, out var turn)) return turn;
        if (known.Count >= MostKnown) known.Clear(); // clients name turns too
        return known[start] = new Turn(row, start, over, undated);
    }

    // The turn that is planned for then, cut at its front. When the better part of it would be gone, the next begins early instead.
    Turn Shifted(long start)
    {
        var planned = Planned(start);
        long end = planned.Over - planned.Row.RestHours * TimeSpan.SecondsPerHour;
        if (start - planned.Start > end - start) planned = Planned(planned.Over);
        return new Turn(planned.Row, start, planned.Over, undated);
    }

    (RotaConfig Row, long Start, long Over) Planned(long seconds)
    {
        long round = rows.Sum(row => row.Hours) * TimeSpan.SecondsPerHour;
        long passed = (seconds - Rota.Origin) % round;
        if (passed < 0) passed += round; // a time before the origin
        long start = seconds - passed;
        int index = 0;
        while (Over() <= seconds)
        {
            start = Over();
            index++;
        }
        return (rows[index], start, Over());

        long Over() => start + rows[index].Hours * TimeSpan.SecondsPerHour;
    }
}
