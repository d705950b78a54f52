using System.CommandLine;
using Pembra.Server;

namespace Pembra.Bench;

/// <summary>The local server without the game, and the list of what it answers.</summary>
public static class ServerTool
{
    [Tool]
    static Command Server()
    {
        var data = new Option<string>("--data") { Description = "The folder for the players' state.", Required = true };
        var port = new Option<ushort>("--port") { Description = "The port for calls and downloads; a free one when left out." };
        var command = new Command("server", "Runs the local server alone until it is stopped. Type help for its console.") { data, port };
        command.SetAction(async (given, stop) =>
        {
            using var server = LocalServer.Start(given.GetValue(data)!, given.GetValue(port));
            Console.WriteLine($"game {new Uri(server.Address, RpcWire.Path)}\ncontent {server.Address}\npush {server.PushAddress}");
            new Thread(() => Obey(server)) { IsBackground = true }.Start();
            await Task.Delay(Timeout.Infinite, stop).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        });
        return command;
    }

    [Tool]
    static Command Methods()
    {
        var command = new Command("methods", "Lists the client's methods: served by the local server, or unused by any screen and refused.");
        command.SetAction(_ =>
        {
            foreach (var (name, state) in ClientMethods.States()) Console.WriteLine($"{name} {$"{state}".ToLowerInvariant()}");
        });
        return command;
    }

    // The end of the input leaves the server running: started in the background, it has none.
    static void Obey(LocalServer server)
    {
        while (Console.ReadLine() is { } line) Console.WriteLine(server.Console.Run(line));
    }
}
