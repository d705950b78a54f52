/*
 * Checks that usage events and errors end up in the journal files, and that opening the guild is
 * tracked, by raising them through a running Play and reading back what was recorded.
 */
using Pembra.Bench;

namespace Pembra.Tests;

public class UsageJourney
{
    [Fact]
    public void Sampled_usage_events_and_errors_go_to_files_under_the_players_id()
    {
        using var play = Play.Start().ExpectError("on purpose");
        // With rate 1 the coin event is written and with rate 0 the gold event is not. Gold is
        // sent second, so the file's last line is still the coin's only if gold was left out.
        GameConfig.AnalysisMap.loadDataList([new() { DescId = "get_coin", SampleRate = 1 }, new() { DescId = "get_gold", SampleRate = 0 }]);
        StatNotification.SendGetCoin(5, isFree: true);
        StatNotification.SendGetGold(5, isFree: true);
        Log.Error("on purpose");

        Assert.Contains("""get_coin""", File.ReadLines(Journal.Usage.FilePath).Last());
        Assert.Contains("""{"num":"5","isFree":"Free","userlevel":"1""", File.ReadLines(Journal.Usage.FilePath).Last());
        Assert.Contains($"\"on purpose\",\"user\":\"{play.Account.Id}\"", File.ReadAllText(Journal.Crashes.FilePath));
    }

    [Fact]
    public void Opening_the_guild_from_the_menu_is_a_usage_event()
    {
        using var play = Play.Start(server => server.Level(30));
        List<string> events = [];
        StatNotification.TrackSingerEvent += events.Add;
        play.OpenGuild().Find<GuildScreen>();
        Assert.Contains("nav_tap_guild", events);
    }
}
