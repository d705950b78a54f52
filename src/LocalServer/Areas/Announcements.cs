/*
 * Answers two calls of the client: one loads the news, the other pays the present attached to an
 * item. Both rest on Current, which keeps the rows that are open now and, where they are tied to
 * events, include the calendar's present event. A present can therefore be taken only while its
 * item is on show. The account remembers which presents were taken and when the news was first
 * loaded.
 */
using System.Globalization;
using Pembra.Rpc;

namespace Pembra.Server;

public sealed partial class Account
{
    /// <summary>The announcements whose present has been taken.</summary>
    public List<string> ReceivedAnnouncements { get; set; } = [];

    /// <summary>When the player first looked at the news; announcements without a date of their own show this one.</summary>
    public long FirstNews { get; set; }
}

/// <summary>The news, in the reader's language and with the calendar's dates filled in.</summary>
sealed class Announcements(GameTables tables, ServerClock clock, Calendar calendar, Sayings sayings, Rewards rewards)
{
    [Method(Methods.Announcement.Load_MethodName)]
    public List<Announcement> Load(Account player, [Key(Methods.Announcement.Load_Param_locale)] LocaleCode? locale)
    {
        if (player.FirstNews == 0) player.FirstNews = clock.Seconds;
        return Current().ConvertAll(row => Worded(row, locale ?? player.Language, player.FirstNews));
    }

    [Method(Methods.Inbox.GrantAnnouncementReward_MethodName)]
    public UserPropertiesChange GrantAnnouncementReward(Account player, string id)
    {
        // Unclaimed leaves out unknown ids, closed items, items without a present and those
        // already taken, so beyond this line the row exists and its present is due.
        if (!Unclaimed(player).Contains(id)) throw new GameError(GameErrorCodes.PleaseReturnToMainPage, "there is nothing to claim");
        string present = tables.AnnouncementMap.findById(id)!.Reward;
        // Room is required before the id is noted, so that a refusal here leaves the present
        // unclaimed.
        Bags.RequireRoomFor(player, present);

        player.ReceivedAnnouncements.Add(id);
        return rewards.Grant(player, present, ChangeReason.AnnouncementReward);
    }

    /// <summary>The ids of those whose present still waits.</summary>
    public List<string> Unclaimed(Account player) =>
        [.. Current().Where(row => row.Reward != "").Select(row => row.DescId).Except(player.ReceivedAnnouncements)];

    static string Time(long seconds) => ServerClock.At(seconds).localDateTime.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    List<AnnouncementConfig> Current() => tables.AnnouncementMap.Where(row => row.IsOpen(clock.Zoned)
        && (row.EventIds.Count == 0 || row.EventIds.Contains(calendar.Event().Event!.AssetsId)));

    Announcement Worded(AnnouncementConfig row, LocaleCode language, long undated)
    {
        var turn = calendar.Event();
        Dictionary<string, string> facts = new()
        {
            ["end"] = $"<time>{Time(turn.End)}</time>",
            ["over"] = $"<time>{Time(turn.Over)}</time>",
            ["level"] = $"{turn.Event!.MinUserLevel}",
        };
        // The date shown when the row has no Start: the event's start if it is tied to events,
        // otherwise the player's first look at the news. A Start of its own wins over both.
        long began = row.EventIds.Count == 0 ? undated : turn.Start;
        return new()
        {
            Id = row.DescId,
            Title = sayings.Text(language, $"news_{row.DescId}_title"),
            Content = string.Concat(sayings.Keys($"news_{row.DescId}_block").Select(block => sayings.Text(language, block, facts))),
            Reward = row.Reward,
            Show = row.Start == "" ? Time(began) : row.Start,
            Start = row.Start,
            End = row.End,
        };
    }
}
