using System.Runtime.CompilerServices;
using Pembra.Server;

namespace Pembra.Bench;

/// <summary>
/// The whole game in this process: server and client, without a window and on a clock of their own, so that a journey of
/// minutes takes a moment. A logged error that nobody announced ends it with an exception.
/// </summary>
public sealed partial class Play : IDisposable
{
    /// <summary>Noon of a Wednesday in the server's zone, which is the player's too.</summary>
    public static readonly DateTime FirstDay = new(2027, 3, 10, 4, 0, 0, DateTimeKind.Utc);

    readonly List<string> errors = [], announced = [];
    readonly int seed;
    readonly string? content;
    readonly bool tutorial;
    readonly LogLevel? echo = Log.Echo;
    bool hasFailed;
    int port;

    Play(int seed, string? content, bool tutorial)
    {
        (this.seed, this.content, this.tutorial) = (seed, content, tutorial);
        Log.Echo = null;
        Log.Written += Note;
        World.Clear();
        Clock.UtcNow = FirstDay;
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

    public LocalServer Server { get; private set; } = null!;
    public ServerConsole Console => Server.Console;

    /// <summary>A copy of what the server holds of the player now.</summary>
    public Account Account => Console.Account;

    public float FrameTime { get; set; } = 1 / 30f;

    /// <summary>Steps the world; a measure puts its drawing and its watch around that.</summary>
    public Action<float> RunFrame { get; set; } = seconds => World.Step(seconds);

    /// <summary>Off, frames pass while a call or a push is under way, as a test of time-outs needs.</summary>
    public bool WaitsForNetwork { get; set; } = true;

    /// <summary>Everything that was logged.</summary>
    public List<string> Lines { get; } = [];

    /// <summary>A new player on the home screen. <paramref name="prepare"/> shapes their account on the server beforehand.</summary>
    public static Play Start(Action<ServerConsole>? prepare = null, int seed = 1, string? content = null)
    {
        var play = Launch(seed, content);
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
    public static Play Launch(int seed = 1, string? content = null, bool tutorial = false) => new Play(seed, content, tutorial).Relaunch();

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
        for (int taps = 0; taps < 20 && Reachable("GameMenu") is null; taps++) TapAt(new Vector2(0, -300)).Wait(1);
        return this;
    }

    /// <summary>Stops the server as a power cut would.</summary>
    public Play StopServer()
    {
        Server.Dispose();
        return this;
    }

    /// <summary>Starts it again on its old port, with all that it had stored.</summary>
    public Play StartServer()
    {
        Server = LocalServer.Start(Path.Join(Folder, "server"), port, () => Clock.UtcNow, seed, content);
        port = Server.Address.Port;
        if (!tutorial) Console.OnNewAccount(_ => Console.SkipTutorial());
        return this;
    }

    /// <summary>Moves the date of client and server on, without any frame.</summary>
    public Play SkipTime(TimeSpan span)
    {
        Clock.UtcNow += span;
        return this;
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
        Http.Lag = default;
        Clock.FollowDevice();
        Log.Written -= Note;
        Log.Echo = echo;
        Directory.Delete(Folder, recursive: true);
        if (errors.Count > 0 && !hasFailed) throw new InvalidOperationException($"An error was logged at the end: {errors[0]}");
    }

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
}
