/*
 * Reads the baked sounds for three readings: how bass-heavy the music may be, how much treble a
 * battle tune must keep, and how clearly blows stand out. Hear analyses the matching files in
 * parallel, and Mix takes the worst case among them.
 */
using Pembra.Content;

namespace Pembra.Bench;

static class SoundMeasures
{
    [Measure("sound")]
    static IEnumerable<Reading> Mix()
    {
        var music = Hear("Music", "*.ogg");
        yield return new("Percent of a track's energy below 200 Hz, at most", 100 * music.Max(track => track.Below200Hz), 40);

        var battle = Hear("Music", "BGM_*Battle*.ogg");
        yield return new("Percent of a battle tune's energy above 4 kHz, at least", 100 * battle.Min(track => track.Above4kHz), 2, AtLeast: true);

        // A volume factor v shifts loudness by 20 * log10(v) decibels, so 0.5 takes off about 6.
        // Both sides are thus compared at their initial volumes.
        double blow = Hear("SFX", "Hit_*.ogg").Min(hit => hit.Loudest) + 20 * Math.Log10(MusicManager.initSFXV);
        double tune = battle.Max(track => track.Whole) + 20 * Math.Log10(MusicManager.initMusicV);
        yield return new("Decibels by which the softest blow stands above the loudest battle tune", blow - tune, 3, AtLeast: true);
    }

    static List<Hearing> Hear(string folder, string pattern) =>
        [.. Workshop.FilesIn(Path.Join(Folders.Baked, "builtin/Sounds", folder), pattern).AsParallel().Select(Hearing.Of)];
}
