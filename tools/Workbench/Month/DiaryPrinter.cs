/*
 * Prints a finished diary to the console as a table of fixed widths, a row for each day, followed
 * by the month's totals, the duels and the diary's faults. Purses sets the money columns of
 * header, rows and totals alike, and the header's length sets how far the totals are indented. The
 * diary needs at least one day, and each must have been ended, since the rows read its After.
 */
namespace Pembra.Bench;

static class DiaryPrinter
{
    static readonly (Currency Currency, string Name)[] Purses =
    [
        (Currency.Coin, "coins"), (Currency.Gold, "gems"), (Currency.GoldApple, "apples"), (Currency.FreeSummonPoints, "friend"),
        (Currency.EventSummonPoints, "tower"), (Currency.PvpPoint, "duel"),
    ];

    // Player and team are levels, the purses as the day leaves them; "+levels" are those that all monsters gained.
    public static void Print(Diary diary)
    {
        string standing = $"{"day",-15}{"event",-10}{"min",4}{"episode",8}{"player",7}{"team",5}{"kinds",6}{"+levels",8}{"+trophies",10}";
        Console.WriteLine(standing + string.Concat(Purses.Select(purse => $"{purse.Name,8}")) + "  battles");
        foreach (var (index, day) in diary.Days.Index())
        {
            var player = day.After;
            // CountBy keeps the order in which it first meets a key, so sorting first lists the
            // pastimes as the enum does: Duel, Story, Duel becomes "1 Story, 2 Duel".
            var battles = day.Battles.Order().CountBy(pastime => pastime).Select(count => $"{count.Value} {count.Key}");
            string lost = day.Defeats > 0 ? $"; {day.Defeats} lost" : "";
            // Number, space and date take 2 + 1 + 12 = 15 places, the width of the header's "day";
            // change the widths of both together.
            Console.WriteLine($"{index + 1,2} {day.Date,-12:ddd d MMM}{day.Event,-10}{day.Played.TotalMinutes,4:0}{player.LastEpisode,8}"
                + $"{GameConfig.Tables.UserLevels.LevelOf(player.Xp),7}{new Coach(player).TeamLevel(),5:0}{player.Album.Count,6}"
                + $"{day.NewLevels,8}{day.NewTrophies,10}{Amounts(player.Wallet)}  {string.Join(", ", battles)}{lost}");
        }
        // Earned and Spent run on from the first day, so the last day already holds the month's
        // totals.
        Console.WriteLine("earned".PadLeft(standing.Length) + Amounts(diary.Today.Earned));
        Console.WriteLine("spent".PadLeft(standing.Length) + Amounts(diary.Today.Spent));
        var deeds = diary.Today.After.Deeds;
        Console.WriteLine($"{deeds.GetValueOrDefault(Deed.DuelWon)} of {deeds.GetValueOrDefault(Deed.DuelFought)} duels were won.");
        Console.WriteLine(string.Join('\n', diary.Faults().DefaultIfEmpty($"The month holds. The story ends on day {diary.StoryEnd}.")));
    }

    static string Amounts(Dictionary<Currency, int> amounts) =>
        string.Concat(Purses.Select(purse => $"{amounts.GetValueOrDefault(purse.Currency),8}"));
}
