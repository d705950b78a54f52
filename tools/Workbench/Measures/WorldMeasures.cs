/*
 * Times the server's work in temporary worlds: making one, catching up a year, and answering calls
 * in a crowd. The page measures go through Scaling, which sends the same call to a small and a big
 * Town over HTTP and yields two ratios. A Town owns its folder, its server and its HTTP client,
 * and Caller turns a method into an action that can be repeated. GuildPost does without the wire
 * and compares two guilds inside one town.
 */
using Pembra.Server;

namespace Pembra.Bench;

public static class WorldMeasures
{
    /// <summary>
    /// The crowd is in accounts and the shortest page in bytes. Ten calls make up one timed round,
    /// which evens out single slow ones.
    /// </summary>
    const int Crowd = 10_000, CallsPerRound = 10, ShortestPage = 200;

    /// <summary>In a new process, as at a player's start. Both happen beside the logo, which takes longer.</summary>
    [Measure("world")]
    static IEnumerable<Reading> MakingAndCatchingUp()
    {
        // Left unsettled, because the catching up that makes the world is what gets timed.
        using var town = new Town(settled: false);
        // Asked for ahead of the timing, so that loading the tables is not counted as making the
        // world.
        town.Server.Get<GameTables>();
        yield return new("seconds to make the world", MeasureTool.Seconds(town.Server.Get<Agenda>().CatchUp), 1);
        town.Server.Console.NewPlayer();
        yield return new("seconds to catch up after a year", MeasureTool.Seconds(() => town.Server.Console.Date(Play.FirstDay.AddYears(1))), 1);
    }

    /// <summary>Everybody offers a monster of one kind.</summary>
    [Measure("market")]
    static IEnumerable<Reading> MarketPage() =>
        Scaling("market page", Rpc.Methods.Card.GetAuctionsByDescId_MethodName, new() { ["descId"] = "2" }, (server, others) =>
        {
            // Lot numbers start at 0 and prices cycle from 0 to 39, so many lots share a price.
            foreach (var (number, seller) in others.Index())
                server.Get<Store>().Put($"{number}", new Lot { Id = $"{number}", Kind = "2", SellerId = seller, OwedTo = seller, Price = number % 40 });
        });

    /// <summary>For a letter that nearly every name has.</summary>
    [Measure("search")]
    static IEnumerable<Reading> PlayerSearch() =>
        Scaling("player search", Rpc.Methods.Friend.SearchUser_MethodName, new() { ["key"] = "e" }, (_, _) => { });

    /// <summary>Everybody has scored, and the caller stands in the middle of them.</summary>
    [Measure("ranking")]
    static IEnumerable<Reading> RankingPage() => Scaling("ranking page", Rpc.Methods.Event.GetTotalRankingList_MethodName, null, (server, others) =>
    {
        string board = Events.Board(server.Get<Calendar>().Event().Id, EventRankingName.All);
        foreach (var (number, rival) in others.Index()) server.Get<Rankings>().Set(board, rival, 1 + number);
        // With 300 rivals, these score 1 to 300 and the caller 150.
        server.Get<Rankings>().Set(board, server.Console.Account.Id, others.Count / 2);
    });

    /// <summary>The others have played for long, and are away.</summary>
    [Measure("guild")]
    static IEnumerable<Reading> GuildPost()
    {
        const int Members = 30;
        using var town = new Town();
        // Leaves more than enough accounts for the 31 players taken below.
        town.Fill(2 * Members + town.Server.Get<GameTables>().PersonMap.Count);
        var store = town.Server.Get<Store>();
        var players = store.Transact(() =>
            store.Columns<Profile, string>("_id", "ORDER BY Added DESC LIMIT ?1", row => row.GetString(0), Members + 1));
        // The first of the 31 players founds the guild of one, and the other 30 share the big one,
        // so nobody is in both.
        double ratio = MeasureTool.Ratio(Post(players[1..]), Post(players[..1]), rounds: 101);
        yield return new($"a post in a guild of {Members} who are away / in a guild of one", ratio, 2);

        // Founds the guild and enrols its members at once, and returns the posting alone, so that
        // the setting up stays out of the timing.
        Action Post(List<string> members)
        {
            var leader = new OtherPlayer(() => town.Server, members[0]);
            string guild = leader.Call<string>(Rpc.Methods.Guild.CreateGuild_MethodName,
                new() { ["name"] = $"Guild {members[0]}", ["lang"] = (int)LocaleCode.EN_US, ["isP"] = true });
            // Membership is written straight to the store, without a call to join for each member.
            store.Transact(() => members.ForEach(id => town.Server.Get<Guilds>().MembershipOf(id).GuildId = guild));
            return () => leader.Call(Rpc.Methods.Guild.InsertMsgToGuildBbs_MethodName, new() { ["msg"] = "Hello" });
        }
    }

    /// <summary>One call over the wire in a crowded world, against the same in today's, and against its answer lying ready.</summary>
    /// <param name="prepare">Gets a world ready for the call; it is given every account but the caller's.</param>
    public static IEnumerable<Reading> Scaling(
        string name, string method, Dictionary<string, object?>? parameters, Action<LocalServer, List<string>> prepare)
    {
        using Town small = new(), big = new();
        big.Fill(Crowd);
        var ask = small.Caller(method, parameters, prepare);
        var askBig = big.Caller(method, parameters, prepare);
        // The crowded world comes first, so 2 means that it takes twice as long as the small one.
        double crowded = MeasureTool.Ratio(() => Repeat(askBig), () => Repeat(ask));

        // Fetched once in advance, as the same data that the call itself would give.
        object? answer = big.Server.Console.Call(method, parameters).DataAsObject<System.Text.Json.JsonElement>();
        var mishaps = big.Server.Get<Mishaps>();
        double ready = MeasureTool.Ratio(() => Repeat(askBig), () =>
        {
            // Both sides send the same request over the same wire. What the ratio shows is thus
            // the cost of finding the answer, not of carrying it.
            mishaps.ReadyAnswer = answer;
            Repeat(askBig);
            // Cleared again, or the next round of the other side would get the ready answer too.
            mishaps.ReadyAnswer = null;
        });
        return [new($"{name}: 10,000 accounts / 300", crowded, 2), new($"{name}: 10,000 accounts / a ready answer", ready, 3)];
    }

    static void Repeat(Action call)
    {
        for (int i = 0; i < CallsPerRound; i++) call();
    }

    sealed class Town : IDisposable
    {
        readonly string folder = Directory.CreateTempSubdirectory("pembra-").FullName;
        readonly HttpClient http = new(new SocketsHttpHandler { UseProxy = false });

        public Town(bool settled = true)
        {
            (GameConst.EncyptSalt, GameConst.DefaultPassword, GameConst.PasswordSalt) = Deployment.Current.RpcKeys;
            // A fixed clock and seed make every town start from the same world.
            Server = LocalServer.Start(folder, now: () => Play.FirstDay, seed: 1);
            if (settled) Server.Get<Agenda>().CatchUp();
        }

        public LocalServer Server { get; }
        Store Store => Server.Get<Store>();

        /// <summary>With copies of the simulated players.</summary>
        public void Fill(int accounts) => Store.Transact(() =>
        {
            // Copies are added until there are as many simulated accounts as asked for; if there
            // are enough already, the loop does nothing.
            var people = Store.PeekAll<Account>("WHERE IsSimulated");
            for (int i = people.Count; i < accounts; i++)
            {
                // Writing and reading the account back gives a copy that shares nothing with its
                // model.
                var copy = Json.Read<Account>(Json.Write(people[i % people.Count]))!;
                copy.Id = $"{500_000 + i}";
                // With 300 people, i = 650 copies number 50, as account 500650, and puts a 2
                // behind the name.
                copy.Name = $"{copy.Name}{i / people.Count}";
                Store.Put(copy.Id, copy);
            }
        });

        public Action Caller(string method, Dictionary<string, object?>? parameters, Action<LocalServer, List<string>> prepare)
        {
            // Read before the new player is made, so the caller is not among the others.
            var others = Store.Transact(() => Store.Columns<Profile, string>("_id", "", row => row.GetString(0)));
            string player = Server.Console.NewPlayer();
            string token = Store.Transact(() => Server.Get<Sessions>().Open(Store.Find<Account>(player)!).Token);
            Store.Transact(() => prepare(Server, others));
            // One trial call after the preparation brings a refusal to light here, before anything
            // is timed.
            if (Server.Console.Call(method, parameters) is { Success: false } refusal)
                throw new InvalidOperationException($"{method} was refused with {refusal.errCode}");
            // The body is built anew for each sending, because every request carries its own
            // sequence number.
            return () => Send(token, new(parameters ?? []) { ["x-token"] = token, ["m"] = method, ["x-atp"] = RPCLoader.GenRequestSeq() });
        }

        public void Dispose()
        {
            // The client and the server are closed before the folder is deleted, as the server
            // works in it.
            http.Dispose();
            Server.Dispose();
            Directory.Delete(folder, recursive: true);
        }

        void Send(string token, Dictionary<string, object?> body)
        {
            var data = RPCLoader.prepareData(token, Json.Bytes(body), compressed: false);
            using var message = new HttpRequestMessage(HttpMethod.Post, new Uri(Server.Address, RpcWire.Path));
            message.Content = new ByteArrayContent(data.rawData);
            // The client sets Host itself from the address, so the prepared one is left out.
            foreach (var (name, value) in data.Header.Where(header => header.Key != "Host"))
                message.Headers.TryAddWithoutValidation(name, value);
            using var answer = http.Send(message).EnsureSuccessStatusCode();
            // Guards against timing an answer that is empty or nearly so.
            if (answer.Content.Headers.ContentLength < ShortestPage) throw new InvalidOperationException($"{body["m"]} gave no page");
        }
    }
}
