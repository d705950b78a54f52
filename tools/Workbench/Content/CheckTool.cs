/*
 * Hands the command line's "check" to BakeConsole in its Check mode and returns what that returns.
 */
using System.CommandLine;
using Pembra.Content;

namespace Pembra.Bench;

/// <summary>The content builder's checks, alone.</summary>
static class CheckTool
{
    [Tool]
    static Command Check()
    {
        var command = new Command("check", "Reads every source of content/ and lists its mistakes with file and line.");
        command.SetAction(_ => BakeConsole.Run(BakeMode.Check));
        return command;
    }
}
