using System.Collections.Concurrent;
using Pembra.Bench;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>A player on two servers of others.</summary>
public class ServerJourney
{
    static bool IsHome => Game.Exists && Game.Instance.CurrentState == GameState.GAME_HOME;

    [Fact]
    public void An_account_follows_its_server_to_any_port_and_no_other_server_hears_the_password()
    {
        using var play = Play.Launch();
        ConcurrentQueue<string> calls = [];
        Visit("wrens", port: 0);
        int first = play.Port;
        play.Console.Edit(player => player.Name = "Wren");

        // An earlier version left out the port, and knew no marks.
        GameClient.Stop();
        Directory.Move(Folders.Persistent, Path.Join(play.Folder, "player-127.0.0.1"));
        File.Delete(Path.Join(play.Folder, "player-127.0.0.1", "server-mark"));

        Visit("robins", port: 0);
        int second = play.Port;
        play.Console.Edit(player => player.Name = "Robin");
        Assert.Equal("Wren", Visit("wrens", first));

        // The tunnels have changed places.
        Assert.Equal("Robin", Visit("robins", first));
        Assert.Equal("Wren", Visit("wrens", second));
        Assert.Equal("Wren", Visit("wrens", second));
        Assert.DoesNotContain(calls, line => line.Contains(nameof(GameErrorCodes.IncorrectAuth)));

        // Its world moves to another host, and the player takes a copy of the key along.
        GameClient.Stop();
        string moved = ServerFolders.NameFor(new("https://pembra.example"));
        foreach (string file in Directory.GetFiles(Folders.Persistent))
            SafeFiles.Write(Path.Join(play.Folder, moved, Path.GetFileName(file)), File.ReadAllBytes(file));
        play.Device = moved;
        play.Restart();
        Assert.Equal("Wren", Player.Instance.Name);

        string Visit(string world, int port)
        {
            GameClient.Stop();
            play.StopServer();
            play.SavedGame = world;
            play.Port = port;
            play.StartServer().Server.Get<CallTrace>().Print = calls.Enqueue;
            play.Device = Path.GetFileName(ServerFolders.For(play.Folder, play.Server.Address));
            play.Relaunch().Tap("StartBtn").Wait(1).Until(() => IsHome || play.CanTap("StartBtn"), 30);
            if (!IsHome) play.GoHome();
            Assert.Single(play.Console.Players().Split('\n'));
            return Player.Instance.Name;
        }
    }
}
