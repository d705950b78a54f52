/*
 * Keeps one conversation per pair of friends, while each side of the friendship holds its own
 * unread count and a copy of the last message. Sending updates the conversation and both sides,
 * then either plans a reply, if the receiver is a simulated person, or pushes the message to the
 * receiver. The list of chats is built from the friendship sides alone; the full thread is read
 * only when one is opened.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Friend;

namespace Pembra.Server;

/// <summary>Private messages, between friends only.</summary>
sealed class Chats(
    Store store, ServerClock clock, Friendships friendships, People people, PushChannel push, Agenda agenda, Chance chance, Deeds deeds)
{
    const int MostKept = 100;

    [Method(GetPrivateMessages_MethodName, IsQuiet = true)]
    public Dictionary<string, TextMessageTitle> GetPrivateMessages(Account player) => friendships.Of(player.Id)
        .Where(side => side.LastMessage != null)
        .ToDictionary(side => side.FriendId, side => new TextMessageTitle
        {
            UnReadMessage = side.Unread,
            LastMessage = AsReadBy(player.Id, side.LastMessage!),
        });

    [Method(GetPrivateMessageOfPlayer_MethodName)]
    public PrivateMessageThread GetPrivateMessageOfPlayer(Account player, string fid)
    {
        // Friends who have never written have no conversation yet and get an empty thread.
        var messages = store.Peek<Conversation>(Conversation.IdOf(player.Id, fid))?.Messages ?? [];
        return new() { Messages = messages.ConvertAll(message => AsReadBy(player.Id, message)) };
    }

    /// <summary>Answers the message's id.</summary>
    [Method(SendMessageTo_MethodName, IsQuiet = true)]
    public int SendMessageTo(Account player, string fid, string text)
    {
        if (!ChatLine.IsFit(text)) throw new GameError(GameErrorCodes.BadRequest, "no message that a keyboard would write");
        // Both directions must exist, because the message is written to the sender's side and the
        // receiver's.
        if (friendships.Between(player.Id, fid) is not { } own || friendships.Between(fid, player.Id) is not { } theirs)
            throw new GameError(GameErrorCodes.PreconditionFail, "only friends get messages");

        var message = new TextMessage { Id = (int)store.Next("message"), FromPlayer = player.Id, EpochSec = clock.Seconds, Text = text };
        string id = Conversation.IdOf(player.Id, fid);
        var conversation = store.Find<Conversation>(id) ?? store.Add(id, new Conversation());
        // Newest first: the new message and at most 99 older ones, so the oldest drops out at 100.
        conversation.Messages = [message, .. conversation.Messages.Take(MostKept - 1)];
        own.LastMessage = message;
        theirs.LastMessage = message;
        // Stops at 100, since no more messages than that are kept to be read.
        theirs.Unread = Math.Min(theirs.Unread + 1, MostKept);
        deeds.Tell(player, Deed.MessageSent);

        if (people.Find(fid) is { } person) PlanReply(person, player);
        else push.Send(fid, SocialManager.FriendChatChannel, message);
        return message.Id;
    }

    [Method(MarkAllPrivateMessageAsRead_MethodName)]
    public void MarkAllPrivateMessageAsRead(Account player, List<string> fids)
    {
        // Ids in the list that belong to no friend are passed over without an error.
        foreach (var side in friendships.Of(player.Id).Where(side => fids.Contains(side.FriendId)))
            friendships.Between(player.Id, side.FriendId)!.Unread = 0;
    }

    /// <summary>
    /// One stored message serves both readers, so whether it was sent by oneself is worked out on a
    /// copy for each reader.
    /// </summary>
    static TextMessage AsReadBy(string playerId, TextMessage message) => new()
    {
        Id = message.Id,
        FromPlayer = message.FromPlayer,
        EpochSec = message.EpochSec,
        Text = message.Text,
        SendBySelf = message.FromPlayer == playerId,
    };

    // One reply for however many lines, and the chatty are quicker.
    void PlanReply(PersonConfig person, Account player) => agenda.In(
        person.Habit == Habit.Chatty ? chance.Range(5, 20) : chance.Range(20, 240),
        Neighbours.ReplyJob, Neighbours.Pair(person.DescId, player.Id));
}
