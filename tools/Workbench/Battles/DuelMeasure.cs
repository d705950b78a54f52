/*
 * Plays 150 duels at each of three stages of the game's life and yields the share won and the
 * median length. WinRate moves the clock on to the stage's day, then Fight makes a new player with
 * a random sound team, lets the server find a rival and has DuelTrial play the battle out. One
 * Chance runs through all of it, so adding or moving a draw changes the duels that follow.
 */
using Pembra.Rpc;
using Pembra.Server;

namespace Pembra.Bench;

/// <summary>How fair the search for a rival is: sound teams fight whoever it offers, on automatic.</summary>
public static class DuelMeasure
{
    const int DuelsPerStage = 150;
    const int TopRarity = 5, MostSlotted = 15;

    static readonly Profession[] Company = [Profession.Melee, Profession.Melee, Profession.Cure, Profession.Ranged, Profession.Ranged];

    // The simulated players grow too, so each stage has its day.
    static readonly (string Name, int Day, int TeamLevel)[] Stages = [("as duels open", 14, 65), ("after a month", 30, 75), ("fully grown", 180, 90)];

    [Measure("duels")]
    static IEnumerable<Reading> WinRate()
    {
        using var play = Play.Start();
        var chance = new Chance(1);
        int today = 0;
        foreach (var stage in Stages)
        {
            // Days count from the start, but the clock is moved by steps: 14, then 16, then 150
            // days.
            play.SkipTime(TimeSpan.FromDays(stage.Day - today));
            today = stage.Day;
            var duels = Enumerable.Range(0, DuelsPerStage).Select(_ => Fight(play, stage.TeamLevel, chance)).ToList();
            string name = $"duels that a sound team wins {stage.Name} (level {stage.TeamLevel}), %";
            // Compares with true because Won is nullable.
            double won = 100.0 * duels.Count(duel => duel.Won == true) / duels.Count;
            yield return new(name, won, 45, AtLeast: true);
            // The same share again, now with an upper limit: together the two readings ask for 45
            // to 70 %.
            yield return new(name, won, 70);
            yield return new($"seconds of the median duel {stage.Name}", MeasureTool.Median(duels.Select(duel => duel.Seconds)), 90);
        }
    }

    /// <summary>One duel of a new team, with its slots filled as far as they are open.</summary>
    public static DuelTrial Fight(Play play, int level, Chance chance)
    {
        var attacker = play.NewPlayer("Duellist", console => GiveSoundTeam(console, level, chance));
        if (level >= GameConst.MonsterMainSlotLV) attacker.Call(Methods.Card.AutoSetEntanglementsForAllMainTeam_MethodName);
        int extraLevels = chance.Range(0, Standings.MostExtraLevels + 1);
        var duel = DuelTrial.Fight(play, attacker, DuelTrial.FindRival(attacker), extraLevels, chance.Range(0, int.MaxValue));
        // Or the search would offer this team to the next.
        attacker.Call(Methods.User.EnablePvp_MethodName, new() { ["enable"] = false });
        return duel;
    }

    static void GiveSoundTeam(ServerConsole console, int level, Chance chance)
    {
        int slotLevel = GameConst.MonsterSlotMinLV;
        // Kinds that can't reach the slot level are left out, as the spare cards below are given
        // at that level.
        var kinds = chance.Shuffled(GameConfig.MonsterMap.allValue.Where(kind => kind.Album && kind.MaxLevel >= slotLevel));
        foreach (var profession in Company)
        {
            var member = kinds.First(kind => kind.Profession == profession && kind.Rarity == TopRarity);
            // Keeps the second melee or ranged member from being the same kind as the first, and
            // the team's kinds out of the spare cards.
            kinds.Remove(member);
            console.Monster(member.DescId, level);
        }
        console.OpenPvp();
        foreach (var kind in kinds.Take(MostSlotted)) console.Monster(kind.DescId, slotLevel);
    }
}
