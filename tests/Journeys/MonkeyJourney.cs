/*
 * Lets a Monkey loose on differently stocked accounts and checks the books after every round. The
 * seed decides the account, the mishaps and the moves, so a failing run can be repeated from its
 * number. Each round ends in ComeToRest, because client and server can be compared only when no
 * call is under way.
 */
using Pembra.Bench;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>Whatever is touched and however the server answers, the game logs no error, leads home and keeps its books.</summary>
public class MonkeyJourney
{
    const int StepsInRound = 60;

    static readonly string[] Collection = ["2", "3", "7", "9", "13", "17", "18", "24", "43", "52", "54"];

    /// <summary>
    /// The order matters, since the seed modulo the length picks the entry: seed 1 is the veteran
    /// and seed 5 the newcomer.
    /// </summary>
    static readonly Action<ServerConsole>[] Players = [Newcomer, Veteran, Pauper, Hoarder, Daredevil];

    /// <summary>Each kind of player in turn; every other turn over a line that fails now and then.</summary>
    public static TheoryData<int> Seeds => [.. Enumerable.Range(1, Runs.Count(Players.Length + 1, 40))];

    [Theory, MemberData(nameof(Seeds))]
    public void A_monkey_breaks_nothing(int seed)
    {
        using var play = Play.Start(Players[seed % Players.Length], seed);
        // Mishaps change with every five seeds: 1 to 4 have none, 5 to 9 have them, 10 to 14 have
        // none.
        var monkey = new Monkey(play, seed) { MeetsMishaps = seed / Players.Length % 2 == 1 };
        try
        {
            for (int round = 0; round < Runs.Count(2, 12); round++)
            {
                for (int step = 0; step < StepsInRound; step++) monkey.Act();
                monkey.ComeToRest();
                play.AssertSameCollection();
                Assert.Equal(play.Account.Xp, Player.Instance.Exp);
                Assert.Equal(play.Console.CurrentEnergy, Player.Instance.PlayerEnergyData.Available);
                // Items used up may linger with a count of zero on one side only, so zeros are
                // dropped from both.
                Assert.Equal(
                    play.Account.Items.Where(item => item.Value > 0).ToDictionary(),
                    ItemCache.Instance._Values.Where(item => item.Count > 0).ToDictionary(item => item.Id, item => item.Count));
            }
            monkey.GoHome();
        }
        catch (Exception error)
        {
            play.Look($"monkey-{seed}");
            // Names the seed and the last 25 deeds, and keeps the first error inside for its stack
            // trace.
            throw new InvalidOperationException($"Seed {seed}, after: {string.Join("; ", monkey.Deeds.TakeLast(25))}", error);
        }
    }

    static void Newcomer(ServerConsole server) { }

    static void Veteran(ServerConsole server)
    {
        server.Level(40);
        server.Story(30);
        server.Give("coin[2000000];gold[5000];gApple[60];monster_30011[6];monster_30021[6]");
        // Levels go round 1, 26, 51 and 76. With eleven kinds the second copy gets another level
        // than the first: kind 2 has 1 and then 76.
        foreach (var (i, kind) in Collection.Concat(Collection).Index()) server.Monster(kind, 1 + i % 4 * 25);
        server.Edit(player => player.Parties[0] = [server.Monster("3", 90), server.Monster("18", 80)]);
    }

    static void Pauper(ServerConsole server)
    {
        server.Story(17);
        server.Energy(0);
        server.Monster("7");
        // Keeps every currency as an entry and sets it to zero.
        server.Edit(player => player.Wallet = player.Wallet.ToDictionary(balance => balance.Key, _ => 0));
    }

    // Far into the story with the first three monsters, so that battles are lost.
    static void Daredevil(ServerConsole server) => server.Story(35);

    static void Hoarder(ServerConsole server)
    {
        server.Level(12);
        server.Story(12);
        // Counts the free places down to none, going through kinds 1 to 50, so the bag is exactly
        // full.
        for (int free = server.Account.BagCapacity - server.Account.Cards.Count; free > 0; free--) server.Monster($"{free % 50 + 1}");
    }
}
