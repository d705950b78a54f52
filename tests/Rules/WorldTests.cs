using Pembra.Server;

namespace Pembra.Tests;

/// <summary>The store, the agenda, the rankings and the simulated players.</summary>
public sealed class WorldTests : ServerTest
{
    Store Store => server.Get<Store>();

    [Fact]
    public void A_call_refused_within_another_transaction_changes_nothing()
    {
        string food = server.Console.Monster("4");
        server.Console.Edit(player => player.Wallet[Currency.Coin] = 0);
        var before = server.Console.Account;
        server.Console.Edit(player =>
        {
            player.Name = "Before";
            Assert.False(Call("card.merge", $"{{'id':'1','monsters':['{food}'],'magas':{{'30011':1}}}}").Success);
            Assert.False(Store.Try(() =>
            {
                player.Cards.Clear();
                Store.AfterCommit(() => Assert.Fail("Promised by work that was refused."));
                throw new GameError(GameErrorCodes.BadRequest);
            }));
            player.Name += " and after";
        });
        before.Name = "Before and after";
        Assert.Equal(Json.Write(before), Json.Write(server.Console.Account));
    }

    [Fact]
    public void A_server_that_runs_for_long_keeps_no_more_queries_ready()
    {
        const int Hours = 20;
        var methods = Intruder.ServedMethods.FindAll(method => method.Parameters is [] && method.Name != Rpc.Methods.User.DeleteAccount_MethodName);
        Intruder.Equip(server.Console);
        server.Console.OpenPvp();
        int before = QueriesLater();
        Assert.True(QueriesLater() - before < Hours);

        int QueriesLater()
        {
            for (int hour = 0; hour < Hours; hour++)
            {
                now += TimeSpan.FromHours(1);
                methods.ForEach(method => Call(method.Name));
            }
            return Store.KeptQueries;
        }
    }

    [Fact]
    public void Work_after_the_commit_is_saved_and_one_failure_stops_no_other()
    {
        using var errors = new ErrorWatch();
        Store.Transact(() =>
        {
            Store.AfterCommit(() => throw new IOException("the outbox is gone"));
            Store.AfterCommit(() => server.Console.Edit(player => player.Name = "Later"));
        });
        Assert.Equal(("Later", 1), (server.Console.Account.Name, errors.Count));
    }

    [Fact]
    public void Ranks_go_by_points_then_by_who_had_them_first()
    {
        var rankings = server.Get<Rankings>();
        foreach (var (id, points) in new[] { ("c", 5L), ("d", 1L << 40), ("a", 5), ("b", 2), ("b", 3), ("c", 0) })
        {
            now += TimeSpan.FromSeconds(1);
            Store.Transact(() => rankings.Add("board", id, points));
        }
        Store.Transact(() =>
        {
            var page = rankings.Page("board", 0, 10);
            Assert.Equal(["d", "c", "a", "b"], page.Select(standing => standing.Id));
            Assert.Equal(page, page.Select(standing => rankings.Find("board", standing.Id)));
            Assert.Equal(page[1..3], rankings.Page("board", 1, 2));
            Assert.Null(rankings.Find("other", "a"));
        });
    }

    [Theory]
    [InlineData("tom f", "Old Tom Fern")]
    [InlineData(" 1001 ", "Marigold")]
    [InlineData("汤圆", "小汤圆")]
    [InlineData("%")]
    [InlineData(" ")]
    public void Players_are_found_by_id_or_any_part_of_their_name(string words, params string[] found) =>
        Assert.Equal(found, Store.Transact(() => server.Get<Profiles>().Search(words, 20)).Select(player => player.Name));

    [Fact]
    public void People_have_lawful_teams_and_have_grown_after_a_year_away()
    {
        List<Account> People() => Store.Transact(() => Store.PeekAll<Account>("WHERE IsSimulated ORDER BY Added"));
        var before = People();
        now += TimeSpan.FromDays(365);
        Assert.True(Call("user.refresh").Success);

        var after = People();
        var levels = after.ConvertAll(server.Get<Levels>().Of);
        Assert.Equal((1, 100), (levels.Min(), levels.Max()));
        Assert.All(before.Zip(after), pair => Assert.True(pair.Second.Xp >= pair.First.Xp && pair.Second.Strength > 0));
        Assert.InRange(before.Zip(after).Count(pair => pair.Second.Strength > pair.First.Strength), after.Count / 2, after.Count);
        Assert.All(after, person => Assert.True(server.Get<Dispatcher>().Call(person.Id, "user.updatePartyAll",
            new() { ["parties"] = person.Parties, ["backs"] = new Dictionary<int, string[]> { [0] = [] } }).Success));
        Assert.DoesNotContain('\n', server.Console.Players());
    }

    [Fact]
    public void A_job_that_fails_changes_nothing_and_comes_again()
    {
        using var errors = new ErrorWatch();
        var agenda = server.Get<Agenda>();
        long FirstXp() => Store.Transact(() => Store.Find<Account>("1002")!.Xp);
        Store.Transact(() =>
        {
            Store.Find<Account>("1002")!.Xp = 0;
            Store.Find<Account>("1300")!.Wallet = null!;
        });

        now += TimeSpan.FromDays(2);
        agenda.CatchUp();
        Assert.True(FirstXp() == 0 && errors.Count > 0);
        Store.Transact(() => Store.Find<Account>("1300")!.Wallet = []);
        now += TimeSpan.FromHours(1);
        agenda.CatchUp();
        Assert.True(FirstXp() > 0);
    }

    [Fact]
    public void Services_that_need_each_other_are_named() =>
        Assert.Contains("Hen → Egg → Hen", Assert.Throws<InvalidOperationException>(() => new Services().Check(typeof(Hen))).Message);

    sealed record Hen(Egg Egg);
    sealed record Egg(Hen Hen);

    sealed class ErrorWatch : IDisposable
    {
        readonly LogLevel? echo = Log.Echo;

        public ErrorWatch()
        {
            Log.Echo = null;
            Log.Written += Note;
        }

        public int Count { get; private set; }

        public void Dispose()
        {
            Log.Written -= Note;
            Log.Echo = echo;
        }

        void Note(LogLevel level, string text, Exception? cause) => Count += level == LogLevel.Error ? 1 : 0;
    }
}
