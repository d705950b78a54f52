using System.CommandLine;
using System.Reflection;
using Pembra.Server;

namespace Pembra.Bench;

/// <summary>The local server without the game, and the list of what it answers.</summary>
public static class ServerTool
{
    /// <summary>The wire names in the client's method table.</summary>
    public static IEnumerable<string> ClientMethods => typeof(Rpc.Methods).GetNestedTypes()
        .SelectMany(area => area.GetFields(BindingFlags.Public | BindingFlags.Static))
        .Where(constant => constant.Name.EndsWith("_MethodName"))
        .Select(constant => (string)constant.GetRawConstantValue()!);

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
        var command = new Command("methods", "Lists the client's methods, each served or unserved by the local server.");
        command.SetAction(_ =>
        {
            foreach (string name in ClientMethods.Order(StringComparer.Ordinal))
                Console.WriteLine($"{name} {(ServerMethod.All.ContainsKey(name) ? "served" : "unserved")}");
        });
        return command;
    }

    // The end of the input leaves the server running: started in the background, it has none.
    static void Obey(LocalServer server)
    {
        while (Console.ReadLine() is { } line) Console.WriteLine(server.Console.Run(line));
    }
}
