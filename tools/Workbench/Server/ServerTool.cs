using System.CommandLine;
using System.Text;
using Pembra.Server;

namespace Pembra.Bench;

/// <summary>The local server without the game, and the list of what it answers.</summary>
public static class ServerTool
{
    [Tool]
    static Command Server()
    {
        var data = new Option<string>("--data") { Description = "The folder for the players' state.", Required = true };
        var port = new Option<ushort?>("--port") { Description = "The port for calls and downloads; when left out, that of the last time." };
        var command = new Command("server", "Runs the local server alone until it is stopped. Type help for its console.") { data, port };
        command.SetAction(async (given, stop) =>
        {
            string folder = given.GetValue(data)!;
            using var server = LocalServer.Start(folder, given.GetValue(port) ?? LastPort(folder));
            SafeFiles.Write(PortFile(folder), Encoding.ASCII.GetBytes($"{server.Address.Port}"));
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

    // Players keep their accounts by a server's host and port, so it stays with the world.
    static string PortFile(string folder) => Path.Join(folder, "port");

    /// <summary>0, for any free one, when the world is new.</summary>
    static ushort LastPort(string folder) =>
        File.Exists(PortFile(folder)) && ushort.TryParse(File.ReadAllText(PortFile(folder)), out ushort port) ? port : (ushort)0;

    // The end of the input leaves the server running: started in the background, it has none.
    static void Obey(LocalServer server)
    {
        while (Console.ReadLine() is { } line) Console.WriteLine(server.Console.Run(line));
    }
}
