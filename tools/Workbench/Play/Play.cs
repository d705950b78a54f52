using System.Runtime.CompilerServices;
using Pembra.Server;
using Stage.Screen;

namespace Pembra.Bench;

/// <summary>
/// The whole game in this process: server and client, without a window and on a clock of their own, so that a journey of
/// minutes takes a moment. A logged error that nobody announced ends it with an exception.
/// </summary>
public sealed class Play : IDisposable
{
    /// <summary>Noon of a Wednesday in the server's zone, which is the player's too.</summary>
    public static readonly DateTime FirstDay = new(2027, 3, 10, 4, 0, 0, DateTimeKind.Utc);
    static readonly Vector2[] Spots =
        [new(0.5f), new(0.5f, 0.8f), new(0.5f, 0.2f), new(0.2f, 0.5f), new(0.8f, 0.5f), new(0.5f, 0.96f), new(0.5f, 0.04f)];
    static readonly TimeSpan LongestPushWait = TimeSpan.FromSeconds(30);
    const float StandsStill = 0.1f, LongestSway = 1.5f;

    readonly List<string> errors = [], announced = [];
    readonly KeptPorts ports = new();
    readonly int seed;
    readonly string? content;
    readonly bool tutorial;
    readonly LogLevel? echo = Log.Echo;
    bool hasFailed;
    int pushPort;

    /// <summary>The client's line has been greeted, so the next push reaches it.</summary>
    public static bool IsListening => ChatManager.Exists && ChatManager.Instance.Line is { IsConnected: true, FramesReceived: > 0 };

    Play(int seed, string? content, bool tutorial, DateTime firstDay)
    {
        this.seed = seed;
        this.content = content;
        this.tutorial = tutorial;
        Log.Echo = null;
        Log.Written += Note;
        World.Clear();
        Clock.UtcNow = firstDay;
        Dice.Seed(seed);
        Platform.Zone = TimeZoneInfo.CreateCustomTimeZone("Test", TimeSpan.FromHours(8), null, null);
        Platform.Locale = Locale;
        StartServer();
    }

    /// <summary>The language of the machine that the next journey runs on.</summary>
    public static string Locale { get; set; } = "en_US";

    /// <summary>Holds the player's folder and the server's; deleted at the end.</summary>
    public string Folder { get; } = Directory.CreateTempSubdirectory("pembra-").FullName;

    /// <summary>The player's folder at the next launch; another name is another device.</summary>
    public string Device { get; set; } = "player";

    /// <summary>The server's folder at its next start; another name is another server.</summary>
    public string SavedGame { get; set; } = "server";

    /// <summary>The server's port at its next start; 0 takes a free one.</summary>
    public int Port { get; set; }

    public LocalServer Server { get; private set; } = null!;
    public ServerConsole Console => Server.Console;

    /// <summary>A copy of what the server holds of the player now.</summary>
    public Account Account => Console.Account;

    public float FrameTime { get; set; } = 1 / 30f;

    /// <summary>Steps the world; a measure puts its drawing and its watch around that.</summary>
    public Action<float> RunFrame { get; set; } = seconds => World.Step(seconds);

    /// <summary>Off, frames pass while a call or a push is under way, as a test of time-outs needs.</summary>
    public bool WaitsForNetwork { get; set; } = true;

    /// <summary>Off, a target is tapped as soon as a finger could reach it, even while it moves.</summary>
    public bool WaitsForRest { get; set; } = true;

    /// <summary>Everything that was logged.</summary>
    public List<string> Lines { get; } = [];

    /// <summary>A new player on the home screen. <paramref name="prepare"/> shapes their account on the server beforehand.</summary>
    public static Play Start(Action<ServerConsole>? prepare = null, int seed = 1, string? content = null, DateTime? firstDay = null)
    {
        var play = Launch(seed, content, firstDay: firstDay);
        try
        {
            if (prepare is null) return play.GoHome();
            play.Tap("StartBtn").Until(() => play.Console.Players() != "").Step(); // the step lets the client keep its new account
            prepare(play.Console);
            return play.Restart();
        }
        catch
        {
            play.Dispose();
            throw;
        }
    }

    /// <summary>The program just started on a new machine: the title waits for its tap.</summary>
    /// <param name="tutorial">New players go through it; otherwise they have it behind them.</param>
    public static Play Launch(int seed = 1, string? content = null, bool tutorial = false, DateTime? firstDay = null) =>
        new Play(seed, content, tutorial, firstDay ?? FirstDay).Relaunch();

    /// <summary>Closes the program wherever it is and opens it again, up to the title.</summary>
    public Play Relaunch()
    {
        StopClient();
        GameClient.Start(Path.Join(Folder, Device), Server.Address, showLogo: false);
        return Step(3);
    }

    /// <summary>Closes the program and plays on from the home screen.</summary>
    public Play Restart() => Relaunch().GoHome();

    /// <summary>From the title to the home screen, past whatever greets the player there.</summary>
    public Play GoHome()
    {
        Tap("StartBtn").Until(() => Game.Exists && Game.Instance.CurrentState == GameState.GAME_HOME, 30).Wait(1);
        for (int taps = 0; taps < 20 && Reachable("GameMenu") is null; taps++)
        {
            if (CanTap("Button1")) Tap("Button1").Wait(1);
            else TapAt(new Vector2(0, -300)).Wait(1);
        }
        return this;
    }

    /// <summary>Stops the server as a power cut would.</summary>
    public Play StopServer()
    {
        Server.Dispose();
        return this;
    }

    /// <summary>
    /// From its next start on, the server's pushes have one port. There it refuses the key that the client has from its last run.
    /// </summary>
    public Play KeepPushPort()
    {
        pushPort = ports.Take();
        return this;
    }

    /// <summary>Starts it again on its old port, with all that it had stored.</summary>
    public Play StartServer()
    {
        if (Port == 0) Port = ports.Take();
        Server = LocalServer.Start(Path.Join(Folder, SavedGame), Port, () => Clock.UtcNow, seed, content, pushPort);
        Port = Server.Address.Port;
        if (!tutorial) Console.OnNewAccount(_ => Console.SkipTutorial());
        return this;
    }

    /// <summary>Moves the date of client and server on, without any frame.</summary>
    public Play SkipTime(TimeSpan span)
    {
        Clock.UtcNow += span;
        return this;
    }

    /// <summary>The login doesn't age meanwhile, like that of a player who has looked in every day.</summary>
    /// <param name="moment">In unix seconds.</param>
    public Play SkipTo(long moment)
    {
        long seconds = moment - Server.Get<ServerClock>().Seconds;
        var store = Server.Get<Store>();
        store.Transact(() => store.FindAll<Session>("").ForEach(session => session.Expires += seconds));
        return SkipTime(TimeSpan.FromSeconds(seconds));
    }

    /// <summary>Errors whose text holds this are part of the journey.</summary>
    public Play ExpectError(string fragment)
    {
        announced.Add(fragment);
        return this;
    }

    public Play Step(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
        {
            if (WaitsForNetwork) WaitForNetwork();
            if (Server.IsRunning) Server.Get<Agenda>().CatchUp();
            MainThread.WaitForOffloaded();
            RunFrame(FrameTime);
            Translations.Remember();
            if (WaitsForNetwork) WaitForRequests(); // what the journey does next to the server must not race with this frame's calls
            if (errors.Count > 0) throw Failure($"An error was logged: {errors[0]}");
        }
        return this;
    }

    /// <summary>Lets game time pass.</summary>
    public Play Wait(float seconds) => Step((int)MathF.Ceiling(seconds / FrameTime));

    public Play Until(Func<bool> condition, float seconds = 10, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        for (float waited = 0; !condition(); waited += FrameTime)
        {
            if (waited > seconds) throw Failure($"Waited {seconds} s for {what}");
            Step();
        }
        return this;
    }

    public void Dispose()
    {
        StopClient();
        Server.Dispose();
        ports.Dispose();
        Http.Lag = default;
        Clock.FollowDevice();
        Log.Written -= Note;
        Log.Echo = echo;
        Directory.Delete(Folder, recursive: true);
        if (errors.Count > 0 && !hasFailed) throw new InvalidOperationException($"An error was logged at the end: {errors[0]}");
    }

    /// <summary>Whether a text on the screen holds these words.</summary>
    public bool Sees(string words) => ShownTexts().Any(label => label.text.Contains(words));

    public Play UntilSees(string words, float seconds = 10) => Until(() => Sees(words), seconds, $"the words \"{words}\"");

    public bool Shows<T>() where T : class => World.Find<T>() != null;

    /// <summary>Waits until such a component is on an active object.</summary>
    public T Find<T>(float seconds = 10) where T : class
    {
        Until(Shows<T>, seconds, $"a {typeof(T).Name}");
        return World.Find<T>()!;
    }

    /// <summary>Those on active objects, from the top left.</summary>
    public List<T> All<T>() where T : Component =>
    [
        .. World.Roots.SelectMany(root => root.GetAllInChildren<T>(hiddenToo: false))
            .OrderByDescending(found => MathF.Round(found.Node.Position.Y)).ThenBy(found => found.Node.Position.X),
    ];

    /// <summary>A sight of the journey: <c>./test --pictures DIR</c> writes it there; otherwise it costs nothing.</summary>
    public Play Look(string name)
    {
        if (Environment.GetEnvironmentVariable("PEMBRA_PICTURES") is { Length: > 0 } folder)
        {
            Snapshot.Save(Path.Join(folder, name + ".png"));
            Translations.Look(folder, name);
        }
        return this;
    }

    /// <summary>All that takes a touch and that a finger could reach now.</summary>
    public List<SceneObject> WithinReach() =>
        [.. All<Component>().Where(part => part is IClickHandler or IPressHandler).Select(part => part.Node).Distinct().Where(CanTap)];

    /// <summary>What can be read and what can be tapped now.</summary>
    public string Describe()
    {
        var tappable = WithinReach().Select(node => $"{node.Parent?.Name}/{node.Name}").Distinct();
        return $"Views: {string.Join(", ", All<BaseView>().Select(view => view.GetType().Name).Distinct())}\n"
            + $"Texts: {string.Join(" | ", ShownTexts().Select(label => label.text.ReplaceLineEndings(" ")))}\n"
            + $"Too small: {string.Join(" | ", SmallPrint())}\n"
            + $"Within reach: {string.Join(", ", tappable)}";
    }

    public static IEnumerable<Text> ShownTexts() => World.Roots
        .SelectMany(root => root.GetAllInChildren<Text>(hiddenToo: false))
        .Where(label => label is { IsLive: true, text.Length: > 0, Alpha: > 0 } && !IsFadedOut(label.Node));

    /// <summary>The texts that had to shrink, or are scaled, below what can be read; each with the size that it is drawn in.</summary>
    public static IEnumerable<string> SmallPrint() =>
        from label in ShownTexts()
        where label.Shown.Letters.Length > 0
        let size = MathF.Round(label.Shown.Letters[0].Size * ScaleOnCanvas(label.Node))
        where size is > 0 and < Text.SmallestLegible
        select $"{label.Node.Name} {size}: {label.text.ReplaceLineEndings(" ")}";

    // A target is named as a player would see it: by a text on the screen, or by names of objects from the outside in, each at any
    // depth ("GameMenu/StoryBtn"). "Cell#2" is the third of its name, counted from the top left. Each action waits until a finger
    // could reach its target and it stands still.
    public Play Tap(string target) => TapAt(Reach(target));

    public Play Tap(SceneObject target) => TapAt(Reach(target));

    public Play TapAt(Vector2 point)
    {
        Pointer.QueuePress(point);
        Step();
        Pointer.QueueRelease(point);
        return Step();
    }

    public Play Hold(string target, float seconds = 0.7f) => Drag(Reach(target), Vector2.Zero, seconds);

    public Play Hold(SceneObject target, float seconds = 0.7f) => Drag(Reach(target), Vector2.Zero, seconds);

    /// <summary>Drags from the target's middle by so many units, y up.</summary>
    public Play Swipe(string target, float x, float y, float seconds = 0.3f) => Drag(Reach(target), new Vector2(x, y), seconds);

    public Play Drag(Vector2 from, Vector2 way, float seconds)
    {
        int frames = Math.Max(1, (int)(seconds / FrameTime));
        Pointer.QueuePress(from);
        for (int frame = 1; frame <= frames; frame++)
        {
            Step();
            Pointer.QueueMove(from + way * frame / frames);
        }
        Step();
        Pointer.QueueRelease(from + way);
        return Step();
    }

    public Play Back() => Press(Key.Escape);

    public Play Press(Key key)
    {
        Keys.QueueDown(key);
        Keys.QueueUp(key);
        return Step();
    }

    public Play Type(string text)
    {
        Keys.QueueText(text);
        return Step();
    }

    /// <summary>What an input method shows before it is typed.</summary>
    public Play Compose(string text)
    {
        Keys.QueueComposition(text);
        return Step();
    }

    /// <summary>Whether a finger could reach the target now.</summary>
    public bool CanTap(string target) => Reachable(target) != null;

    public bool CanTap(SceneObject target) => Reachable(target) != null;

    /// <summary>The client opens its line some seconds after the start, and misses what is pushed before.</summary>
    public Play UntilListening() => Until(() => IsListening, seconds: 45);

    /// <summary>Some seconds after the start the client asks what is on sale, and that call would meet a mishap meant for another.</summary>
    public Play UntilStoreOpens() => Until(() => IapManager.IsOpen);

    /// <summary>Opens an account for somebody else, and shapes it as <paramref name="prepare"/> says.</summary>
    public OtherPlayer NewPlayer(string name, Action<ServerConsole>? prepare = null) => OtherPlayer.Create(() => Server, name, prepare);

    /// <summary>Anybody in the world, a simulated player too.</summary>
    public OtherPlayer Other(string playerId) => new(() => Server, playerId);

    void StopClient()
    {
        var leftBehind = Listeners.OfDeadObjects();
        GameClient.Stop();
        foreach (string listener in leftBehind.Union(Listeners.TakeStatic())) Log.Error($"A listener was left behind: {listener}");
    }

    InvalidOperationException Failure(string what)
    {
        hasFailed = true;
        lock (Lines) return new($"{what} (seed {seed})\n{Describe()}\nLast lines of the log:\n  {string.Join("\n  ", Lines.TakeLast(6))}");
    }

    void Note(LogLevel level, string text, Exception? cause)
    {
        lock (Lines)
        {
            Lines.Add($"{level}: {text}");
            string whole = cause is null ? text : $"{text}\n{cause}";
            if (level == LogLevel.Error && !announced.Exists(whole.Contains)) errors.Add(whole);
        }
    }

    static float ScaleOnCanvas(SceneObject node) => node.Parent is null ? 1 : MathF.Abs(node.LocalScale.Y) * ScaleOnCanvas(node.Parent);

    static bool IsFadedOut(SceneObject? node) => node != null && (node.Get<CanvasGroup>() is { Alpha: 0 } || IsFadedOut(node.Parent));

    Vector2 Reach(string target) => Aim(() => Reachable(target), $"\"{target}\"");

    Vector2 Reach(SceneObject target) => Aim(() => Reachable(target), $"{target}");

    // A finger waits until the target stands still, but not for long: some things always move.
    Vector2 Aim(Func<Vector2?> find, string target)
    {
        Vector2? aim = null;
        float still = 0, patience = LongestSway;
        Until(() =>
        {
            var last = aim;
            aim = find();
            if (aim is not { } now || !WaitsForRest) return aim != null;
            still = last is { } before && Vector2.Distance(before, now) < 1 ? still + FrameTime : 0;
            patience -= FrameTime;
            return still >= StandsStill || patience < 0;
        }, what: $"{target} to be within reach");
        return aim!.Value;
    }

    static Vector2? Reachable(string target) =>
        Named(target).Concat(Labelled(target)).Select(Reachable).FirstOrDefault(point => point != null);

    static Vector2? Reachable(SceneObject target)
    {
        // A label or a picture counts as reached when the touch lands on the thing that it is part of.
        var taker = TakerOf(target);
        if (!target.IsActive || taker?.Get<Control>() is { Responds: false }) return null;
        var screen = new Rect(-Display.Size / 2, Display.Size);
        foreach (var spot in Spots)
        {
            var point = target.ToWorld(target.Rect.Min + target.Size * spot);
            if (!screen.Contains(point) || Canvas.HitTest(point)?.Node is not { } hit) continue;
            if ((hit.IsWithin(target) || (taker != null && taker == TakerOf(hit))) && Pointer.MayPress(Pointer.FindHandler<IClickHandler>(hit), point))
                return point;
        }
        return null;

        static SceneObject? TakerOf(SceneObject node) => Pointer.FindHandler<IClickHandler>(node) ?? Pointer.FindHandler<IPressHandler>(node);
    }

    static IEnumerable<SceneObject> Labelled(string words) => ShownTexts().Where(label => label.text == words).Select(label => label.Node);

    static IEnumerable<SceneObject> Named(string path)
    {
        IEnumerable<SceneObject> found = World.Roots;
        foreach (string step in path.Split('/'))
        {
            string[] words = step.Split('#');
            var matches = found.SelectMany(node => node.Tree()).Where(node => node.IsActive && node.Name == words[0]).Distinct();
            found = words is [_, var number] && int.TryParse(number, out int index)
                ? matches.OrderByDescending(node => MathF.Round(node.Position.Y)).ThenBy(node => node.Position.X).Skip(index).Take(1)
                : matches;
        }
        return found;
    }

    void WaitForNetwork()
    {
        WaitForRequests();
        if (!IsPushUnderWay()) return;

        // The client reads its line on this thread, so it must have its turns while we wait.
        bool arrived = SpinWait.SpinUntil(() =>
        {
            MainThread.RunPosted();
            return !IsPushUnderWay();
        }, LongestPushWait);
        if (!arrived) throw Failure("The push channel neither delivered nor closed");
        WaitForRequests();
    }

    void WaitForRequests()
    {
        if (Http.Pending > 0) Http.WaitForPending(HeldDownloads);
    }

    int HeldDownloads() => Server.IsRunning ? Server.Get<Mishaps>().WaitingDownloads : 0;

    // A line that the server has closed counts too, until the client has noticed.
    bool IsPushUnderWay()
    {
        if (!ChatManager.Exists || ChatManager.Instance.Line is not { } line) return false;
        if (!line.IsConnected) return line.IsConnecting;
        return line.FramesReceived == 0 || line.FramesReceived != Server.Get<PushChannel>().FramesSentTo(line.Address);
    }
}
