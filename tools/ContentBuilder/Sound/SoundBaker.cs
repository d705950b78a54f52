/*
 * Turns the sound sources into jobs that each render one tape and write it as an Ogg file. Jobs
 * reads the scripts at once, while the costly playing waits in each job's lambda until that job
 * runs. Music goes through Score and Studio, effects and calls make their own tapes, and all of
 * them end in Save.
 */
namespace Pembra.Content;

/// <summary>Plays the scores, effects and voices of content/sound on the synthesiser and keeps them as Ogg files.</summary>
public sealed class SoundBaker : Baker
{
    // Music and voices are long and many; the few effects have sharp edges, which need more.
    const float Lean = 0.1f, Crisp = 0.4f;

    public override Phase Phase => Phase.Art;

    public override IEnumerable<Job> Jobs(Workshop shop) => [.. Music(shop), .. Effects(shop, "UI"), .. Effects(shop, "SFX"), .. Calls(shop)];

    static IEnumerable<Job> Music(Workshop shop)
    {
        foreach (var file in shop.Sources("sound/scores"))
        {
            // A score that yields null gives no jobs, and the loop goes on with the next file.
            if (Score.Read(file, shop.Problems) is not { } score) continue;
            // Names with an equal arrangement share one job, so the same music is played and
            // encoded once.
            foreach (var same in score.Files.GroupBy(named => named.Arrangement, named => named.Name))
            {
                yield return new Job(same.First(), output => Save(Studio.Record(score, same.Key), Lean, same.Key.Loops, output, [.. same]))
                {
                    Files = [file],
                    Slow = true,
                };
            }
        }
    }

    static IEnumerable<Job> Effects(Workshop shop, string kind) =>
        from file in shop.Sources("sound", $"{kind}*.txt")
        from recipe in SoundRecipe.Read(file, shop.Problems)
        let name = $"{kind}/{recipe.Name}"
        select new Job(name, output => Save(recipe.Make(), Crisp, loops: false, output, name)) { Files = [file] };

    static IEnumerable<Job> Calls(Workshop shop) =>
        from file in shop.Sources("sound", "VO.txt")
        from call in Voices.Read(file, shop.Problems)
        select new Job(call.Name, output => Save(call.Make(), Lean, loops: false, output, $"VO/{call.Name}")) { Recipe = call.Describe() };

    /// <summary>
    /// Needs at least one name. The first gets the sound and the others only a text that points to
    /// it: for a and b, a.ogg holds the Ogg data and b's file holds "Sounds/a".
    /// </summary>
    static void Save(Tape tape, float quality, bool loops, Output output, params string[] names)
    {
        output.Write($"builtin/Sounds/{names[0]}.ogg", OggWriter.Encode(tape, quality, loops));
        foreach (var name in names[1..]) output.Write($"builtin/Sounds/{name}{AssetFile.OtherName}", $"Sounds/{names[0]}");
    }
}
