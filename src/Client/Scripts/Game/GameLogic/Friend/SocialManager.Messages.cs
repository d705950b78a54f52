/*
 * Keeps the player's chats with friends: for each friend a summary holding the last message and
 * the unread count, plus the player's own messages that the server hasn't confirmed yet.
 * InitFriendMessageList builds the summaries from the friend list, Receive and SendMessageTo then
 * update them in place, and LoadFriendChatMessages joins the unconfirmed messages with the stored
 * thread. Unread counts live both in the summaries and in the alert badge, so a change to one has
 * to be matched in the other. A push from a sender without a summary lowers friendsMessageUpdated,
 * and the next InitFriendMessageList then loads again.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Friend;

namespace Pembra;

// Private messages: one summary a friend, and the threads.
public partial class SocialManager
{
    readonly Dictionary<string, FriendMessageSummary> friendsMessages = [];
    readonly Dictionary<string, List<FriendMessage>> unsent = [];   // by friend, newest first; no thread of the server has them
    bool friendsMessageUpdated;

    public Dictionary<string, FriendMessageSummary> GetFriendsMessages() => friendsMessages;

    /// <summary>The summaries are built over the friend list, so load that first.</summary>
    public void InitFriendMessageList(Action callback)
    {
        if (friendsMessageUpdated) callback();
        else Load<Dictionary<string, TextMessageTitle>>(GetPrivateMessages_MethodName, null, titles =>
        {
            friendsMessages.Clear();
            foreach (var (id, friend) in friends)
            {
                // A friend whose title is missing, or has no last message, gets the greeting
                // instead, so each summary has a LastMessage that other methods can read without a
                // null check.
                friendsMessages[id] = titles.GetValueOrDefault(id) is { LastMessage: { } last } title
                    ? new() { MessageCount = title.UnReadMessage, LastMessage = parseFriendMessage(last, friend) }
                    : new() { LastMessage = defaultFriendMessage(friend) };
            }
            // Sums the summaries just built, so unread messages from somebody who isn't in friends
            // don't count here.
            Player.Instance.FriendMessageCount = friendsMessages.Values.Sum(summary => summary.MessageCount);
            AlertManager.RaiseFriendMessageAlert();
            friendsMessageUpdated = true;
            callback();
        });
    }

    /// <summary>The friend's messages count as seen from now on; the server hears of it when the chat is left.</summary>
    public void LoadFriendChatMessages(Friend friend, Action<FriendChatMessages> done) => Load<PrivateMessageThread>(
        GetPrivateMessageOfPlayer_MethodName, new() { [GetPrivateMessageOfPlayer_Param_fid] = friend.PlayerId }, thread =>
        {
            var self = Friend.Self();
            var stored = (thread.Messages ?? []).Select(message => parseFriendMessage(message, message.SendBySelf ? self : friend));
            // Unconfirmed messages go in front because threads run newest first. With C
            // unconfirmed and B, A stored, the chat reads C, B, A.
            List<FriendMessage> messages = [.. unsent.GetValueOrDefault(friend.PlayerId) ?? [], .. stored];
            ClearUnread(friend.PlayerId);
            done(new(messages.Count > 0 ? messages : [defaultFriendMessage(friend)]));
        });

    public void MarkFriendMessagesAsRead(string playerId) => JRPC.Call(
        MarkAllPrivateMessageAsRead_MethodName, new() { [MarkAllPrivateMessageAsRead_Param_fids] = new[] { playerId } }, lockScreen: false);

    /// <summary>The message is on its way when this returns, and says itself how that goes.</summary>
    public FriendMessage SendMessageTo(Friend friend, string text)
    {
        var message = new FriendMessage
        {
            FriendSummary = Friend.Self(),
            Message = text,
            MessageCreateTime = GameTimeZoneInfo.Current.now(),
            SelfMessage = true,
        };
        unsent.TryAdd(friend.PlayerId, []);
        // The answer below works on this list object and not on the dictionary entry, so it can
        // still remove the message after ForgetChat has dropped the entry.
        var pending = unsent[friend.PlayerId];
        pending.Insert(0, message);
        message.Send(SendMessageTo_MethodName, new()
        {
            [SendMessageTo_Param_text] = text,
            [SendMessageTo_Param_fid] = friend.PlayerId,
        }, answer =>
        {
            // A failed message stays in unsent, so the next load of the thread still shows it.
            if (!answer.Success) return;
            message.Id = answer.DataAsObject<int>();
            // From here on the server's thread contains the message; left in the list, it would
            // show twice.
            pending.Remove(message);
            // Overwrites the existing LastMessage object, whose FriendSummary stays the friend
            // although the player wrote the text.
            if (friendsMessages.GetValueOrDefault(friend.PlayerId)?.LastMessage is { } last)
                (last.Message, last.MessageCreateTime, last.SelfMessage) = (text, message.MessageCreateTime, true);
        });
        return message;
    }

    /// <summary>Books a pushed message. Null when its sender has no summary: the lists are then out of date.</summary>
    public FriendMessage? Receive(TextMessage pushed, bool isSeen)
    {
        if (!isSeen) AlertManager.Instance.AddAlert(AlertManager.FriendMessageAlertKey, AlertManager.MoreCategory, 1);
        if (!friendsMessages.TryGetValue(pushed.FromPlayer ?? "", out var summary))
        {
            // An unknown sender who is already a friend only makes the summaries stale; one who
            // isn't makes the friend list stale as well.
            friendsInfoUpToDate &= IsFriendTo(pushed.FromPlayer ?? "");
            friendsMessageUpdated = false;
            return null;
        }
        if (!isSeen) summary.MessageCount++;
        // A summary's FriendSummary is the friend whoever wrote last, so it can be carried over
        // from the message being replaced.
        summary.LastMessage = parseFriendMessage(pushed, summary.LastMessage.FriendSummary);
        return parseFriendMessage(pushed, summary.LastMessage.FriendSummary); // the summary's own changes with every later message
    }

    static FriendMessage parseFriendMessage(TextMessage record, Friend sender) => new()
    {
        Id = record.Id,
        FriendSummary = sender,
        Message = record.Text ?? "",
        MessageCreateTime = GameTimeZoneInfo.Current.fromUnixTime(record.EpochSec),
        SelfMessage = record.SendBySelf,
    };

    static FriendMessage defaultFriendMessage(Friend friend) => new()
    {
        Id = FriendMessage.GreetingId,
        FriendSummary = friend,
        Message = VLoc.T2("dialog", "friend_message_init_dialog", "name", friend.Name),
        MessageCreateTime = friend.WhenBeFriends ?? GameTimeZoneInfo.Current.now(),
    };

    void ClearUnread(string playerId)
    {
        if (!friendsMessages.TryGetValue(playerId, out var summary)) return;
        // Takes off exactly this friend's share of the badge, so it must run before the count is
        // set to zero.
        AlertManager.Instance.RemoveAlertById(AlertManager.FriendMessageAlertKey, summary.MessageCount);
        summary.MessageCount = 0;
    }

    void ForgetChat(string playerId)
    {
        // Must come first: once the summary is removed, its unread count can no longer be found
        // and would stay on the badge.
        ClearUnread(playerId);
        friendsMessages.Remove(playerId);
        unsent.Remove(playerId);
    }
}
