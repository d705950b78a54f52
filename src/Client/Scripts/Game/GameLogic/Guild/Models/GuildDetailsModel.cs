using Pembra.Rpc;

namespace Pembra;

/// <summary>A guild's whole page. The screens opened from it share this one object and change it in place.</summary>
public class GuildDetailsModel(Guild page)
{
    public GuildModel Summary { get; } = new(page);
    public ZonedDateTime NameModifiedTime { get; set; } = Zone.fromUnixTime(page.NameTimeStamp);
    public string? LeaderId { get; private set; } = page.LeaderId;
    public string? Elder { get; private set; } = page.ElderId;

    /// <summary>The bulletin, for members only.</summary>
    public string Notice { get; set; } = page.Bulletin ?? "";
    public ZonedDateTime? NoticeChangedTime { get; set; } = string.IsNullOrEmpty(page.Bulletin) ? null : Zone.fromUnixTime(page.BulletinTimeStamp);
    public Dictionary<string, GuildMemberModel> Members { get; private set; } = GuildMemberModel.Parse(page.Member);
    public GuildChatsModel ChatsModel { get; set; } = new(page.GuildBbsView ?? new());
    public int RequestsCount { get; } = page.RequestNumber;

    /// <summary>The player's donations on the day of <see cref="DonateTimesRefreshTime"/>.</summary>
    public int DonateTimesPerDay { get; set; } = page.DailyDonatedTimes;
    public ZonedDateTime DonateTimesRefreshTime { get; set; } = Zone.now();
    public WhisperConnect? RpcWhisper { get; } = page.Whisper;

    /// <summary>The player's guild may ask to merge into this one.</summary>
    public bool CanGuildMerge { get; } = page.MergeAvailable;

    public bool IsOwn => Self != null;

    /// <summary>None when the player is not among the members.</summary>
    public GuildMemberModel? Self => Members.GetValueOrDefault(Player.Instance.PlayerId);

    static GameTimeZoneInfo Zone => GameTimeZoneInfo.Current;

    /// <summary>What the officers write and choose, as it stands on a newer page.</summary>
    public void TakeTexts(GuildDetailsModel newer)
    {
        Summary.GuildName = newer.Summary.GuildName;
        Summary.GuildEnounce = newer.Summary.GuildEnounce;
        Summary.Language = newer.Summary.Language;
        Summary.IsPublic = newer.Summary.IsPublic;
        NameModifiedTime = newer.NameModifiedTime;
        Notice = newer.Notice;
        NoticeChangedTime = newer.NoticeChangedTime;
    }

    public void SetRole(string memberId, GuildRole role)
    {
        Members.GetValueOrDefault(memberId)?.Role = role;
        if (role == GuildRole.LEADER) LeaderId = memberId;
        if (role == GuildRole.ELDER) Elder = memberId;
        else if (Elder == memberId) Elder = null;
    }

    public void SetMembers(Dictionary<string, GuildMemberModel> members)
    {
        Members = members;
        Summary.MemberCount = members.Count;
    }

    public void AddMembers(Dictionary<string, GuildMemberModel> newcomers)
    {
        foreach (var (id, member) in newcomers) Members[id] = member;
        Summary.MemberCount = Members.Count;
    }

    public void RemoveMember(string memberId)
    {
        SetRole(memberId, GuildRole.DELETED);
        if (Members.Remove(memberId)) Summary.MemberCount--;
    }
}
