/*
 * Starts servers on a temporary folder, hurts them or their files, and checks what a later start
 * finds or refuses. Most tests run LocalServer in the same process and work through its console
 * and its services; only the kill test needs a process of its own. A server must be disposed
 * before its database file is changed or another is started on the folder. Complaint gives the
 * message of a start that has to fail.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using Microsoft.Data.Sqlite;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>The saved world outlives whatever happens to the server, and is never overwritten on a guess.</summary>
public sealed class ServerStateTests : IDisposable
{
    readonly TempFolder temp = new();

    string DatabasePath => temp.PathOf(Database.FileName);

    public void Dispose() => temp.Dispose();

    [Fact]
    public void Every_answered_call_outlives_a_kill()
    {
        int seed = Environment.TickCount;
        var random = new Random(seed);
        // Counts on across the kills, since a number used again after a restart could be taken for
        // a repeated call.
        long number = 0;
        for (int kill = 0; kill < Runs.Count(2, 100); kill++)
        {
            var start = new ProcessStartInfo(Path.Join(AppContext.BaseDirectory, "Workbench"), ["server", "--data", temp.Folder])
            {
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
            };
            ConcurrentQueue<(Sealed Call, string UserId)> answered = [];
            using (var process = Process.Start(start)!)
            {
                // The first line printed gives the address, so reading it also waits until the
                // server is up.
                var address = new Uri(process.StandardOutput.ReadLine()!["game ".Length..]);
                var load = Enumerable.Range(0, 4).Select(_ => new Thread(() => RegisterUntilKilled(address))).ToList();
                load.ForEach(thread => thread.Start());
                // At least one answer must be in before the kill, or there would be nothing to
                // check. The random nap then lets the kill fall at different points of the work.
                SpinWait.SpinUntil(() => !answered.IsEmpty, TimeSpan.FromMinutes(1));
                Thread.Sleep(random.Next(100));
                process.Kill();
                process.WaitForExit();
                // The threads end when their requests break. Only after that is the list of
                // answered calls complete.
                load.ForEach(thread => thread.Join());
            }

            using var server = LocalServer.Start(temp.Folder);
            var store = server.Get<Store>();
            Assert.NotEmpty(answered);
            foreach (var (_, userId) in answered)
                Assert.True(store.Transact(() => store.Find<Account>(store.Find<Login>(userId)?.PlayerId ?? "")) != null, $"seed {seed}");
            // Sending the last answered call again must give the same user: the memory of answered
            // calls has to survive the kill along with the accounts.
            Assert.Equal((seed, answered.Last().UserId), (seed, answered.Last().Call.SendTo(server.Address).GetField<string>("userId")));

            void RegisterUntilKilled(Uri address)
            {
                try
                {
                    while (true)
                    {
                        var call = Sealed.Of($$"""{"passwd":"p","m":"auth.registerDevice","x-atp":{{Interlocked.Increment(ref number)}}}""");
                        // A call is listed only once its answer is here, so one cut off by the
                        // kill makes no claim on the saved world.
                        answered.Enqueue((call, call.SendTo(address).GetField<string>("userId")));
                    }
                }
                catch (AggregateException)
                {
                    // The server is gone.
                }
            }
        }
    }

    [Fact]
    public void A_second_server_on_the_folder_is_turned_away()
    {
        using var first = LocalServer.Start(temp.Folder);
        Assert.Contains($"Another game is already running on {temp.Folder}. Close it", Complaint(temp.Folder));
        // The refused start must not have disturbed the server that holds the folder.
        Assert.NotEmpty(first.Console.NewPlayer());
    }

    [Fact]
    public void Other_users_of_the_machine_cannot_look_into_the_saved_game()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "There a folder has the rights of the one around it.");
        const UnixFileMode open = (UnixFileMode)0b111_101_101, closed = (UnixFileMode)0b111_000_000;
        // The process's umask is taken off this mode, so the test needs one that leaves it whole,
        // such as 022.
        string shared = Directory.CreateDirectory(temp.PathOf("shared"), open).FullName;
        // A folder that was there keeps its rights and a new one is closed to others, while the
        // database file is private in both.
        foreach (var (folder, mode) in new[] { (shared, open), (temp.PathOf("new"), closed) })
        {
            using var server = LocalServer.Start(folder);
            Assert.Equal(mode, File.GetUnixFileMode(folder)); // what lies in an older one may be for others
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path.Join(folder, Database.FileName)));
        }
    }

    [Fact]
    public void A_folder_that_cannot_be_written_is_named()
    {
        File.WriteAllText(temp.PathOf("file"), "");
        // Nothing can be created below a plain file, whatever rights the user has.
        string impossible = Path.Join(temp.Folder, "file", "below");
        Assert.Contains($"can't write to {impossible}. Check", Complaint(impossible));
    }

    /// <summary>
    /// SQLite keeps the user version in bytes 60 to 63, high byte first, so changing byte 63 alone
    /// is enough to make the version larger.
    /// </summary>
    [Theory]
    [InlineData(0, 16, "is damaged")]          // its heading
    [InlineData(4096, 4096, "is damaged")]     // a page of players
    [InlineData(63, 1, "a newer version")]     // the schema's version
    public void A_database_that_cannot_be_trusted_is_left_as_it_is(int from, int length, string complaint)
    {
        using (var server = LocalServer.Start(temp.Folder)) server.Console.NewPlayer();
        byte[] bytes = File.ReadAllBytes(DatabasePath);
        bytes.AsSpan(from, length).Fill(99);
        File.WriteAllBytes(DatabasePath, bytes);

        string message = Complaint(temp.Folder);
        Assert.All([DatabasePath, complaint], part => Assert.Contains(part, message));
        Assert.Equal(bytes, File.ReadAllBytes(DatabasePath));
    }

    [Theory]
    [InlineData("backup", "belongs to another", 1)]
    [InlineData("emptied", "is damaged", 0)]
    [InlineData("deleted", "is missing", 0)]
    public void The_log_that_a_kill_leaves_is_never_discarded_and_the_advice_works(string fate, string complaint, int players)
    {
        string logPath = DatabasePath + Database.LogEnding;
        // The backup holds one player. The next run adds 40, so that the database has moved on
        // from it, and the third run's log is copied while its server is still open, which is how
        // a kill would leave it.
        using (var server = LocalServer.Start(temp.Folder)) server.Console.NewPlayer();
        byte[] backup = File.ReadAllBytes(DatabasePath), log;
        using (var server = LocalServer.Start(temp.Folder))
        {
            for (int i = 0; i < 40; i++) server.Console.NewPlayer();
        }
        using (var server = LocalServer.Start(temp.Folder))
        {
            server.Console.NewPlayer();
            log = File.ReadAllBytes(logPath);
        }
        // Put back after the server has closed in good order, so that the log lies there as if it
        // had been killed.
        File.WriteAllBytes(logPath, log);
        File.WriteAllBytes(DatabasePath, fate == "backup" ? backup : []);
        if (fate == "deleted") File.Delete(DatabasePath);

        Assert.All([complaint, Path.GetFileName(logPath)], part => Assert.Contains(part, Complaint(temp.Folder)));
        Assert.Equal(log, File.ReadAllBytes(logPath));

        // Follows the advice by hand. Without the log the backup opens with its one player, and
        // the emptied or deleted database starts again with none.
        File.Delete(logPath);
        if (fate == "emptied") File.Delete(DatabasePath);
        using var mended = LocalServer.Start(temp.Folder);
        Assert.Equal(players, mended.Console.Players().Split('\n', StringSplitOptions.RemoveEmptyEntries).Length);
    }

    [Fact]
    public void A_world_that_could_not_be_saved_goes_on_by_itself_and_the_log_tells_of_it_once()
    {
        const string Job = "raid.ask";
        ConcurrentQueue<string> errors = [];
        Log.Written += Note;
        using var server = LocalServer.Start(temp.Folder);
        using var disk = new SqliteConnection($"Data Source={DatabasePath};Pooling=False");
        disk.Open();
        server.Get<Store>().Transact(() =>
        {
            // Stands in for a full disk: removing the job's entry rolls the transaction back. It
            // has to be in place before the job is due, or the job could finish unhindered.
            Run($"CREATE TRIGGER full BEFORE DELETE ON documents WHEN old.id LIKE '{Job}%' BEGIN SELECT raise(ROLLBACK, 'no room'); END");
            server.Get<Agenda>().In(0, Job);
        });
        Assert.True(SpinWait.SpinUntil(() => !errors.IsEmpty, TimeSpan.FromMinutes(1)));
        // Leaves time for further failed attempts, which must not be logged again.
        Thread.Sleep(TimeSpan.FromSeconds(2.5));
        Log.Written -= Note;
        Assert.Contains("agenda", Assert.Single(errors));

        server.Get<Store>().Transact(() => Run("DROP TRIGGER full"));
        // The job was due at once, so a later date means that it has run and set its next turn.
        // While there is no date the comparison is false and the wait goes on.
        Assert.True(SpinWait.SpinUntil(() => Due() > server.Get<ServerClock>().Seconds, TimeSpan.FromMinutes(1)));

        long? Due() => server.Get<Store>().Transact(() => server.Get<Agenda>().DueOf(Job));
        void Run(string sql) => new SqliteCommand(sql, disk).ExecuteNonQuery();
        void Note(LogLevel level, string text, Exception? cause)
        {
            if (level == LogLevel.Error) errors.Enqueue(text);
        }
    }

    [Fact]
    public void Rewards_reach_the_account_and_a_refusal_takes_them_back()
    {
        using var server = LocalServer.Start(temp.Folder);
        var console = server.Console;
        console.NewPlayer();
        var before = console.Account;
        Assert.Throws<GameError>(() => console.Edit(player =>
        {
            // The coins are given before the payment is refused. The difference of 21 below shows
            // that these 10 were taken back.
            console.Coins(10);
            server.Get<Wallets>().Pay(player, Currency.Gold, int.MaxValue, Rpc.ChangeReason.BuyGoods);
        }));

        Rpc.UserPropertiesChange change = null!;
        // Each amount is multiplied by three, and one without a number counts as 1: coin[7] gives
        // 21 and monster_16 gives 3.
        console.Edit(player => change = server.Get<Rewards>()
            .Grant(player, "coin[7];monster_16;monster_30015[2];item_3[1]", Rpc.ChangeReason.Admin, times: 3));
        var after = console.Account;
        Assert.Equal(["coin[21]", "monster_16[3]", "monster_30015[6]", "item_3[3]"], change.Reward);
        Assert.Equal(after.Cards.Keys.Except(before.Cards.Keys), change.Monsters!.Select(card => card.Id));
        Assert.Equal((21, 6, 3, 1),
            (after.Wallet[Currency.Coin] - before.Wallet[Currency.Coin], after.Magas["30015"], after.Items["3"], after.Album["16"].Level));
    }

    [Fact]
    public void Energy_grows_only_below_its_maximum_also_across_a_level_up()
    {
        var now = DateTimeOffset.UtcNow;
        // The server asks this function for the time, so changing the variable moves its clock.
        using var server = LocalServer.Start(temp.Folder, now: () => now);
        var energies = server.Get<Energies>();
        var step = TimeSpan.FromSeconds(server.Get<GameTables>().Const.EnergyRecoveryTime);
        server.Console.NewPlayer();
        int full = energies.Max(server.Console.Account);

        now += step * 100;
        server.Console.Give("xp[50000]");
        // The old maximum still holds: neither the hundred steps at full energy nor the higher
        // level may have added anything.
        Assert.Equal(full, energies.Current(server.Console.Account));
        server.Console.Edit(player => energies.Spend(player, 10));
        now += step * 2.5;
        // Only whole steps count, so two and a half give back 2 of the 10 spent.
        Assert.Equal(full - 8, energies.Current(server.Console.Account));
        Assert.Equal(GameErrorCodes.NoEnoughEnergy, Assert.Throws<GameError>(() => energies.Spend(server.Console.Account, full)).Code);
    }

    static string Complaint(string folder) => Assert.Throws<ServerStartException>(() => LocalServer.Start(folder)).Message;
}
