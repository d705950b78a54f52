/*
 * Bakes small scores and sound lists and checks the complaint about a wrong word, or the exact
 * length of the finished Ogg file. The tests of scores share one correct tune and append their
 * mistake to it.
 */
using NVorbis;
using Pembra.Content;

namespace Pembra.Tests;

public sealed class SoundBakeTests : IDisposable
{
    const string Tune = "file Music/Tune\ntempo 240\npart flute tune ocarina\nform A\nsection A 1\nchords C\nflute 1 (2 3) 5 -\n";

    readonly Bakery bakery = new();

    public void Dispose() => bakery.Dispose();

    [Theory]
    [InlineData("scores/tune.txt", Tune + "tempi 90", 8, "no setting or part \"tempi\"; nearest \"tempo\"")]
    [InlineData("scores/tune.txt", Tune + "flute 1 9", 8, "expected a step from 1 to 7 for flute, found \"9\"")]
    [InlineData("scores/tune.txt", Tune + "flute 1 (2", 8, "a bracket is missing")]
    [InlineData("scores/tune.txt", Tune + "chords Cmay7", 8, "nearest \"maj7\"")]
    [InlineData("scores/tune.txt", Tune + "part low bass marimbo", 8, "nearest \"marimba\"")]
    [InlineData("scores/tune.txt", Tune + "form B", 8, "no section \"B\"")]
    [InlineData("UI.txt", "sound Tap\n  play block H5", 2, "expected a note")]
    [InlineData("VO.txt", "throat beak pitch 900\nmonster 1 beek 1", 2, "nearest \"beak\"")]
    public void A_wrong_word_is_refused_with_file_and_line(string file, string source, int line, string complaint)
    {
        bakery.Write("sound/" + file, source);
        bakery.Run(new SoundBaker());
        Assert.StartsWith($"content/sound/{file}({line}): ", Assert.Single(bakery.Problems));
        Assert.Contains(complaint, bakery.Problems[0]);
    }

    [Fact]
    public void A_loop_is_as_long_as_its_bars_to_the_sample()
    {
        bakery.Write("sound/scores/tune.txt", Tune);
        bakery.Run(new SoundBaker());
        using var reader = new VorbisReader(bakery.PathOf("baked/builtin/Sounds/Music/Tune.ogg"));
        // One bar of four beats at tempo 240 lasts 4 * 60 / 240 = 1 second, so the samples must
        // equal the sample rate. A single one more or less would be heard as a gap or a stumble
        // when the music loops.
        Assert.Equal(reader.SampleRate, reader.TotalSamples);
    }
}
