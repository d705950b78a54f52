/*
 * Runs the client's calls through JRPC against a local server, or against a bare socket in its
 * place, and checks what the caller hears when answers are lost, late, refused or repeated. Each
 * test builds its own NetworkGame, logs in where a token is needed, and calls WithDialogs before
 * it waits for a window with Shows or Press. Faults are armed on game.Server.Console just before
 * the call that is to meet them. Frames are stepped by hand, and Until is for waits that depend on
 * sockets. Disposing the game asserts that no error was logged, so a test can still fail at its
 * very end.
 */
using System.Net.Sockets;
using System.Text.Json;
using Pembra.Bench;
using Pembra.Rpc;
using static Pembra.Tests.NetworkGame;

namespace Pembra.Tests;

public class CallJourney
{
    /// <summary>
    /// The key of a dialog text, not the label itself: Shows and Press translate it before they
    /// compare it with what a window displays.
    /// </summary>
    const string Retry = "try_again_label";

    [Fact]
    public void A_new_device_registers_and_loads_and_a_second_start_finds_the_same_player()
    {
        using var game = new NetworkGame();
        var first = game.LogIn();
        // The party holds card ids only, so each is looked up among the player's cards. Single
        // fails if an id is unknown or stands for two cards.
        Assert.Equal(["13", "14", "15"],
            first.User!.Parties1![0].Select(id => first.Inventory!.MonsterViewList!.Single(card => card.Id == id).DescId));
        Assert.NotEmpty(first.User.LoginBonus!);
        string[] secrets = [DeviceManager.Instance.Token, DeviceManager.Instance.Account!.Password, first.User.Whisper!.Token!];

        game.Server.Dispose();
        // With the server stopped, it writes nothing more while its files are read. Each secret is
        // handed to the Contains of the file's text, so one hit anywhere in the folder fails the
        // test.
        foreach (string file in Directory.GetFiles(game.Folder, "*", SearchOption.AllDirectories))
            Assert.DoesNotContain(secrets, File.ReadAllText(file).Contains);

        game.RestartServer();
        game.StartClient(game.Server.Address);
        var second = game.LogIn();
        // The first login brought a bonus. An empty one now shows that the saved player remembers
        // having had it, and the equal wallets show that nothing was paid twice.
        Assert.Equal((first.User.PlayerId, ""), (second.User!.PlayerId, second.User.LoginBonus));
        Assert.Equal(first.User.Wallet, second.User.Wallet);
        Assert.Single(game.Server.Console.Players().Split('\n'));
    }

    [Fact]
    public void A_batch_answers_every_call_in_order_or_fails_whole()
    {
        using var game = new NetworkGame();
        // InitRuntimeData leaves its call waiting in the batch. The sendImmidate below sends both
        // together, so one answer has to fill the runtime flags as well as the version.
        JRPC.Instance.Node.Add<Runtime>().InitRuntimeData(null, null);
        Rpc.Version? version = null;
        JRPC.AddBatchCall("meta.currentVersion", [], (_, answer) => version = answer.DataAsObject<Rpc.Version>(), sendImmidate: true);
        BareGame.Step();
        Assert.True(Runtime.getOrDefaultBool("enable.substory", false));
        // The key is known, as the line above shows, but its value is no number, so the default
        // that was passed comes back.
        Assert.Equal(7, Runtime.getOrDefaultInteger("enable.substory", 7));

        string file = version!.EncryptedConfigs![0].FileName!;
        // One served file, one path that climbs out of the folder, and one folder. The slashes are
        // written as %2F because a plain ../ could be folded away before the request leaves the
        // client.
        WebRequest[] downloads = [Download($"config/{file}"), Download("config/..%2F..%2F..%2F..%2FPembra.slnx"), Download("config")];
        BareGame.Step();
        Assert.Equal([200, 404, 404], downloads.Select(download => download.Status));
        Assert.Equal(File.ReadAllBytes(Path.Join(Folders.Served, "config", file)), downloads[0].Data);
        // Compares the whole listing, so anything else that lands in the served folder fails here.
        // It is sorted because the file system promises no order.
        Assert.Equal(["adhoc", "bundles", "config", "loc"], Directory.GetFileSystemEntries(Folders.Served).Select(Path.GetFileName).Order());

        game.LogIn();
        List<int> codes = [];
        // Only the second call of the batch is armed to fail. The first one's callback must get
        // the same code 6, since a batch stands or falls as one.
        game.Server.Console.FailNextCall((GameErrorCodes)6, "friend.getFriends");
        JRPC.AddBatchCall("inbox.getMessages", null, (_, answer) => codes.Add(answer.errCode));
        JRPC.AddBatchCall("friend.getFriends", null, (_, answer) => codes.Add(answer.errCode), sendImmidate: true);
        BareGame.Step();
        Assert.Equal([6, 6], codes);

        static WebRequest Download(string path) => Http.Send(new WebRequest(ServerUrlManager.CDN_URL + path));
    }

    [Fact]
    public void A_repeated_call_is_known_whatever_the_order_of_its_keys()
    {
        using var game = new NetworkGame();
        // Made by hand to fix the call's number, x-atp, at 7 in both requests. The keys change
        // places in the outer object and in the one inside the list. The same aid twice means that
        // the second request was recognised and opened no other account.
        string? Register(string parameters) => Sealed.Of($$"""{"m":"auth.registerDevice","x-atp":7,{{parameters}}}""")
            .SendTo(game.Server.Address).DataAsObject<DeviceAccount>().aid;

        Assert.Equal(
            Register(""" "passwd":"p", "more":[{"a":1,"b":2}] """), Register(""" "more":[{"b":2,"a":1}], "passwd":"p" """));
    }

    [Fact]
    public void A_stopped_server_brings_the_retry_and_the_retried_call_is_carried_out_once()
    {
        using var game = new NetworkGame().WithDialogs();
        game.LogIn();
        // The login counted day 1. With the gift days cleared, the next user.autoLoad grants again
        // and makes it 2. Were the retried call carried out anew, the gift would already be taken
        // and the answer would come without a reward.
        game.Server.Console.Edit(player => player.GiftDays.Clear());
        game.Server.Console.LoseNextAnswer();
        List<LoginBonus> answers = [];
        JRPC.Call("user.autoLoad", null, (_, answer) => answers.Add(answer.DataAsObject<LoginBonus>()));
        Until(() => Shows(Retry));

        game.Server.Dispose();
        Press(Retry);
        Until(() => Shows(Retry));
        // A failure on the way isn't reported to the callback, which waits for the answer that a
        // retry finally brings.
        Assert.Empty(answers);

        // The call was carried out before this restart, so the new server can answer it properly
        // only from what the old one saved.
        game.RestartServer();
        Press(Retry);
        Until(() => answers.Count > 0);
        Assert.NotEmpty(Assert.Single(answers).Reward!);
        Assert.Equal(2, game.Server.Console.Account.LoginDays);
    }

    [Fact]
    public void Calls_that_fail_together_are_retried_by_one_tap()
    {
        using var game = new NetworkGame().WithDialogs();
        game.LogIn();
        game.Server.Dispose();
        int answers = 0;
        for (int calls = 0; calls < 3; calls++) JRPC.Call("user.refresh", null, (_, _) => answers++);
        // The window can be up while other calls are still failing. Waiting for an empty line, and
        // then one more frame, lets all three failures be in before the single tap that must retry
        // them.
        Until(() => Shows(Retry) && Http.Pending == 0);
        BareGame.Step();

        game.RestartServer();
        Press(Retry);
        Until(() => answers == 3);
    }

    [Fact]
    public void Calls_with_faults_at_random_places_are_neither_lost_nor_doubled()
    {
        // The seed appears in the failure messages, so that a failed run's choice of troubles can
        // be made again.
        int seed = Environment.TickCount, calls = Runs.Count(12, 300);
        var random = new Random(seed);
        using var game = new NetworkGame().WithDialogs();
        game.LogIn();
        for (int i = 0; i < calls; i++)
        {
            // By turns with a token and without. Done twice, the first would answer without a gift and the second open another account.
            bool gift = i % 2 == 0;
            game.Server.Console.Edit(player => player.GiftDays.Clear());
            RawResponse? result = null;
            Trouble();
            JRPC.Call(gift ? "user.autoLoad" : "auth.registerDevice", new() { ["passwd"] = "the same" }, (_, answer) => result = answer);
            // Each pass handles one failure: the server is restarted even if it never stopped,
            // perhaps troubled again, and the call retried. Press returns only when its window is
            // gone, so the next wait can't mistake the old window for a new one.
            for (Until(() => result != null || Shows(Retry)); result is null; Until(() => result != null || Shows(Retry)))
            {
                game.RestartServer();
                Trouble();
                Press(Retry);
            }
            Assert.True(result.Success && (!gift || result.GetField<string>("reward") != ""), $"call {i}, seed {seed}");
        }
        // The login accounts for the 1 on both counts. With 12 calls, 6 gifts make 7 login days
        // and 6 registrations make 7 players: a lost call would give fewer, a doubled one more.
        // The seed stands on both sides only to be printed on failure.
        Assert.Equal((seed, 1 + calls / 2, 1 + calls / 2),
            (seed, game.Server.Console.Account.LoginDays, game.Server.Console.Players().Split('\n').Length));

        void Trouble()
        {
            var console = game.Server.Console;
            Action[] troubles = [console.LoseNextAnswer, console.LoseNextAnswer, console.LoseNextRequest, game.Server.Dispose,
                () => console.FailNextCall()];
            // Of the eight numbers drawn, 0 to 4 pick a trouble, with a lost answer twice as
            // likely as each other kind. For 5 to 7 there is no element, so nothing happens and
            // the calls get through in the end.
            troubles.ElementAtOrDefault(random.Next(troubles.Length + 3))?.Invoke();
        }
    }

    [Fact]
    public void A_silent_server_times_out_and_the_eleventh_failure_offers_a_restart()
    {
        using var game = new NetworkGame();
        using var silent = new Impostor();
        // The impostor listens but accepts nothing here, so the call connects and then only its
        // time limit can end it.
        game.StartClient(silent.Address);
        game.WithDialogs();
        JRPC.Call("runtime.getClientData");
        World.Step(RPCLoader.JrpcTimeout + 1);
        Assert.True(Shows(Retry));

        // From here on nothing listens at the address, so the retries fail without another wait
        // for the time limit.
        silent.Dispose();
        // The timeout was failure 1, and each tap adds one. The check at the top therefore sees
        // failures 1 to 10 without the restart button, and the tenth tap brings the eleventh,
        // which has it.
        for (int failures = 1; failures <= 10; failures++)
        {
            Assert.False(Shows("reboot_label"));
            Press(Retry);
            Until(() => Shows(Retry));
        }
        Assert.True(Shows("reboot_label"));
    }

    [Fact]
    public void A_token_is_renewed_before_it_ends_and_after()
    {
        using var game = new NetworkGame().WithDialogs();
        game.LogIn();
        string? first = JRPC.GetToken();
        // After seven and a half days the old token must still carry a call, as Call throws on a
        // refusal, and a new one must follow unasked. After the hundred days below, the call
        // itself fails first and goes through on the retry.
        game.Server.Console.Date(DateTimeOffset.UtcNow.AddDays(7.5));
        game.Call<UserRefresh>("user.refresh");
        Until(() => JRPC.GetToken() != first);

        game.Server.Console.Date(DateTimeOffset.UtcNow.AddDays(100));
        Dictionary<string, object?> parameters = new() { ["str"] = 5 };
        JRPC.Call("user.updateStr", parameters);
        Until(() => Shows(Retry));
        BareGame.Step();
        Press(Retry);
        Assert.Equal(5, game.Server.Console.Account.Strength);
        // The dictionary belongs to the caller and is used again below, so neither sending nor
        // retrying may leave keys of their own in it.
        Assert.Equal(["str"], parameters.Keys);

        // A new token doesn't win the account back from the device that has taken it over.
        game.Server.Console.OtherDevice();
        game.Server.Console.Date(DateTimeOffset.UtcNow.AddDays(200));
        JRPC.Call("user.updateStr", parameters);
        Until(() => Shows(Retry));
        BareGame.Step();
        Press(Retry);
        Until(() => Shows("error_PlayerLoginOnAnotherDevice"));
    }

    [Theory]
    [InlineData("maintenance", "error_ServerMaintain")]
    [InlineData("ban 3", "error_PlayerBanned")]
    [InlineData("other-device", "error_PlayerLoginOnAnotherDevice")]
    [InlineData("fail-next-call ServerUpgraded user.refresh", "error_ServerUpgraded")]
    public void What_ends_the_session_brings_a_notice_and_no_callback(string command, string notice)
    {
        using var game = new NetworkGame().WithDialogs();
        game.LogIn();
        // A command that wasn't understood fails here at once instead of letting the test wait for
        // a notice that can't come.
        Assert.EndsWith("ok", game.Server.Console.Run(command));
        JRPC.Call("user.refresh", null, (_, _) => Assert.Fail("The call should end quietly"));
        Until(() => Shows(notice));
        // A call made after the end must not stack a second window on the notice.
        JRPC.Call("user.refresh");
        BareGame.Step();
        Assert.Single(PopupManager.Instance.GetOpenDialogs());
    }

    [Fact]
    public void A_refusal_goes_to_the_caller_then_to_a_window_or_to_whoever_listens()
    {
        using var game = new NetworkGame().WithDialogs();
        game.LogIn();
        List<string> events = [];
        JRPC.UnhandledRPCError += answer => events.Add($"unhandled {answer.errCode}");
        JRPC.Call("test.errorCode", new() { ["error"] = 10002 }, (success, answer) =>
        {
            events.Add($"{success} {answer.errCode}");
            // This is set on the answer from inside the callback, which works only because the
            // callback runs before the window opens.
            answer.ErrorWindowCloseCallback = () => events.Add("closed");
        });
        Until(() => Shows("RPCError_10002"));
        Press("confirm_label");
        JRPC.Call("test.errorCode", new() { ["error"] = 99999 }, (_, _) => { });
        BareGame.Step();
        Assert.Equal(["False 10002", "closed", "unhandled 99999"], events);
    }

    [Fact]
    public void The_server_says_why_it_refuses()
    {
        using var game = new NetworkGame();
        // Asked before the login, while the client has no token to send.
        Assert.Equal(GameErrorCodes.BadToken, game.Refusal("user.refresh"));
        game.LogIn();
        Assert.Equal(GameErrorCodes.IncorrectAuth,
            game.Refusal("auth.issueToken", new() { ["userId"] = DeviceManager.Instance.Account!.Uid, ["passwd"] = "x" }));
        Assert.Equal(GameErrorCodes.MethodCurrentlyNotAllowed, game.Refusal("user.addCurrency"));
        Assert.Equal(GameErrorCodes.BadRequest, game.Refusal("user.updateStr"));
        RPCLoader.ServerVersion = "older";
        Assert.Equal(GameErrorCodes.ServerUpgraded, game.Refusal("user.refresh"));
        // The version is static and would go on refusing every later call with ServerUpgraded,
        // hiding the refusal expected next.
        RPCLoader.ServerVersion = null;
        game.Server.Console.Upgrade();
        Assert.Equal(GameErrorCodes.ClientNeedUpgrade, game.Refusal("user.load"));
    }

    [Fact]
    public void Side_data_follows_the_callback_and_never_holds_two_that_exclude_each_other()
    {
        using var game = new NetworkGame();
        game.LogIn();
        game.Server.Console.Edit(player => player.Tell(ClientEventType.GuildMessage, 2));
        game.Server.Console.Energy(3);
        List<string> events = [];
        JRPC.Instance.ServerResponseExtra += extra => events.AddRange(extra.Keys);
        // The answer to a refresh may go unheard, so nothing rides on it.
        foreach (string method in new[] { "user.refresh", "user.autoLoad", "user.autoLoad", "user.autoLoad" })
        {
            JRPC.Call(method, null, (_, _) => events.Add(method), lockScreen: false);
            BareGame.Step();
        }
        // The refresh carries nothing. The first user.autoLoad brings the energy after its
        // callback, the second brings the guild message that had to wait, and the third finds
        // nothing left.
        Assert.Equal(["user.refresh", "user.autoLoad", "SyncEnergy", "user.autoLoad", "GuildMessage", "user.autoLoad"], events);
    }

    [Fact]
    public void Proxies_take_turns_on_network_errors()
    {
        using var game = new NetworkGame();
        var urls = ServerUrlManager.Instance;
        urls.SetUpProxy("http://one/", "http://two/", 2, CnProxyState.ProxyFirst);
        List<string> tried = [];
        // The loop reports an error after each reading. With two tries each, readings 0 and 1 give
        // the first proxy, 2 and 3 the second, 4 and 5 the direct way, and 6 starts the round
        // again.
        for (int i = 0; i < 7; i++, urls.OnNetworkError())
            tried.Add(urls.ServerEndPoint.Proxyed ? new Uri(urls.ServerEndPoint.Server).Host : "direct");
        Assert.Equal(["one", "one", "two", "two", "direct", "direct", "one"], tried);
    }

    [Fact]
    public void The_remote_log_loses_no_line_to_a_late_answer()
    {
        using var game = new NetworkGame();
        using var server = new Impostor();
        game.StartClient(server.Address);
        JRPC.Instance.Node.Add<Runtime>().InitRuntimeData(null, null);
        JRPC.SendBatch();
        // The flag must be read as true despite its spaces and capitals, and before the log
        // manager is added.
        server.Answer("""{"d":[{"enable.remote.log":" TRUE "}]}"""u8.ToArray());
        BareGame.Step();
        JRPC.Instance.Node.Add<RemoteLogManager>();
        for (int i = 0; i < 70; i++) RemoteLogManager.log("test", $"{i}");

        NetworkStream first = NextCall(), repeated = NextCall();
        Assert.Equal("0", FirstLine(first, 200, stillPending: 1));
        var second = NextCall();
        Assert.Equal("0", FirstLine(repeated, 200, stillPending: 1));
        Assert.Equal("50", FirstLine(second, 500, stillPending: 0));
        Assert.Equal("50", FirstLine(NextCall(), 200, stillPending: 0));

        NetworkStream NextCall()
        {
            // Steps until the number of open requests changes, which tells that a new one has left
            // and can be accepted.
            for (int pending = Http.Pending; Http.Pending == pending;) World.Step(0.25f);
            return server.Accept();
        }

        string? FirstLine(NetworkStream call, int status, int stillPending)
        {
            var (head, body) = server.Answer("{}"u8.ToArray(), status: status, accepted: call);
            // The answer arrives outside the frames, so its end is awaited first. A step of zero
            // seconds then hands it to the game without bringing the next sending nearer.
            SpinWait.SpinUntil(() => Http.Pending == stillPending);
            World.Step(0);
            return JsonElement.Parse(Sealed.Open(head, body)).GetProperty("logs")[0].GetProperty("msg").GetString();
        }
    }
}
