/*
 * Defines a command that plays a script of steps against a windowless game and can save the
 * screens as a picture. The action reads the options, opens a Play and hands it to Run, which
 * splits the script at semicolons and passes each step to Do. Shots gather in one list that Run
 * owns, Do adds to and Strip.Save finally writes. An unknown step throws FormatException, which
 * the action lets through, while InvalidOperationException becomes a message and exit code 1.
 */
using System.CommandLine;
using SkiaSharp;
using Stage.Screen;

namespace Pembra.Bench;

static class PlayTool
{
    /// <summary>
    /// Serves both as the argument's help and as the tail of the error for an unknown step, so a
    /// new case in Do needs its line here too.
    /// </summary>
    const string Steps = """
        Steps, parted by ";":
          tap TARGET          a text on the screen, or object names such as GameMenu/StoryBtn or Cell#2
          hold TARGET         a long press
          swipe X,Y TARGET    drags from its middle, y up
          at X,Y              taps a point, measured from the middle of the screen
          type TEXT, back     the keyboard
          wait SECONDS
          skip HOURS          moves the date of client and server on
          until WORDS         waits until they are on the screen
          server COMMAND      a line of the server's console
          restart             closes the game and opens it again
          look                prints what can be read and tapped
          shot                adds the screen to the picture
        """;

    [Tool]
    static Command PlayCommand()
    {
        var script = new Argument<string>("steps") { Description = Steps, DefaultValueFactory = _ => "look; shot" };
        var account =
            new Option<string>("--account") { Description = "Console lines that shape the new player, such as \"level 20; story 9\"." };
        var png =
            new Option<string>("--png") { Description = "Writes the shots side by side; without any, the last screen.", HelpName = "file" };
        var title = new Option<bool>("--title") { Description = "Begins at the title instead of the home screen." };
        var tutorial = new Option<bool>("--tutorial") { Description = "Begins at the title, with the tutorial still to come." };
        var seed = new Option<int>("--seed") { Description = "Of all chance, on both ends.", DefaultValueFactory = _ => 1 };
        var screen = new ScreenOptions();

        var command = new Command("play", "Plays the game without a window, as a new player on a server of its own.")
        {
            script, account, png, title, tutorial, seed, screen.Size, screen.Language,
        };
        command.SetAction(given =>
        {
            screen.Apply(given);
            // The tutorial option alone is enough to start from the title.
            bool fromTitle = given.GetValue(title) || given.GetValue(tutorial);
            if (fromTitle && given.GetValue(account) != null) throw new FormatException("Expected --title or --account, not both.");
            Action<Server.ServerConsole>? prepare = given.GetValue(account) is { } lines ? console => Tell(console, lines) : null;
            try
            {
                // The game is disposed when the try block is left, so after a failed step it is
                // closed before the error is printed.
                using var play = fromTitle
                    ? Play.Launch(given.GetValue(seed), tutorial: given.GetValue(tutorial))
                    : Play.Start(prepare, given.GetValue(seed));
                Run(play, given.GetValue(script)!, given.GetValue(png));
                return 0;
            }
            catch (InvalidOperationException error) // the game did not do what a step waited for
            {
                Console.Error.WriteLine(error.Message);
                return 1;
            }
        });
        return command;
    }

    static void Run(Play play, string script, string? png)
    {
        var shots = new List<SKBitmap>();
        bool finished = false;
        try
        {
            // Cuts at the first space only, so "tap Play now" becomes "tap" and "Play now", while
            // "look" stays a single element and matches only the one-word cases.
            foreach (string step in Split(script)) Do(play, step.Split(' ', 2), shots);
            finished = true;
        }
        finally
        {
            // Runs after a failure too, while the game is still open, so the picture ends with the
            // screen where the script stopped. It also keeps the list from being empty, which
            // Strip.Save relies on.
            if (png != null && (shots.Count == 0 || !finished)) shots.Add(Snapshot.Take());
            if (png != null) Strip.Save(shots, png);
        }
    }

    static void Do(Play play, string[] step, List<SKBitmap> shots)
    {
        switch (step)
        {
            case ["tap", var target]: play.Tap(target); break;
            case ["hold", var target]: play.Hold(target); break;
            // For "swipe 0,200 Cell#2" the way is "0,200" and the target "Cell#2"; without a
            // target the guard fails and the step ends in the default case.
            case ["swipe", var rest] when rest.Split(' ', 2) is [var way, var target]:
                play.Swipe(target, Values.Pair(way).X, Values.Pair(way).Y);
                break;
            case ["at", var point]: play.TapAt(Values.Pair(point)); break;
            case ["type", var text]: play.Type(text); break;
            case ["back"]: play.Back(); break;
            case ["wait", var seconds]: play.Wait(Values.Number(seconds)); break;
            case ["skip", var hours]: play.SkipTime(TimeSpan.FromHours(Values.Number(hours))); break;
            case ["until", var words]: play.UntilSees(words, 300); break;
            case ["server", var line]: Tell(play.Console, line); break;
            case ["restart"]: play.Restart(); break;
            case ["look"]: Console.WriteLine(play.Describe()); break;
            case ["shot"]: shots.Add(Snapshot.Take()); break;
            default: throw new FormatException($"Expected a step, found \"{string.Join(' ', step)}\".\n{Steps}");
        }
    }

    /// <summary>
    /// Runs the lines in order and stops at the first refused one, leaving the earlier ones done.
    /// Only answers other than "ok" are printed.
    /// </summary>
    static void Tell(Server.ServerConsole console, string lines)
    {
        foreach (string line in Split(lines))
            if (!console.TryRun(line, out string answer)) throw new FormatException($"{line}: {answer}");
            else if (answer != "ok") Console.WriteLine($"{line}: {answer}");
    }

    /// <summary>
    /// Blank pieces vanish, so "look; ; shot;" gives two steps. Text to type cannot hold a
    /// semicolon, since it would end the step.
    /// </summary>
    static string[] Split(string text) => text.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
}
