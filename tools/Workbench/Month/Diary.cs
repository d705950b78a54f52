using Pembra.Server;

namespace Pembra.Bench;

public enum Pastime { Story, SideStory, Routine, Raid, Tower, GuildRaid, WorldBoss, EndlessRun, Duel }

/// <summary>One day of a month, and how the player stands at its end.</summary>
public sealed class Day
{
    public DateTimeOffset Date { get; set; }
    public EventType Event { get; set; }
    public TimeSpan Played { get; set; }
    public List<Pastime> Battles { get; } = [];
    public int Defeats { get; set; }
    public Account Before { get; init; } = null!;
    public Account After { get; set; } = null!;
    /// <summary>Since the first day.</summary>
    public Dictionary<Currency, int> Earned { get; set; } = [];
    public Dictionary<Currency, int> Spent { get; set; } = [];

    public int NewEpisodes => After.LastEpisode - Before.LastEpisode;
    public int NewKinds => After.Album.Count - Before.Album.Count;
    public int NewTrophies => Trophies(After) - Trophies(Before);
    /// <summary>Of all monsters together, each kind at its best.</summary>
    public int NewLevels => Levels(After) - Levels(Before) - NewKinds;

    static int Trophies(Account player) => player.Achievements.Values.Sum(steps => steps.Count);

    static int Levels(Account player) => player.Album.Values.Sum(best => best.Level);
}

/// <summary>A player's days, and whether they make the month that the game is meant to give.</summary>
public sealed class Diary(Keeper keeper)
{
    const int Week = 7;
    const int LeastMinutes = 20;
    // A purse piles up when in the last week it always held more than this share of all that came.
    const double MostKept = 1 / 3.0;

    static readonly Deed[] Features =
    [
        Deed.Summoned, Deed.SummonTraded, Deed.Merged, Deed.Exceeded, Deed.SlotFilled, Deed.CardSold, Deed.GoodsBought, Deed.SideEpisodeDone,
        Deed.FriendsReached, Deed.GuildDonated, Deed.DuelWon, Deed.AuctionSold, Deed.AuctionWon, Deed.RoutineWon, Deed.RaidBossKilled,
        Deed.TowerFloorCleared, Deed.GuildRaidAttacked, Deed.WorldBossDamaged, Deed.EndlessWaveReached,
    ];

    readonly HashSet<Deed?> met = [];

    public List<Day> Days { get; } = [];
    public Day Today => Days[^1];

    /// <summary>The day of the last episode, from 1; 0 when it was not reached.</summary>
    public int StoryEnd => Days.FindIndex(day => !GameConfig.MainEpisodeMap.HasID($"{day.After.LastEpisode + 1}")) + 1;

    public void BeginDay() => Days.Add(new() { Before = keeper.Account });

    public void EndDay(DateTimeOffset noon)
    {
        Today.Date = noon;
        Today.Event = keeper.Calendar.Event().Event!.EventType;
        Today.After = keeper.Account;
        Today.Earned = new(keeper.Earned);
        Today.Spent = new(keeper.Spent);
        var trophies = keeper.Trophies();
        met.UnionWith(GameConfig.Tables.AchievementMap.Where(row => trophies[row.DescId].Current > 0).Select(row => row.Deed));
    }

    public IEnumerable<string> Faults()
    {
        if (StoryEnd is <= 2 * Week or > 4 * Week) yield return StoryEnd == 0 ? "The story is not finished." : $"The story ends on day {StoryEnd}.";
        foreach (var deed in Features.Where(deed => !met.Contains(deed))) yield return $"Never met: {deed}.";
        foreach (string fault in DullDays().Concat(Enum.GetValues<Currency>().SelectMany(FaultsOf))) yield return fault;
    }

    /// <summary>A day is dull when it brings nothing that lasts, or leaves much of the half hour with nothing to do.</summary>
    public IEnumerable<string> DullDays()
    {
        foreach (var (index, day) in Days.Index())
        {
            if (day.NewEpisodes + day.NewKinds + day.NewLevels + day.NewTrophies == 0) yield return $"Day {index + 1} brings nothing.";
            if (day.Played.TotalMinutes < LeastMinutes) yield return $"Day {index + 1} has only {day.Played.TotalMinutes:0} minutes of play.";
        }
    }

    // It runs dry when, once it has begun to come, a whole week brings none.
    IEnumerable<string> FaultsOf(Currency currency)
    {
        var earned = Days.ConvertAll(day => day.Earned.GetValueOrDefault(currency));
        int kept = Days.TakeLast(Week).Min(day => day.After.Wallet.GetValueOrDefault(currency));
        if (earned[^1] == 0) yield return $"{currency} never comes.";
        if (kept > MostKept * earned[^1]) yield return $"{currency} piles up: {kept} of {earned[^1]} are left.";

        int dry = Enumerable.Range(Week, Math.Max(0, Days.Count - Week))
            .FirstOrDefault(day => earned[day] > 0 && earned[day] == earned[day - Week]);
        if (dry > 0) yield return $"{currency} runs dry: none comes in the week up to day {dry + 1}.";
    }
}
