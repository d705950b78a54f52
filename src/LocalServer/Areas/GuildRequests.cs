/*
 * Keeps the requests to enter a guild and carries out the answers to them. Players wait in the
 * guild's Applicants and whole guilds in its Suitors, each under the asker's id with the time of
 * asking. Ask files both kinds; an officer then accepts through guilds.Join or guilds.Merge, or
 * drops the request through Edit. Whoever changes these lists here directly must report it with
 * RequestsChanged, as Ask and Edit do.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Guild;

namespace Pembra.Server;

/// <summary>The ways into a guild: walking in, applying, merging, and what its leader and elder answer.</summary>
public sealed class GuildRequests(
    Store store, People people, Guilds guilds, GuildPages pages, Profiles profiles, Refusals refusals)
{
    /// <summary>
    /// Compared with the rivals counted by the caller: with 49 ahead a request is filed, with 50 it
    /// is refused.
    /// </summary>
    const int MostRequests = 50;

    [Method(JoinGuild_MethodName)]
    public void JoinGuild(Account player, string gId)
    {
        var guild = Named(gId);
        if (guilds.Of(player.Id) == guild) return; // it has just said yes to their request
        // The general conditions for joining come first, so a player who fails them hears that
        // reason even from a guild that isn't public.
        guilds.CheckJoin(guild, player.Id);
        if (!guild.IsPublic) throw new GameError(GameErrorCodes.GuildNotSupportAutoJoin);
        guilds.Join(guild, player.Id);
    }

    /// <summary>Asking twice is asking once.</summary>
    [Method(RequestJoinGuild_MethodName)]
    public void RequestJoinGuild(Account player, string gId)
    {
        var guild = Named(gId);
        guilds.CheckJoin(guild, player.Id);
        // Applicants who no longer play don't count, so the dictionary itself may hold more than
        // the limit.
        int rivals = guild.Applicants.Keys.Count(id => people.StillPlays(id));
        Ask(guild, guild.Applicants, player.Id, rivals, GameErrorCodes.GuildIsAlreadyFull);
    }

    [Method(RequestGuildMerge_MethodName)]
    public void RequestGuildMerge(Account player, string gId)
    {
        var own = guilds.Own(player, GuildRole.LEADER);
        var guild = Named(gId);
        if (own == guild) throw new GameError(GameErrorCodes.FailDueToGuildMergeRequestOnSelf);
        if (!guilds.CanMoveIn(own, guild)) throw new GameError(GameErrorCodes.TargetGuildRestPlaceNotEnough);
        // Without this, Ask would find the old entry and keep its old time. It also comes before
        // the count below, so a guild is never its own rival.
        guild.Suitors.Remove(own.Id); // asked again, it holds anew
        Ask(guild, guild.Suitors, own.Id, guilds.Suitors(guild).Count, GameErrorCodes.TargetGuildRestPlaceNotEnough);
    }

    [Method(GetAllTypeRequestsInGuild_MethodName)]
    public GuildAllRequests GetAllTypeRequestsInGuild(Account player)
    {
        var guild = guilds.Own(player, GuildRole.ELDER);
        // Every waiting player must have a profile, and every suitor must still exist, or the
        // whole list fails.
        return new()
        {
            NormalRequests = Waiting(guild).ConvertAll(request => Row(profiles.Find(request.Key)!, request.Value)),
            MergeRequests = [.. guilds.Suitors(guild).Select(request => Row(Named(request.Key), request.Value))],
        };
    }

    [Method(ApproveJoinGuild_MethodName)]
    public void ApproveJoinGuild(Account player, string targetId)
    {
        var guild = guilds.Own(player, GuildRole.ELDER);
        if (guilds.Of(targetId) == guild) return; // the other officer was quicker
        // A missing request has two explanations: the player is in no guild and has no request
        // here, or has joined another guild meanwhile.
        if (!guild.Applicants.ContainsKey(targetId))
            throw new GameError(guilds.Of(targetId) is null ? GameErrorCodes.NOGuildRequestForThisUser : GameErrorCodes.UserAlreadyInGuild);
        guilds.Join(guild, targetId);
    }

    /// <summary>A request that has been withdrawn meanwhile is as good as ignored.</summary>
    [Method(IgnoreRequest_MethodName)]
    public void IgnoreRequest(Account player, string targetId) => Edit(player, guild => Refuse(guild, targetId));

    /// <summary>
    /// The ids are copied first, because Refuse removes from the dictionary being walked.
    /// </summary>
    [Method(IgnoreAllRequests_MethodName)]
    public void IgnoreAllRequests(Account player) => Edit(player, guild => guild.Applicants.Keys.ToList().ForEach(id => Refuse(guild, id)));

    /// <summary>
    /// Unlike a refused player, a refused guild leaves no note in Refused.
    /// </summary>
    [Method(IgnoreGuildMerge_MethodName)]
    public void IgnoreGuildMerge(Account player, string gId) => Edit(player, guild => guild.Suitors.Remove(gId));

    /// <summary>While places last; the rest go on waiting. Answers the new members.</summary>
    [Method(AcceptAllRequests_MethodName)]
    public Dictionary<string, GuildMemberData> AcceptAllRequests(Account player)
    {
        var guild = guilds.Own(player, GuildRole.ELDER);
        // The ids are a copy, so each is looked up again just before its join. Try turns a failed
        // join into a no, and the next applicant still gets a turn.
        var accepted = Waiting(guild).ConvertAll(request => request.Key)
            .FindAll(id => guild.Applicants.ContainsKey(id) && store.Try(() => guilds.Join(guild, id)));
        return pages.MembersOf(guild).Where(member => accepted.Contains(member.Key)).ToDictionary();
    }

    [Method(AcceptGuildMerge_MethodName)]
    public void AcceptGuildMerge(Account player, string gId)
    {
        var guild = guilds.Own(player, GuildRole.ELDER);
        if (!guilds.Suitors(guild).ContainsKey(gId)) throw new GameError(GameErrorCodes.GuildMergeStateError);
        // The guild that asked is named first and the one taking it in second, as in CanMoveIn.
        guilds.Merge(Named(gId), guild);
    }

    GuildState Named(string guildId) => guilds.Find(guildId) ?? throw new GameError(GameErrorCodes.GuildNotExist);

    // Those who play come first, and among equals the earliest.
    List<KeyValuePair<string, long>> Waiting(GuildState guild) =>
        [.. guild.Applicants.OrderByDescending(request => people.PresenceOf(request.Key)).ThenBy(request => request.Value)];

    /// <param name="rivals">How many are ahead. When there are many, every place is as good as taken.</param>
    void Ask(GuildState guild, Dictionary<string, long> requests, string askerId, int rivals, GameErrorCodes tooMany)
    {
        // A repeated request keeps its first time, and with it its place in Waiting, and can't
        // fail for too many rivals.
        if (!requests.ContainsKey(askerId))
        {
            if (rivals >= MostRequests) throw new GameError(tooMany);
            requests[askerId] = people.Time;
            guilds.RequestsChanged(guild);
        }
        // Runs for a repeated request too.
        guilds.ExpectAnswer(guild);
    }

    void Refuse(GuildState guild, string askerId)
    {
        // Only a request that was really there is noted as refused, so an unknown id changes
        // nothing.
        if (guild.Applicants.Remove(askerId)) refusals.Note(guild.Refused, askerId);
    }

    /// <summary>
    /// For an elder's changes to the request lists; the change is reported even if it removed
    /// nothing.
    /// </summary>
    void Edit(Account player, Action<GuildState> change)
    {
        var guild = guilds.Own(player, GuildRole.ELDER);
        change(guild);
        guilds.RequestsChanged(guild);
    }

    /// <summary>
    /// Asking counts as being seen: asked at 500 and last seen at 400 gives a last login of 500.
    /// </summary>
    GuildRequest Row(Profile applicant, long time) => new()
    {
        UserId = applicant.Id,
        Name = applicant.Name,
        Level = applicant.Level,
        Str = applicant.Strength,
        AvatarData = applicant.Avatar,
        LastLoginTime = Math.Max(time, profiles.LastSeen(applicant)),
        TimeStamp = time,
    };

    GuildMergeRequest Row(GuildState suitor, long time) => new()
    {
        GuildId = suitor.Id,
        Name = suitor.Name,
        Level = guilds.Level(suitor),
        AvatarData = profiles.Find(suitor.LeaderId)?.Avatar,
        RequestTime = time,
    };
}
