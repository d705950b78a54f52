/*
 * Damages the game's files, its disk space or its clock, and checks what the player or the
 * server's starter is told and what is kept. The usual path is to start a game, stop the client
 * (and the server, where its database is touched), do the damage, and start again. The order
 * matters, since files are changed while nothing is running on them. Client files lie in
 * Folders.Persistent and the database in the server folder under Play's own folder. Refusals by
 * the server come as a ServerStartException whose message is checked.
 */
using System.Text;
using Pembra.Bench;
using Pembra.Server;
using static Pembra.Rpc.Methods.Goods;

namespace Pembra.Tests;

/// <summary>Damaged files, a full disk and a wrong clock: the player is told what is wrong, and loses nothing.</summary>
public sealed class LostGameJourney : IDisposable
{
    /// <summary>
    /// Holds the real function, because Platform.FreeSpace is shared by the whole process. The test
    /// runner makes a new instance for each test and disposes of it even after a failure.
    /// </summary>
    readonly Func<long> freeSpace = Platform.FreeSpace;

    static string PathOf(string file) => Path.Join(Folders.Persistent, file);

    public void Dispose() => Platform.FreeSpace = freeSpace;

    /// <summary>
    /// Covers a file cut to 60 bytes and files that are missing. The game must name the file,
    /// change none of the secrets and make no second account by itself. Recovery then lets the old
    /// account in again.
    /// </summary>
    [Theory]
    [InlineData("secrets.bin", true)]
    [InlineData("secrets.bin", false)]
    [InlineData("secrets.key", false)]
    public void Lost_secrets_are_named_and_left_alone_and_the_account_can_be_recovered(string file, bool isCut)
    {
        using var play = Play.Start();
        string id = play.Account.Id;
        GameClient.Stop();
        if (isCut) File.WriteAllBytes(PathOf(file), File.ReadAllBytes(PathOf(file))[..60]);
        else File.Delete(PathOf(file));
        var before = SecretFiles();

        play.Relaunch().Tap("StartBtn").UntilSees($"player/{file}").Wait(2).Look("lost-secrets");
        Assert.Equal(before, SecretFiles());
        Assert.Single(play.Console.Players().Split('\n'));
        if (isCut)
        {
            play.Tap("New game").GoHome();
            // The hashes from before must be among those of now: a new game may add secrets or
            // move the old ones aside, but not overwrite them.
            Assert.Subset(SecretFiles(), before);
            // With two accounts on the server an empty id is ambiguous, so recovery refuses and
            // lists the candidates. With a single account the empty id is enough.
            Assert.Contains(id, Assert.Throws<ServerStartException>(() => Recovery.LetIn(play.Server, Folders.Persistent, "")).Message);
        }

        GameClient.Stop();
        Recovery.LetIn(play.Server, Folders.Persistent, isCut ? id : "");
        play.Restart();
        Assert.Equal(id, Player.Instance.PlayerId);

        // Compares by content and not by name, so a file that was renamed still counts as kept.
        static HashSet<string> SecretFiles() =>
            [.. Directory.GetFiles(Folders.Persistent, "secrets*").Select(path => Convert.ToHexString(File.ReadAllBytes(path)))];
    }

    [Fact]
    public void A_garbled_device_name_is_replaced_and_a_second_copy_of_the_game_is_turned_away()
    {
        using var play = Play.Start();
        File.WriteAllText(PathOf("device-id"), new string('\0', 4096));
        Assert.Contains(play.Restart().Lines, line => line.Contains(PathOf("device-id")));

        GameClient.Stop();
        // Holds the lock as a second running game would. The client is stopped first, as it would
        // otherwise hold the lock itself.
        using var other = SafeFiles.Claim(PathOf("player.lock"));
        Assert.Contains("already running", Assert.Throws<IOException>(() => play.Relaunch()).Message);
    }

    /// <summary>
    /// The first garbling breaks the JSON, and the server refuses to start. The second is valid
    /// JSON with an unknown name, so the server starts and the player learns of the damage when
    /// logging in.
    /// </summary>
    [Theory]
    [InlineData("\"Wallet\"{{", true)]
    [InlineData("\"Wxllet\":{", false)]
    public void A_garbled_account_names_the_saved_game(string garbled, bool stopsTheServer)
    {
        using var play = Play.Start().ExpectError("is damaged");
        GameClient.Stop();
        string path = Path.Join(play.StopServer().Folder, "server", Database.FileName);
        // Latin1 maps each byte to one character and back, so the binary parts of the database
        // survive. Both replacements are as long as the text they replace, which keeps the file's
        // layout intact.
        File.WriteAllText(path, File.ReadAllText(path, Encoding.Latin1).Replace("\"Wallet\":{", garbled), Encoding.Latin1);

        if (stopsTheServer) Assert.Contains($"{path} is damaged", Assert.Throws<ServerStartException>(play.StartServer).Message);
        else play.StartServer().Relaunch().Tap("StartBtn").UntilSees("server/server.db").Wait(1).Look("lost-account");
    }

    [Fact]
    public void A_game_that_a_newer_version_has_saved_is_called_so_and_left_alone()
    {
        using var play = Play.Start();
        GameClient.Stop();
        string folder = Path.Join(play.StopServer().Folder, "server"), path = Path.Join(folder, Database.FileName);
        // The block closes the database before its bytes are read for the comparison below.
        using (var newer = Database.Open(folder, Upgrades.Steps))
        {
            newer.Run("UPDATE documents SET json = json_set(json, '$.Glory', 7) WHERE kind = 'account'");
            // Adds the word to the list of known ones without an initial value, so an older server
            // cannot tell whether it has been used and must refuse. The path [#] appends to the
            // array.
            newer.Run("UPDATE documents SET json = json_set(json, '$.Build', 'newer', '$.Words[#]', 'account.Glory') WHERE kind = 'vocabulary'");
        }
        byte[] saved = File.ReadAllBytes(path);
        Assert.Contains($"{path} was saved by a newer version", Assert.Throws<ServerStartException>(play.StartServer).Message);
        Assert.Equal(saved, File.ReadAllBytes(path));
    }

    /// <summary>
    /// A word unknown to this version is harmless while its value equals the initial one recorded
    /// with it. So 0 against 0 opens, 0 against 3 does not, and a list with one day differs from an
    /// empty one.
    /// </summary>
    [Theory]
    [InlineData("account.Glory", "0", "0", true)]
    [InlineData("account.Glory", "0", "3", false)] // used up
    [InlineData("account.Cards.Charm", "{\"Name\":\"\",\"Days\":[]}", "{\"Name\":\"\",\"Days\":[]}", true)]
    [InlineData("account.Cards.Charm", "{\"Name\":\"\",\"Days\":[0]}", "{\"Name\":\"\",\"Days\":[]}", false)]
    public void What_a_newer_version_added_is_passed_over_until_it_is_used(string word, string value, string initial, bool opens)
    {
        using var play = Play.Start();
        GameClient.Stop();
        // Turns the word into a path within one account: "account.Glory" becomes "$.Glory", and
        // "account.Cards.Charm" becomes "$.Cards", the quoted key of the first card, then "Charm".
        string place = word.Replace("account", "$").Replace("Cards", $"Cards.\"{play.Account.Cards.Keys.First()}\"");
        using (var newer = Database.Open(Path.Join(play.StopServer().Folder, "server"), Upgrades.Steps))
        {
            newer.Run("UPDATE documents SET json = json_set(json, ?1, json(?2)) WHERE kind = 'account' AND id = '100001'", place, value);
            // The word holds a dot, so it is quoted in the path to be read as one key. The json()
            // call stores the value as JSON and not as a string.
            newer.Run("UPDATE documents SET json = json_set(json, '$.Build', 'newer', '$.Words[#]', ?1, ?2, json(?3))"
                + " WHERE kind = 'vocabulary'", word, $"$.Initial.\"{word}\"", initial);
        }
        if (opens) play.StartServer().Relaunch().GoHome().Server.Get<Store>().Verify();
        else Assert.Contains(word, Assert.Throws<ServerStartException>(play.StartServer).Message);
    }

    /// <summary>
    /// The failed call by itself is a general error; together with no free space it is reported as
    /// a full disk. One call is made to fail, so the retry succeeds once there is room again.
    /// </summary>
    [Fact]
    public void A_full_disk_is_called_so_and_the_game_goes_on_when_there_is_room()
    {
        using var play = Play.Start();
        Platform.FreeSpace = () => 0;
        play.Console.FailNextCall(GameErrorCodes.InternalError, Rpc.Methods.User.Load_MethodName);
        play.Relaunch().Tap("StartBtn").UntilSees("disk is full").Wait(1).Look("lost-room");
        Platform.FreeSpace = freeSpace;
        play.Tap("Try again").Find<HomeScreen>();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_clock_that_is_set_back_costs_neither_energy_nor_the_victory(bool restarts)
    {
        using var play = Play.Start(server =>
        {
            server.Story(11);
            // Strengthens the first party so that the battle is won.
            foreach (string card in server.Account.Parties[0]) server.MonsterLevel(card, 30);
        });
        play.OpenEpisodes("12").StartEpisode("12").Find<BattleStartAnim>();
        play.Console.Energy(20);
        play.SkipTime(TimeSpan.FromDays(-1));
        if (restarts) play.Restart();
        else Assert.Equal(12, play.Settle().Account.LastEpisode);

        // Read after the battle or the restart, since either may change it. Two recovery periods
        // must then bring 2 points, without first waiting for the lost day to pass again.
        int energy = play.Console.CurrentEnergy;
        play.SkipTime(TimeSpan.FromSeconds(2 * GameConst.EnergyRecoveryTime)).Wait(2);
        Assert.Equal((energy + 2, energy + 2), (play.Console.CurrentEnergy, Player.Instance.PlayerEnergyData.Available));
    }

    [Fact]
    public void A_clock_that_ran_a_year_ahead_holds_up_neither_the_day_s_goods_nor_the_market()
    {
        using var play = Play.Start(server => server.Level(30)).SkipTime(TimeSpan.FromDays(365)).Restart().FromMore("AuctionBtn");
        GameErrorCodes Buy() => play.Me().Refusal(BuyV3_MethodName,
            new() { [BuyV3_Param_goodsDescId] = GameConst.HalfPriceDailyItem, [BuyV3_Param_count] = 1 });
        // The default code means no refusal. Tuple items are evaluated from left to right, so the
        // first purchase goes through and the second is refused.
        Assert.Equal((default(GameErrorCodes), GameErrorCodes.CanNotBuyAgain), (Buy(), Buy()));

        play.SkipTime(TimeSpan.FromDays(-364)).Restart();
        // 365 days forward and 364 back leave the clock one day after the start. The purchase
        // dated a year ahead must not block this day's, and the login days count 1, 2 and now 3.
        Assert.Equal((default(GameErrorCodes), GameErrorCodes.CanNotBuyAgain, 3), (Buy(), Buy(), play.Account.LoginDays));
        var store = play.Server.Get<Store>();
        var open = store.Transact(() => store.PeekAll<Lot>("").FindAll(lot => lot.IsOpen));
        Assert.All(open, lot => Assert.InRange(lot.EndsAt, play.Now(), play.Now() + 7 * TimeSpan.SecondsPerDay));
        // Needed because a check over an empty list passes.
        Assert.NotEmpty(open);
    }
}
