/*
 * Plays the dramas of main and side episodes from the episode list and checks what they cost, pay
 * and record, also when calls are refused, answers are lost or downloads are damaged. A test
 * usually takes the Purse first, opens an episode, reads or skips its drama, and leaves through
 * Claim when a reward is due or Back when none is. It then compares the Purse with the earlier one
 * or with AfterFirst. Tests of downloads change files in a ServedCopy, which stands for the
 * server's content.
 */
using System.Text.Json.Nodes;
using Pembra.Bench;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>The dramas of episodes, from their cell to their reward, and all that can go wrong on the way.</summary>
public class DramaEpisodeJourney
{
    /// <summary>
    /// First is the title of episode 9, the next one for a fresh account, whose last episode is 8.
    /// Second shows up only once that is completed, so seeing it means that the way is open.
    /// InTheWood belongs to episode 19, whose drama is in the second chapter's file.
    /// </summary>
    const string First = "The Whole Valley Yawns", Second = "Acorns with Attitude", InTheWood = "Into the Wood", TryAgain = "Try again";

    [Fact]
    public void Read_to_the_end_it_pays_and_a_second_reading_costs_and_grants_nothing()
    {
        using var play = Play.Start();
        var before = Purse(play);
        play.OpenEpisodes("9").Tap(First).ReadTo("DREAMED").Look("episode-drama").ReadToTheEnd();
        Claim(play).UntilSees(Second).Wait(1).Look("episode-next");
        // Energy is down by the episode's cost and gold up by its reward. The same sum is expected
        // after the second reading, so that one neither costs nor pays.
        Assert.Equal(AfterFirst(before), Purse(play));

        play.Tap(First).ReadToTheEnd();
        Back(play);
        Assert.Equal(AfterFirst(before), Purse(play));
    }

    [Fact]
    public void Skipped_it_opens_the_way_and_keeps_its_reward_for_a_reading()
    {
        using var play = Play.Start();
        var before = Purse(play);
        play.OpenEpisodes("9").Tap(First).ReadTo("new keeper").Tap("SkipDrama");
        Back(play).UntilSees(Second).UntilSees("Read it to claim").Look("drama-skipped");
        // Skipping completes the episode: the energy is spent, but the gold is held back.
        Assert.Equal(AfterFirst(before, isRead: false), Purse(play));

        // A second skip still pays nothing, so the story is left through Back. Only the full
        // reading brings the reward, and over all three openings the energy is taken once.
        play.Tap(First).Tap("SkipDrama");
        Back(play).Tap(First).ReadToTheEnd();
        Claim(play);
        Assert.Equal(AfterFirst(before), Purse(play));
    }

    [Fact]
    public void The_last_drama_counts_as_read_even_when_skipped_and_waits_for_a_level_up()
    {
        using var play = Play.Start(server =>
        {
            server.Story(38);
            // One point short of the next range of experience, so that what the episode brings is
            // enough for a level up.
            server.Edit(player => player.Xp = GameTables.LoadBaked().UserLevels.Ranges[2].First - 1);
        });
        long gold = Purse(play).Gold;
        play.OpenEpisodes("39").Tap("Stay for Breakfast").ReadTo("ten minutes").Tap("SkipDrama");
        play.Find<PlayerLevelUpView>();
        // Three seconds on, the drama is still there behind the level up. Only the tap on OkBtn
        // lets the reward appear.
        Assert.True(play.Wait(3).Shows<DramaScreen>());
        play.Tap("OkBtn").Find<RewardClaimView>();
        gold += GameConfig.MainEpisodeMap.findById("39")!.RewardF.Amount(Currency.Gold);
        // The gold is there in spite of the skip, unlike in episode 9, and the episode has its
        // star.
        Assert.Equal((gold, 1), (Purse(play).Gold, play.Account.EpisodeStars[39]));
    }

    [Fact]
    public void A_side_story_opens_with_a_drama_that_pays_once()
    {
        using var play = Play.Start();
        var before = Purse(play);
        var coins = Player.Instance.Wallet.Coin;
        // Side stories pay coins, not gold. The second visit is skipped, and the balance is taken
        // after both, so a second cost or reward would show.
        play.OpenEpisodes("10001").Tap("Episode 1").ReadTo("small shield").Wait(0.5f).Look("side-story").ReadToTheEnd();
        Claim(play).UntilSees("Scrub and Scour").Tap("Episode 1").Tap("SkipDrama");
        Back(play);
        var drama = GameConfig.SubEpisodeMap.findById("10001")!;
        Assert.Equal((before.Energy - drama.Energy, coins + drama.RewardF.Amount(Currency.Coin)), (Purse(play).Energy, Player.Instance.Wallet.Coin));
    }

    [Fact]
    public void A_boss_speaks_before_and_after_its_battle()
    {
        using var play = Play.Start(server =>
        {
            server.Story(12);
            // Every card is raised to level 40 so that the battle is won and the closing drama
            // comes.
            foreach (string card in server.Account.Cards.Keys) server.MonsterLevel(card, 40);
        });
        play.OpenEpisodes("13").StartEpisode("13").ReadTo("Gloves up!");
        Assert.False(BattleManager.Exists);
        play.PlayOn(() => play.Sees("Not this one either"));
        // The victory is on record while the closing drama is still being read, so closing the
        // game here would not lose it.
        Assert.Equal(13, play.Account.LastEpisode);
        play.Settle().UntilSees("The Turnip Road");
    }

    /// <summary>
    /// Each row has a boss episode and words from the drama that follows a defeat there.
    /// </summary>
    [Theory]
    [InlineData(18, "both sides")]
    [InlineData(23, "lying down")]
    [InlineData(28, "the money")]
    [InlineData(33, "the exam")]
    public void Whoever_loses_to_a_boss_is_told_once_what_helps(int episode, string end)
    {
        using var play = Play.Start(server =>
        {
            server.Story(episode - 1);
            // A party of one monster makes sure that the battle is lost.
            server.Edit(player => player.Parties[0] = [server.Monster("20017")]);
        });
        play.OpenEpisodes($"{episode}").StartEpisode($"{episode}").PlayOn(() => play.Sees(end));
        play.Wait(1).Look($"drama-lost-{episode}").PlayOn(play.Shows<GenericDialog>).Wait(1).Look($"drama-lost-{episode}-advice").Settle();
        Assert.Equal(episode - 1, play.Account.LastEpisode);
        // The second try is lost as well, and the check given to Settle runs along the way, as the
        // words could otherwise come and go unseen.
        play.StartEpisode($"{episode}").Settle(() => Assert.False(play.Sees(end)));
    }

    /// <summary>
    /// Only the lack of coins is explained in a window, which has to be closed before the way back
    /// is free.
    /// </summary>
    [Theory]
    [InlineData(GameErrorCodes.NoEnoughCurrencyTypeCoin, true)]
    [InlineData(GameErrorCodes.BadRequest, false)]
    [InlineData(GameErrorCodes.PleaseReturnToMainPage, false)]
    public void A_refused_completion_leads_back_with_nothing_taken_or_recorded(GameErrorCodes refusal, bool hasWindow)
    {
        using var play = Play.Start();
        var before = Purse(play);
        // Set up when the drama is already open and for the completing call alone, so that opening
        // the episode is not what gets refused.
        play.OpenEpisodes("9").Tap(First).ReadTo("new keeper").Console.FailNextCall(refusal, "story.endEpisode");
        play.Tap("SkipDrama");
        if (hasWindow) play.Tap("OK");
        Back(play);
        // Energy too is as before, since it is taken on completion. Server and client must both
        // still stand at episode 8.
        Assert.Equal((before, 8, 8), (Purse(play), play.Account.LastEpisode, Player.Instance.StoryData.LastEpisodeIdRead));
        Assert.False(play.Sees(Second));
    }

    [Fact]
    public void With_the_server_away_and_then_an_answer_lost_the_reward_comes_once()
    {
        using var play = Play.Start();
        var before = Purse(play);
        play.OpenEpisodes("9").Tap(First).ReadTo("Home by tea").StopServer().ReadToTheEnd().UntilSees(TryAgain)
            .Wait(0.5f).Look("server-away");
        // The server will carry out the next call but its answer gets lost. Waiting for
        // LastEpisode to be 9 makes sure of that before the second tap, which repeats a completion
        // already on record; the reward must not be doubled.
        play.StartServer().Console.LoseNextAnswer();
        play.Tap(TryAgain).Until(() => play.Account.LastEpisode == 9).Tap(TryAgain);
        Claim(play).UntilSees(Second);
        Assert.Equal(AfterFirst(before), Purse(play));
    }

    [Fact]
    public void Closed_in_the_middle_the_drama_is_still_new()
    {
        using var play = Play.Start();
        var before = Purse(play);
        play.OpenEpisodes("9").Tap(First).ReadTo("DREAMED").Restart();
        // The instance is static, so the restart has to clear it, or the drama would count as
        // still showing.
        Assert.Null(DramaScreen.IsShowingInstance);
        // Opening and reading cost nothing until the end, so leaving midway needs no refund.
        Assert.Equal(before, Purse(play));

        play.OpenEpisodes("9").Tap(First).ReadToTheEnd();
        Claim(play);
        Assert.Equal(AfterFirst(before), Purse(play));
    }

    [Theory]
    [InlineData("missing")]
    [InlineData("cut")]
    [InlineData("altered")]
    public void A_damaged_download_is_not_kept_and_is_asked_for_again(string damage)
    {
        using var served = new ServedCopy();
        using var play = Play.Start(server => server.Story(18), content: served.Folder);
        var before = Purse(play);
        // Kept in a variable because ChapterTwo finds the file by looking for it, which would
        // throw once it is deleted.
        string file = ChapterTwo(served);
        byte[] sound = File.ReadAllBytes(file);
        // A cut file lacks its last 40 bytes. The altered one has just a space added, which JSON
        // allows, so parsing alone would not notice.
        if (damage == "missing") File.Delete(file);
        else File.WriteAllBytes(file, damage == "cut" ? sound[..^40] : [.. sound, (byte)' ']);

        play.OpenEpisodes("19").Tap(InTheWood).UntilSees(TryAgain).Wait(0.5f).Look("download-failed");
        // Nothing of the bad file may stay on the device, or the next try could take it for the
        // real one.
        Assert.Empty(Directory.GetFiles(DramaDownloadManager.localConfigPath, "pve-2*"));
        Assert.Equal(before, Purse(play));

        File.WriteAllBytes(file, sound);
        play.Tap(TryAgain).UntilSees("dream crumbs");
    }

    [Fact]
    public void A_server_with_newer_content_says_so_instead_of_losing_the_way()
    {
        using var served = new ServedCopy();
        using var play = Play.Start(server => server.Story(18), content: served.Folder);
        play.OpenEpisodes("19");
        // The list is already open when the chapter goes and the version changes, so the tap asks
        // for a file the server no longer has. A notice of new content must come, not an offer to
        // try again.
        File.Delete(ChapterTwo(served));
        Renew().Tap(InTheWood).UntilSees("Something new has arrived", seconds: 1);

        play.Restart().UntilListening();
        Renew().UntilSees("Something new has arrived"); // the push line hears of it first

        Play Renew()
        {
            // One space changes the version file but not its meaning, which is enough for the
            // server to count as newer after its start.
            play.StopServer();
            File.AppendAllText(served.PathOf(GameTables.VersionFile), " ");
            return play.StartServer();
        }
    }

    [Theory]
    [InlineData("../pve-2.json", "{}")]
    [InlineData("pve-2.json", "{ \"pveDrama\": [")]
    public void A_file_that_would_leave_its_folder_or_cannot_be_read_brings_a_notice(string name, string text)
    {
        using var served = new ServedCopy();
        var version = JsonNode.Parse(File.ReadAllText(served.PathOf(GameTables.VersionFile)))!;
        File.WriteAllText(served.PathOfDownload("config/" + name), text);
        // The checksum is that of the file just written, so it matches, and the refusal must come
        // from the name in one row and from the unreadable text in the other.
        version["pve"]!["2"] =
            new JsonObject { ["fileName"] = name, ["version"] = IOUtils.Sha256Checksum(served.PathOfDownload("config/" + name)) };
        File.WriteAllText(served.PathOf(GameTables.VersionFile), version.ToJsonString());
        using var play = Play.Start(server => server.Story(18), content: served.Folder);
        var before = Purse(play);

        play.OpenEpisodes("19").Tap(InTheWood).UntilSees("got smudged").Wait(1).Look("drama-unavailable").Tap("OK").Wait(1);
        Assert.True(play.CanTap(InTheWood) && !play.Shows<DramaScreen>());
        // Searched through the whole folder of the game, as the first name would place the file
        // outside its usual directory.
        Assert.Empty(Directory.GetFiles(play.Folder, "pve-2.json", SearchOption.AllDirectories));
        Assert.Equal(before, Purse(play));
    }

    [Fact]
    public void A_retold_battle_whose_second_drama_cannot_be_fetched_leads_back_to_the_list()
    {
        // Side story 10002 is already finished, so this is a retelling. Its dramas are spoilt only
        // after the start, when the first one is showing.
        using var play = Play.Start(server => server.Edit(player => player.SubSections["1"] = 10002));
        play.OpenEpisodes("10002").StartEpisode("10002").Wait(1).SpoilDramas(version => version.SubDramaConfig!["1"]);

        play.Tap("SkipDrama").Until(() => play.Shows<SubSectionScreen>() && !play.Shows<DramaScreen>()).Wait(1)
            .Look("win-drama-lost").Settle();
        // Progress is neither lost nor moved: 10003 stays open and 10002 the last on record.
        Assert.True(play.CanTap(play.Cell("10003")!.Node));
        Assert.Equal(10002, play.Account.SubSections["1"]);
    }

    [Fact]
    public void Requests_share_one_download_whose_files_outlast_a_restart_unless_they_were_spoilt()
    {
        using var served = new ServedCopy();
        using var play = Play.Start(content: served.Folder);
        var answers = new List<bool>();
        DramaDownloadManager.Instance.EnsureSubDramaDownloaded("1", answers.Add);
        // Taken after the first request. The second must send nothing, yet both get their answer.
        int downloads = Http.Sent;
        DramaDownloadManager.Instance.EnsureSubDramaDownloaded("1", answers.Add);
        Assert.Equal(downloads, Http.Sent);
        play.Until(() => answers.Count == 2);

        // The server no longer has the file, so a good answer after the restart must come from
        // what the device kept, although one local file is overwritten with nonsense.
        File.Delete(Directory.GetFiles(served.PathOfDownload("config"), "sub-1.*").Single());
        File.WriteAllText(Directory.GetFiles(DramaDownloadManager.LOCAL_LOC, "*sub*").Single(), "spoilt");
        play.Restart();
        DramaDownloadManager.Instance.EnsureSubDramaDownloaded("1", answers.Add);
        play.Until(() => answers.Count == 3);
        Assert.Equal([true, true, true], answers);
        // A good answer is not enough: the lines themselves must have been loaded.
        Assert.StartsWith("Psst!", LocManager.DramaLineForSub("4001001"));
    }

    /// <summary>
    /// Single throws unless there is exactly one such file.
    /// </summary>
    static string ChapterTwo(ServedCopy served) => Directory.GetFiles(served.PathOfDownload("config"), "pve-2.*").Single();

    /// <summary>
    /// Use it where a reward must come: it looks for the reward's window before it settles
    /// everything.
    /// </summary>
    static Play Claim(Play play)
    {
        play.Find<RewardClaimView>();
        return play.Settle();
    }

    /// <summary>
    /// Use it where no reward is due. A window left open over the home button would keep this from
    /// ending.
    /// </summary>
    static Play Back(Play play) => play.Until(() => !play.Shows<DramaScreen>() && play.CanTap("homeBtn")).Wait(1);

    /// <summary>The purse once the first drama is paid for and, when it was read, its reward claimed.</summary>
    static (int Energy, long Gold) AfterFirst((int Energy, long Gold) before, bool isRead = true)
    {
        var drama = GameConfig.MainEpisodeMap.findById("9")!;
        return (before.Energy - drama.Energy, before.Gold + (isRead ? drama.RewardF.Amount(Currency.Gold) : 0));
    }

    /// <summary>What the player sees, which must be what the server holds.</summary>
    static (int Energy, long Gold) Purse(Play play)
    {
        (int, long) seen = (Player.Instance.PlayerEnergyData.Available, Player.Instance.Wallet.Gold);
        // Every reading of the purse is thus also a check that client and server agree.
        Assert.Equal((play.Server.Get<Energies>().Current(play.Account), play.Account.Wallet[Currency.Gold]), seen);
        return seen;
    }
}
