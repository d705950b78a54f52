/*
 * Measures the fighters of each wave against the room they have on screen. Check goes through the
 * loaded rows of all tables, keeps those that are waves, and compares the scale that fits with the
 * scale asked for, using the baked figures.
 */
namespace Pembra.Content;

/// <summary>Finds waves whose fighters could only stand whole in the picture as a fraction of what the wave asks for.</summary>
public sealed class FramingChecker : Baker
{
    public override Phase Phase => Phase.Checks;

    public override IEnumerable<string> Code => ["src/Client/Scripts/Game/GameLogic/Battle/Staging"];

    public override IEnumerable<Job> Jobs(Workshop shop)
    {
        // The figures are listed when Jobs is called, so they must be baked by then.
        string[] figures = Workshop.FilesIn(shop.Baked, "*.figure");
        yield return new("framing", _ => Check(new TableBook(shop), figures, shop.Problems)) { Files = [.. TableBook.Sources(shop), .. figures] };
    }

    static void Check(TableBook book, string[] files, Problems problems)
    {
        var figures = files.ToDictionary(file => Path.GetFileNameWithoutExtension(file), file => Figure.FromBytes(File.ReadAllBytes(file)));
        foreach (string table in TableShape.All.Keys)
        {
            foreach (var row in book[table])
            {
                // This also passes over rows that did not load, as their Loaded is null.
                if (row.Loaded is not IWaveConfig loaded) continue;

                var wave = Read(loaded);
                foreach (var enemy in wave)
                {
                    // An enemy without a numeric id or a baked figure is skipped without a
                    // message.
                    if (!int.TryParse(enemy.Id, out int id) || !figures.TryGetValue($"M{new MonsterKind(id).AssetId}", out var figure)) continue;

                    var room = Framing.Room(enemy.IsBoss, wave.Exists(other => other.IsBoss), wave.Count);
                    float asked = Framing.UsualScale * (1 + enemy.BossScale);
                    // If a wave asks for 1.2 and 0.9 fits, the share is 0.75, told as 75 % when
                    // that is under LeastShare.
                    float share = Framing.Fit(figure, asked, room, enemy.IsBoss) / asked;
                    if (share < Framing.LeastShare)
                        problems.Add(row.Place, $"{row.Id}: monster {id} stands whole in this wave only at {share * 100:0} % of its size");
                }
            }
        }
    }

    static List<BattleMonsterData> Read(IWaveConfig wave)
    {
        try
        {
            return WaveData.EnemiesOf(wave);
        }
        catch (FormatException)
        {
            return []; // the table rules name this mistake
        }
    }
}
