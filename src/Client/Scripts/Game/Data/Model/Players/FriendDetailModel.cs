/*
 * Turns the server's detail record into the values of the detail screen. It builds on Friend,
 * whose short form is kept in Summary and also supplies the name when the detail record has none.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>Another player as their detail screen shows them.</summary>
public class FriendDetailModel
{
    public string Name { get; set; } = "";
    public int LastEpisodeIdRead { get; set; }
    public int CardsCollectionSum { get; set; }
    public int FriendCount { get; set; }
    public ZonedDateTime? LastLoginTime { get; set; }
    public string? GuildId { get; set; }
    public string? GuildName { get; set; }
    public string? LeaderId { get; set; }
    public string? ElderId { get; set; }
    /// <summary>
    /// Create takes the first entry of the record's role list, and MEMBER when the list is null or
    /// empty.
    /// </summary>
    public GuildRole Role { get; set; }
    public bool CanRequest { get; set; }
    public Friend? Summary { get; set; }
    public PvpSummary? PvpSummary { get; set; }

    public static FriendDetailModel Create(FriendDetail record)
    {
        // A missing list entry is replaced by an empty record, so Summary is set for each model
        // made here, if need be with default values.
        var summary = Friend.Create(record.FriendInList ?? new());
        return new()
        {
            Name = string.IsNullOrEmpty(record.Name) ? summary.Name : record.Name,
            LastEpisodeIdRead = record.EpisodeId,
            CardsCollectionSum = record.AlbumNum,
            FriendCount = record.FriendNum,
            LastLoginTime = GameTimeZoneInfo.Current.fromUnixTime(record.LastLoginTime),
            GuildId = record.GuildId,
            GuildName = record.GuildName,
            LeaderId = record.LeaderId,
            ElderId = record.ElderId,
            Role = record.Roles is [var role, ..] ? role : GuildRole.MEMBER,
            CanRequest = record.CanRequest,
            Summary = summary,
            PvpSummary = record.PvpSummaryView,
        };
    }
}
