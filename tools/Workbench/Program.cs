using System.CommandLine;
using Pembra.Bench;

if (args is [StartMeasures.BlankWindow]) return StartMeasures.ShowBlankWindow(); // before all else: it is a yardstick

var root = new RootCommand("Opens, draws and measures any piece of Pembra alone.");
foreach (var command in ToolAttribute.Commands())
    root.Subcommands.Add(command);
return root.Parse(args).Invoke();
