/*
 * Shows guilds to players: candidates and search results as short rows, one guild as a full page,
 * its members, and its board, to which members can also write. Named finds the guild that a call
 * means, PageOf builds what outsiders may see too, and GetGuild adds the parts for members. Rows
 * and Row turn guilds and memberships into the client's types, with names, avatars and strength
 * taken from the profiles.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Guild;

namespace Pembra.Server;

/// <summary>Looking at guilds: the lists, a guild's page, its members and its board.</summary>
public sealed class GuildPages(
    People people, Guilds guilds, GuildBoard board, GuildDonations donations, Profiles profiles, PushChannel push, Deeds deeds)
{
    /// <summary>
    /// Rows cuts at this length without sorting, so the order it is given decides who is shown.
    /// Candidates arrive sorted, with false before true in the language test, which puts guilds of
    /// the player's language ahead; a search keeps the order of guilds.All.
    /// </summary>
    const int LongestList = 20;

    /// <summary>
    /// Those where real players still play first, then those of the player's language, those open to all, and those of little experience.
    /// </summary>
    [Method(GetGuildCandidateList_MethodName)]
    public Dictionary<string, GuildInList> GetGuildCandidateList(Account player) => Rows(guilds.All()
        .OrderByDescending(guild => guilds.RealMembers(guild).Exists(id => people.StillPlays(id)))
        .ThenBy(guild => guild.Language != player.Language).ThenByDescending(guild => guild.IsPublic).ThenBy(guild => guild.Xp)
        .Where(guild => guilds.PlacesForReal(guild) > 0));

    [Method(SearchGuild_MethodName)]
    public Dictionary<string, GuildInList> SearchGuild(Account player, string key)
    {
        string wanted = Names.KeyOf(key);
        // An empty key is caught first, as each name contains the empty text and the search would
        // match all guilds.
        return wanted == "" ? [] : Rows(guilds.All().Where(guild => guild.Id == wanted || guild.NameKey.Contains(wanted)));
    }

    /// <summary>Refuses whatever founding would refuse.</summary>
    [Method(IsGuildNameUnique_MethodName)]
    public bool IsGuildNameUnique(Account player, string name)
    {
        Guilds.CheckName(name);
        return guilds.IsNameFree(name, player.Id);
    }

    /// <summary>Bulletin, board and requests are for members only.</summary>
    [Method(GetGuild_MethodName)]
    public Guild GetGuild(Account player, string? gId)
    {
        // A missing or empty id means the player's own guild.
        var guild = Named(player, gId);
        var own = guilds.Of(player.Id);
        var page = PageOf(guild);
        if (guild != own)
        {
            // Offered to the leader of another guild, when that guild could move into this one. A
            // player without a guild gets false.
            page.MergeAvailable = own?.LeaderId == player.Id && guilds.CanMoveIn(own, guild);
            return page;
        }
        // Looking at one's own page changes state: it clears the mark of having been moved, so
        // this call is more than a read.
        guilds.MembershipOf(player.Id).WasMoved = false;
        page.Bulletin = guild.Bulletin;
        page.BulletinTimeStamp = guild.BulletinAt;
        page.GuildBbsView = board.Page(guild, player.Language);
        page.RequestNumber = guilds.RequestsFor(guild, player.Id);
        page.DailyDonatedTimes = donations.Today(player).Bought;
        page.Whisper = push.ConnectionFor(player);
        return page;
    }

    [Method(GetMember_MethodName)]
    public Dictionary<string, GuildMemberData> GetMember(Account player, string? gId) => MembersOf(Named(player, gId));

    /// <summary>
    /// A number of 0 or less becomes the highest long, so the page starts at the newest message;
    /// otherwise the number says where the older ones begin.
    /// </summary>
    [Method(GetOlderMsgFromGuildBbs_MethodName, IsQuiet = true)]
    public GuildBbs GetOlderMsgFromGuildBbs(Account player, long mId) =>
        board.Page(guilds.Own(player), player.Language, mId <= 0 ? long.MaxValue : mId);

    [Method(InsertMsgToGuildBbs_MethodName, IsQuiet = true)]
    public long InsertMsgToGuildBbs(Account player, string msg)
    {
        var guild = guilds.Own(player);
        if (!ChatLine.IsFit(msg)) throw new GameError(GameErrorCodes.BadRequest, "no message that a keyboard would write");

        long number = board.Write(guild, player.Id, msg);
        // Told after the message is written, so that a refused one counts for nothing.
        deeds.Tell(player, Deed.GuildPosted);
        return number;
    }

    internal Dictionary<string, GuildMemberData> MembersOf(GuildState guild) =>
        guilds.Members(guild).ToDictionary(member => member.PlayerId, member => Row(guild, member));

    /// <summary>
    /// The error tells the two cases apart: a player without a guild who named none, and an id that
    /// belongs to no guild.
    /// </summary>
    GuildState Named(Account player, string? guildId) => guildId is null or ""
        ? guilds.Of(player.Id) ?? throw new GameError(GameErrorCodes.UserNotInAnyGuild)
        : guilds.Find(guildId) ?? throw new GameError(GameErrorCodes.GuildNotExist);

    /// <summary>
    /// Goes to outsiders as well, so whatever is for members must be added in GetGuild after its
    /// check, not here.
    /// </summary>
    Guild PageOf(GuildState guild) => new()
    {
        Id = guild.Id,
        Name = guild.Name,
        NameTimeStamp = guild.RenamedAt,
        Manifesto = guild.Manifesto,
        Lang = guild.Language,
        Pub = guild.IsPublic,
        Level = guilds.Level(guild),
        Xp = guild.Xp,
        LeaderId = guild.LeaderId,
        ElderId = guild.ElderId,
        CreatorId = guild.FounderId,
        CreateTimeStamp = guild.FoundedAt,
        MemberCount = guilds.Size(guild),
        MemberLimit = guilds.Limit(guild),
        Member = MembersOf(guild),
    };

    GuildMemberData Row(GuildState guild, Membership member)
    {
        // Each member must have a profile, or the whole list fails. Deleting an account therefore
        // leaves the guild before it removes the profile.
        var profile = profiles.Find(member.PlayerId)!;
        return new()
        {
            Nickname = profile.Name,
            Level = profile.Level,
            Str = profile.Strength,
            Avatar2 = profile.Avatar,
            LastLoginTime = profiles.LastSeen(profile),
            Roles = [guild.RoleOf(member.PlayerId)],
            Donated = member.Donated,
            JoinTimeStamp = member.JoinedAt,
            WbBattleTimes = member.WorldBossFights,
        };
    }

    /// <summary>
    /// Unlike a member's row, this one bears a leader without a profile and then shows no avatar.
    /// </summary>
    Dictionary<string, GuildInList> Rows(IEnumerable<GuildState> found) => found.Take(LongestList).ToDictionary(
        guild => guild.Id,
        guild => new GuildInList
        {
            Id = guild.Id,
            Name = guild.Name,
            Manifesto = guild.Manifesto,
            Lang = guild.Language,
            Pub = guild.IsPublic,
            Level = guilds.Level(guild),
            LeaderId = guild.LeaderId,
            Avatar2 = profiles.Find(guild.LeaderId)?.Avatar,
            MemberCount = guilds.Size(guild),
            MemberLimit = guilds.Limit(guild),
        });
}
