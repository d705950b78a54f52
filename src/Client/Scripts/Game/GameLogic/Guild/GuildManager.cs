namespace Pembra;

/// <summary>Stand-in until guilds are built: it only names their chat channel.</summary>
public class GuildManager : SceneSingleton<GuildManager>
{
    public const string guildChatChannel = "6";
}
