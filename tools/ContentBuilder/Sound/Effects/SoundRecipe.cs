/*
 * Reads sound effects from a script and renders them. Read starts a recipe at each "sound" line
 * and hands the following lines to Take, which sets the recipe's levels or adds a layer. Make
 * renders each layer, with an instrument or with Sweep, mixes the pieces and adds room and drive.
 * Finish then sets the loudness and trims the end; the monsters' calls go through it as well.
 */
using static Pembra.Content.SoundScript;

namespace Pembra.Content;

/// <summary>A sound effect made of layers. content/sound/README.md tells how recipes are written.</summary>
sealed class SoundRecipe(string name)
{
    /// <summary>Notes of an instrument, or a glide of the given shape; pitches are in hertz.</summary>
    sealed record Layer(Func<Tone, Tape>? Instrument, string Shape, double[] Pitches, Dictionary<string, double> Options)
    {
        /// <summary>
        /// The normal value is looked up even if the option was given, so an option that Normal
        /// lacks throws.
        /// </summary>
        public double this[string option] => Options.GetValueOrDefault(option, Normal[option]);
    }

    /// <summary>
    /// The keys are also the list of options that AddLayer accepts, so a new option has to be
    /// entered here first.
    /// </summary>
    static readonly Dictionary<string, double> Normal = new()
    {
        ["at"] = 0,
        ["step"] = 0,
        ["long"] = 0.15,
        ["level"] = 0,
        ["pan"] = 0,
        ["attack"] = 0.004,
        ["force"] = 0.8,
        ["width"] = 1,
        ["growl"] = 0,
        ["wobble"] = 0,
        ["times"] = 1,
        ["every"] = 0.1,
    };

    readonly List<Layer> layers = [];
    /// <summary>
    /// Room and drive are off at 0; loud is the loudness that Finish aims for.
    /// </summary>
    double loud = -18, room, drive;

    public string Name => name;

    public static IEnumerable<SoundRecipe> Read(string file, Problems problems)
    {
        var recipes = new List<SoundRecipe>();
        SoundScript.Read(file, problems, words =>
        {
            if (words[0] == "sound") recipes.Add(new(words[1]));
            else if (recipes.Count == 0) throw new FormatException("expected \"sound NAME\" above this line");
            else recipes[^1].Take(words);
        });
        // A recipe without layers is left out, because Make takes the maximum over its parts and
        // that fails on none.
        return recipes.Where(recipe => recipe.layers.Count > 0);
    }

    void Take(string[] words)
    {
        switch (OneOf("kind of line", words[0], "sound", "loud", "room", "drive", "play", "tone", "hiss"))
        {
            case "drive": drive = Number(words[1]); break;
            case "loud": loud = Number(words[1]); break;
            case "room": room = Number(words[1]); break;
            case "play": AddLayer(Instruments.Find(words[1]), "", words[2..]); break;
            case "tone": AddLayer(null, OneOf("tone", words[1], "sine", "saw", "square"), words[2..]); break;
            default: AddLayer(null, "noise", words[1..]); break;
        }
    }

    void AddLayer(Func<Tone, Tape>? instrument, string shape, string[] words)
    {
        // Pitches run up to the first word with a small first letter, which is where the options
        // begin. Notes must therefore not start with a small letter. Instruments take note names,
        // tones and hisses take plain hertz.
        var pitches = words.TakeWhile(word => !char.IsAsciiLetterLower(word[0]))
            .Select(word => instrument is null ? Number(word) : Harmony.Hertz(Harmony.Note(word)))
            .ToArray();
        if (pitches.Length == 0) throw new FormatException("expected a pitch");
        var options = Options(words[pitches.Length..], [.. Normal.Keys]);
        layers.Add(new(instrument, shape, pitches, options.ToDictionary(pair => pair.Key, pair => Number(pair.Value))));
    }

    public Tape Make()
    {
        var parts = new List<(Tape Tape, int At, double Gain, double Pan)>();
        uint seed = 1;
        foreach (var layer in layers)
        {
            // A broken number rounds up: times 2.5 plays three times.
            for (int time = 0; time < layer["times"]; time++)
            {
                // An instrument plays each pitch as a note of its own, while a tone or hiss glides
                // through all of them in one tape. The seeds count up from a fixed start, so a
                // recipe draws the same ones each time. The query is lazy and must be run through
                // only once, or it would draw new seeds.
                IEnumerable<Tape> tapes = layer.Instrument is { } play
                    ? layer.Pitches.Select(pitch => play(new Tone(pitch, layer["long"], layer["force"], ++seed)))
                    : [Sweep(layer, ++seed)];
                foreach (var (index, one) in tapes.Index())
                {
                    // With at 0.1, every 0.2 and step 0.05, the third note of the second time
                    // starts at 0.1 + 0.2 + 0.1 = 0.4 seconds.
                    double at = layer["at"] + time * layer["every"] + index * layer["step"];
                    parts.Add((one, (int)(at * Tape.Rate), Tape.Gain(layer["level"]), layer["pan"]));
                }
            }
        }

        // A room gets one more second for its echo to die away.
        var tape = new Tape(parts.Max(p => p.At + p.Tape.Length) + (room > 0 ? Tape.Rate : 0));
        foreach (var part in parts) tape.Add(part.Tape, part.At, part.Gain, part.Pan);
        // The echo is made from the finished mix, and drive follows it, so the echo is distorted
        // too.
        if (room > 0) tape.Add(new Room(0.9).Answer(tape), 0, room);
        if (drive > 0) Timbre.Drive(tape, drive);
        return Finish(tape, loud);
    }

    /// <summary>Brings a short sound to its loudness and cuts what can't be heard at its end.</summary>
    public static Tape Finish(Tape tape, double loud)
    {
        // The order matters: low rumble goes first so that it doesn't count towards the loudness,
        // and the limiter comes after the scaling, which can push peaks up.
        Timbre.CutBelow(tape, 40);
        tape.Scale(Tape.Gain(loud - Loudness.Loudest(tape)));
        Limiter.Hold(tape, 0.85);
        int end = tape.Length;
        while (end > 2000 && Math.Abs(tape.Left[end - 1]) + Math.Abs(tape.Right[end - 1]) < 0.0015) end--;
        // Keeps 400 samples behind the last one that is loud enough, so that the cut isn't abrupt.
        var cut = tape.Part(0, Math.Min(tape.Length, end + 400));
        // Counts backwards from the end: the last sample becomes 0 and the 600th from the end
        // keeps 599/600.
        for (int i = 0, fade = Math.Min(600, cut.Length); i < fade; i++)
        {
            cut.Left[cut.Length - 1 - i] *= (float)i / fade;
            cut.Right[cut.Length - 1 - i] *= (float)i / fade;
        }
        return cut;
    }

    /// <summary>A tone or a band of noise that glides through its pitches while it dies away.</summary>
    static Tape Sweep(Layer layer, uint seed)
    {
        var shape = layer.Shape;
        var pitches = layer.Pitches;
        var seconds = layer["long"];
        var attack = layer["attack"];
        var width = layer["width"];
        var growl = layer["growl"];
        var wobble = layer["wobble"];
        var tape = Tape.OfSeconds(seconds);
        var chance = new Chance(seed);
        var wave = new Oscillator(0);
        Sieve left = default, right = default;
        double turn = 0;
        for (int i = 0; i < tape.Length; i++)
        {
            // Place counts in pitches: halfway through three pitches it is 1, exactly on the
            // second.
            double part = (double)i / tape.Length, time = (double)i / Tape.Rate, place = part * (pitches.Length - 1);
            // The last pitch is never a start, so that from + 1 exists. A single pitch gives 0 and
            // is handled apart in the next line.
            int from = Math.Min((int)place, Math.Max(0, pitches.Length - 2));
            // Glides by equal ratios, as the ear hears pitch: halfway from 200 to 800 is 400, not
            // 500.
            double hertz = pitches.Length == 1 ? pitches[0] : pitches[from] * Math.Pow(pitches[from + 1] / pitches[from], place - from);
            if (wobble > 0) hertz *= 1 + 0.06 * Math.Sin(2 * Math.PI * wobble * time);
            turn += 2 * Math.PI * hertz / Tape.Rate;
            // Growl bends the phase at half the pitch. Only the sine reads it; the other shapes
            // don't use bent.
            double bent = turn + growl * Math.Sin(turn * 0.5), l, r;
            if (shape == "noise")
            {
                if (i % 8 == 0)
                {
                    left.Tune(hertz, width);
                    // The right side is tuned 2 percent higher and, like the left, mixes noise of
                    // its own into the shared one, which makes the hiss wide.
                    right.Tune(hertz * 1.02, width);
                }
                double both = chance.Sway();
                l = left.Next(both + 0.6 * chance.Sway()).Band * 1.5;
                r = right.Next(both + 0.6 * chance.Sway()).Band * 1.5;
            }
            else
            {
                double sound = shape switch { "sine" => Math.Sin(bent), "saw" => wave.Saw(hertz), _ => wave.Pulse(hertz, 0.5) };
                if (shape != "sine")
                {
                    // Saw and square are dulled above six times their pitch, at most 7000 Hz. Only
                    // the left filter is needed, since both sides get the same sound.
                    if (i % 8 == 0) left.Tune(Math.Min(hertz * 6, 7000));
                    sound = left.Next(sound).Low * 0.7;
                }
                l = r = sound;
            }
            // Rises in a straight line during the attack, then falls as a square: halfway through
            // the fall a quarter is left. The tiny numbers keep the divisor above 0 when the
            // attack is as long as the sound.
            double fall = time < attack ? time / attack : Math.Pow(1 - (time - attack) / Math.Max(1e-6, seconds - attack + 1e-6), 2);
            tape.Left[i] = (float)(l * fall * 0.5);
            tape.Right[i] = (float)(r * fall * 0.5);
        }
        return tape;
    }
}
