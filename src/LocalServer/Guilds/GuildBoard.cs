using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>A message on a guild's board: a player's own words, or a saying that each reader gets in their language.</summary>
[Document("post"), Index(nameof(GuildId), nameof(Number))]
public sealed record Post(string GuildId, long Number, GuildMessageType Type, string PlayerId, string Name, MonsterBasicData? Avatar, long Time)
{
    public long Time { get; set; } = Time;
    public string? Text { get; init; }
    public string? Saying { get; init; }
    public Dictionary<string, string>? Values { get; init; }
}

/// <summary>Keeps the boards and pushes what is new. Numbers come from one counter, as a device's highest one never falls.</summary>
public sealed class GuildBoard(Store store, Profiles profiles, People people, Sayings sayings, PushChannel push)
{
    const int PageLength = 20;

    public long Write(GuildState guild, string playerId, string text) => Pin(New(guild, playerId, GuildMessageType.Chat) with { Text = text });

    /// <summary>A simulated member's line.</summary>
    public void Say(GuildState guild, string personId, string saying) =>
        Pin(New(guild, personId, GuildMessageType.Chat) with { Saying = saying });

    /// <summary>A notice about a player, who is its {name}.</summary>
    public void Announce(
        GuildState guild, string playerId, string saying, GuildMessageType type = GuildMessageType.System,
        Dictionary<string, string>? values = null)
    {
        var post = New(guild, playerId, type);
        // Notices are shown as markup, and names are anybody's choice.
        var plain = (values ?? []).Append(new("name", post.Name)).ToDictionary(value => value.Key, value => value.Value.Replace('<', '‹'));
        Pin(post with { Saying = saying, Values = plain });
    }

    /// <summary>The newest messages below a number, newest first.</summary>
    public GuildBbs Page(GuildState guild, LocaleCode language, long below = long.MaxValue)
    {
        var posts = Recent(guild, below);
        return new()
        {
            Data = posts.ConvertAll(post => Show(post, language)),
            HighestId = posts.FirstOrDefault()?.Number ?? 0,
            LowestId = posts.LastOrDefault()?.Number ?? 0,
        };
    }

    public List<Post> Recent(GuildState guild, long below = long.MaxValue) =>
        store.PeekAll<Post>("WHERE GuildId = ?1 AND Number < ?2 ORDER BY Number DESC LIMIT ?3", guild.Id, below, PageLength);

    /// <summary>The number of the newest message that is not the player's own, nor about them; 0 without one.</summary>
    public long LatestByOthers(GuildState guild, string playerId) => store.PeekAll<Post>(
        "WHERE GuildId = ?1 AND _json ->> '$.PlayerId' != ?2 ORDER BY Number DESC LIMIT 1", guild.Id, playerId).FirstOrDefault()?.Number ?? 0;

    /// <summary>The ids of the members who are not simulated.</summary>
    public List<string> RealMembers(string guildId) =>
        store.Columns<Membership, string>("_id", "WHERE GuildId = ?1", row => row.GetString(0), guildId).FindAll(people.IsReal);

    internal void Clear(GuildState guild) =>
        store.Columns<Post, string>("_id", "WHERE GuildId = ?1", row => row.GetString(0), guild.Id).ForEach(store.Remove<Post>);

    Post New(GuildState guild, string playerId, GuildMessageType type)
    {
        var writer = profiles.Find(playerId);
        return new(guild.Id, store.Next("post"), type, playerId, writer?.Name ?? "", writer?.Avatar?.BasicData, people.Time);
    }

    long Pin(Post post)
    {
        store.Put($"{post.Number}", post);
        foreach (string id in RealMembers(post.GuildId))
            push.Send(id, GuildManager.guildChatChannel, () => Show(post, store.Peek<Account>(id)!.Language));
        return post.Number;
    }

    GuildBbsComment Show(Post post, LocaleCode language) => new()
    {
        Id = post.Number,
        Type = post.Type,
        UserId = post.PlayerId,
        Nickname = post.Name,
        Avatar = post.Avatar?.DescId,
        AvatarLevel = post.Avatar?.Level ?? 1,
        AvatarExceed = post.Avatar?.ExceedTime ?? 0,
        Message = post.Text ?? sayings.Text(language, post.Saying!, post.Values),
        TimeStamp = post.Time,
    };
}
