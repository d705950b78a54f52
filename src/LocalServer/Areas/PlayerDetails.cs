using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>One player's page, as another sees it or as they see it themselves.</summary>
sealed class PlayerDetails(Profiles profiles, Friendships friendships, Guilds guilds, Standings standings, People people)
{
    [Method(Methods.Friend.GetFriendDetail_MethodName)]
    public FriendDetail GetFriendDetail(Account player, string id)
    {
        var shown = profiles.Find(id) ?? throw new GameError(GameErrorCodes.AccountNotExist);
        var guild = guilds.Of(id);
        var pvp = standings.Summary(shown, player);
        var row = friendships.Rows(player, [shown])[id];
        row.FriendCount = friendships.Count(id) + FriendsOutOfSight(shown);
        row.AlbumCount += MonstersOutOfSight(shown);
        row.WinCount = pvp.AtkWinTimes + pvp.DefWinTimes;
        row.LostCount = pvp.AtkTimes + pvp.DefTimes - row.WinCount;
        return new()
        {
            Name = shown.Name,
            EpisodeId = shown.LastEpisode,
            AlbumNum = row.AlbumCount,
            FriendNum = row.FriendCount,
            LastLoginTime = row.LastLoginTime,
            CanRequest = row.CanRequest,
            FriendInList = row,
            PvpSummaryView = pvp,
            GuildId = guild?.Id,
            GuildName = guild?.Name,
            LeaderId = guild?.LeaderId,
            ElderId = guild is null || guilds.CanBeElder(guild, id) ? "" : guild.ElderId, // once there is one, the client lets nobody be appointed
            Roles = guild is null ? [] : [guild.RoleOf(id)],
        };
    }

    // Simulated players' friendships with each other are not kept.
    int FriendsOutOfSight(Profile shown) => people.Find(shown.Id) is { } person ? 2 + shown.Level * person.Zeal / 150 : 0;

    // Nor are their monsters, beyond the team.
    int MonstersOutOfSight(Profile shown) => people.Find(shown.Id) is { } person ? (int)(shown.Level * (0.8 + 0.4 * person.Whim(4))) : 0;
}
