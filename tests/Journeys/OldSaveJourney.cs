using System.Diagnostics;
using System.IO.Compression;
using System.Text.Json;
using System.Text.Json.Serialization;
using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>Games saved by earlier versions go on. The files in tests/Saves are never made anew.</summary>
public class OldSaveJourney
{
    static void Unpack(string save, string folder) =>
        ZipFile.ExtractToDirectory(Path.Join(Folders.Project, "tests", "Saves", $"{save}.zip"), folder);

    /// <param name="hours">From the first day to shortly after the game was saved.</param>
    static Play Open(string save, double hours)
    {
        var play = Play.Launch().StopServer();
        GameClient.Stop();
        foreach (string folder in Directory.GetDirectories(play.Folder)) Directory.Delete(folder, recursive: true);
        Unpack(save, play.Folder);
        var store = play.SkipTime(TimeSpan.FromHours(hours)).StartServer().Server.Get<Store>();
        store.Verify();
        store.Transact(() => play.Server.Get<StoredAnswers>().Forget("100001")); // a journey's clock repeats the numbers of their calls

        // A column that no longer has its name there would be empty.
        JsonSerializerOptions strict = new(Json.Options) { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow };
        foreach (var rota in store.Transact(() => store.PeekAll<RotaInUse>(""))) JsonSerializer.Deserialize<GameConfigData>(rota.Text, strict);
        return play;
    }

    [Fact]
    public void The_first_version_s_game_opens_upgrades_and_plays()
    {
        using var play = Open("first", hours: 1);
        Assert.Equal(1, File.ReadAllBytes(Path.Join(play.Folder, "server", "server.db.format-1.backup"))[63]); // the schema's version

        var player = play.Restart().Account;
        Assert.Equal(("100001", "Old Hand", 97035, 785, 5, "Dozers", 20, 1),
            (player.Id, player.Name, player.Wallet[Currency.Coin], player.Wallet[Currency.Gold], player.Cards.Count, player.PartyNames[0],
                player.LastEpisode, player.LoginDays));
        Assert.Equal("Old Hand", play.Server.Get<Store>().Transact(() => play.Server.Get<Profiles>().Find("100001"))!.Name);
        foreach (string card in player.Parties[0]) play.Console.MonsterLevel(card, 40);
        play.Restart().PlayEpisode("21").AssertSameCollection();
        Assert.Equal(21, play.Account.LastEpisode);
    }

    [Fact]
    public void A_game_with_everything_under_way_goes_on_with_all_of_it()
    {
        using var play = Open("busy", hours: 42.01);
        play.Restart().AssertSameCollection();
        play.AssertBooksAgree();
        var player = play.Account;
        Assert.Equal(("Old Hand", 7, 10004, 98, "gold[60]"), (player.Name, player.Cards.Count, player.SubSections["2"],
            player.Energy.Count, player.PromisedRewards["hollants.pembraprod.gold60"]));
        Assert.Contains(player.Mail.Values, letter => letter.Reward == "gold[50];monster_13[1]");
        Assert.Equal((2, false), (player.Items["4"], player.Mail.Values.Any(letter => letter.Reward == "item_4[2]"))); // they lay in the mail

        play.OpenFriends().UntilSees("Bo").OpenChat().UntilSees("Good morning").OpenGuild().UntilSees("Ann has joined").Look("saved-guild");
        Assert.Equal(32, play.Me().Call<int>(Methods.Card.GetPriceInit_MethodName, new() { ["descId"] = "7" }));
        Assert.NotNull(play.Me().Call<RaidInfo>(Methods.Event.RaidInfo_MethodName).Boss);
        play.Me().Call(Methods.Card.SaleOver_MethodName, new() { ["auctionId"] = "1" });
        Assert.Equal(player.Wallet[Currency.GoldApple] + 29, play.Account.Wallet[Currency.GoldApple]);
        play.SkipTime(TimeSpan.FromDays(1)).Restart().AssertBooksAgree();
    }

    [Fact]
    public void A_raid_that_an_earlier_release_began_goes_on_with_the_dates_and_prizes_of_its_own_rota()
    {
        using var play = Open("raid", hours: 18.1).Restart();
        var turn = play.CurrentEvent();
        Assert.Equal(("27031105", 51, 60), (turn.Id, (turn.End - turn.Start) / 3600, (turn.Over - turn.Start) / 3600));
        play.EnterEvent().UntilSees("3,000").SkipTo(turn.Over + 60).Restart().AssertBooksAgree();
        Assert.Equal(2, play.Account.Mail.Values.Count(letter => letter.Reward == "coin[4321]"));
    }

    [Theory]
    [InlineData(37, false, 0)]
    [InlineData(38, false, 1)]
    [InlineData(38, true, 0)]
    public void Pudding_comes_by_mail_to_those_who_passed_his_episode_without_him(int episode, bool hasHim, int mails)
    {
        using var play = Play.Start(server =>
        {
            server.Edit(player => player.LastEpisode = episode);
            if (hasHim) server.Give("monster_89[1]");
        });
        int before = play.Account.Mail.Count;
        using (var database = Database.Open(Path.Join(play.StopServer().Folder, "server"), Upgrades.Steps))
            database.Value(Upgrades.Steps.Single(step => step.Contains("mail_pudding")));

        Assert.Equal(before + mails, play.StartServer().Account.Mail.Count);
        if (mails == 0) return;
        play.Restart().Settle().FromMore("MailBoxBtn").UntilSees("Pudding has been looking").Wait(1).Look("mail-pudding");
        play.Tap("Cell0").Settle().AssertBooksAgree();
        Assert.Contains("89", play.Account.Album.Keys);
    }

    [Fact]
    public void A_daily_pack_that_an_earlier_version_sold_stays_sold_for_the_day()
    {
        using var play = Play.Start();
        using (var database = Database.Open(Path.Join(play.StopServer().Folder, "server"), Upgrades.Steps))
        {
            database.Run("UPDATE documents SET json = json_set(json, '$.LastPurchases', json(?1)) WHERE kind = 'account' AND id = '100001'",
                """{"hollants.pembraprod.daily":{"Seconds":1804651201,"Day":"2027-03-10","EarlierDays":["2027-03-09"]}}""");
            database.Run(Upgrades.Steps.Single(step => step.Contains("EarlierDays")));
        }
        play.StartServer();
        Assert.DoesNotContain(PurchaseTaps.Daily, play.Me().Call<IapInit>(Methods.Iap.GetItemIdsV2_MethodName).ActiveItemIds!);
    }

    [Fact]
    public void A_tower_and_a_guild_raid_under_way_in_an_earlier_version_keep_their_floors_and_levels_paid()
    {
        using var play = Play.Start(server => server.Level(20)).SkipToEvent(EventType.Tower);
        play.Me().Approach("9004");
        string tower = play.CurrentEvent().Id;
        using (var database = Database.Open(Path.Join(play.StopServer().Folder, "server"), Upgrades.Steps))
        {
            Set("account", "Climb", $$"""{"EventId":"{{tower}}","Stars":[3,2]}""");
            Set("membership", "RaidPrizes", """{"EventId":"27031005","Levels":[1,2]}""");
            database.Run(Upgrades.Steps.Single(step => step.Contains("Climbs")));

            void Set(string kind, string property, string value) => database.Run(
                $"UPDATE documents SET json = json_set(json, '$.{property}', json(?1)) WHERE kind = '{kind}' AND id = '100001'", value);
        }
        var store = play.StartServer().Server.Get<Store>();
        store.Verify();
        Assert.Equal(102, play.Me().Call<TowerBaseInfo>(Methods.Event.TowerBaseInfo_MethodName).HighestEpisodePassed);
        Assert.Equal([1, 2], store.Transact(() => store.Peek<Membership>("100001"))!.RaidPrizes["27031005"]);
    }

    [Fact]
    public void An_upgrade_without_room_for_its_backup_leaves_no_half_one()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "A limit to the size of files stands for the full disk.");
        using var temp = new TempFolder();
        Unpack("first", temp.Folder);
        string folder = temp.PathOf("server");
        const string onFullDisk = "trap '' XFSZ; ulimit -f 40; exec \"$0\" server --data \"$1\"";
        var how = new ProcessStartInfo("bash", ["-c", onFullDisk, VirtualScreen.Program("Workbench"), folder]) { RedirectStandardError = true };
        how.Environment["DOTNET_EnableWriteXorExecute"] = "0"; // else the runtime itself asks for a larger file
        using var server = Process.Start(how)!;
        Assert.Contains("free space", server.StandardError.ReadToEnd());
        Assert.Equal([Database.FileName, "server.lock"], Directory.GetFiles(folder).Select(Path.GetFileName).Order());
    }

    [Fact]
    public void Steps_are_taken_all_or_none()
    {
        using var temp = new TempFolder();
        Unpack("first", temp.Folder);
        string folder = temp.PathOf("server");
        string[] steps = [.. Upgrades.Steps, Upgrades.Rename("account", "Name", "Title")];
        var error = Assert.Throws<ServerStartException>(() => Database.Open(folder, [.. steps, "DROP TABLE nothing;"]));
        Assert.Contains("left as it is", error.Message);
        using (var unchanged = Database.Open(folder, Upgrades.Steps[..1])) Assert.Equal(1L, unchanged.Value("PRAGMA user_version"));

        using var database = Database.Open(folder, steps);
        Assert.Equal("Old Hand", database.Value("SELECT json ->> 'Title' FROM documents WHERE kind = 'account'"));
        Assert.Contains("Title", Assert.Throws<JsonException>(new Store(database).Verify).Message);
    }
}
