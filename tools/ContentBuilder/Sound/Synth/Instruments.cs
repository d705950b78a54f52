/*
 * Maps the names in scores to functions that turn a Tone into a Tape. Struck, plucked and ensemble
 * entries bind a shared player to a preset, while the solo voices and drums are whole functions
 * themselves. ScorePart.Read uses Find to refuse a wrong name early, and Studio uses it again to
 * get the function, which it calls once for each distinct note.
 */
namespace Pembra.Content;

/// <summary>One note to play: pitch in hertz, seconds held, force from 0 to 1, and a seed for its small irregularities.</summary>
readonly record struct Tone(double Pitch, double Length, double Force, uint Seed);

/// <summary>Every instrument by the name that scores and recipes use.</summary>
static class Instruments
{
    /// <summary>
    /// Names are matched with their case, so "Piano" is not found. A name entered twice would
    /// silently keep the later entry, because the initialiser assigns by index.
    /// </summary>
    static readonly Dictionary<string, Func<Tone, Tape>> All = new()
    {
        ["marimba"] = t => Struck.Play(t, Struck.Marimba, 0.35),
        ["kalimba"] = t => Struck.Play(t, Struck.Kalimba, 0.3),
        ["glockenspiel"] = t => Struck.Play(t, Struck.Glockenspiel, 0.15),
        ["musicbox"] = t => Struck.Play(t, Struck.MusicBox, 0.12),
        ["bell"] = t => Struck.Play(t, Struck.Bell, 0.08),
        ["harp"] = t => Plucked.Play(t, Plucked.Harp),
        ["ukulele"] = t => Plucked.Play(t, Plucked.Ukulele),
        ["guitar"] = t => Plucked.Play(t, Plucked.Guitar),
        ["pizzicato"] = t => Plucked.Play(t, Plucked.Pizzicato),
        ["stringbass"] = t => Plucked.Play(t, Plucked.Bass),
        ["strings"] = t => Ensemble.Play(t, Ensemble.Strings),
        ["spiccato"] = t => Ensemble.Play(t, Ensemble.Spiccato),
        ["pad"] = t => Ensemble.Play(t, Ensemble.Pad),
        ["brass"] = t => Ensemble.Play(t, Ensemble.Brass),
        ["lead"] = t => Ensemble.Play(t, Ensemble.Lead),
        ["roundbass"] = t => Ensemble.Play(t, Ensemble.RoundBass),
        ["growlbass"] = t => Ensemble.Play(t, Ensemble.GrowlBass),
        ["choir"] = t => Ensemble.Play(t, Ensemble.Choir),
        ["ocarina"] = Solo.Ocarina,
        ["piano"] = Solo.Piano,
        ["kick"] = Drums.Kick,
        ["softkick"] = Drums.SoftKick,
        ["snare"] = Drums.Snare,
        ["clap"] = Drums.Clap,
        ["hat"] = Drums.Hat,
        ["openhat"] = Drums.OpenHat,
        ["shaker"] = Drums.Shaker,
        ["brush"] = Drums.Brush,
        ["crash"] = Drums.Crash,
        ["tom"] = Drums.Tom,
        ["taiko"] = Drums.Taiko,
        ["block"] = Drums.Block,
        ["triangle"] = Drums.Triangle,
    };

    /// <summary>
    /// Throws a FormatException for an unknown name and never returns null.
    /// </summary>
    public static Func<Tone, Tape> Find(string name) => SoundScript.Find("instrument", name, All);
}
