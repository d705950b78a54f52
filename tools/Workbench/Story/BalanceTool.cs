using System.CommandLine;
using Pembra.Server;

namespace Pembra.Bench;

static class BalanceTool
{
    [Tool]
    static Command BalanceCommand()
    {
        var players = new Option<int>("--players") { Description = "Each has luck of their own and one try.", DefaultValueFactory = _ => 20 }
            .Within(1, 10_000);
        var only = new Option<string[]>("--only") { Description = "Fights only these episodes.", AllowMultipleArgumentsPerToken = true };
        var seed = new Option<int>("--seed") { Description = "Of all chance.", DefaultValueFactory = _ => 1 };
        var thrifty = new Option<bool>("--no-summons") { Description = "The players never spend a gem or a ticket." };
        var tower = new Option<int?>("--tower") { Description = "Fights the tower instead, as the players stand on reaching this level." };
        var command = new Command("balance", "Prints how often new players who summon and merge with what the story gives win each battle at the first try.")
        {
            players, only, seed, thrifty, tower,
        };
        command.SetAction(given =>
        {
            int next = given.GetValue(seed);
            using var play = Play.Start(seed: next);
            var career = new Career(play, summons: !given.GetValue(thrifty));
            var attempts = Enumerable.Range(0, given.GetValue(players)).Select(_ => career.Walk())
                .SelectMany(walk => given.GetValue(tower) is { } level ? Climb(walk, level) : walk).ToList();
            string[] wanted = given.GetValue(only) ?? [];
            if (wanted.Except(attempts.Select(attempt => attempt.Episode.DescId)).FirstOrDefault() is { } unknown)
                throw new FormatException($"A new player fights no episode \"{unknown}\".");
            Console.WriteLine($"{"episode",-34}{"won",6}{"stars",7}{"seconds",9}{"casts/wave",12}"
                + $"{"boss",6}{"team",6}{"player",8}{"kinds",7}{"coins",8}{"energy",8}");
            foreach (var row in attempts.GroupBy(attempt => attempt.Episode).Where(row => wanted is [] || wanted.Contains(row.Key.DescId)))
                Print([.. row], [.. row.Select(attempt => Trial.Fight(play, attempt.Battle(), attempt.Team(), next++))]);
        });
        return command;
    }

    static IEnumerable<Attempt> Climb(List<Attempt> walk, int level)
    {
        var standing = walk.Find(attempt => GameConfig.Tables.UserLevels.LevelOf(attempt.Player.Xp) >= level) ?? walk[^1];
        return GameConfig.TowerEpisodeMap.Where(episode => episode.Type == "battle").Select(floor => standing with { Episode = floor, IsTower = true });
    }

    // Stars and seconds are those of the wins; boss, team and player are levels; coins are what is left after merging.
    static void Print(List<Attempt> attempts, List<Trial> trials)
    {
        var (episode, wins) = (attempts[0].Episode, trials.FindAll(trial => trial.Won == true));
        string title = attempts[0].Title();
        Console.WriteLine($"{episode.DescId,5} {title.Split("<br/>")[^1],-28}{100.0 * wins.Count / trials.Count,4:0} %"
            + $"{wins.Average(win => (double?)win.Stars),7:0.0}{wins.Average(win => (double?)win.Seconds),9:0}"
            + $"{trials.Average(trial => trial.CastsPerWave),12:0.0}{episode.MonsterBosslevel,6}"
            + $"{attempts.Average(attempt => attempt.Members.Average(id => Coach.Level(attempt.Player.Cards[id]))),6:0}"
            + $"{attempts.Average(attempt => GameConfig.Tables.UserLevels.LevelOf(attempt.Player.Xp)),8:0}"
            + $"{attempts.Average(attempt => attempt.Player.Album.Count),7:0}"
            + $"{attempts.Average(attempt => attempt.Player.Wallet.GetValueOrDefault(Currency.Coin)),8:0}"
            + $"{attempts.Average(attempt => SpareEnergy(attempt.Player)),8:0}");
    }

    // What a first sitting still has for second tries and side stories, without any waiting: the first bar and all tonics, less the story so far.
    static int SpareEnergy(Account player)
    {
        int Bar(long xp) => GameConfig.UserExpLevelMap.findById($"{GameConfig.Tables.UserLevels.LevelOf(xp)}")!.MaxHealth;
        int Gain(ItemsConfig item, int count) => item.Type == ItemType.GutsRecovery && item.Recovery(count) is var (amount, isPercent)
            ? isPercent ? amount * Bar(player.Xp) / 100 : amount
            : 0;

        return Bar(0) + player.Items.Sum(stock => Gain(GameConfig.GetItemsConfig(stock.Key)!, stock.Value))
            - player.EpisodeStars.Keys.Sum(id => GameConfig.MainEpisodeMap.findById($"{id}")!.Energy);
    }
}
