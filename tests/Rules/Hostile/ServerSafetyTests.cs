/*
 * Tests rules that span the whole method table: which methods answer without a valid token, how a
 * hostile method name is printed, and whether random parameters do harm. Intruder runs the random
 * part, and its Attack returns a description of the first harm, or null. The last test gives it a
 * harmful target, to show that such harm is noticed.
 */
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>What holds for every server method, also for those yet to be written.</summary>
public class ServerSafetyTests : ServerTest
{
    [Fact]
    public void Only_the_way_in_is_open_without_a_token()
    {
        // Only the error code counts, so a method that refuses the call for another reason, such
        // as missing parameters, is still listed as open.
        var open = ServerMethod.All.Keys.Order(StringComparer.Ordinal).Where(name =>
            Sealed.Of($$"""{"m":"{{name}}","x-atp":1,"x-token":"a guess"}""").SendTo(server.Address).errCode
                != (int)GameErrorCodes.BadToken);
        Assert.Equal(["auth.issueToken", "auth.proveAccount", "auth.registerDevice", "meta.currentVersion", "runtime.getClientData"], open);
    }

    [Fact]
    public void A_call_without_sense_cannot_steer_the_terminal_that_shows_it()
    {
        string shown = "";
        server.Get<CallTrace>().Print = line => shown = line;
        // In a raw string the escape stays as typed, so the control character first appears when
        // the JSON is parsed; the printed line must show a space in its place.
        Sealed.Of("""{"m":"clear\u001b[2Jed","x-atp":1}""").SendTo(server.Address);
        Assert.Contains("clear [2Jed", shown);
    }

    [Theory]
    [InlineData(EventType.Raid, false)]
    [InlineData(EventType.Tower, false)]
    [InlineData(EventType.GuildRaid, false)]
    [InlineData(EventType.GuildRaid, true)]
    public void No_parameters_break_a_method_or_an_account_or_reach_another_player(EventType during, bool inTutorial)
    {
        var calendar = server.Get<Calendar>();
        if (calendar.Event().Event!.EventType != during) now = DateTimeOffset.FromUnixTimeSeconds(calendar.NextEvent(during).Start).AddHours(1);
        var targets = Intruder.ServedMethods;
        Assert.Equal(ServerMethod.All.Keys.Order(), targets.Select(target => target.Name).Order());

        int seed = Runs.Count(few: 1, all: Environment.TickCount);
        var harm = new Intruder(server, seed, inTutorial).Attack(targets, rounds: Runs.Count(few: 6, all: 120));
        Assert.True(harm is null, $"{harm} (seed {seed})");
    }

    [Fact]
    public void A_method_that_empties_a_strangers_wallet_is_found_out()
    {
        var store = server.Get<Store>();
        // Its one string parameter names the bystander in round 0, so one round is enough. The
        // warm-up may empty that wallet too, but Attack equips the bystander again before the
        // intruder strikes.
        var theft = new Intruder.Target("wallet.empty", [("playerId", typeof(string))], (_, given) => store.Transact(() =>
        {
            store.Find<Account>($"{given["playerId"]}")?.Wallet.Clear();
            return new RawResponse();
        }));
        string? harm = new Intruder(server, seed: 1).Attack([theft], rounds: 1);
        Assert.StartsWith("wallet.empty changed another player's Wallet", harm);
    }
}
