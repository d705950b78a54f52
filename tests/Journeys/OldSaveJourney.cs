using System.Diagnostics;
using Pembra.Bench;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>Games saved by earlier versions go on. The folders in tests/Saves are never made anew.</summary>
public class OldSaveJourney
{
    static void Unpack(string save, string folder)
    {
        string source = Path.Join(Folders.Project, "tests", "Saves", save);
        foreach (string file in Directory.GetFiles(source, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Join(folder, Path.GetRelativePath(source, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }

    [Fact]
    public void The_first_version_s_game_opens_upgrades_and_plays()
    {
        using var play = Play.Launch().StopServer();
        GameClient.Stop();
        foreach (string folder in Directory.GetDirectories(play.Folder)) Directory.Delete(folder, recursive: true);
        Unpack("first", play.Folder);
        play.SkipTime(TimeSpan.FromHours(1)).StartServer().Server.Get<Store>().Verify();
        Assert.Equal(1, File.ReadAllBytes(Path.Join(play.Folder, "server", "server.db.format-1.backup"))[63]); // the schema's version

        var player = play.Restart().Account;
        Assert.Equal(("100001", "Old Hand", 97035, 785, 5, "Dozers", 20),
            (player.Id, player.Name, player.Wallet[Currency.Coin], player.Wallet[Currency.Gold], player.Cards.Count, player.PartyNames[0],
                player.LastEpisode));
        Assert.Equal("Old Hand", play.Server.Get<Store>().Transact(() => play.Server.Get<Profiles>().Find("100001"))!.Name);
        foreach (string card in player.Parties[0]) play.Console.MonsterLevel(card, 40);
        play.Restart().PlayEpisode("21").AssertSameCollection();
        Assert.Equal(21, play.Account.LastEpisode);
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
        Assert.Contains("Title", Assert.Throws<System.Text.Json.JsonException>(new Store(database).Verify).Message);
    }
}
