/*
 * Takes guilds through several raids for each kind of party, and prints the levels they reach and
 * the average pay of one member. For each seed, Live builds a sandbox of its own, lets the members
 * join a guild and moves the clock by the hour, while Sit plays a quarter of an hour at two hours
 * of the day. What a raid brought is read afterwards from the first member's mail. All members
 * share the sandbox's clock, so whoever moves it moves it for everyone.
 */
using Pembra.Rpc;
using Pembra.Server;
using static Pembra.Rpc.Methods.Event;
using static Pembra.Rpc.Methods.Guild;

namespace Pembra.Bench;

/// <summary>How far a guild gets in its raids, and what that pays a member, by what its real members do. All others are simulated.</summary>
static class GuildRaidTrials
{
    const int Raids = 5; // a month has four or five
    const int Cards = 7, Rarity = 5;
    const int Noon = 4, Evening = 12; // the server's, in UTC
    const int SecondsPerAttack = 40, SecondsPerLook = 60;

    static readonly TimeSpan Sitting = TimeSpan.FromMinutes(15);

    static readonly Party[] Parties =
    [
        new("never looks in", 60, 70, LooksIn: false),
        new("looks in, never attacks", 60, 70, Attacks: false),
        new("attacks as a newcomer", 12, 20),
        new("attacks after a month", 60, 70),
        new("attacks after half a year", 80, 90),
        new("two attack after a month", 60, 70, Members: 2),
    ];

    /// <summary>Each guild has a seed of its own. They take turns by their size, from the smallest.</summary>
    public static void Print(int firstSeed, int guilds)
    {
        foreach (var party in Parties)
        {
            // The list is read twice below, for levels and for prizes; without ToList each guild
            // would live its raids twice. The same seeds serve each party, which makes the rows
            // comparable.
            var trials = Enumerable.Range(firstSeed, guilds).Select(seed => Live(party, seed)).ToList();
            // Holds one entry per guild and raid. Of 20 sorted levels the median is the one at
            // index 10, the upper of the middle two. With no guilds there would be no first entry
            // to print.
            var levels = trials.SelectMany(trial => trial.Levels).Order().ToList();
            var prizes = trials.SelectMany(trial => trial.Prizes).GroupBy(prize => prize.GetItemLocName())
                .Select(kind => $"{kind.Key} {(double)kind.Sum(prize => prize.RewardCount) / guilds:0.#}");
            Console.WriteLine($"{party.Name,-26} levels {levels[0],2} to {levels[^1],2}, median {levels[levels.Count / 2],2}; "
                + $"{Raids} raids pay {string.Join(", ", prizes)}");
        }
    }

    static (List<int> Levels, List<BattleReward> Prizes) Live(Party party, int seed)
    {
        using var land = new Sandbox(Play.FirstDay, seed);
        var members = Enumerable.Range(0, party.Members).Select(_ => Welcome(land, party)).ToList();
        var open = members[0].Call<Dictionary<string, GuildInList>>(GetGuildCandidateList_MethodName).Values.Where(guild => guild.Pub).ToList();
        // Seeds must start from 1: with 4 open guilds, seeds 1 to 4 take indexes 0 to 3, and seed
        // 5 begins again at 0.
        string guildId = open[(seed - 1) % open.Count].Id!;
        foreach (var member in members) member.Call(JoinGuild_MethodName, new() { ["gId"] = guildId });

        List<int> levels = [];
        List<BattleReward> prizes = [];
        while (levels.Count < Raids)
        {
            var turn = land.Server.Get<Calendar>().NextEvent(EventType.GuildRaid);
            // The hours run on to Over, though members only sit while the raid is running, so that
            // the agenda also gets the time after the fighting. Sit moves the clock but not this
            // variable; a sitting must therefore stay shorter than an hour, or the next step would
            // set the clock back.
            for (long time = turn.Start; time < turn.Over; time += TimeSpan.SecondsPerHour)
            {
                land.Now = DateTimeOffset.FromUnixTimeSeconds(time);
                land.Server.Get<Agenda>().CatchUp();
                if (party.LooksIn && land.Now.Hour is Noon or Evening && turn.IsRunning(time)) Sit(land, party, members);
            }
            // Letters stay in the mailbox, so the raid's start keeps out those of earlier raids.
            // Each letter left counts as one level: three letters make level 3, none makes 0.
            var paid = members[0].Account.Mail.Values
                .Where(letter => letter.Reason == ChangeReason.GuildRaidLevelReward && letter.EpochSec > turn.Start).ToList();
            levels.Add(paid.Count);
            prizes.AddRange(paid.SelectMany(letter => BattleReward.ParseList(letter.Reward)));
        }
        return (levels, prizes);
    }

    static void Sit(Sandbox land, Party party, List<OtherPlayer> members)
    {
        var end = land.Now + Sitting;
        // The clock moves once a round, not once a member, as members play side by side. With an
        // attack in every round, 900 seconds at 40 each give 23 rounds; with looks alone, 15.
        while (land.Now < end)
        {
            bool hasAttacked = false;
            foreach (var member in members)
            {
                var boss = member.Call<GuildRaidInfo>(GuildRaidInfo_MethodName).Boss!;
                if (!party.Attacks || boss.BossState != RaidBossState.Living) continue;
                // The operator must stay |=, which evaluates its right side every time; with ||
                // the second member would not attack once the first had.
                hasAttacked |= member.Try(TapGuildRaidBoss_MethodName, new() { ["bossLevel"] = boss.CurrentLevel }).Success;
            }
            land.Now += TimeSpan.FromSeconds(hasAttacked ? SecondsPerAttack : SecondsPerLook);
        }
    }

    static OtherPlayer Welcome(Sandbox land, Party party)
    {
        // The console's later calls name no player, so this one has to be finished before the next
        // is made.
        var console = land.Server.Console;
        var player = new OtherPlayer(() => land.Server, console.NewPlayer());
        var kinds = GameConfig.MonsterMap.Where(kind => kind.Album && kind.Rarity == Rarity && kind.Profession != Profession.Saver)
            .OrderByDescending(kind => kind.MaxAtk).Take(Cards);
        var cards = kinds.Select(kind => console.Monster(kind.DescId, party.CardLevel)).ToList();
        console.Edit(account => account.AvatarCardId = cards[0]);
        console.Level(party.Level);
        return player;
    }

    /// <summary>Real members of one guild, alike in all.</summary>
    sealed record Party(string Name, int Level, int CardLevel, int Members = 1, bool LooksIn = true, bool Attacks = true);
}
