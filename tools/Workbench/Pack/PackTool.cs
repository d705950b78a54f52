/*
 * Offers packing as a command, which takes a folder and a system, by default this machine's, then
 * makes the pack and prints its size.
 */
using System.CommandLine;

namespace Pembra.Bench;

static class PackTool
{
    [Tool]
    static Command Pack()
    {
        var folder = new Argument<DirectoryInfo>("DIR") { Description = "A folder that is not there yet." };
        var system = new Argument<string>("SYSTEM") { DefaultValueFactory = _ => GamePack.ThisSystem };
        system.AcceptOnlyFromAmong(GamePack.Systems);
        var command = new Command("pack", "Packs the game with all it needs, to hand out.") { folder, system };
        command.SetAction(given =>
        {
            var pack = new GamePack(given.GetRequiredValue(folder).FullName, given.GetRequiredValue(system));
            pack.Make();
            // Reached only when Make has not thrown, so its checks have passed.
            Console.WriteLine($"{pack.Folder}: {pack.Megabytes:0} MB, checked.");
        });
        return command;
    }
}
