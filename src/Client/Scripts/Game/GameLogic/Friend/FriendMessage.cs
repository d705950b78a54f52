namespace Pembra;

/// <summary>One private message. <see cref="FriendSummary"/> is its sender.</summary>
public class FriendMessage : ChatLine
{
    public const int GreetingId = -1;

    /// <summary>0 until the server has taken it.</summary>
    public int Id { get; set; }
    public required Friend FriendSummary { get; set; }
    public required string Message { get; set; }
    public required ZonedDateTime MessageCreateTime { get; set; }
    public bool SelfMessage { get; set; }
}

/// <summary>A friend's row among the chats. Its last message names the friend as sender, whoever wrote it.</summary>
public class FriendMessageSummary
{
    /// <summary>The unread ones.</summary>
    public int MessageCount { get; set; }
    public required FriendMessage LastMessage { get; set; }
}

/// <summary>A whole chat, newest first.</summary>
public record FriendChatMessages(List<FriendMessage> Messages);

/// <summary>Somebody's wish to be the player's friend.</summary>
public record FriendRequest(int MessageId, ZonedDateTime MessageCreateTime, Friend FriendSummary);
