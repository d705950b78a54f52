using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>The boss that everybody shares during one turn. Times are unix seconds.</summary>
[Document("world boss")]
public sealed class WorldBossLife
{
    public int Level { get; set; }
    public long Hp { get; set; }
    public long KilledAt { get; set; }

    /// <summary>What all its levels have lost together.</summary>
    public long Hurt { get; set; }

    /// <summary>The real players who have hurt this level; each is paid when it falls.</summary>
    public HashSet<string> Hunters { get; set; } = [];

    /// <summary>The attacks of the simulated players are counted up to here.</summary>
    public long CountedUntil { get; set; }
}

/// <summary>
/// The life of a world boss: everybody wears it down, it falls, and a little later rises a level stronger.
/// The simulated players attack whenever they look in; their blows are counted when somebody asks.
/// </summary>
public sealed class WorldBosses(
    Store store, GameTables tables, ServerClock clock, Calendar calendar, Agenda agenda, Rankings rankings, People people, Profiles profiles,
    Guilds guilds, Mail mail, Closings closings) : ITurnListener
{
    const string PayJob = "world boss.pay";

    // Battles that began in the last minutes still count.
    const int LateSeconds = 15 * 60;

    // What a team deals in a second, by the root of its strength; measured with real battles.
    const double DamagePerRootOfStrength = 7.5;

    public static string PlayerBoard(Turn turn) => $"world boss {turn.Id}";

    public static string GuildBoard(Turn turn) => $"world boss {turn.Id} guilds";

    /// <summary>From here on no battle counts: its ranks are paid while the boss still sleeps.</summary>
    public static long PaidAt(Turn turn) => Math.Min(turn.End + LateSeconds, turn.Over - 1);

    /// <summary>Levels beyond the table are like its last.</summary>
    public static WbLvConfig Row(Turn turn, int level) => turn.WorldBossLevels.Last(row => row.BossLv <= level);

    /// <summary>A turn's boss as it stands now.</summary>
    public WorldBossLife Of(Turn turn)
    {
        var boss = store.Find<WorldBossLife>(turn.Id)
            ?? store.Add(turn.Id, new WorldBossLife { Level = 1, Hp = Row(turn, 1).Hp, CountedUntil = turn.Start });
        if (clock.Seconds < turn.End) // each time, as both are done already when the clock has been ahead
        {
            agenda.At(PaidAt(turn), PayJob, turn.Id);
            closings.Plan(turn);
        }
        long until = Math.Min(clock.Seconds, turn.End - 1);
        if (until > boss.CountedUntil) CountRivals(turn, boss, until);
        Rise(turn, boss, until);
        return boss;
    }

    /// <summary>The damage always counts for the rankings, but only wounds the level that was fought. True for the last blow.</summary>
    public bool Strike(Account player, Turn turn, int level, long damage)
    {
        var boss = Of(turn);
        Score(turn, player.Id, damage, attacks: 1);
        if (boss.Level != level || boss.Hp == 0 || damage == 0) return false;
        boss.Hunters.Add(player.Id);
        Wound(turn, boss, damage, clock.Seconds);
        return boss.Hp == 0;
    }

    /// <summary>Nobody has to claim these, so they go out while the boss still sleeps.</summary>
    [Job(PayJob)]
    public void PayRanks(string eventId)
    {
        if (calendar.FindWorldBoss(eventId) is { } turn) PayRanks(turn);
    }

    public void Close(Turn turn)
    {
        if (turn.WorldBoss is null) return;
        PayRanks(turn);
    }

    public void Clear(Turn turn)
    {
        if (turn.WorldBoss is null) return;
        store.Remove<WorldBossLife>(turn.Id);
        rankings.Clear(PlayerBoard(turn));
        rankings.Clear(GuildBoard(turn));
    }

    // A guild's prize goes once to those of its members who have fought, and not to whoever came after the end, unless with a whole guild.
    void PayRanks(Turn turn)
    {
        if (store.Peek<WorldBossLife>(turn.Id) is null) return;
        Of(turn); // counts the others' last blows
        foreach (var profile in profiles.Real())
        {
            if (rankings.Find(PlayerBoard(turn), profile.Id) is not { } own) continue;
            var player = store.Find<Account>(profile.Id)!;
            Pay(player, RankingType.Personal, own, ChangeReason.WorldBossPersonalRankingReward, "mail_worldboss_rank");
            rankings.SetPaid(PlayerBoard(turn), own.Id, own.Place);
            var place = guilds.MembershipOf(player.Id);
            bool wasThere = place.JoinedAt < turn.End || place.CameWithGuild;
            if (own.PaidPlace > 0 || !wasThere) continue;
            if (guilds.Of(player.Id) is { } guild && rankings.Find(GuildBoard(turn), guild.Id) is { } shared)
                Pay(player, RankingType.Guild, shared, ChangeReason.WorldBossGuildRankingReward, "mail_worldboss_guild_rank");
        }

        void Pay(Account player, RankingType type, Standing standing, ChangeReason reason, string note)
        {
            int place = standing.Place;
            var prize = turn.WorldBossRankings.Find(row => row.Type == type && row.From <= place && place <= row.To);
            if (prize != null && !standing.WasPaid(prize.To)) mail.Send(player, prize.Reward2, reason, $"{note};{place}");
        }
    }

    void Rise(Turn turn, WorldBossLife boss, long time)
    {
        if (boss.Hp > 0 || time < boss.KilledAt + tables.Const.WorldBossWaitTime * TimeSpan.SecondsPerMinute) return;
        boss.Level++;
        boss.Hp = Row(turn, boss.Level).Hp;
    }

    void Wound(Turn turn, WorldBossLife boss, long damage, long time)
    {
        long dealt = Math.Min(damage, boss.Hp);
        boss.Hp -= dealt;
        boss.Hurt += dealt;
        if (boss.Hp > 0) return;

        boss.KilledAt = time;
        foreach (var hunter in boss.Hunters.Select(store.Find<Account>).OfType<Account>())
            mail.Send(hunter, Row(turn, boss.Level).LevelReward, ChangeReason.WorldBossLevelReward, $"mail_worldboss_level;{boss.Level}");
        boss.Hunters.Clear();
    }

    void Score(Turn turn, string playerId, long damage, int attacks)
    {
        var before = rankings.ScoreOf(PlayerBoard(turn), playerId);
        rankings.Set(PlayerBoard(turn), playerId, before.Points + damage, before.Detail + attacks);
        if (store.Find<Membership>(playerId) is not { GuildId: not "" } member) return;
        member.WorldBossFights += attacks;
        rankings.Add(GuildBoard(turn), member.GuildId, damage);
    }

    void CountRivals(Turn turn, WorldBossLife boss, long until)
    {
        List<(string Id, long Damage)> blows = [];
        foreach (var (time, person) in people.All.SelectMany(person => Visits(person, boss.CountedUntil, until)).OrderBy(visit => visit.Time))
        {
            Rise(turn, boss, time);
            if (boss.Hp == 0 || profiles.Find(person.DescId) is not { } rival || rival.Level < tables.Const.WorldBossUserMinLevel) continue;
            double form = 0.6 + 0.5 * person.Whim(time);
            long damage = Math.Min((long)(Math.Sqrt(rival.Strength) * DamagePerRootOfStrength * tables.Const.WorldBossBattleTime * form), boss.Hp);
            Wound(turn, boss, damage, time);
            blows.Add((rival.Id, damage));
        }
        boss.CountedUntil = until;
        foreach (var rival in blows.GroupBy(blow => blow.Id)) Score(turn, rival.Key, rival.Sum(blow => blow.Damage), rival.Count());
    }

    static IEnumerable<(long Time, PersonConfig Person)> Visits(PersonConfig person, long after, long until)
    {
        for (long time = person.LastSeen(until); time > after; time = person.LastSeen(time - 1)) yield return (time, person);
    }
}
