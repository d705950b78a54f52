using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>A guild. Who is in it stands in the memberships. Times are unix seconds.</summary>
[Document("guild"), Index(nameof(NameKey))]
public sealed partial class GuildState
{
    public string Id { get; set; } = "";
    public string Name { get; set; } = "";
    public string NameKey => Names.KeyOf(Name);
    public long RenamedAt { get; set; }
    public string Manifesto { get; set; } = "";
    public string Bulletin { get; set; } = "";
    public long BulletinAt { get; set; }
    public LocaleCode Language { get; set; }
    public bool IsPublic { get; set; }
    public long Xp { get; set; }
    public long FoundedAt { get; set; }
    public string FounderId { get; set; } = "";
    public string LeaderId { get; set; } = "";
    public string ElderId { get; set; } = "";

    /// <summary>When each player asked to join, by their id.</summary>
    public Dictionary<string, long> Applicants { get; set; } = [];

    /// <summary>When each guild asked to merge into this one, by its id. <see cref="Guilds.Suitors"/> tells which requests still hold.</summary>
    public Dictionary<string, long> Suitors { get; set; } = [];

    public GuildRole RoleOf(string memberId)
    {
        if (memberId == LeaderId) return GuildRole.LEADER;
        return memberId == ElderId ? GuildRole.ELDER : GuildRole.MEMBER;
    }
}

/// <summary>One player's standing with guilds. It outlasts their leaving, as do the cool-down and the day's donations.</summary>
[Document("membership"), Index(nameof(GuildId))]
public sealed partial class Membership
{
    public string PlayerId { get; set; } = "";

    /// <summary>Empty while they are in none.</summary>
    public string GuildId { get; set; } = "";
    public long JoinedAt { get; set; }
    public long Donated { get; set; }
    public int WorldBossFights { get; set; }
    public long MayJoinAt { get; set; }
    public Ration Donations { get; set; } = new(0, default);

    /// <summary>A merge has brought them here, and their old guild's points with them.</summary>
    public bool CameWithGuild { get; set; }

    /// <summary>And they have not seen the new page yet.</summary>
    public bool WasMoved { get; set; }
}
