using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Who belongs where. Every coming and going passes here, so no guild is ever without a leader or above its limit.</summary>
public sealed class Guilds(
    Store store, GameTables tables, ServerClock clock, Chance chance, Agenda agenda, GuildBoard board, People people, Rankings rankings,
    Deeds deeds, PushChannel push)
{
    /// <summary>So many places stay free while simulated members sit in a guild, which else would look full.</summary>
    public const int PlacesLeftFree = 4;

    const int FirstGuildId = 9_000_000;
    const long SuitHolds = 14 * TimeSpan.SecondsPerDay;

    static readonly string[] Arrivals = ["guild_joined", "guild_joined_chair", "guild_joined_kettle"];

    public GuildState? Find(string guildId) => store.Find<GuildState>(guildId);

    /// <summary>The guild that a player is in, if any.</summary>
    public GuildState? Of(string playerId) => store.Peek<Membership>(playerId) is { } place ? Find(place.GuildId) : null;

    /// <summary>Only to look at; oldest first.</summary>
    public List<GuildState> All() => store.PeekAll<GuildState>("ORDER BY Added");

    /// <summary>
    /// The caller's guild, if they hold at least this role in it; anything else refuses the call. So does a merge of which they don't
    /// know yet: they act from the page of a guild that is no more.
    /// </summary>
    public GuildState Own(Account player, GuildRole least = GuildRole.MEMBER)
    {
        var guild = Of(player.Id) ?? throw new GameError(GameErrorCodes.UserNotInAnyGuild);
        if (!player.IsSimulated && MembershipOf(player.Id).WasMoved) throw new GameError(GameErrorCodes.DeprecatedGuildPage);
        return guild.RoleOf(player.Id) <= least ? guild : throw new GameError(GameErrorCodes.GuildPermissionNotEnough);
    }

    /// <summary>Only to look at.</summary>
    public List<Membership> Members(GuildState guild) => store.PeekAll<Membership>("WHERE GuildId = ?1", guild.Id);

    public Membership MembershipOf(string playerId) =>
        store.Find<Membership>(playerId) ?? store.Add(playerId, new Membership { PlayerId = playerId });

    public int Level(GuildState guild) => tables.GuildLevels.LevelOf(guild.Xp);
    public int Limit(GuildState guild) => tables.GuildExpLevelMap.findById($"{Level(guild)}")!.MaxNumber;
    public int Size(GuildState guild) => store.Count<Membership>("WHERE GuildId = ?1", guild.Id);
    public int FreePlaces(GuildState guild) => Limit(guild) - Size(guild);

    public List<string> RealMembers(GuildState guild) => board.RealMembers(guild.Id);

    /// <summary>How many real members were about at that time.</summary>
    public int CountPresent(GuildState guild, long time) => RealMembers(guild).Count(id => people.IsAbout(id, time));

    /// <summary>All but those of real members: the simulated ones make room.</summary>
    public int PlacesForReal(GuildState guild) => Limit(guild) - RealMembers(guild).Count;

    /// <summary>Whether the elder's office is free for this member. A simulated elder makes room for a real one.</summary>
    public bool CanBeElder(GuildState guild, string memberId) =>
        guild.ElderId == "" || people.IsReal(memberId) && !people.IsReal(guild.ElderId);

    public static void CheckName(string name)
    {
        if (!TextRules.IsName(name, GuildRules.NameWidth)) throw new GameError(GameErrorCodes.BadUsername);
    }

    /// <summary>So is the name of a guild that this player has founded, and left to simulated members.</summary>
    public bool IsNameFree(string name, string playerId) => Named(name) is not { } guild || IsForsaken(guild, playerId);

    /// <summary>Open requests of both kinds, for those who have a button to answer them.</summary>
    public int RequestsFor(GuildState guild, string playerId)
    {
        bool hasAnswerButton = playerId == guild.LeaderId || playerId == guild.ElderId && !guild.IsPublic;
        return hasAnswerButton ? guild.Applicants.Count + Suitors(guild).Count : 0;
    }

    /// <summary>
    /// When each guild asked to merge into this one, by its id. A request holds for two weeks, and goes when its guild gets another leader.
    /// </summary>
    public Dictionary<string, long> Suitors(GuildState guild) =>
        guild.Suitors.Where(request => request.Value >= people.Time - SuitHolds).ToDictionary();

    public GuildState Found(GuildState guild, string founderId)
    {
        if (Of(founderId) != null) throw new GameError(GameErrorCodes.UserAlreadyInGuild);
        TakeName(guild.Name, founderId);
        guild.Id = $"{FirstGuildId + store.Next("guild")}";
        guild.FounderId = founderId;
        guild.LeaderId = founderId;
        guild.FoundedAt = clock.Seconds;
        store.Add(guild.Id, guild);
        Enter(guild, founderId, "guild_founded");
        return guild;
    }

    /// <summary>Refuses the call when the name isn't free. A forsaken guild that had it is dissolved.</summary>
    public void TakeName(string name, string playerId)
    {
        if (!IsNameFree(name, playerId)) throw new GameError(GameErrorCodes.GuildNameMustUnique);
        if (Named(name) is { } forsaken) Members(forsaken).ForEach(member => Leave(member.PlayerId, notice: null));
    }

    /// <summary>Refuses the call when the player is not free to join, or the guild is full.</summary>
    public void CheckJoin(GuildState guild, string playerId)
    {
        if (Of(playerId) != null) throw new GameError(GameErrorCodes.UserAlreadyInGuild);
        if (store.Peek<Membership>(playerId)?.MayJoinAt > clock.Seconds) throw new GameError(GameErrorCodes.UserActionForGuildInCoolDown);
        int places = people.IsReal(playerId) ? PlacesForReal(guild) : FreePlaces(guild);
        if (places <= 0) throw new GameError(GameErrorCodes.GuildIsAlreadyFull);
    }

    public void Join(GuildState guild, string playerId)
    {
        CheckJoin(guild, playerId);
        Enter(guild, playerId, Arrivals[Size(guild) % Arrivals.Length]);
        if (people.IsReal(playerId)) MakeRoom(guild);
    }

    /// <summary>
    /// Simulated players give up what real members may want: the lead of a guild that a player has founded, and some places. Those who only
    /// wait for one go first, then the least generous.
    /// </summary>
    /// <param name="notice">What the board says of each who leaves, if anything.</param>
    public void MakeRoom(GuildState guild, string? notice = "guild_left")
    {
        if (RealMembers(guild) is []) return;

        if (people.IsReal(guild.FounderId) && !people.IsReal(guild.LeaderId)) HandOver(guild, Heir(guild)!);
        var waiting = guild.Applicants.Keys.Where(id => !people.IsReal(id)).ToList();
        var members = Members(guild).Where(member => !people.IsReal(member.PlayerId))
            .OrderByDescending(member => guild.RoleOf(member.PlayerId)).ThenBy(member => member.Donated).Select(member => member.PlayerId);
        int tooMany = PlacesLeftFree + waiting.Count - FreePlaces(guild);
        foreach (string id in waiting.Concat(members).Take(tooMany).ToList()) Leave(id, notice);
    }

    /// <summary>A leader is followed by their heir. The last one out dissolves the guild.</summary>
    /// <param name="notice">What the board says of it, if anything.</param>
    public void Leave(string playerId, string? notice = "guild_left")
    {
        WithdrawApplications(playerId);
        if (Of(playerId) is not { } guild) return;
        MembershipOf(playerId).GuildId = "";
        push.Tell(playerId, ClientEventType.GuildChange, "");
        if (guild.RoleOf(playerId) != GuildRole.MEMBER) push.Tell(playerId, ClientEventType.GuildMessage, 0);
        if (Heir(guild) is not { } heir)
        {
            Dissolve(guild);
            return;
        }
        if (notice != null) board.Announce(guild, playerId, notice);
        if (guild.ElderId == playerId) guild.ElderId = "";
        if (guild.LeaderId == playerId) HandOver(guild, heir);
    }

    public void Appoint(GuildState guild, string leaderId, string elderId)
    {
        string[] concerned = [guild.LeaderId, guild.ElderId, leaderId, elderId];
        bool isNewLeader = leaderId != guild.LeaderId;
        if (isNewLeader) board.Announce(guild, leaderId, "guild_new_leader");
        else if (elderId != "") board.Announce(guild, elderId, "guild_new_elder");
        guild.LeaderId = leaderId;
        guild.ElderId = elderId;
        foreach (string id in concerned.Where(id => Of(id) == guild)) TellRequests(guild, id);
        if (isNewLeader) Withdraw(other => other.Suitors, guild.Id);
        ExpectAnswer(guild);
    }

    /// <summary>A simulated leader looks at the requests in a moment.</summary>
    public void ExpectAnswer(GuildState guild)
    {
        bool isAnybodyWaiting = guild.Applicants.Count + guild.Suitors.Count > 0;
        if (isAnybodyWaiting && !people.IsReal(guild.LeaderId) && agenda.DueOf(GuildLife.AnswerJob, guild.Id) is null)
            agenda.In(chance.Range(10, 40), GuildLife.AnswerJob, guild.Id);
    }

    /// <summary>Whether all real members of a guild find a place in another. For one that has none, nobody makes room.</summary>
    public bool CanMoveIn(GuildState suitor, GuildState guild) => RealMembers(suitor) is [_, ..] real
        ? real.Count <= PlacesForReal(guild)
        : Size(suitor) <= FreePlaces(guild);

    /// <summary>
    /// All members of the suitor move over as plain members, with their donations, their guild's points and the raid bosses that they share.
    /// Into a guild that was left to simulated members, they bring their leader. Simulated ones of either guild for whom there is no room
    /// stay out.
    /// </summary>
    public void Merge(GuildState suitor, GuildState guild)
    {
        if (!CanMoveIn(suitor, guild)) throw new GameError(GameErrorCodes.GuildRestPlaceNotEnough);
        bool wasLeft = people.IsReal(guild.FounderId) && RealMembers(guild) is [];
        foreach (var member in store.FindAll<Membership>("WHERE GuildId = ?1", suitor.Id))
        {
            member.GuildId = guild.Id;
            member.JoinedAt = people.Time;
            member.CameWithGuild = member.WasMoved = true;
            push.Tell(member.PlayerId, ClientEventType.GuildChange, guild.Id);
        }
        foreach (string officer in new[] { suitor.LeaderId, suitor.ElderId }) TellRequests(guild, officer);
        store.FindAll<RaidState>("WHERE SharedWith = ?1", suitor.Id).ForEach(raid => raid.SharedWith = guild.Id);
        rankings.Pass(suitor.Id, guild.Id);
        Dissolve(suitor);
        board.Announce(guild, suitor.LeaderId, "guild_merged", values: new() { ["guild"] = suitor.Name });
        if (wasLeft && people.IsReal(suitor.LeaderId)) HandOver(guild, suitor.LeaderId);
        MakeRoom(guild, notice: null);
    }

    public void RequestsChanged(GuildState guild)
    {
        TellRequests(guild, guild.LeaderId);
        TellRequests(guild, guild.ElderId);
    }

    GuildState? Named(string name) => store.PeekAll<GuildState>("WHERE NameKey = ?1", Names.KeyOf(name)).FirstOrDefault();

    bool IsForsaken(GuildState guild, string founderId) => guild.FounderId == founderId && RealMembers(guild) is [];

    // Any real member before a simulated one, and first those who still play; then the elder, else the most generous.
    string? Heir(GuildState guild) => Members(guild).MaxBy(member =>
        (people.IsReal(member.PlayerId), people.StillPlays(member.PlayerId), member.PlayerId == guild.ElderId, member.Donated))?.PlayerId;

    void HandOver(GuildState guild, string heir) => Appoint(guild, heir, guild.ElderId == heir ? "" : guild.ElderId);

    void Enter(GuildState guild, string playerId, string notice)
    {
        var place = MembershipOf(playerId);
        place.GuildId = guild.Id;
        place.JoinedAt = people.Time;
        place.Donated = 0;
        place.CameWithGuild = place.WasMoved = false;
        push.Tell(playerId, ClientEventType.GuildChange, guild.Id);
        WithdrawApplications(playerId);
        board.Announce(guild, playerId, notice);
        if (store.Find<Account>(playerId) is { IsSimulated: false } player) deeds.Tell(player, Deed.GuildJoined);
    }

    void Dissolve(GuildState guild)
    {
        store.Remove<GuildState>(guild.Id);
        board.Clear(guild);
        rankings.Forget(guild.Id);
        Withdraw(other => other.Suitors, guild.Id);
    }

    void WithdrawApplications(string playerId) => Withdraw(guild => guild.Applicants, playerId);

    void Withdraw(Func<GuildState, Dictionary<string, long>> requests, string askerId)
    {
        foreach (var guild in All().Where(guild => requests(guild).ContainsKey(askerId)).Select(guild => Find(guild.Id)!))
        {
            requests(guild).Remove(askerId);
            RequestsChanged(guild);
        }
    }

    void TellRequests(GuildState guild, string playerId) => push.Tell(playerId, ClientEventType.GuildMessage, RequestsFor(guild, playerId));
}
