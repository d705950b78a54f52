/*
 * Draws a board message in the shared chat cell, tinting notices differently from players' chat.
 * Drawing a message flagged as new also takes one off the new-message count.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>One message of a guild's board.</summary>
public class ChatItemRender : ChatCell
{
    public Color NoticeTint;

    public GuildChatView Model => (GuildChatView)data!;

    public override void setData(object? d)
    {
        base.setData(d);
        ItemGo.Bubble.Color = Model.MessageType == GuildMessageType.Chat ? Color.White : NoticeTint;
        if (!Model.NewMessage) return;
        // Cleared before the alert is removed, so drawing the same message again doesn't count it
        // down twice.
        Model.NewMessage = false;
        AlertManager.Instance.RemoveAlertById(GuildManager.newChatAlertKey, 1);
    }

    protected override ChatWords WordsOf(ChatLine line)
    {
        var message = (GuildChatView)line;
        string name = message.IsOwn ? Player.Instance.Name : message.Name;
        // Markup is honoured in notices but not in what players type.
        return new(message.Message, name, message.Avatar, message.CreateTime, message.IsOwn, IsRich: message.MessageType != GuildMessageType.Chat);
    }

    protected override void OnAvatarPressed() => Node.GetInParents<GuildDetailsScreen>()?.ShowPlayer(new() { PlayerId = Model.PlayerId });
}
