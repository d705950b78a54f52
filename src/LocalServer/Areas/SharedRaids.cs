using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Raid bosses that a guild fights together. Its simulated members lend a hand, and ask for one themselves.</summary>
sealed class SharedRaids(
    Store store, ServerClock clock, Calendar calendar, Chance chance, Agenda agenda, Events events, RaidBosses bosses, Battles battles,
    Guilds guilds, Profiles profiles, People people, PushChannel push) : IDeedListener
{
    const string HelpJob = "raid.help", AskJob = "raid.ask", AskGuildJob = "raid.ask.guild";
    const int SoonestHelp = 2 * 60, LatestHelp = 12 * 60, AskSeconds = 15 * 60;
    const int BossesOnOffer = 3, LevelsAround = 3, MostAhead = 3 * LevelsAround;

    // What a simulated player's battle comes to, in seconds of their team's common attacks.
    const int WeakestBattle = 40, StrongestBattle = 110;

    /// <summary>Answers whether anybody is there to help. Otherwise the call stands, for those who join while the boss lives.</summary>
    [Method(Methods.Event.ShareRaidBoss2Guild_MethodName)]
    public bool Share(Account player)
    {
        var raid = bosses.Of(player.Id, events.Running(player, EventType.Raid));
        var guild = guilds.Of(player.Id) ?? throw new GameError(GameErrorCodes.UserNotInAnyGuild);
        if (raid.Boss is not { State: RaidBossState.Living, WasShared: false }) throw new GameError(GameErrorCodes.InvalidEventBoss);

        raid.Boss.WasShared = true;
        raid.SharedWith = guild.Id;
        foreach (string mateId in guilds.RealMembers(guild))
            push.Send(mateId, RaidBattles.Channel, new GuildNotification { Id = player.Id, Type = GuildNotificationType.ShareRaidBoss });
        if (!player.IsSimulated) agenda.In(chance.Range(SoonestHelp, LatestHelp), HelpJob, player.Id);
        return Mates(guild) is [_, ..] || guilds.CountPresent(guild, clock.Seconds) > 1;
    }

    [Method(Methods.Guild.GetGuildSharedEventData_MethodName, IsQuiet = true)]
    public GuildSharedEventData SharedBosses(Account player) =>
        new() { Raid = guilds.Of(player.Id) is { } guild ? [.. OnOffer(guild).OrderByDescending(IsReal).Select(InList)] : [] };

    public void Hear(Account player, Deed deed, long amount)
    {
        if (deed is Deed.GuildJoined or Deed.LoginDayReached && guilds.Of(player.Id) is { } guild) agenda.In(0, AskGuildJob, guild.Id);
    }

    /// <summary>One of the guild attacks a player's boss, and the next a little later. It runs at its own time, however late it is called.</summary>
    [Job(HelpJob)]
    public void Help(string ownerId, long due)
    {
        var turn = calendar.Event(due);
        var raid = bosses.Stored(ownerId, turn);
        if (!turn.IsRunning(due) || due >= raid.Boss.EscapesAt || guilds.Find(raid.SharedWith) is not { } guild) return;

        // While a real mate is there too, the first half of the boss's time is theirs.
        bool isKept = due < (raid.Boss.FoundAt + raid.Boss.EscapesAt) / 2
            && guilds.RealMembers(guild).Exists(id => id != ownerId && push.IsListening(id));
        if (!isKept && bosses.Fighter(raid.Boss, due) is null && Mates(guild) is [_, ..] mates)
        {
            string mateId = chance.Pick(mates);
            people.Act(mateId, mate => bosses.Wound(mate, turn, raid, Fight(mate, raid.Boss)));
            if (raid.Boss.Hp == 0)
                push.Send(ownerId, RaidBattles.Channel, new GuildNotification { Id = mateId, Type = GuildNotificationType.KillRaidBoss });
        }
        if (raid.Boss.Hp > 0) agenda.In(chance.Range(SoonestHelp, LatestHelp), HelpJob, ownerId, since: due);
    }

    [Job(AskJob, Every = AskSeconds)]
    public void Ask()
    {
        if (!IsRaidOn()) return;
        foreach (string guildId in people.WhoIsAbout().Select(id => guilds.Of(id)?.Id).OfType<string>().Distinct().ToList())
            agenda.In(0, AskGuildJob, guildId);
    }

    /// <summary>
    /// Keeps a few bosses on offer for each member who is about, of about the level which that player has reached. Where there aren't enough
    /// members to ask, everybody gets one before anybody gets the next, beginning with whoever was last about.
    /// </summary>
    [Job(AskGuildJob)]
    public void Ask(string guildId)
    {
        if (!IsRaidOn() || guilds.Find(guildId) is not { } guild) return;
        var turn = calendar.Event();
        var players = guilds.RealMembers(guild).FindAll(id => people.IsAbout(id)).OrderByDescending(id => profiles.Find(id)!.LastLogin);
        var reached = players.Select(id => bosses.Stored(id, turn).HighestLevel).ToList();
        for (int wanted = 1; wanted <= BossesOnOffer; wanted++)
            foreach (int level in reached) Ask(guild, turn, level, wanted);
    }

    bool IsRaidOn() => calendar.Event() is { Event.EventType: EventType.Raid } turn && turn.IsRunning(clock.Seconds);

    void Ask(GuildState guild, Turn turn, int reached, int wanted)
    {
        var asking = OnOffer(guild).FindAll(raid => !IsReal(raid));
        if (asking.Count(raid => raid.Boss.Level - reached is >= -LevelsAround and <= MostAhead) >= wanted) return;
        var free = Mates(guild).Except(asking.Select(raid => raid.PlayerId)).ToList();
        if (free is []) return;
        people.Act(chance.Pick(free), mate => ShareWounded(mate, turn, reached + chance.Range(LevelsAround, MostAhead)));
    }

    void ShareWounded(Account mate, Turn turn, int level)
    {
        var raid = bosses.Raise(bosses.Of(mate.Id, turn), level);
        long dealt = Fight(mate, raid.Boss);
        int most = raid.Boss.Hp * chance.Range(10, 60) / 100; // the rest is for those who come to help
        bosses.Wound(mate, turn, raid, Math.Min(dealt, most));
        Share(mate);
    }

    List<RaidState> OnOffer(GuildState guild) => store.PeekAll<RaidState>("WHERE SharedWith = ?1", guild.Id)
        .FindAll(raid => raid.EventId == calendar.Event().Id && clock.Seconds < raid.Boss.EscapesAt);

    bool IsReal(RaidState raid) => people.IsReal(raid.PlayerId);

    List<string> Mates(GuildState guild) => [.. guilds.Members(guild).Select(member => member.PlayerId).Where(id => !people.IsReal(id))];

    long Fight(Account mate, FoundBoss boss)
    {
        var battle = battles.Open(mate, new(BattleType.RAID, boss.Id) { Team = 0, Energy = battles.TeamEnergy(mate, 0) });
        battles.Close(mate, new(BattleType.RAID, Won: false));
        return (long)(battle.DamagePerSecond * chance.Range(WeakestBattle, StrongestBattle));
    }

    GuildSharedRaidDataInList InList(RaidState raid)
    {
        var owner = profiles.Find(raid.PlayerId);
        var fighter = profiles.Find(bosses.Fighter(raid.Boss, clock.Seconds) ?? "");
        return new()
        {
            UserId = raid.PlayerId,
            Nickname = owner?.Name,
            UserLevel = owner?.Level ?? 0,
            BossId = raid.Boss.Id,
            BossLevel = raid.Boss.Level,
            BossRestHp = raid.Boss.Hp,
            BossEncounterTimeStampSecond = raid.Boss.FoundAt,
            LockerId = fighter?.Id,
            LockerName = fighter?.Name,
        };
    }
}
