using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>
/// The life of a guild's bosses: one is found or comes by itself, is worn down, and falls or escapes. A raid is brought up to date when
/// somebody looks, minute by minute, with all that its simulated members did meanwhile.
/// </summary>
public sealed class GuildRaidBosses(
    Store store, GameTables tables, ServerClock clock, Calendar calendar, Chance chance, People people, Profiles profiles, Guilds guilds,
    GuildBoard board, GuildRaidFights fights, Mail mail, Closings closings) : ITurnListener
{
    const int Minute = 60, HalfHour = 30 * Minute;
    const int SearchPercent = 20;

    // A member of the greatest zeal strikes so often at the event's start and at its end. A real member's visit rallies them.
    const double EarlyStrikesPerHour = 0.2, LateStrikesPerHour = 1.2, RallyStrikesPerHour = 4;
    const int RallySeconds = 20 * Minute;

    // Where they expect a real member, simulated ones win no level above this by themselves: they wait for an attack, and multiply it.
    // Elsewhere they go on at a slower pace, which leaves room in the ranking.
    const int LastLevelAlone = 9, HelpPerDamage = 4;
    const double PaceAbove = 0.4;

    // All that they deal counts for the guild. So that those who fight lead the ranking of its members, little of it is also their own
    // score, and nothing above that level.
    const int DamagePerScore = 10;

    /// <summary>The guild's raid as it stands now.</summary>
    public GuildRaidState Of(GuildState guild, Turn turn)
    {
        if (guild.Raid.EventId != turn.Id)
        {
            bool isOld = tables.SimulatedGuildMap.findById(guild.Id) != null; // they were here before the world's first day
            long start = isOld ? turn.Start : Math.Max(turn.Start, guild.FoundedAt);
            guild.OtherRaids.Add(guild.Raid);
            guild.Raid = guild.OtherRaids.Find(raid => raid.EventId == turn.Id)
                ?? new() { EventId = turn.Id, PlayedUntil = start, NextBossAt = HalfHourAfter(start) };
            guild.OtherRaids.Remove(guild.Raid);
        }
        Play(guild, turn);
        return guild.Raid;
    }

    /// <summary>So that the prizes reach members who look elsewhere.</summary>
    [Job("guild.raid", Every = 10 * Minute)]
    public void KeepUp(long due)
    {
        var turn = calendar.Event(due); // a later one may be on by now, but this one is still to be played to its end
        if (turn.Event!.EventType != EventType.GuildRaid) return;

        closings.Plan(turn);
        foreach (var guild in profiles.Real().Select(player => guilds.Of(player.Id)).OfType<GuildState>().Distinct()) Of(guild, turn);
    }

    public void Close(Turn turn)
    {
        if (turn.Event?.EventType != EventType.GuildRaid) return;
        foreach (var guild in guilds.All().Where(guild => guild.Raid.EventId == turn.Id)) Play(guilds.Find(guild.Id)!, turn);
    }

    public void Clear(Turn turn)
    {
        if (turn.Event?.EventType != EventType.GuildRaid) return;
        foreach (var guild in guilds.All().Where(guild => guild.OtherRaids is not []))
            guilds.Find(guild.Id)!.OtherRaids.RemoveAll(raid => !closings.Awaits(raid.EventId));
        foreach (var place in profiles.Real().Select(player => store.Find<Membership>(player.Id)).OfType<Membership>())
            foreach (string id in place.RaidPrizes.Keys)
                if (!closings.Awaits(id)) place.RaidPrizes.Remove(id);
    }

    /// <summary>A level above the highest that has fallen; the last comes again.</summary>
    public void Raise(GuildRaidState raid, long time)
    {
        var levels = Levels(raid);
        int level = Math.Min(raid.HighestLevel + 1, levels.Count);
        var row = levels[level - 1];
        long escape = time + row.DurationInMinute * Minute;
        raid.Boss = new() { Id = $"{raid.EventId} {level} {time}", Level = level, Hp = row.Hp, FoundAt = time, EscapesAt = escape };
        raid.NextBossAt = HalfHourAfter(escape);
    }

    /// <summary>A real member attacks, and the simulated ones rally. If one of those is an officer, the next boss is soon found.</summary>
    public GuildRaidTapBoss Attack(GuildState guild, string playerId, List<GuildRaidFights.Fighter> team, long time)
    {
        Rally(guild, playerId, team, time);
        var fight = Strike(guild, playerId, team, time);
        if (guild.Raid.Boss.State == RaidBossState.Killed && Searches(guild)) guild.Raid.NextBossAt = time + Minute;
        return fight;
    }

    /// <summary>
    /// Fights the living boss and books it. A level that falls for the first time pays all who were members then; an upper one only if a
    /// real member has felled it.
    /// </summary>
    /// <param name="most">The damage at which the team leaves off.</param>
    public GuildRaidTapBoss Strike(GuildState guild, string playerId, List<GuildRaidFights.Fighter> team, long time, int most = int.MaxValue)
    {
        var raid = guild.Raid;
        var boss = raid.Boss;
        var row = Levels(raid)[boss.Level - 1];
        var fight = fights.Fight(team, row, Math.Min(boss.Hp, most));
        boss.Hp -= fight.TeamHurt2Boss;
        Score(raid, playerId, fight.TeamHurt2Boss);
        if (boss.Hp > 0) return fight;

        boss.State = RaidBossState.Killed;
        boss.KillerId = playerId;
        raid.NextBossAt = HalfHourAfter(time);
        if (boss.Level <= raid.HighestLevel) return fight;

        raid.HighestLevel = boss.Level;
        if (boss.Level > LastLevelAlone && !people.IsReal(playerId)) return fight;

        foreach (var member in guilds.RealMembers(guild).Select(store.Find<Account>).OfType<Account>()) Pay(member, raid, row, time);
        return fight;
    }

    void Score(GuildRaidState raid, string playerId, int damage)
    {
        int own = damage;
        if (!people.IsReal(playerId)) own = raid.Boss.Level <= LastLevelAlone ? damage / DamagePerScore : 0;
        Add(playerId, own);
        Add(GuildRaidState.Nobody, damage - own);

        void Add(string id, int part) => raid.Damage[id] = raid.Damage.GetValueOrDefault(id) + part;
    }

    // They go in first, and leave enough of the boss for the attack to fell it.
    void Rally(GuildState guild, string attackerId, List<GuildRaidFights.Fighter> team, long time)
    {
        var raid = guild.Raid;
        var boss = raid.Boss;
        var crew = Crew(guilds.Members(guild));
        int strength = fights.Fight(team, Levels(raid)[boss.Level - 1], boss.Hp).TeamHurt2Boss;
        if (crew is [] || strength == boss.Hp) return;

        if (!raid.Damage.ContainsKey(attackerId)) board.Announce(guild, attackerId, "guild_raid_charge", GuildMessageType.Event);
        int help = Math.Min(strength * HelpPerDamage, boss.Hp - strength / 2);
        foreach (var person in chance.Shuffled(crew))
        {
            if (help <= 0) break;
            help -= Strike(guild, person.DescId, TeamOf(person), time, help).TeamHurt2Boss;
        }
    }

    static long HalfHourAfter(long time) => (time / HalfHour + 1) * HalfHour;

    List<GuildRaidBossConfig> Levels(GuildRaidState raid) => calendar.FindEvent(raid.EventId)!.GuildRaidLevels;

    // Once an event, or every newly founded guild would pay the easy levels again.
    void Pay(Account member, GuildRaidState raid, GuildRaidBossConfig level, long fellAt)
    {
        var place = guilds.MembershipOf(member.Id);
        if (place.JoinedAt > fellAt) return;
        if (!place.RaidPrizes.TryGetValue(raid.EventId, out var paid)) place.RaidPrizes[raid.EventId] = paid = [];
        if (paid.Add(raid.Boss.Level))
            mail.Send(member, level.LevelReward, ChangeReason.GuildRaidLevelReward, $"mail_guild_raid_level;{raid.Boss.Level}");
    }

    void Play(GuildState guild, Turn turn)
    {
        var raid = guild.Raid;
        long until = Math.Min(clock.Seconds, turn.End - 1);
        raid.PlayedUntil = Math.Max(raid.PlayedUntil, turn.Start); // the clock may have been set back further
        if (raid.PlayedUntil + Minute <= until) PlayMinutes(guild, turn, until);
        FollowClock(raid, until);
    }

    void PlayMinutes(GuildState guild, Turn turn, long until)
    {
        var raid = guild.Raid;
        var members = guilds.Members(guild);
        var joined = members.ToDictionary(member => member.PlayerId, member => member.JoinedAt);
        var crew = Crew(members);
        bool searches = Searches(guild);
        long firstReal = members.FindAll(IsAwaited).Select(member => member.JoinedAt).Append(long.MaxValue).Min();
        Dictionary<string, List<GuildRaidFights.Fighter>> teams = [];
        while (raid.PlayedUntil + Minute <= until)
        {
            raid.PlayedUntil += Minute;
            long time = raid.PlayedUntil;
            FollowClock(raid, time);
            if (raid.Boss.State != RaidBossState.Living)
            {
                if (searches && chance.Percent(SearchPercent)) Raise(raid, time);
                continue;
            }
            bool isAbove = raid.Boss.Level > LastLevelAlone, isBeaten = raid.Boss.Level <= raid.HighestLevel;
            if (isAbove && !isBeaten && firstReal <= time) continue;

            double perHour = StrikesPerHour(raid, turn, time) * (isAbove ? PaceAbove : 1);
            var striker = crew.Find(person => joined[person.DescId] <= time && chance.Percent(person.Zeal * perHour / 60));
            if (striker is null) continue;

            string id = striker.DescId;
            if (!teams.ContainsKey(id)) teams[id] = TeamOf(striker);
            Strike(guild, id, teams[id], time);
        }

        // Whoever still played when the raid began, or has come since; in a guild that players have founded, everybody.
        bool IsAwaited(Membership member) =>
            people.StillPlays(member.PlayerId, turn.Start) || people.IsReal(guild.FounderId) && people.IsReal(member.PlayerId);
    }

    List<PersonConfig> Crew(List<Membership> members) => [.. members.Select(member => people.Find(member.PlayerId)).OfType<PersonConfig>()];

    List<GuildRaidFights.Fighter> TeamOf(PersonConfig person) => fights.TeamOf(store.Peek<Account>(person.DescId)!);

    // Real officers search when they like.
    bool Searches(GuildState guild) => !people.IsReal(guild.LeaderId) || !people.IsReal(guild.ElderId);

    static double StrikesPerHour(GuildRaidState raid, Turn turn, long time)
    {
        if (time - raid.WatchedAt <= RallySeconds) return RallyStrikesPerHour;
        double passed = (double)(time - turn.Start) / (turn.End - turn.Start);
        return double.Lerp(EarlyStrikesPerHour, LateStrikesPerHour, passed);
    }

    void FollowClock(GuildRaidState raid, long time)
    {
        if (raid.Boss.State == RaidBossState.Living && time >= raid.Boss.EscapesAt) raid.Boss.State = RaidBossState.Escaped;
        if (raid.Boss.State != RaidBossState.Living && time >= raid.NextBossAt) Raise(raid, raid.NextBossAt);
    }
}
