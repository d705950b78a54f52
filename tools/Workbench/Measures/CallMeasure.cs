/*
 * Compares a request through the game's client with the same method posted over a plain
 * HttpClient. Calls logs in once, prepares the bare side's bodies, then lets MeasureTool.Ratio
 * alternate between ThroughClient and Bare, with Repeat making twenty calls a turn. Both sides
 * throw when a call fails, so a failure cannot pass as a fast call.
 */
namespace Pembra.Bench;

public static class CallMeasure
{
    const int CallsPerRound = 20;
    const int Rounds = 101;

    /// <summary>The server works alike for both; the bare side's bodies are enciphered beforehand, its answers left unread.</summary>
    [Measure("calls")]
    static IEnumerable<Reading> Calls()
    {
        const string Method = Rpc.Methods.User.Refresh_MethodName;
        using var game = new BareGame();
        game.LogIn();
        string? token = JRPC.GetToken();
        // Ratio adds as many warm-up rounds as counted ones, hence the 2: 20 calls × 101 rounds ×
        // 2 = 4,040 bodies, which Bare uses up exactly. Should Bare run more often, Dequeue would
        // throw. The queue's constructor runs the lazy query at once, which keeps the preparing
        // out of the measured time.
        var prepared = new Queue<RequestData>(Enumerable.Range(0, CallsPerRound * Rounds * 2)
            .Select(_ => new Dictionary<string, object?> { ["x-token"] = token, ["m"] = Method, ["x-atp"] = RPCLoader.GenRequestSeq() })
            .Select(body => RPCLoader.prepareData(token, Json.Bytes(body), compressed: false)));
        using var http = new HttpClient(new SocketsHttpHandler { UseProxy = false });

        double ratio = MeasureTool.Ratio(() => Repeat(ThroughClient), () => Repeat(Bare), Rounds);
        return [new("call through the whole client / bare HTTP call with the same bytes", ratio, 1.5)];

        void ThroughClient()
        {
            Rpc.UserRefresh? answer = null;
            JRPC.Call(Method, null, (_, response) => answer = response.DataAsObject<Rpc.UserRefresh>(), lockScreen: false);
            BareGame.Step();
            // The callback has to have run by the end of that one step; an answer still missing
            // then counts as failed.
            if (answer is null) throw new InvalidOperationException($"{Method} failed");
        }

        void Bare()
        {
            var data = prepared.Dequeue();
            using var message = new HttpRequestMessage(HttpMethod.Post, ServerUrlManager.SERVER_API_ENDPOINT);
            message.Content = new ByteArrayContent(data.rawData);
            foreach (var (name, value) in data.Header) message.Headers.TryAddWithoutValidation(name, value);
            var answer = http.SendAsync(message);
            var spin = new SpinWait(); // waits as the client's frame does, or waking a thread would count against this side
            while (!answer.IsCompleted) spin.SpinOnce(sleep1Threshold: 2000);
            answer.Result.EnsureSuccessStatusCode().Dispose();
        }
    }

    static void Repeat(Action call)
    {
        for (int i = 0; i < CallsPerRound; i++) call();
    }
}
