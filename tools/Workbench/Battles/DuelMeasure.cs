using Pembra.Server;

namespace Pembra.Bench;

/// <summary>How fair the search for a rival is: sound teams fight whoever it offers, on automatic.</summary>
static class DuelMeasure
{
    const int Teams = 60, DuelsPerTeam = 3;

    static readonly int[] Levels = [40, 55, 70];
    static readonly Profession[] Company = [Profession.Melee, Profession.Melee, Profession.Cure, Profession.Ranged, Profession.Ranged];

    [Measure("duels")]
    static IEnumerable<Reading> WinRate()
    {
        using var play = Play.Start();
        var chance = new Chance(1);
        List<DuelTrial> duels = [];
        for (int team = 0; team < Teams; team++)
        {
            var attacker = play.NewPlayer("Duellist", console => GiveSoundTeam(console, Levels[team % Levels.Length], chance));
            for (int i = 0; i < DuelsPerTeam; i++)
            {
                int extraLevels = chance.Range(0, Standings.MostExtraLevels + 1);
                duels.Add(DuelTrial.Fight(play, attacker, DuelTrial.FindRival(attacker), extraLevels, chance.Range(0, int.MaxValue)));
            }
        }
        double won = 100.0 * duels.Count(duel => duel.Won == true) / duels.Count;
        yield return new("duels that a sound team wins, %", won, 45, AtLeast: true);
        yield return new("duels that a sound team wins, %", won, 70);
        yield return new("seconds of the median duel", MeasureTool.Median(duels.Select(duel => duel.Seconds)), 90);
    }

    static void GiveSoundTeam(ServerConsole console, int level, Chance chance)
    {
        var kinds = chance.Shuffled(GameConfig.MonsterMap.allValue.Where(kind => kind.Album && kind.Rarity >= 4 && kind.MaxLevel >= level));
        foreach (var profession in Company)
        {
            var member = kinds.First(kind => kind.Profession == profession);
            kinds.Remove(member);
            console.Monster(member.DescId, level);
        }
        console.OpenPvp();
    }
}
