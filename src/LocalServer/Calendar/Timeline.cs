namespace Pembra.Server;

/// <summary>A release's rota, and the one before for as long as its turns matter.</summary>
/// <param name="From">When each track took over, or will: as soon as the turn is over that was running there when the release came.</param>
[Document("rota")]
public sealed record RotaInUse(string Text, Dictionary<string, long>? From = null, RotaInUse? Former = null);

/// <summary>
/// The rotas of all releases that the world has been opened with, laid end to end. So whatever has begun keeps its dates and prizes, and is
/// found with them however long the game was closed.
/// </summary>
public sealed class Timeline(Store store, Catalog catalog, ServerClock clock, Agenda agenda, Services services)
{
    const string Current = "current";

    // Editions look back by a week, and the longest turn is shorter too.
    const long KeptSeconds = 14 * TimeSpan.SecondsPerDay;

    Rota? rota;

    public Rota Rota => rota ?? store.Transact(Follow);

    [Job("rota.change", AtStart = true, Order = -1)] // before the clock's correction forgets what was seen
    public Rota Follow()
    {
        long now = clock.Seconds;
        List<long> toClose = [.. Closings.Jobs.SelectMany(agenda.SubjectsOf).Select(Turn.StartOf).OfType<long>()];

        // The clock may have been set back, just now or days ago. What has begun goes on when it is right again.
        long latest = toClose.Append(clock.Seen).Where(time => time < now + KeptSeconds / 2).Append(now).Max();
        var known = store.Peek<RotaInUse>(Current) ?? new(catalog.Rota.Text);
        var newest = WithLatest(known, latest);
        newest = Trimmed(newest, toClose.Append(now - KeptSeconds).Min()); // what is still to be closed may have begun long ago
        var next = Lay(newest);
        if (newest != known)
        {
            // Where the clock has jumped far, the next one may have no place for what has begun. That is paid now, while its own still holds.
            rota = Lay(known);
            ((Closings)services.Get(typeof(Closings))).MakeWayFor(next);
        }
        store.Put(Current, newest);
        return rota = next;
    }

    RotaInUse WithLatest(RotaInUse newest, long now)
    {
        // One that was replaced before anything began by it is dropped. So is one that came under a clock that ran far ahead: it would
        // keep all waiting for that time.
        long begun = newest.Text == catalog.Rota.Text ? now + KeptSeconds : now;
        while (newest.Former is { } former && newest.From!.Values.Min() > begun) newest = former;

        return newest.Text == catalog.Rota.Text ? newest : new(catalog.Rota.Text, Lay(newest).EndsAfter(now), newest);
    }

    static RotaInUse Trimmed(RotaInUse release, long oldest)
    {
        if (release.Former is not { } former) return release;
        return release with { Former = release.From!.Values.Max() <= oldest ? null : Trimmed(former, oldest) };
    }

    // Servers of one process share the rota that came with the game.
    Rota Lay(RotaInUse release) => release.Text == catalog.Rota.Text && release.From is null
        ? catalog.Rota
        : new Rota(release.Text, release.Former is { } former ? Lay(former) : null, release.From);
}
