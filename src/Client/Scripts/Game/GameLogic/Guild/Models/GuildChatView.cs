using Pembra.Rpc;

namespace Pembra;

/// <summary>One message of a guild's board.</summary>
public class GuildChatView : ChatLine
{
    /// <summary>0 until the server has given it one.</summary>
    public long MessageId { get; set; }
    public GuildMessageType MessageType { get; init; }
    public required string Message { get; init; }
    public required string Name { get; init; }
    public required string PlayerId { get; init; }
    public required ZonedDateTime CreateTime { get; init; }
    public string AvatarId { get; init; } = "";
    public int AvatarLevel { get; init; }
    public int ExceedTimes { get; init; }

    /// <summary>The words that it replies to.</summary>
    public string? ReferMessage { get; set; }

    /// <summary>It counts in the badge of new messages until a cell has shown it.</summary>
    public bool NewMessage { get; set; }

    public MonsterBattleData Avatar => field ??= MonsterModel.CreateRPCConfigData(AvatarId, AvatarLevel, ExceedTimes);

    /// <summary>Typed by the player, unlike a notice about them.</summary>
    public bool IsOwn => MessageType == GuildMessageType.Chat && PlayerId == Player.Instance.PlayerId;

    public static GuildChatView Own(string text)
    {
        var player = Player.Instance;
        var captain = MonsterCache.Get(player.CaptainMonsterId);
        return new()
        {
            MessageType = GuildMessageType.Chat,
            Message = text,
            Name = player.Name,
            PlayerId = player.PlayerId,
            CreateTime = GameTimeZoneInfo.Current.now(),
            AvatarId = captain?.DescId ?? "",
            AvatarLevel = captain?.Level ?? 1,
            ExceedTimes = captain?.ExceedTime ?? 0,
        };
    }
}
