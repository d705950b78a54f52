/*
 * Quotes a board message and publishes an answer to it. setData must come before OK is pressed,
 * since Reply sends the quoted message's id and text along.
 */
namespace Pembra;

/// <summary>Replies to one message of the board. No screen offers it, and so it has no template.</summary>
public class ChatReplyView : BaseDialog
{
    public InputField ReplyInput = null!;
    public Text ReferLabel = null!, ReferMessage = null!;
    public Button CancelBtn = null!, OkBtn = null!;

    GuildChatView referedChat = null!;

    /// <summary>
    /// Gets the error code and the reply, which may be null, just before the dialog is removed.
    /// </summary>
    public Action<GameErrorCodes, GuildChatView?>? PublishCallback { get; set; }

    protected override void Created()
    {
        CancelBtn.Click += CancelDialog;
        OkBtn.Click += Reply;
        ReferLabel.text = $"——————————{LocManager.DialogString("reference_label")}——————————";
    }

    public void setData(GuildChatView message)
    {
        referedChat = message;
        // Turned off before the text is set, so markup typed by a player shows as plain
        // characters.
        ReferMessage.Rich = false;
        ReferMessage.text = message.Message;
    }

    void Reply()
    {
        if (ReplyInput.text == "") return;
        GuildManager.Instance.PublishChatMessage(ReplyInput.text, (code, reply) =>
        {
            PublishCallback?.Invoke(code, reply);
            PopupManager.RemoveDialog(this);
        }, referedChat.MessageId, referedChat.Message);
    }
}
