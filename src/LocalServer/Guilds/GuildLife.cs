/*
 * Schedules and carries out what simulated members do in guilds. Hear and Wake put jobs on the
 * agenda under the guild's id. Bustle does one or more deeds and books its own next run, until no
 * real member was about when it came due; a later deed or Wake then starts it again. PassDay
 * founds missing guilds and lets Drift move those where no real member is about. Deeds go through
 * people.Act with a time that may lie in the past, so late jobs can date them back.
 */
using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>
/// What simulated players do in guilds. A guild that a real member visits bustles: they talk, donate, apply and leave by the same calls as
/// anybody. The others only move on a day at a time.
/// </summary>
public sealed class GuildLife(
    Store store, GameTables tables, ServerClock clock, Chance chance, Agenda agenda, People people, Sayings sayings, PushChannel push,
    Guilds guilds, GuildBoard board, GuildOffices offices, GuildRequests requests, GuildDonations donations, Refusals refusals)
    : IDeedListener
{
    public const string AnswerJob = "guild.answer";
    const string BustleJob = "guild.bustle", ReplyJob = "guild.reply", WelcomeJob = "guild.welcome";
    const int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour, LongestPause = 8 * Minute;
    /// <summary>
    /// MostWaiting serves three ends: it caps the applicants, a guild with fewer simulated members
    /// than this invites whenever it can, and LetGo keeps at least so many plain ones.
    /// </summary>
    const int MostWaiting = 6, MostRefusals = 6, MostMissedDeeds = 8, LinesOfHistory = 6;
    const int KeptForRealGuilds = 36;

    public void Hear(Account player, Deed deed, long amount)
    {
        // Guilds.Enter writes the membership before it tells GuildJoined, so the new guild is
        // already found here.
        if (deed is not (Deed.GuildJoined or Deed.GuildPosted or Deed.LoginDayReached) || guilds.Of(player.Id) is not { } guild) return;
        if (deed == Deed.GuildPosted) agenda.In(chance.Range(4, 12), ReplyJob, guild.Id);
        if (deed == Deed.GuildJoined) agenda.In(chance.Range(5, 15), WelcomeJob, guild.Id);
        // The else belongs to this line alone: a post or a login day only wakes the guild, while a
        // newcomer books a bustle even where one is near.
        if (deed == Deed.GuildJoined) agenda.In(chance.Range(20, 45), BustleJob, guild.Id);
        else Wake(guild);
    }

    /// <summary>For a member who has just come: while nobody watched, the others took their time.</summary>
    public void Wake(GuildState guild)
    {
        // Without a booked job DueOf gives null, the comparison is false and the guild counts as
        // asleep. A job due in an hour does too, as 3600 is above 480; an overdue one counts as
        // awake.
        bool isAwake = agenda.DueOf(BustleJob, guild.Id) - clock.Seconds <= LongestPause;
        if (!isAwake) agenda.In(chance.Range(20, 45), BustleJob, guild.Id);
    }

    /// <summary>Founds the table's guilds where they are missing, and lets the days pass in those that no real player visits.</summary>
    [Job("guild.day", Every = Day, Order = -1)]
    public void PassDay(long due)
    {
        // One queue serves all rows, so nobody is settled in two guilds.
        var free = new Queue<PersonConfig>(Free().OrderByDescending(person => person.Level + 40 * person.Whim(2)));
        foreach (var row in tables.SimulatedGuildMap.allValue.Where(row => guilds.Find(row.DescId) is null)) store.Try(() => Settle(row, free));

        // A run that comes two and a half days late counts 1 + 2 = 3 days.
        long days = 1 + (clock.Seconds - due) / Day;
        // Guilds settled just above carry the present time as FoundedAt and are left out. All is
        // only to look at, so each guild is fetched again by Find before it is changed.
        foreach (var guild in guilds.All().Where(guild => guild.FoundedAt < due).Select(guild => guilds.Find(guild.Id)!))
        {
            guilds.MakeRoom(guild); // somebody may have handed the lead to a simulated member
            guilds.ExpectAnswer(guild);
            if (guilds.CountPresent(guild, clock.Seconds) == 0) Drift(guild, days);
        }
    }

    [Job(AnswerJob)]
    public void Answer(string guildId, long due)
    {
        if (guilds.Find(guildId) is not { } guild || people.IsReal(guild.LeaderId)) return;
        // Walks a copy, as both a refusal and a merge take entries out of Suitors.
        foreach (string suitor in guild.Suitors.Keys.ToList())
        {
            if (people.IsReal(guild.LeaderId)) break; // who has just moved in with the first, and answers the others
            // A suitor left in after a failed merge would still be counted by ExpectAnswer, which
            // would book this job again and again.
            if (!people.Act(guild.LeaderId, leader => requests.AcceptGuildMerge(leader, suitor), due)) guild.Suitors.Remove(suitor);
        }
        people.Act(guild.LeaderId, leader => requests.AcceptAllRequests(leader), due);
        Wake(guild);
    }

    [Job(WelcomeJob)]
    public void Welcome(string guildId, long due) => Say(guilds.Find(guildId), "guild_welcome_", due);

    /// <summary>Only whoever has nobody else to talk to gets one.</summary>
    [Job(ReplyJob)]
    public void Reply(string guildId, long due)
    {
        if (guilds.Find(guildId) is { } guild && guilds.CountPresent(guild, due) == 1) Say(guild, "guild_reply_", due);
    }

    [Job(BustleJob)]
    public void Bustle(string guildId, long due)
    {
        if (guilds.Find(guildId) is not { } guild || guilds.CountPresent(guild, due) == 0) return;

        // What they have missed is spread over the time since it was due.
        long late = clock.Seconds - due;
        // Three hours late gives missed = 3 and four deeds, dated 2:15, 1:30 and 0:45 hours ago
        // and now. Under an hour late there is just one, dated now; the cap allows nine.
        long missed = Math.Min(MostMissedDeeds, late / Hour);
        for (long left = missed; left >= 0; left--) DoSomething(guild, clock.Seconds - late * left / (missed + 1));

        bool isWatched = guilds.RealMembers(guild).Exists(id => push.IsListening(id) || clock.Seconds - people.LastSeen(id) < Hour);
        // A small guild draws its pause from 30 to 120 seconds, a fuller one from 120 to 480.
        // Unwatched, it waits an hour, which Wake cuts short.
        int pause = guilds.Size(guild) + guild.Applicants.Count < MostWaiting ? Minute : LongestPause / 2;
        agenda.In(isWatched ? chance.Range(pause / 2, pause * 2) : Hour, BustleJob, guildId);
    }

    void DoSomething(GuildState guild, long time)
    {
        var members = Simulated(guild);
        // With three applicants at least eight places must be free. One more guest then still
        // leaves PlacesLeftFree, so MakeRoom need not send anybody away again.
        bool hasRoom = guilds.FreePlaces(guild) > Guilds.PlacesLeftFree + guild.Applicants.Count && guild.Applicants.Count < MostWaiting;
        bool isOpen = refusals.Standing(guild.Refused).Count < MostRefusals; // else it would rather be left alone
        // Each draw happens only if those before it failed: without an invitation, 2% let somebody
        // go, 35% of the other 98% talk, and the rest donate.
        if (hasRoom && isOpen && (members.Count < MostWaiting || chance.Percent(8))) Invite(guild, time);
        else if (members is []) return;
        else if (chance.Percent(2)) LetGo(guild, time);
        else if (chance.Percent(35)) Say(guild, "guild_chat_", time);
        else people.Act(chance.Pick(members, person => person.Zeal).DescId, member => donations.Donate(member), time);
    }

    void Invite(GuildState guild, long time)
    {
        var unfit = guild.Applicants.Keys.Concat(refusals.Standing(guild.Refused)).ToHashSet();
        var free = Free().FindAll(person => !unfit.Contains(person.DescId));
        if (free is []) return;
        people.Act(chance.Pick(free).DescId, person =>
        {
            if (guild.IsPublic) requests.JoinGuild(person, guild.Id);
            else requests.RequestJoinGuild(person, guild.Id);
        }, time);
    }

    void LetGo(GuildState guild, long time)
    {
        var plain = Simulated(guild).FindAll(person => guild.RoleOf(person.DescId) == GuildRole.MEMBER);
        // The weight is the inverse of zeal, so somebody of zeal 4 leaves a quarter as often as
        // one of zeal 1.
        if (plain.Count > MostWaiting) people.Act(chance.Pick(plain, person => 1.0 / person.Zeal).DescId, offices.QuitGuild, time);
    }

    // Nobody speaks twice in a row, nor says what still stands on the newest page.
    void Say(GuildState? guild, string prefix, long time)
    {
        if (guild is null) return;
        var recent = board.Recent(guild);
        var speakers = Simulated(guild).FindAll(person => person.DescId != recent.FirstOrDefault()?.PlayerId);
        var lines = sayings.Keys(prefix);
        var fresh = lines.FindAll(line => !recent.Exists(post => post.Saying == line));
        if (speakers is []) return;
        var speaker = chance.Pick(speakers, person => person.Zeal * (person.Habit == Habit.Chatty ? 4 : 1));
        // Posts are ordered by number, not time. A deed dated back must not seem older than the
        // post before it.
        long earliest = recent.FirstOrDefault()?.Time ?? 0;
        Say(guild, speaker, chance.Pick(fresh is [] ? lines : fresh), Math.Max(earliest, time));
    }

    void Say(GuildState guild, PersonConfig speaker, string line, long time) =>
        people.Act(speaker.DescId, member => board.Say(guild, member.Id, line), time);

    void Settle(SimulatedGuildConfig row, Queue<PersonConfig> free)
    {
        // A row of 20 members needs 56 free people. With fewer, nothing is founded and the next
        // day tries again.
        if (free.Count < row.Members + KeptForRealGuilds) return;
        // Sorted by level, as the first becomes leader and the second elder; a row therefore needs
        // at least two members.
        var members = Enumerable.Range(0, row.Members).Select(_ => free.Dequeue()).OrderByDescending(person => person.Level).ToList();
        if (!guilds.IsNameFree(row.Name, row.DescId)) throw new GameError(GameErrorCodes.GuildNameMustUnique);
        var guild = store.Add(row.DescId, new GuildState
        {
            Id = row.DescId,
            Name = row.Name,
            Manifesto = row.Manifesto,
            Bulletin = row.Bulletin,
            BulletinAt = clock.Seconds - 2 * Day,
            Language = row.Language,
            IsPublic = row.IsPublic,
            Xp = tables.GuildLevels.Ranges[row.Level].First + row.Members,
            FoundedAt = clock.Seconds,
            FounderId = members[0].DescId,
            LeaderId = members[0].DescId,
            ElderId = members[1].DescId,
        });
        // Written directly rather than through Guilds.Join, so no arrivals are announced. Level 40
        // means having joined 40 days ago.
        foreach (var person in members)
            store.Put(person.DescId, new Membership
            {
                PlayerId = person.DescId,
                GuildId = guild.Id,
                JoinedAt = clock.Seconds - person.Level * Day,
                Donated = 5L * row.Level * person.Zeal * person.Level,
            });

        FillBoard(guild, members);
    }

    // About one line an hour until now, and other lines in every guild.
    void FillBoard(GuildState guild, List<PersonConfig> members)
    {
        var lines = sayings.Keys("guild_chat_");
        // Neighbouring ids start six lines apart, so their boards differ until the list wraps
        // round.
        int first = ConfigNumber.Parse(guild.Id) * LinesOfHistory;
        for (int i = 0; i < LinesOfHistory; i++)
        {
            var speaker = members[i * 5 % members.Count];
            // With a whim of 0 the lines are 6, 5 and so on down to 1 hour old. They stay in order
            // while the whims of successive speakers differ by less than 2.
            double hoursAgo = LinesOfHistory - i - speaker.Whim(3) / 2;
            Say(guild, speaker, lines[(first + i) % lines.Count], clock.Seconds - (long)(hoursAgo * Hour));
        }
    }

    // Whoever comes back after a long time to a guild of players finds everybody there, and their own talk still on the board.
    void Drift(GuildState guild, long days)
    {
        long zeal = 0;
        foreach (var person in Simulated(guild))
        {
            var place = guilds.MembershipOf(person.DescId);
            // Only whole days since joining count: zeal 3 over 4 days is an effort of 12 and adds
            // 60 to Donated.
            long effort = person.Zeal * Math.Min(days, (clock.Seconds - place.JoinedAt) / Day);
            place.Donated += 5 * effort;
            zeal += effort;
        }
        // Whole division: a summed effort of 450 gives 2 points, and one below 200 gives none.
        guild.Xp = Math.Min(tables.GuildLevels.MaxExperience, guild.Xp + zeal / 200);
        if (people.IsReal(guild.FounderId) && guilds.RealMembers(guild) is not []) return;

        if (chance.Percent(20)) LetGo(guild, clock.Seconds);
        // A guild that is not in the table gives null here, the comparison is false, and nobody is
        // invited.
        if (guilds.Size(guild) < tables.SimulatedGuildMap.findById(guild.Id)?.Members) Invite(guild, clock.Seconds);
        Say(guild, "guild_chat_", clock.Seconds);
    }

    /// <summary>
    /// People.Find gives null for members who are not simulated, and OfType drops them.
    /// </summary>
    List<PersonConfig> Simulated(GuildState guild) =>
        [.. guilds.Members(guild).Select(member => people.Find(member.PlayerId)).OfType<PersonConfig>()];

    List<PersonConfig> Free()
    {
        // Memberships outlast leaving with an empty GuildId, so those rows must not count as
        // taken.
        var taken = store.Columns<Membership, string>("_id", "WHERE GuildId > ''", row => row.GetString(0)).ToHashSet();
        return [.. people.All.Where(person => !taken.Contains(person.DescId))];
    }
}
