using System.Text;
using System.Text.RegularExpressions;
using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>The bytes of calls, and what both ends do with bytes that are wrong.</summary>
public class WireTests
{
    const string Example = """{"passwd":"open sesame","m":"auth.registerDevice","x-atp":1798282800001}""";

    readonly int seed = Environment.TickCount;

    [Fact]
    public void The_example_request_has_its_known_bytes_and_the_server_understands_them()
    {
        // Enciphered with another implementation, under the keys of content/deployment.json.
        byte[] known = Convert.FromBase64String(
            "4ACzdZLdKJxgBb1GPLMutkcxY/C52JxmM+bEICkbQP7uRbdY9fEacIlvW0+aoqaW/IEPkWAcG3EhqEa1goZdS1h7KQ7nStyoZE1GEjHpmHE=");
        Assert.Equal(known, Sealed.Of(Example).Body);

        using var game = new NetworkGame();
        string userId = new Sealed(known).SendTo(game.Server.Address).GetField<string>("userId");
        Assert.NotNull(game.Call<Rpc.IssueToken>("auth.issueToken", new() { ["userId"] = userId, ["passwd"] = "open sesame" }).token);
    }

    [Fact]
    public void The_client_writes_keys_and_headers_in_their_order()
    {
        using var game = new NetworkGame();
        using var server = new Impostor();
        game.StartClient(server.Address);
        Assert.Equal(Example, Send(JRPC.CallUnReliable<bool>("auth.registerDevice", new() { ["passwd"] = "open sesame" })).Text);

        JRPC.SetToken("0123456789");
        var call = JRPC.CallUnReliable<bool>("user.refresh");
        var (head, text) = Send(call);
        Assert.Equal("""{"x-token":"0123456789","x-atp":1798282800001,"p":null,"m":"user.refresh"}""", text);
        Assert.Matches(
            @"^POST /game/sapi2 HTTP/1.1\|x-request-signature: [0-9A-F]{8}-[0-9A-Z]{7}\|Host: 127.0.0.1:\d+\|"
            + @"Authorization: 01234-\w{4}\|x-pv: c1\|Content-Type: application/octet-stream", string.Join('|', head));
        Assert.EndsWith(""","m":"user.refresh","x-r":1}""", Send(call).Text);

        int frame = Send(Padded(0)).Text.Length;
        Assert.DoesNotContain("x-rc1: t", Send(Padded(1200 - frame)).Head);
        Assert.Contains("x-rc1: t", Send(Padded(1201 - frame)).Head);

        static IObservable<bool> Padded(int length) => JRPC.CallUnReliable<bool>("a.b", new() { ["pad"] = new string('x', length) });

        (List<string> Head, string Text) Send(IObservable<bool> attempt)
        {
            bool answered = false;
            attempt.Subscribe(result => answered = result);
            var (head, body) = server.Answer("""{"d":true}"""u8.ToArray());
            BareGame.Step();
            Assert.True(answered);
            return (head, Regex.Replace(Sealed.Open(head, body), @"(?<=""x-atp"":)\d{13}", "1798282800001"));
        }
    }

    [Fact]
    public void The_server_refuses_bad_bodies_and_keeps_its_size_and_its_secrets()
    {
        var random = new Random(seed);
        using var game = new NetworkGame();
        game.LogIn();
        var good = Sealed.Of(Example);
        var bomb = Sealed.Of(RpcWire.Pack(new byte[64 << 20])) with { Packed = true };
        var huge = new Sealed(new byte[2 << 20]);
        string[] wrongTypes = ["null", "[]", "{}", "[null]", """{"a":[1]}""", "[1e999]"];
        string token = $"\"x-token\":\"{JRPC.GetToken()}\"";
        string[] shapes =
        [
            "#", """{"m":#,"x-atp":1}""", """{"m":"runtime.getClientData","x-atp":#}""",
            """{"m":"auth.registerDevice","x-atp":1,"passwd":#}""",
            """{"m":"batch.call","x-atp":1,"p":[#]}""", """{"m":"user.refresh","x-atp":1,"x-token":#}""",
            $$"""{{{token}},"m":"user.updateStr","x-atp":1,"str":#}""", $$"""{{{token}},"m":"log.debug","x-atp":1,"logs":[[#]]}""",
            """{"m":"auth.issueToken","x-atp":1,"userId":"\ud800","passwd":#}""",
        ];
        Dictionary<string, Func<Sealed>> kinds = new()
        {
            ["cut"] = () => good with { Body = good.Body[..random.Next(good.Body.Length)] },
            ["swollen"] = () => random.GetItems([bomb, huge, good with { Body = [.. good.Body, .. Noise(random)] }], 1)[0],
            ["wrongly enciphered"] = () => good with { Authorization = random.GetHexString(20) },
            ["wrongly signed"] = () =>
                good with { Signature = random.GetString("abcdefghijklmnopqrstuvwxyz", random.Next(2) * random.Next(40)) },
            ["random"] = () =>
                random.Next(2) == 0 ? new Sealed(Noise(random)) : Sealed.Of(Noise(random)) with { Packed = random.Next(2) == 0 },
            ["wrong types"] = () => Sealed.Of(random.GetItems(shapes, 1)[0].Replace("#", random.GetItems(wrongTypes, 1)[0])),
        };

        WithoutGrowth(() =>
        {
            foreach (var (kind, make) in kinds)
                Assert.False(make().SendTo(game.Server.Address).Success, $"{kind}, seed {seed}");
        });
        Assert.Equal(8, (good with { Signature = "" }).SendTo(game.Server.Address).errCode);
        Assert.Single(game.Server.Console.Players().Split('\n'));
        Assert.DoesNotContain([JRPC.GetToken()!, DeviceManager.Instance.Account!.Password, Sealed.Password, "open sesame"],
            game.LogText.Contains);
    }

    [Fact]
    public void The_client_reports_bad_answers_and_keeps_its_size()
    {
        const string Signed = $"x-request-signature: {Sealed.SomeSignature}\r\n";
        var random = new Random(seed);
        using var game = new NetworkGame();
        using var server = new Impostor();
        game.StartClient(server.Address);
        byte[] plain = """{"d":{"userId":"someone","aid":"1"}}"""u8.ToArray(), good = Sealed.Of(plain).Body,
            bomb = RpcWire.Pack(new byte[20 << 20]);
        string[] wrongTypes =
            ["null", "[]", "7", """{"d":[]}""", """{"d":{"userId":{}}}""", """{"errCode":"x"}""", """{"ext":1}""", """{"eps":[]}"""];
        (string Kind, int[] Codes, Action Answer)[] kinds =
        [
            ("cut", [7, -1], () => server.Answer(good[..random.Next(good.Length)], Signed)),
            ("broken off", [-11], () => server.Answer(good, Signed, announced: good.Length + random.Next(1, 999))),
            ("announced too long", [-11], () => server.Answer([], announced: random.NextInt64(17 << 20, 1L << 40))),
            ("swollen", [7], () => server.Answer(bomb, "x-rc2: t\r\n")),
            ("wrongly enciphered", [7, -1],
                () => server.Answer(Sealed.Cipher.Encrypt(plain, random.GetHexString(9), Sealed.SomeSignature), Signed)),
            ("wrongly signed", [7, -1],
                () => server.Answer(good, $"x-request-signature: {random.GetString("abcxyz", random.Next(1, 30))}\r\n")),
            ("random", [7, -1], () => server.Answer(Noise(random), random.GetItems(["", Signed, "x-rc2: t\r\n"], 1)[0])),
            ("wrong types", [7, -1], () => server.Answer(Encoding.UTF8.GetBytes(random.GetItems(wrongTypes, 1)[0]))),
            ("wrong status", [-10], () => server.Answer(good, Signed, status: random.Next(400, 600))),
        ];

        WithoutGrowth(() =>
        {
            foreach (var (kind, codes, answer) in kinds)
            {
                int code = 0;
                JRPC.CallUnReliable<Rpc.DeviceAccount>("a.b").Subscribe(_ => { }, error => code = ((RpcException)error).ErrCode);
                answer();
                BareGame.Step();
                Assert.True(codes.Contains(code), $"{kind}: code {code}, seed {seed}");
            }
        });
    }

    static byte[] Noise(Random random)
    {
        var bytes = new byte[random.Next(1, 300)];
        random.NextBytes(bytes);
        return bytes;
    }

    void WithoutGrowth(Action round)
    {
        round();
        long before = GC.GetTotalMemory(forceFullCollection: true);
        for (int i = 0; i < Runs.Count(10, 1000); i++) round();
        long growth = GC.GetTotalMemory(forceFullCollection: true) - before;
        Assert.True(growth < 8 << 20, $"{growth} bytes more in use, seed {seed}");
    }
}
