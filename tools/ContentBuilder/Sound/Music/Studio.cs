namespace Pembra.Content;

/// <summary>Plays a score's parts, brings each to its loudness, and mixes them.</summary>
static class Studio
{
    const double Ceiling = 0.82;   // leaves room for what the encoder adds

    public static Tape Record(Score written, Arrangement arrangement)
    {
        var score = written.Arranged(arrangement);
        var band = new Band(score);
        bool loops = arrangement.Loops;
        int length = (int)Math.Round((band.Seconds + arrangement.Ring) * Tape.Rate), runUp = loops ? 5 * Tape.Rate : 0;
        var dry = new Tape(length + runUp);
        var wet = new Tape(length + runUp);

        foreach (var part in score.Parts)
        {
            var notes = band.Play(part);
            if (notes.Count == 0) continue;
            var track = Track(part, notes, length, loops).WithRunUp(runUp);
            Timbre.CutBelow(track, part.Cut);
            if (part.Chorus > 0) Timbre.Chorus(track, part.Chorus, runUp);
            if (part.Echo > 0) Timbre.Echo(track, part.Echo, 45 / score.Tempo);
            double gain = Tape.Gain(part.Level - 20 - Loudness.Whole(track));
            dry.Add(track, 0, gain, part.Pan);
            wet.Add(track, 0, gain * part.Room, part.Pan);
        }

        dry.Add(new Room(1.5).Answer(wet), 0, 0.8);
        Timbre.CutBelow(dry, 32);
        Equaliser.Correct(dry);
        dry.Scale(Tape.Gain(score.Loud - Loudness.Whole(dry)));
        Limiter.Hold(dry, Ceiling);
        for (int i = 0, fade = loops ? 0 : Tape.Rate / 2; i < fade; i++)
        {
            dry.Left[length - 1 - i] *= (float)i / fade;
            dry.Right[length - 1 - i] *= (float)i / fade;
        }
        return dry.Part(runUp, length);
    }

    static Tape Track(ScorePart part, List<Note> notes, int length, bool loops)
    {
        var play = Instruments.Find(part.Instrument);
        var track = new Tape(length);
        var heard = new Dictionary<(int, int, int), Tape>();
        foreach (var note in notes)
        {
            // Like notes share one recording in three takes, so that repeats differ a little.
            int held = (int)(note.Length * 50), force = (int)(note.Force * 8);
            uint take = (uint)(note.Time * 7) % 3;
            var key = (note.Key * 4 + (int)take, held, force);
            if (!heard.TryGetValue(key, out var tape))
                heard[key] = tape = play(new(Harmony.Hertz(note.Key), (held + 0.5) / 50, (force + 0.5) / 8, (uint)note.Key * 3 + take + 1));
            track.Add(tape, (int)(note.Time * Tape.Rate), loop: loops);
        }
        return track;
    }
}
