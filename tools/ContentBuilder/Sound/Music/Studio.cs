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
        var track = new Tape(length + runUp); // one for all parts: fresh memory costs more than the effects that run over it

        foreach (var part in score.Parts)
        {
            var notes = band.Play(part);
            if (notes.Count == 0) continue;
            track.Clear();
            Play(part, notes, track, runUp);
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

    /// <summary>A loop has a run-up, in which its last seconds are heard, and what rings beyond its end rings at its start.</summary>
    static void Play(ScorePart part, List<Note> notes, Tape track, int runUp)
    {
        var play = Instruments.Find(part.Instrument);
        int length = track.Length - runUp;
        var heard = new Dictionary<(int, int, int), Tape>();
        foreach (var note in notes)
        {
            // Like notes share one recording in three takes, so that repeats differ a little.
            int held = (int)(note.Length * 50), force = (int)(note.Force * 8);
            uint take = (uint)(note.Time * 7) % 3;
            var key = (note.Key * 4 + (int)take, held, force);
            if (!heard.TryGetValue(key, out var tape))
                heard[key] = tape = play(new(Harmony.Hertz(note.Key), (held + 0.5) / 50, (force + 0.5) / 8, (uint)note.Key * 3 + take + 1));
            int start = runUp + (int)(note.Time * Tape.Rate);
            track.Add(tape, start);
            for (int earlier = start - length; runUp > 0 && earlier > -tape.Length; earlier -= length) track.Add(tape, earlier);
        }
    }
}
