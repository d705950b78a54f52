/*
 * Checks the push line from both ends: the server's PushChannel with a WhisperClient or a raw
 * socket, and the WhisperClient with an Impostor. A frame is a four-byte length, high byte first,
 * and that many bytes of JSON; Frame can announce a length that its body doesn't have. A client
 * connects, greets with the player's id and token, and only then is heard as listening. Tests
 * therefore wait with Until between connecting and pushing.
 */
using System.Buffers.Binary;
using System.Net.Sockets;
using Pembra.Server;
using Pembra.Whisper;
using static Pembra.Tests.NetworkGame;

namespace Pembra.Tests;

public class PushJourney
{
    /// <summary>
    /// Printed when the test of broken frames fails, so that its random frames can be made again.
    /// </summary>
    readonly int seed = Environment.TickCount;

    [Fact]
    public void A_push_reaches_its_player_alone_and_only_once_it_is_saved()
    {
        using var game = new NetworkGame();
        var user = game.LogIn().User!;
        var console = game.Server.Console;
        bool IsListening() => game.Server.Get<Store>().Transact(() => game.Server.Get<PushChannel>().IsListening(user.PlayerId!));
        var client = new WhisperClient(user.Whisper!.Host!, user.Whisper.Port, user.PlayerId!, user.Whisper.Topic!, user.Whisper.Token);
        List<Message> heard = [];
        client.MessageReceived += heard.Add;
        client.Connect();
        // Connect returns before the server has accepted the greeting, and a push sent earlier
        // would find nobody listening.
        Until(IsListening);

        // The push is made inside an edit that is then refused, so it has to vanish together with
        // the edit.
        Assert.Throws<GameError>(() => console.Edit(_ =>
        {
            console.Push("10", """{"text":"never saved"}""");
            throw new GameError(GameErrorCodes.BadRequest);
        }));
        // The console turns to the player it has just made, so the next push is for that one until
        // Choose turns it back.
        console.NewPlayer();
        console.Push("10", """{"text":"for someone else"}""");
        console.Choose(user.PlayerId!);
        console.Run("""push 10 {"text": "Hello there"}""");
        Until(() => heard.Count > 0);
        // The first message heard is the third one pushed, which proves that neither the unsaved
        // one nor the stranger's came through.
        Assert.Equal(("10", "Hello there"), (heard[0].Channel, heard[0].GetPayloadAs<Rpc.TextMessage>()!.Text));

        // The line of a device that has lost the account, or of a banned player, stays silent.
        console.Ban();
        Assert.False(IsListening());
        console.Ban(days: 0);
        // The client hasn't connected again in between: a ban only mutes the open line, and
        // lifting it brings the line back.
        Assert.True(IsListening());
        // A new login on the same device must hand out the same token, or the line already open
        // would lose its right.
        Assert.Equivalent(user.Whisper, game.LogIn().User!.Whisper);
        Assert.True(IsListening());
        Assert.DoesNotContain(user.Whisper.Token!, Json.Write(console.Account));
        // A load from the console counts as another device taking over the account.
        console.Call("user.load");
        Assert.False(IsListening());

        game.Server.Dispose();
        Until(() => !client.IsConnected);
    }

    [Theory]
    [InlineData(null)]
    [InlineData("a guess")]
    public void Nobody_listens_without_the_players_token(string? token)
    {
        using var game = new NetworkGame();
        string id = game.Server.Console.NewPlayer();
        var client = new WhisperClient("127.0.0.1", game.Server.PushAddress.Port, id, id, token);
        List<string> events = [];
        client.Connected += () => events.Add("connected");
        client.Disconnected += () => events.Add("closed");
        client.Connect();
        // The client reports the connection before the server has judged its greeting, so even a
        // refused one gives both events.
        Until(() => events.Count == 2);
        Assert.Equal(["connected", "closed"], events);
    }

    [Theory]
    [InlineData(0, 0)]          // silence
    [InlineData(3600, 1 << 20)] // a greeting far too long
    public void A_line_that_does_not_sign_in_is_closed(int patience, int announced)
    {
        using var game = new NetworkGame();
        game.Server.Get<PushChannel>().SignInTime = TimeSpan.FromSeconds(patience);
        using var line = new TcpClient { ReceiveTimeout = 30_000 };
        line.Connect(game.Server.PushAddress);
        // The length alone must close the line: one byte follows instead of a million, and the
        // hour of patience can't be what ends it.
        if (announced > 0) line.Client.Send(Frame(announced, [0]));
        Assert.Equal(0, line.Client.Receive(new byte[1], SocketFlags.None, out var error));
        // Receive also gives 0 when it fails, so a mere timeout has to be ruled out separately.
        Assert.NotEqual(SocketError.TimedOut, error);
    }

    [Fact]
    public void The_client_greets_sends_what_waited_and_pings_after_a_silence()
    {
        using var game = new NetworkGame();
        using var server = new Impostor();
        var client = new WhisperClient("127.0.0.1", server.Port, "7", "topic", "pass");
        // This message takes receipt 0 before there is a connection, yet the greeting with receipt
        // 1 must go out ahead of it.
        client.SendData(client.NewMessage(Command.SEND, "waited"));
        client.Connect();
        using var line = server.Accept();
        Until(() => client.IsConnected);
        client.PingIfNecessary();
        Clock.UtcNow += TimeSpan.FromSeconds(182);
        client.PingIfNecessary();
        // The clock is shared, so it is set back before the test ends.
        Clock.FollowDevice();
        client.Disconnect();

        string[] expected =
        [
            """{"c":10,"h":{"receipt":"req-7-1","dest":"topic","id":"7","token":"pass"},"p":null}""",
            """{"c":2,"h":{"receipt":"req-7-0"},"p":"waited"}""",
            """{"c":9,"h":{"receipt":"req-7-2"},"p":null}""",
        ];
        // One character can stand for the length's last byte because each of these frames is
        // shorter than 128 bytes. ReadToEnd returns since the client has disconnected.
        Assert.Equal(string.Concat(expected.Select(frame => $"\0\0\0{(char)frame.Length}{frame}")), new StreamReader(line).ReadToEnd());
    }

    [Fact]
    public void Frames_of_every_length_are_cut_out_whole()
    {
        var decoder = new Length4FrameDecoder();
        foreach (int length in Enumerable.Range(-2, 1100).Concat([int.MinValue, 65_536, 1 << 20]))
        {
            // AddByte is true on a frame's last byte: for length 1 that is index 4, after the four
            // bytes of the length. Zero and negative lengths never complete a frame and get no
            // Reset, so the next length also shows that the decoder is ready again by itself.
            int[] ends = [.. Frame(length, new byte[Math.Max(0, length)]).Index().Where(next => decoder.AddByte(next.Item))
                .Select(next => next.Index)];
            Assert.Equal(length > 0 ? [length + 3] : [], ends);
            if (length > 0) decoder.Reset();
        }
    }

    [Fact]
    public void A_broken_frame_closes_the_line_at_either_end()
    {
        var random = new Random(seed);
        string[] wrongTypes = ["[]", "null", """{"c":{}}""", """{"c":6,"h":[]}""", """{"c":10,"h":{"id":[]}}""", """{"c":6,"p":"\ud800"}"""];
        using var game = new NetworkGame();
        using var server = new Impostor();
        var client = new WhisperClient("127.0.0.1", server.Port, "7", "7", null);
        client.MessageReceived += _ => Assert.Fail($"seed {seed}");
        for (int i = 0; i < Runs.Count(12, 3000); i++)
        {
            byte[] text = System.Text.Encoding.UTF8.GetBytes(
                i % 3 == 0 ? random.GetItems(wrongTypes, 1)[0] : random.GetString("{}x\":,", random.Next(3, 3000)));
            // By turns, JSON of the wrong shape, random characters, and a bare length beyond the
            // limit of 1 << 20.
            byte[] frame = i % 3 == 2 ? Frame(random.Next((1 << 20) + 1, int.MaxValue), []) : Frame(text.Length, text);

            client.Connect();
            using var toClient = server.Accept();
            toClient.Write(frame);
            // Both are asked because a client that is still connecting isn't connected either.
            Until(() => !client.IsConnecting && !client.IsConnected);

            using var toServer = new TcpClient { ReceiveTimeout = 30_000 };
            toServer.Connect(game.Server.PushAddress);
            toServer.Client.Send(frame);
            int read = toServer.Client.Receive(new byte[1], SocketFlags.None, out var error);
            Assert.True(read == 0 && error != SocketError.TimedOut, $"frame {i}, seed {seed}");
        }
    }

    static byte[] Frame(int announced, byte[] body)
    {
        byte[] frame = [0, 0, 0, 0, .. body];
        BinaryPrimitives.WriteInt32BigEndian(frame, announced);
        return frame;
    }
}
