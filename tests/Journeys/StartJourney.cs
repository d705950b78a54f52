/*
 * Walks the client from the title to the home screen and disturbs it on the way with lost servers,
 * spoilt content, odd answers, failed downloads and restarts. Play.Launch serves tests that need a
 * machine without a player, Play.Start those that need a registered one; Relaunch leads back to
 * the title and GoHome on to the home screen. Faults are armed before the step that should meet
 * them, through Tell, the test server or a listener on NotificationCenter.InitProgress that
 * removes itself. IsHome is the sign that a start got through.
 */
using System.Reflection;
using Pembra.Bench;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>From the logo to the home screen, and everything that can come between.</summary>
public class StartJourney
{
    /// <summary>
    /// Exists guards Instance, as the waiting loops also ask while no game is set up yet.
    /// </summary>
    static bool IsHome => Game.Exists && Game.Instance.CurrentState == GameState.GAME_HOME;

    [Fact]
    public void The_first_start_walks_from_the_logo_to_the_home_screen_and_the_second_finds_the_same_player()
    {
        using var play = Play.Launch();
        string folder = Folders.Persistent;
        GameClient.Start(folder, play.Server.Address, showLogo: true);
        play.Find<CompanyLogoEffect>();
        play.Wait(1.5f).Look("logo");
        Assert.False(play.CanTap("StartBtn"));
        var title = play.UntilSees("Tap to begin").Wait(3).Look("title").Find<GameInitLoadingView>();
        Assert.Equal("", play.Console.Players());

        var tips = new List<string>();
        // The condition doubles as a recorder: Until calls it again and again, so it collects the
        // tips shown along the way.
        play.Tap("StartBtn").Until(() =>
        {
            tips.Add(title.tipsField.text);
            return IsHome;
        });
        Assert.Equal(8, tips.Distinct().Count());
        play.UntilSees("Day 1").Tap("ExitBtn").UntilSees(play.Account.Name).Look("home");
        Assert.False(play.Shows<GameInitLoadingView>());

        // Files that are up to date stay as they are; those of older versions go.
        string players = play.Console.Players(), stale = Path.Join(folder, "config", "last-year");
        var files = Directory.GetFiles(Path.Join(folder, "loc")).ToDictionary(file => file, File.GetLastWriteTimeUtc);
        File.WriteAllText(stale, "");
        play.Restart();
        Assert.Equal(players, play.Console.Players());
        Assert.All(files, file => Assert.Equal(file.Value, File.GetLastWriteTimeUtc(file.Key)));
        Assert.False(File.Exists(stale));
    }

    /// <summary>
    /// The columns are a name for the picture, the command that causes the trouble, the notice as a
    /// text key or as plain words, the command that ends the trouble, and the button that leads on.
    /// Without a remedy the fault strikes one call and is then used up; without a button a relaunch
    /// is the way on.
    /// </summary>
    [Theory]
    [InlineData("ban", "ban 7", "suspended until", "ban 0", null)]
    [InlineData("upgrade", "upgrade true", "Please update", "upgrade false", null)]
    [InlineData("maintenance", "maintenance true", "error_ServerMaintain", "maintenance false", "OK")]
    [InlineData("clock", "fail-next-call BadRequestClockOutOfSync", "error_BadRequestClockOutOfSync", null, "OK")]
    [InlineData("other-device", "fail-next-call PlayerLoginOnAnotherDevice friend.getFriends", "error_PlayerLoginOnAnotherDevice", null, "OK")]
    [InlineData("sent-home", "fail-next-call PleaseReturnToMainPage user.load", "could not be loaded", null, "reboot_label")]
    [InlineData("broken-player", "fail-next-call InternalError user.load", "could not be loaded", null, "reboot_label")]
    public void What_keeps_the_player_out_has_its_notice_and_a_way_on(string name, string trouble, string notice, string? remedy,
        string? button)
    {
        using var play = Play.Start();
        Tell(play, trouble);
        play.Relaunch().Tap("StartBtn").UntilSees(Words(notice)).Wait(4).Look($"start-{name}");
        Assert.False(IsHome);
        // Four seconds after the notice there must still be just one dialog, so the same trouble
        // may not pile up notices.
        Assert.Single(PopupManager.Instance.GetOpenDialogs());

        // The cause goes first, since the way on starts the game over and would run into the same
        // trouble again.
        if (remedy != null) Tell(play, remedy);
        if (button is null) play.Relaunch(); // only the store or the calendar can help
        else play.Tap(Words(button));
        play.GoHome();
    }

    [Theory]
    [InlineData("key")]
    [InlineData("tables")]
    [InlineData("texts")]
    public void Content_that_cannot_be_used_ends_in_a_restart_and_not_in_a_standing_bar(string spoilt)
    {
        using var play = Play.Launch().ExpectError("Game Config Wrong File Format");
        // The listener spoils the content once and then takes itself off, so the restart behind
        // the OK button finds unspoilt content and can reach the home screen.
        NotificationCenter.InitProgress += Spoil;
        play.Tap("StartBtn").UntilSees("lost on the way in").Tap("OK").GoHome();
        // This is where "../outside" would land if the name were followed out of the config
        // folder.
        Assert.False(File.Exists(Path.Join(Folders.Persistent, "outside")));

        void Spoil(float percent, string? tips)
        {
            // At 20 percent the version info has arrived, but its entries can still be changed
            // before they are put to use.
            if (percent != 20) return;
            NotificationCenter.InitProgress -= Spoil;
            var version = VersionManager.Instance.VersionInfo!;
            if (spoilt == "key") version.EncryptedConfigs![0].EncryptionKey = "not the real one";
            else (spoilt == "tables" ? version.EncryptedConfigs![0] : version.MainBundles![LocaleCode.EN_US]).FileName = "../outside";
        }
    }

    [Fact]
    public void A_game_closed_while_it_registers_finds_its_player_at_the_next_start()
    {
        using var play = Play.Launch().Tap("StartBtn");
        play.Until(() => play.Console.Players() != ""); // the answer is still on its way
        // The server has stored the player while the client knows nothing of it yet. The next
        // start must find that player again instead of registering a second one.
        Assert.Null(DeviceManager.Instance.Account);
        Assert.Single(play.Restart().Console.Players().Split('\n'));
    }

    [Fact]
    public void A_server_that_goes_away_at_any_step_is_asked_again()
    {
        // Each round pulls the plug one request later, on a new machine, until a start gets through untouched.
        int every = Runs.Count(few: 2, all: 1), interrupted = 0;
        // Round 0 stops at the requests already sent, and each later round lets the start get
        // further by the step. The loop ends when a start finishes before its turn comes, so a
        // start with more requests gets more rounds by itself.
        for (int request = 0; ; request += every, interrupted++)
        {
            using var play = Play.Launch().Tap("StartBtn");
            int last = Http.Sent + request;
            play.Until(() => Http.Sent >= last || IsHome, 30);
            if (IsHome || InitActionManager.Finished) break;

            // Without the server the start either stops at a dialog or reaches home because it
            // needs nothing more; both are accepted within the limit of 30.
            play.StopServer().Until(() => IsHome || play.Shows<GenericDialog>(), 30).Wait(0.5f).Look("start-retry").StartServer();
            while (!IsHome)
            {
                // Answers the dialog at the end of the list with its last button that can be
                // tapped, until the start gets through.
                if (PopupManager.Instance.GetOpenDialogs() is [.., GenericDialog retry])
                    play.Tap(retry.Buttons.Last(button => play.CanTap(button.Node)).Node);
                play.Wait(0.5f).Until(() => IsHome || play.Shows<GenericDialog>(), 30).Wait(0.5f);
            }
            Assert.Single(play.Console.Players().Split('\n'));
        }
        // Keeps the test from passing with a loop that ended before it had interrupted anything
        // much.
        Assert.True(interrupted >= 3);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(8)] // the stored token has run out
    public void A_server_that_has_lost_the_account_says_so_and_offers_a_new_game(int daysLater)
    {
        using var play = Play.Start(server => server.Level(20));
        GameClient.Stop();
        // StopServer runs while the path is being built, so the server is down before its data is
        // deleted.
        Directory.Delete(Path.Join(play.StopServer().Folder, "server"), recursive: true);
        play.SkipTime(TimeSpan.FromDays(daysLater)).StartServer().Relaunch();

        // Restart brings back the same message. The list is still empty afterwards, which shows
        // that no new player is made behind the user's back.
        play.Tap("StartBtn").UntilSees("doesn't know your account").Wait(1).Look("start-unknown-account").Tap("Restart");
        play.Tap("StartBtn").UntilSees("doesn't know your account").Wait(1);
        Assert.Equal("", play.Console.Players());
        play.Tap("New game").GoHome();
        // The lost player was at level 20, so an Xp of 0 shows that this is a new one.
        Assert.Equal(0, play.Account.Xp);
    }

    [Theory]
    [InlineData("""{"d":[{},{"mainE":7}]}""")]
    [InlineData("""{"d":[{}]}""")]
    [InlineData("{}")]
    public void A_first_answer_that_makes_no_sense_is_asked_for_again(string answer)
    {
        using var play = Play.Start();
        using var impostor = new Impostor();
        GameClient.Start(Folders.Persistent, impostor.Address, showLogo: false);
        // The impostor answers only when told to, so steps that wait for the network would hold up
        // the test.
        play.WaitsForNetwork = false;
        play.Tap("StartBtn");
        // The second round needs a new pending request, which comes only if the client has
        // rejected the first answer and asked again.
        for (int attempt = 0; attempt < 2; attempt++)
        {
            play.Until(() => Http.Pending > 0);
            impostor.Answer(System.Text.Encoding.UTF8.GetBytes(answer));
            Http.WaitForPending();
        }
    }

    [Theory]
    [InlineData(EventType.Raid)]
    [InlineData(EventType.Tower)]
    public void The_game_starts_without_an_event_whose_state_makes_no_sense(EventType type)
    {
        using var play = Play.Start(server => server.Level(20)).SkipToEvent(type).Relaunch().Tap("StartBtn").Until(() => ChatManager.Exists);
        var mishaps = play.Server.Get<Mishaps>();
        // The bad answer stands for two steps only. Later requests get real ones, so the game
        // first starts without the event's model and can still enter the event after settling.
        mishaps.ReadyAnswer = "nonsense";
        play.Step(2);
        mishaps.ReadyAnswer = null;
        play.Until(() => IsHome, 30);
        Assert.Null(type == EventType.Raid ? RaidEventManager.Instance.RaidModel : TowerEventManager.Instance.TowerModel);
        play.Settle().EnterEvent();
    }

    [Fact]
    public void Secrets_that_an_earlier_version_kept_in_the_clear_are_moved()
    {
        using var play = Play.Start();
        string[] keys = ["p_account", "p_token"], secrets = [.. keys.Select(Secrets.Get)];
        // The new folder holds nothing but the clear settings written below, as if an earlier
        // version had left them there. The secrets had to be read before this, to have something
        // to compare with.
        Folders.Persistent = Path.Join(play.Folder, "earlier");
        foreach (var (key, secret) in keys.Zip(secrets)) Settings.SetString(key, secret);
        Settings.Save();

        GameClient.Start(Folders.Persistent, showLogo: false);
        play.GoHome();
        // One player means that the account was recognised from the old settings and no second one
        // was registered.
        Assert.Single(play.Console.Players().Split('\n'));
        Assert.Equal(secrets[0], Secrets.Get(keys[0]));
        // Contains is passed as a method of the file's text, so neither of the two secrets may
        // occur anywhere in it.
        Assert.DoesNotContain(secrets, File.ReadAllText(Path.Join(Folders.Persistent, "preferences.json")).Contains);
    }

    [Fact]
    public void Mail_to_support_names_the_player_and_goes_to_the_address_that_the_server_gave_last()
    {
        using var play = Play.Start();
        string builtIn = Deployment.Current.SupportEmail, id = play.Account.Id;
        List<string> opened = [];
        var outer = Platform.OpenLink;
        // Collects the links instead of opening them. The outer handler is put back before the
        // links are compared, so a mismatch there cannot leave this one in place.
        Platform.OpenLink = address => opened.Add(address.AbsoluteUri);

        // A question mark and an equals sign in the address would start mail parameters if they
        // went into the link as they are; they must come out as %3F and %3D.
        Settings.SetString("Runtime.support.by.email", "old?attach=key@pembra.example");
        play.Relaunch().Tap("ContactUsBtn").UntilSees("old?attach=key@pembra.example").Wait(1).Look("start-support").Tap("Write");
        // Going home replaces the stored address, so the next visit to the title shows the
        // built-in one.
        play.Wait(1).GoHome().Relaunch().Tap("ContactUsBtn").UntilSees(builtIn).Tap("Copy");
        Assert.Equal(builtIn, Clipboard.Text);

        Tell(play, "fail-next-call BadRequest user.load");
        play.Tap("StartBtn").UntilSees("could not be loaded").Tap("Write to us").UntilSees("lost on the way in");
        Platform.OpenLink = outer;
        Assert.Equal($"mailto:old%3Fattach%3Dkey@pembra.example?subject=Please%20Help&body=User%3A%20{id}%3A{id}", opened[0]);
        Assert.Matches($"^mailto:{builtIn}.subject=Game%20Error&body=.*5.*%20playerid%3D{id}$", opened[1]);
    }

    [Fact]
    public void A_window_on_the_title_has_all_its_pictures()
    {
        using var play = Play.Start();
        foreach (string atlas in new[] { "Share", "Share2" })
            while (SpritesCache.IsAtlasLoaded(atlas)) SpritesCache.RemoveSpriteFramesFromAtlas(atlas); // as in a new process

        List<string> warnings = [];
        void Note(LogLevel level, string text, Exception? cause) => warnings.Add(text);
        // Missing pictures are found by their log lines. Log.Written outlives the test, so the
        // same function has to be taken off again below.
        Log.Written += Note;
        play.Relaunch().Tap("ContactUsBtn").UntilSees("Write").Wait(0.5f).Look("title-window");
        Log.Written -= Note;
        Assert.DoesNotContain(warnings, text => text.Contains("is missing"));
    }

    [Fact]
    public void A_download_with_the_wrong_digest_leaves_nothing_behind_and_says_so()
    {
        using var play = Play.Start();
        var file = VersionManager.Instance.VersionInfo!.EncryptedConfigs![0];
        string url = $"{ServerUrlManager.CDN_URL}config/{file.FileName}";
        string folder = Directory.CreateDirectory(Path.Join(play.Folder, "new")).FullName;
        Exception? failure = null;

        IOUtils.Download(url, Path.Join(folder, "tables"), "not-its-digest", checkHash: true).Subscribe(_ => { }, error => failure = error);
        play.Until(() => failure != null);
        Assert.Equal("fail to download " + url, failure!.Message);
        // Neither the finished file nor a partial one may be left in the folder.
        Assert.Empty(Directory.GetFiles(folder));

        failure = null;
        // No step is run before the check: a name that leads out of the folder has to be refused
        // at once, during Subscribe.
        ContentFolder.Config.Fetch(new() { FileName = "../outside" }).Subscribe(_ => { }, error => failure = error);
        Assert.IsType<IOException>(failure);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_failed_download_leaves_the_back_key_alive_and_asks_nothing_after_a_restart(bool restarts)
    {
        using var play = Play.Start().StopServer();
        var file = VersionManager.Instance.VersionInfo!.EncryptedConfigs![0];
        // With the local copy gone and the server down, Fetch has to try a download, and the
        // download fails.
        File.Delete(ContentFolder.Config.LocalPath + file.FileName);
        string? path = null;
        ContentFolder.Config.Fetch(file).Subscribe(fetched => path = fetched, _ => { });
        if (restarts)
        {
            // The scene has to change while the request is still open, so the steps must not wait
            // for the network here. An old request that still asked to be retried would show its
            // dialog within the 60 that follow.
            play.WaitsForNetwork = false;
            World.LoadScene(Bootstrap.FirstScene);
            play.Step(3).WaitsForNetwork = true;
            Assert.False(play.Wait(60).Shows<GenericDialog>());
            return;
        }
        // The back key must open its own dialog after the retry; a lock left over from the failed
        // download would swallow it.
        play.UntilSees("Try again").StartServer().Tap("Try again").Until(() => path != null).Wait(0.5f).Back().Find<GenericDialog>();
    }

    [Fact]
    public void Bundles_that_the_start_needs_are_offered_and_borrow_the_bar()
    {
        using var play = Play.Launch();
        List<AssetBundleData> needed = [];
        NotificationCenter.InitProgress += MarkTwo;
        play.Tap("StartBtn").UntilSees("waiting at the gate").Wait(1).Look("start-download");
        // MarkTwo has filled the list by now, and none of its bundles may be on the disk before
        // the player agrees to the download.
        Assert.DoesNotContain(needed, bundle => bundle.IsFileExits);

        play.Tap("Download").Until(() => IsHome);
        Assert.Equal(2, needed.Count(bundle => bundle.IsFileExits));

        void MarkTwo(float percent, string? tips)
        {
            if (percent != 20) return; // the manifest is in, and nobody has looked at it yet
            NotificationCenter.InitProgress -= MarkTwo;
            needed = AssetsManifestManager.Instance.GetNeedDownloadList()[..2];
            needed.ForEach(bundle => bundle.isInitDownload = true);
        }
    }

    [Theory]
    [InlineData("20_abc", true)]
    [InlineData("21_gone", false)]
    [InlineData("../../../secrets.bin", false)]
    public void The_title_shows_a_downloaded_card_or_else_a_built_in_one(string stored, bool isDownloaded)
    {
        using var play = Play.Launch();
        // Packs a picture from the assets under the name 20, so the sprite's name tells the
        // downloaded card from the built-in ones, 13 to 15.
        byte[] bundle = AssetBundle.Pack([new("20.webp", Assets.Load<TextAsset>("Textures/HomeBG/2")!.Bytes)]);
        SafeFiles.Write(AssetsManifestManager.CachePath + "textures/loadingcard/20_abc", bundle);
        LocalData.SaveData(LocalDataType.Game_Init_Card, stored);
        Assert.Matches(isDownloaded ? "^20$" : "^1[345]$", play.Relaunch().Find<GameInitLoadingView>().backgroundBG.Sprite!.Name);
    }

    [Fact]
    public void A_restart_returns_to_the_title_and_leaves_nothing_of_the_old_run()
    {
        using var play = Play.Start();
        (int Objects, int Listeners)? first = null;
        long memory = 0;
        for (int round = 0; round < Runs.Count(few: 6, all: 200); round++)
        {
            // Only weak references come back from the function. A strong one held here would keep
            // the old run alive and make the check after the collection fail.
            var old = OldRun();
            Game.Reload();
            play.Step(3);
            Assert.True(play.CanTap("StartBtn") && !play.Shows<CompanyLogoEffect>());
            // The counts after the first reload are the measure for the later rounds, so an object
            // or listener that each restart leaves behind shows up as a difference.
            first ??= (World.ObjectCount, Listeners());
            Assert.Equal(first, (World.ObjectCount, Listeners()));

            play.GoHome();
            long used = GC.GetTotalMemory(forceFullCollection: true);
            Assert.Empty(old.Where(part => part.IsAlive).Select(part => part.Target!.GetType().Name));
            // Later rounds may use at most 3 << 20 = 3,145,728 bytes more than round 2. Using less
            // is fine, hence the lowest possible lower bound.
            if (round == 2) memory = used; // by now every loading card has had its chance to be cached
            else if (round > 2) Assert.InRange(used - memory, long.MinValue, 3 << 20);
        }

        static WeakReference[] OldRun() => [new(Game.Instance), new(Player.Instance), new(GameConfig.Tables), new(World.Find<HomeScreen>())];

        // An event declared like a field keeps its listeners in a private static delegate field,
        // which reflection can reach. A field without listeners is null and counts as 0.
        static int Listeners() => typeof(NotificationCenter).GetFields(BindingFlags.Static | BindingFlags.NonPublic)
            .Sum(list => (list.GetValue(null) as Delegate)?.GetInvocationList().Length ?? 0);
    }

    /// <summary>
    /// One second on either side of half an hour. Minimise takes minutes, and dividing by 60.0
    /// keeps the fraction: 1799 seconds are about 29.98 minutes, where whole numbers would give 29.
    /// </summary>
    [Theory]
    [InlineData(30 * 60 - 1, false)]
    [InlineData(30 * 60 + 1, true)]
    public void A_long_absence_restarts_the_game(int seconds, bool restarts)
    {
        using var play = Play.Start();
        Assert.Equal(restarts, play.Minimise(seconds / 60.0).CanTap("StartBtn"));
    }

    [Theory]
    [InlineData("简体中文", "点击开始", "要暂时离开")]
    [InlineData("繁體中文", "點擊開始", "要暫時離開")]
    [InlineData("日本語", "タップしてはじめる", "はなれますか？")]
    [InlineData("한국어", "터치하여 시작", "잠시 떠날까요?")]
    public void Another_language_restarts_the_game_and_stays(string language, string prompt, string question)
    {
        using var play = Play.Start();
        SystemInfoView.Show();
        play.Tap("ChangeLocaleBtn").Tap(language).UntilSees(prompt);
        // The relaunch proves that the choice was stored and not just applied to the running game.
        play.Relaunch().UntilSees(prompt).Look($"title-{LocManager.DefaultLocale}");
        play.GoHome().Back().UntilSees(question).Wait(0.5f).Look($"home-{LocManager.DefaultLocale}");
    }

    [Fact]
    public void Ten_taps_on_a_corner_of_the_title_choose_the_download_server()
    {
        using var play = Play.Launch();
        for (int tap = 0; tap < 9; tap++) play.Tap("SetCdnIp");
        Assert.False(play.Shows<GenericDialog>());
        play.Tap("SetCdnIp").Tap("Asia").Tap("OK");
        Assert.Equal(2, LocalData.Get<int>(LocalDataType.GameCdn));
    }

    /// <summary>
    /// Checks the console's reply, so a mistyped command fails here and not later as trouble that
    /// never came.
    /// </summary>
    static void Tell(Play play, string command) => Assert.EndsWith("ok", play.Console.Run(command));

    /// <summary>The first line of a dialog text by its key; any other words as they are.</summary>
    static string Words(string keyOrWords) =>
        VLoc.Exists("dialog", keyOrWords) ? LocManager.DialogString(keyOrWords).Split(["<br/>", "{"], StringSplitOptions.None)[0] : keyOrWords;
}
