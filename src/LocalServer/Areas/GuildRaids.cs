/*
 * Runs a raid boss for each guild and keeps score by member. LookForBoss raises a boss, Tap lets a
 * member's team strike it, and the two ranking calls add up the damage stored in the guild's raid
 * state. Info, LookForBoss and Tap reach that state through Visit, which also stamps when it was
 * last looked at. Energy links the calls: Team tells whether a strike can be paid for,
 * UseEnergyItem refills, and Tap spends.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Event;

namespace Pembra.Server;

/// <summary>The guild raid: all members wear down one boss, in battles that are fought here and only shown there.</summary>
sealed class GuildRaids(
    Calendar calendar, ServerClock clock, Events events, Guilds guilds, GuildBoard board, GuildRaidBosses bosses, GuildRaidFights fights,
    Profiles profiles, Energies energies, Items items, GameTables tables, Deeds deeds)
{
    /// <summary>
    /// Cuts the list of guilds, not the asker's own rank, which is counted over all of them.
    /// </summary>
    const int LongestRanking = 100;

    /// <summary>Never refused, for start-up asks: without a guild or a guild raid there is just no boss.</summary>
    [Method(GuildRaidInfo_MethodName, IsQuiet = true)]
    public GuildRaidInfo Info(Account player)
    {
        // Without admission to the event or without a guild, a blank state that is filed nowhere
        // here fills the answer, so the client gets the same shape either way.
        var turn = calendar.Event();
        var guild = events.Admits(player, turn, EventType.GuildRaid) ? guilds.Of(player.Id) : null;
        var raid = guild is null ? new() : Visit(guild, turn);
        // A next boss due at or after the end of the event is answered as 0, since it won't come.
        return new()
        {
            EventId = turn.Id,
            HighestLevelPassed = raid.HighestLevel,
            TimeOfAutoRunBossInSecond = raid.NextBossAt < turn.End ? raid.NextBossAt : 0,
            AccumulatedHp = raid.Damage.GetValueOrDefault(player.Id),
            Ranks = new() { RankFirst = -1, RankSecond = -1, RankTotal = -1 },
            WatchedDrama = Events.VisitOf(player, turn).Watched,
            Boss = raid.Boss.View(),
        };
    }

    [Method(LookForGuildRaidBoss_MethodName)]
    public GuildRaidInfo LookForBoss(Account player)
    {
        var guild = guilds.Own(player, GuildRole.ELDER);
        var raid = Visit(guild, events.Running(player, EventType.GuildRaid));
        if (raid.Boss.State == RaidBossState.Living) throw new GameError(GameErrorCodes.DeprecatedEventPage, "a boss is up already");

        // Raised before Info is asked, so that the answer already shows the new boss.
        bosses.Raise(raid, clock.Seconds);
        board.Announce(guild, player.Id, "guild_raid_found", GuildMessageType.Event);
        return Info(player);
    }

    [Method(GetGuildRaidTeam_MethodName)]
    public Rpc.GuildRaidTeam Team(Account player)
    {
        var team = fights.TeamOf(player);
        return new()
        {
            Team = team.ConvertAll(fighter => fighter.Id),
            TeamAtk = team.Sum(fighter => fighter.Attack),
            TeamHp = team.Sum(fighter => fighter.Hp),
            TeamCost = fights.CostOf(team),
            Valid = energies.Current(player) >= fights.CostOf(team),
        };
    }

    [Method(UseEnergyItemAndGetGuildRaidTeam_MethodName)]
    public Rpc.GuildRaidTeam UseEnergyItem(Account player, string itemId)
    {
        // Items.Use would accept a revive item too, so the type is narrowed to energy here first.
        if (tables.ItemsMap.findById(itemId)?.Type != ItemType.GutsRecovery) throw new GameError(GameErrorCodes.BadRequest, "no energy item");

        items.Use(player, itemId, 1);
        return Team(player);
    }

    [Method(TapGuildRaidBoss_MethodName)]
    public GuildRaidTapBoss Tap(Account player, int bossLevel)
    {
        var guild = guilds.Own(player);
        var raid = Visit(guild, events.Running(player, EventType.GuildRaid));
        // The client names the level it sees. If another member felled that boss and a new one is
        // up, the levels differ and the tap is refused before any energy is spent.
        if (raid.Boss.State != RaidBossState.Living || raid.Boss.Level != bossLevel)
            throw new GameError(GameErrorCodes.DeprecatedEventPage, "that boss is gone");
        var team = fights.TeamOf(player);
        if (team is []) throw new GameError(GameErrorCodes.PreconditionFail, "no monster to fight with");

        energies.Spend(player, fights.CostOf(team));
        var fight = bosses.Attack(guild, player.Id, team, clock.Seconds);
        // Read after the attack, so that a time changed by it reaches the client.
        fight.TimeOfAutoRunBossInSecond = raid.NextBossAt;
        // Only a living boss gets past the check above, so zero hit points now are taken as this
        // attack's doing.
        if (raid.Boss.Hp == 0)
            board.Announce(guild, player.Id, "guild_raid_won", GuildMessageType.Event, new() { ["level"] = $"{bossLevel}" });
        deeds.Tell(player, Deed.GuildRaidAttacked);
        return fight;
    }

    [Method(GetGuildMemberRankingInGuildRaid_MethodName)]
    public Dictionary<string, GuildMemberInRankingList> MemberRanking(Account player)
    {
        var guild = guilds.Own(player);
        // Goes past Visit, so reading the ranking doesn't count as watching the raid.
        var raid = bosses.Of(guild, events.Current(player, EventType.GuildRaid));
        // Members without a profile drop out; those who haven't fought are listed with 0.
        return guilds.Members(guild).Select(member => profiles.Find(member.PlayerId)).OfType<Profile>().ToDictionary(
            member => member.Id,
            member => new GuildMemberInRankingList { Name = member.Name, Avatar = member.Avatar, Score = raid.Damage.GetValueOrDefault(member.Id) });
    }

    [Method(GetGuildTotalRankingList_MethodName)]
    public WbGuildRankingInfo GuildRanking(Account player)
    {
        var own = guilds.Own(player);
        var turn = events.Current(player, EventType.GuildRaid);
        var ranked = guilds.All().Select(guild => guilds.Find(guild.Id)!) // not only to look at: each raid is played on to now
            .OrderByDescending(guild => bosses.Of(guild, turn).Damage.Values.Sum()).ToList();
        // Ranks are list positions from 0, which Select hands to Row. A guild in 150th place is
        // missing from Ranks, but MyGuild still carries 149.
        return new() { Ranks = [.. ranked.Take(LongestRanking).Select(Row)], MyGuild = Row(own, ranked.IndexOf(own)) };
    }

    GuildRaidState Visit(GuildState guild, Turn turn)
    {
        var raid = bosses.Of(guild, turn);
        raid.WatchedAt = clock.Seconds;
        return raid;
    }

    /// <summary>
    /// Score comes from guild.Raid, while the order comes from bosses.Of; both must mean the same
    /// raid for score and rank to agree.
    /// </summary>
    GuildInRankingList Row(GuildState guild, int rank) => new()
    {
        Id = guild.Id,
        Name = guild.Name,
        Level = guilds.Level(guild),
        Avatar = profiles.Find(guild.LeaderId)?.Avatar,
        Rank = rank,
        Score = guild.Raid.Damage.Values.Sum(),
        BossLevel = guild.Raid.HighestLevel,
    };
}
