using Pembra.Rpc;

namespace Pembra;

/// <summary>A stretch of a guild's board.</summary>
public class GuildChatsModel
{
    public GuildChatsModel(GuildBbs window)
    {
        LowId = window.LowestId;
        HighId = window.HighestId;
        ChatViews = window.Data?.ConvertAll(GuildManager.parseChatView) ?? [];
    }

    /// <summary>Newest first.</summary>
    public List<GuildChatView> ChatViews { get; }
    public long LowId { get; set; }

    /// <summary>The device remembers the highest that it has ever seen, for the badge of unread messages.</summary>
    public long HighId
    {
        get;
        set
        {
            field = value;
            if (value > LocalData.GetLongValue(LocalDataType.Guild_Chat_HighId)) LocalData.SaveData(LocalDataType.Guild_Chat_HighId, value);
        }
    }

    public bool Holds(GuildChatView message) => ChatViews.Exists(held => held.MessageId == message.MessageId);
}
