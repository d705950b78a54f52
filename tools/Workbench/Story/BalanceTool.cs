/*
 * Provides the command "balance", which lets simulated new players fight and prints how they fare.
 * Its action picks a mode: guild raids, whole months, careless players, or careers walked in a
 * Sandbox, whose attempts TryAll fights and Print sums up by episode. A run that nothing narrows
 * goes on to the careless players and some months. The fights share one Play, and a seed that
 * counts up gives each its own luck.
 */
using System.CommandLine;
using Pembra.Server;

namespace Pembra.Bench;

static class BalanceTool
{
    /// <summary>
    /// How many players live through a month at the end of a whole run, where --month has not been
    /// given.
    /// </summary>
    const int UsualMonths = 3;
    /// <summary>
    /// The highest chapter number that PlayOn still includes.
    /// </summary>
    const int FirstChapters = 2;

    [Tool]
    static Command BalanceCommand()
    {
        var players = new Option<int>("--players") { Description = "Each has luck of their own and one try.", DefaultValueFactory = _ => 20 }
            .Within(1, 10_000);
        var only = new Option<string[]>("--only") { Description = "Fights only these episodes.", AllowMultipleArgumentsPerToken = true };
        var seed = new Option<int>("--seed") { Description = "Of all chance.", DefaultValueFactory = _ => 1 };
        var thrifty = new Option<bool>("--no-summons") { Description = "The players never spend a gem or a ticket." };
        var tower = new Option<int?>("--tower") { Description = "Fights the tower instead, as the players stand on reaching this level." };
        var careless = new Option<bool>("--careless") { Description = "Only the first chapters, by players who just play on." };
        var month = new Option<int?>("--month") { Description = "Leaves the first tries out, and lets so many players live through a month." };
        var raids = new Option<int?>("--guild-raids") { Description = "Prints only what a month of raids brings the members of so many guilds." }
            .Within(1, 1000);
        var command = new Command("balance", "Prints how often new players win each battle at the first try, and the days of their first month.")
        {
            players, only, seed, thrifty, tower, careless, month, raids,
        };
        command.SetAction(given =>
        {
            int first = given.GetValue(seed);
            using var play = Play.Start(seed: first);
            // The modes are checked in this order and the first one given ends the run: with
            // --guild-raids and --month together, only the raids are printed.
            if (given.GetValue(raids) is { } guilds)
            {
                GuildRaidTrials.Print(first, guilds);
                return 0;
            }
            if (given.GetValue(month) is { } keepers) return LiveMonths(play, first, keepers);

            if (given.GetValue(careless))
            {
                PlayOn(play, first, given.GetValue(players));
                return 0;
            }
            using var land = new Sandbox(Play.FirstDay, first);
            // The players share one land, and ToList walks them all to the end before the first
            // fight. TryAll goes through the attempts more than once, and a lazy query would walk
            // the careers again each time. With --tower, each walk is replaced by the floors that
            // Climb makes of it.
            var attempts = Enumerable.Range(0, given.GetValue(players)).Select(_ => new Career(land).Walk(summons: !given.GetValue(thrifty)))
                .SelectMany(walk => given.GetValue(tower) is { } level ? Climb(walk, level) : walk).ToList();
            string[] wanted = given.GetValue(only) ?? [];
            TryAll(play, first, attempts, wanted);
            // A different --players or --seed does not narrow the run, so 50 players still get the
            // careless part and the months.
            bool isWhole = wanted is [] && given.GetValue(tower) is null && !given.GetValue(thrifty);
            if (!isWhole) return 0;

            Console.WriteLine("\nPlayers who just play on");
            PlayOn(play, first, given.GetValue(players));
            return LiveMonths(play, first, UsualMonths);
        });
        return command;
    }

    static void TryAll(Play play, int seed, List<Attempt> attempts, string[] wanted)
    {
        // Checked before anything is printed or fought. Only the first unknown episode is named,
        // even if there are several.
        if (wanted.Except(attempts.Select(attempt => attempt.Episode.DescId)).FirstOrDefault() is { } unknown)
            throw new FormatException($"A new player fights no episode \"{unknown}\".");
        PrintHeader();
        // The seed runs on across rows: from 1, three episodes with 20 attempts each use 1 to 60.
        // With --only the skipped episodes use up none, so a battle may get another seed than in a
        // whole run.
        foreach (var row in attempts.GroupBy(attempt => attempt.Episode).Where(row => wanted is [] || wanted.Contains(row.Key.DescId)))
            Print([.. row.Select(attempt => (attempt, Fight(play, attempt, seed++)))]);
    }

    // Each has a world of their own, or the others' weak monsters would be on offer as helpers.
    static void PlayOn(Play play, int seed, int players)
    {
        var episodes = GameConfig.MainEpisodeMap.Where(episode => ChapterOf(episode) <= FirstChapters);
        List<(Attempt Attempt, Trial Trial)> firstTries = [];
        for (int player = 0; player < players; player++)
        {
            // The lambda below raises this same seed with each fight, so the next world starts
            // where the last player stopped: after 30 fights from seed 1, with 31.
            using var land = new Sandbox(Play.FirstDay, seed);
            // AddRange draws all tries out of Stroll while the land is still open, as it is
            // disposed at the end of this round.
            firstTries.AddRange(new Career(land).Stroll(episodes, attempt => Fight(play, attempt, seed++)));
        }
        PrintHeader();
        foreach (var row in firstTries.GroupBy(first => first.Attempt.Episode)) Print([.. row]);
        foreach (var chapter in firstTries.GroupBy(first => ChapterOf(first.Attempt.Episode)))
        {
            // Won can be null, and a fight without a result counts as not won. The average of 100s
            // and 0s is the percentage: 3 wins in 4 tries give 75.
            double won = chapter.Average(first => first.Trial.Won == true ? 100 : 0);
            Console.WriteLine($"Chapter {chapter.Key}: {won:0} % of the first tries were won.");
        }
    }

    /// <summary>
    /// An episode knows only its section, and the section its chapter. The section must exist and
    /// its chapter id must be a number, or this throws.
    /// </summary>
    static int ChapterOf(MainEpisodeConfig episode) => int.Parse(GameConfig.MainSectionMap.findById(episode.SecDescId)!.ChapDescId);

    /// <summary>
    /// Battle and team are made anew for each fight, so nothing is carried over from the one
    /// before.
    /// </summary>
    static Trial Fight(Play play, Attempt attempt, int seed) => Trial.Fight(play, attempt.Battle(), attempt.Team(play), seed);

    /// <summary>Gives the exit code: 1 when a month falls short.</summary>
    static int LiveMonths(Play play, int firstSeed, int players)
    {
        bool holds = true;
        // Each player's seed is also the number printed: from 5 with three players, 5, 6 and 7.
        // Zero or fewer players still give one month.
        foreach (int seed in Enumerable.Range(firstSeed, Math.Max(1, players)))
        {
            var diary = Month.Live(play, seed);
            Console.WriteLine($"\nPlayer {seed}");
            DiaryPrinter.Print(diary);
            // One month with faults makes the exit code 1, but the remaining months are still
            // lived and printed.
            holds &= !diary.Faults().Any();
        }
        return holds ? 0 : 1;
    }

    static IEnumerable<Attempt> Climb(List<Attempt> walk, int level)
    {
        // Takes the first attempt at which the player had reached the level. One who never gets
        // there climbs as they stood at the last attempt, so the walk must not be empty.
        var standing = walk.Find(attempt => GameConfig.Tables.UserLevels.LevelOf(attempt.Player.Xp) >= level) ?? walk[^1];
        // Each floor copies that standing and changes only the episode and the tower flag, so
        // player, members and helper are the same on all floors. Floors of other types than
        // "battle" are left out.
        return GameConfig.TowerEpisodeMap.Where(episode => episode.Type == "battle").Select(floor => standing with { Episode = floor, IsTower = true });
    }

    /// <summary>
    /// The widths must match those in Print: 34 covers the id (5), a space and the title (28), and
    /// 6 covers the percentage (4) with " %".
    /// </summary>
    static void PrintHeader() =>
        Console.WriteLine($"{"episode",-34}{"won",6}{"stars",7}{"seconds",9}{"casts/wave",12}"
            + $"{"boss",6}{"team",6}{"player",8}{"kinds",7}{"coins",8}{"energy",8}");

    // Stars and seconds are those of the wins; boss, team and player are levels; coins are what is left after merging.
    static void Print(List<(Attempt Attempt, Trial Trial)> firstTries)
    {
        var attempts = firstTries.ConvertAll(first => first.Attempt);
        var trials = firstTries.ConvertAll(first => first.Trial);
        // There may be no wins. The casts to double? below make Average give null for an empty
        // list instead of throwing, so stars and seconds are then left blank.
        var wins = trials.FindAll(trial => trial.Won == true);
        // The attempts of one call are all at the same episode, and there is at least one, so the
        // first can name the row.
        var episode = attempts[0].Episode;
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
        // The size of the energy bar at the level that this much experience gives.
        int Bar(long xp) => GameConfig.UserExpLevelMap.findById($"{GameConfig.Tables.UserLevels.LevelOf(xp)}")!.MaxHealth;

        // Tonics are measured by the bar at the present level, but the first bar is that of a
        // player with no experience. Each episode with stars is charged once: a bar of 20 and
        // tonics worth 40, less episodes costing 45, leave 15. The result can fall below zero.
        return Bar(0) + player.Items.Sum(stock => Tonics.Energy(GameConfig.GetItemsConfig(stock.Key)!, stock.Value, Bar(player.Xp)))
            - player.EpisodeStars.Keys.Sum(id => GameConfig.MainEpisodeMap.findById($"{id}")!.Energy);
    }
}
