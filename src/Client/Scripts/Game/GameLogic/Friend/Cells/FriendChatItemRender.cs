/*
 * Feeds a private message to the general chat cell and opens the sender's details when the avatar
 * is pressed. Its data has to be a FriendMessage, as the casts throw on another type.
 */
namespace Pembra;

/// <summary>One message of a private chat.</summary>
public class FriendChatItemRender : ChatCell
{
    public FriendMessage Model => (FriendMessage)data!;

    protected override ChatWords WordsOf(ChatLine line)
    {
        var message = (FriendMessage)line;
        var sender = message.FriendSummary;
        return new(message.Message, sender.Name, sender.Avatar, message.MessageCreateTime, message.SelfMessage);
    }

    protected override void OnAvatarPressed() => FriendDetailScreen.Show(new() { PlayerId = Model.FriendSummary.PlayerId });
}
