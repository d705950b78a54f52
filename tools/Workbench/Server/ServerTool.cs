/*
 * Offers two commands: one runs the local server until it is cancelled, the other prints the state
 * of each client method. The server's ports come from a file in the data folder unless --port
 * overrides them, and those it really got are written back, so that the next run on that folder
 * asks for the same. Console lines are obeyed on a second thread while the command waits.
 */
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
        var port = new Option<ushort?>("--port")
        {
            Description = "The port for calls and downloads; pushes take the next one. When left out, both are those of the last time.",
        };
        var command = new Command("server", "Runs the local server alone until it is stopped. Type help for its console.") { data, port };
        command.SetAction(async (given, stop) =>
        {
            string folder = given.GetValue(data)!;
            var (calls, pushes) = LastPorts(folder);
            ushort chosen = given.GetValue(port) ?? 0;
            // A --port of 0 counts as left out, so the remembered ports stand.
            if (chosen > 0)
            {
                calls = chosen;
                pushes = (ushort)(chosen + 1);
            }
            using var server = LocalServer.Start(folder, calls, pushPort: pushes);
            // Written only after the start, since a port asked for as 0 has its real number only
            // then. LastPorts relies on this order and the single space.
            SafeFiles.Write(PortFile(folder), Encoding.ASCII.GetBytes($"{server.Address.Port} {server.PushAddress.Port}"));
            Console.WriteLine($"game {new Uri(server.Address, RpcWire.Path)}\ncontent {server.Address}\npush {server.PushAddress}");
            // ReadLine can block for good, and a background thread doesn't keep the process alive
            // once the server is stopped.
            new Thread(() => Obey(server)) { IsBackground = true }.Start();
            // Cancellation is the normal end: with its exception suppressed, the method returns
            // and the server is disposed.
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

    // Players and their tunnels know the ports, so these stay with the world.
    static string PortFile(string folder) => Path.Join(folder, "port");

    /// <summary>0, for any free one, when the world is new.</summary>
    static (ushort Calls, ushort Pushes) LastPorts(string folder)
    {
        string[] words = File.Exists(PortFile(folder)) ? File.ReadAllText(PortFile(folder)).Split(' ') : [];
        return (PortIn(words.ElementAtOrDefault(0)), PortIn(words.ElementAtOrDefault(1)));
    }

    /// <summary>
    /// Missing or unreadable text gives 0, so "8080 x" keeps the first port and lets the second be
    /// chosen anew.
    /// </summary>
    static ushort PortIn(string? word) => ushort.TryParse(word, out ushort port) ? port : (ushort)0;

    // The end of the input leaves the server running: started in the background, it has none.
    static void Obey(LocalServer server)
    {
        while (Console.ReadLine() is { } line) Console.WriteLine(server.Console.Run(line));
    }
}
