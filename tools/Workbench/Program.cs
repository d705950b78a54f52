using System.CommandLine;
using System.Globalization;
using System.Text.RegularExpressions;
using Pembra.Bench;
using Pembra.Server;
using Stage.Screen;

if (args is [StartMeasures.BlankWindow]) return StartMeasures.ShowBlankWindow(); // before all else: it is a yardstick
if (args is [ScreenMeasures.TwoWalks]) return ScreenMeasures.WalkTwice();

CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture; // else --time 2.4 is 24 in German
if (args is [MeasureTool.OneVisit, var subject]) return MeasureTool.Visit(subject);

var root = new RootCommand("Opens, draws and measures any piece of Pembra alone.");
foreach (var command in ToolAttribute.Commands())
    root.Subcommands.Add(command);
try
{
    return root.Parse(args).Invoke(new() { EnableDefaultExceptionHandler = false });
}
catch (Exception error)
{
    // What the arguments or the machine are to blame for is said in words; our own mistakes come with their trace.
    bool isPlain = error is FormatException or RegexParseException or IOException or UnauthorizedAccessException
        or TemplateException or NoScreenException or ServerStartException;
    Console.Error.WriteLine(isPlain ? error.Message : error);
    return 1;
}
