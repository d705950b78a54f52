/*
 * Draws one row of the chat list. PlayerOf tells the base class which friend the row stands for,
 * and setData adds the last message and an unread badge that is hidden at zero.
 */
namespace Pembra;

/// <summary>A friend, the last thing that was said, and how much is unread.</summary>
public class FriendMessageItemRender : FriendItemRender
{
    public Text MessageTxt = null!, ReqCountTxt = null!;
    public SceneObject ReqGo = null!;

    public FriendMessageSummary MessageSummary => (FriendMessageSummary)data!;

    public override void setData(object? d)
    {
        // MessageSummary casts data, which this class never assigns itself, so the base call has
        // to come first.
        base.setData(d);
        MessageTxt.text = MessageSummary.LastMessage.Message;
        ReqGo.SetActive(MessageSummary.MessageCount > 0);
        ReqCountTxt.text = $"{MessageSummary.MessageCount}";
    }

    protected override Friend PlayerOf(object row) => ((FriendMessageSummary)row).LastMessage.FriendSummary;

    protected override void OnAvatarPressed() => FriendDetailScreen.Show(FriendSummary, PVPFrom.Friend);
}
