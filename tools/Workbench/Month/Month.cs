using static Pembra.Rpc.Methods;

namespace Pembra.Bench;

/// <summary>
/// The first thirty days of a player who buys nothing, and plays a quarter of an hour at noon and another in the evening.
/// A sitting begins with the chores; then the pastimes take turns, until its time is up or none has anything left to offer.
/// </summary>
public static class Month
{
    public const int Days = 30;

    static readonly TimeSpan Sitting = TimeSpan.FromMinutes(15), UntilEvening = TimeSpan.FromHours(8);

    /// <param name="play">Lends its battlefield.</param>
    /// <param name="seed">Of all chance. It also moves the first day, so that players meet the calendar differently.</param>
    public static Diary Live(Play play, int seed, int days = Days)
    {
        DateTimeOffset firstNoon = Play.FirstDay.AddDays(seed - 1);
        using var land = new Sandbox(firstNoon, seed);
        var keeper = new Keeper(land);
        var diary = new Diary(keeper);
        var ring = new Ring(play, keeper, diary, seed);
        var chores = new Chores(keeper);
        var market = new MarketVisits(keeper);
        var company = new Company(keeper);
        var episodes = new EpisodeOutings(keeper, ring);
        var raids = new RaidOutings(keeper, ring);
        var daily = new DailyOutings(keeper, ring);
        Queue<Func<bool>> pastimes = new(
        [
            episodes.Story, daily.Routine, raids.Raid, episodes.Tower, raids.GuildRaid,
            episodes.SideStory, daily.WorldBoss, daily.Duel, daily.EndlessRun,
        ]);

        for (int day = 0; day < days; day++)
        {
            diary.BeginDay();
            Sit(firstNoon.AddDays(day));
            Sit(firstNoon.AddDays(day) + UntilEvening);
            diary.EndDay(firstNoon.AddDays(day));
        }
        return diary;

        void Sit(DateTimeOffset start)
        {
            land.Now = start;
            keeper.Call(User.Load_MethodName, new() { ["utcOffset"] = (int)ZonedDateTime.ServerZone.TotalMinutes });
            chores.Collect();
            market.Visit();
            chores.Spend();
            company.Visit();
            int idle = 0; // pastimes in a row that had nothing to offer
            while (idle < pastimes.Count && land.Now < start + Sitting)
            {
                var pastime = pastimes.Dequeue();
                pastimes.Enqueue(pastime);
                chores.MakeRoom();
                idle = pastime() ? 0 : idle + 1;
                if (ring.TakeDefeat()) chores.Train();
                keeper.Pass();
            }
            diary.Today.Played += land.Now - start;
        }
    }
}
