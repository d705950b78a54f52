/*
 * Keeps friendships and open requests in the store and pushes news of them to the players
 * concerned. Ask leaves a request under the ids of sender and receiver; Accept turns it into two
 * Friendship documents, one for each side, and End removes both along with the one conversation
 * that the friends share. Of, Count and Acquaintances look up friendships by PlayerId alone, so
 * both sides have to be written and removed together, or the two players would see different
 * lists.
 */
using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>One side of a friendship; the friend has its twin.</summary>
[Document("friendship"), Index(nameof(PlayerId))]
public sealed class Friendship
{
    public string PlayerId { get; set; } = "";
    public string FriendId { get; set; } = "";
    public long Since { get; set; }
    public int Unread { get; set; }
    public TextMessage? LastMessage { get; set; }
}

[Document("friendRequest"), Index(nameof(Receiver)), Index(nameof(Sender))]
public sealed record OpenRequest(int Number, string Sender, string Receiver, long SentAt)
{
    /// <summary>
    /// Declared again to have a setter; the other positional properties of the record can be set
    /// only at its creation.
    /// </summary>
    public long SentAt { get; set; } = SentAt;
}

/// <summary>What two friends wrote lately, newest first.</summary>
[Document("conversation")]
public sealed class Conversation
{
    public List<TextMessage> Messages { get; set; } = [];

    /// <summary>
    /// Sorted, so that both friends arrive at one key: 100002 and 100001 give "100001 100002" in
    /// either order. The comparison goes by character, not by number, so "9" comes after "10".
    /// </summary>
    public static string IdOf(string one, string other) => string.CompareOrdinal(one, other) < 0 ? $"{one} {other}" : $"{other} {one}";
}

/// <summary>Who is friends with whom, and who has asked to be. A friendship begins and ends for both sides at once.</summary>
public sealed class Friendships(Store store, GameTables tables, ServerClock clock, Profiles profiles, PushChannel push, Deeds deeds)
{
    /// <summary>Only to look at; oldest first.</summary>
    public List<Friendship> Of(string playerId) => store.PeekAll<Friendship>("WHERE PlayerId = ?1 ORDER BY Added", playerId);

    public Friendship? Between(string playerId, string friendId) => store.Find<Friendship>(IdOf(playerId, friendId));

    public int Count(string playerId) => store.Count<Friendship>("WHERE PlayerId = ?1", playerId);

    /// <summary>
    /// A level without a row in the table gives 0, and HasRoom is then false.
    /// </summary>
    public int Limit(string playerId) => tables.UserExpLevelMap.findById($"{profiles.Find(playerId)?.Level}")?.MaxFriends ?? 0;

    public bool HasRoom(string playerId) => Count(playerId) < Limit(playerId);

    public List<OpenRequest> RequestsTo(string playerId) => store.PeekAll<OpenRequest>("WHERE Receiver = ?1 ORDER BY Added", playerId);

    public List<OpenRequest> RequestsFrom(string playerId) => store.PeekAll<OpenRequest>("WHERE Sender = ?1", playerId);

    /// <summary>
    /// Looks in one direction only: a request from the receiver to the sender has a key of its own.
    /// </summary>
    public OpenRequest? Request(string sender, string receiver) => store.Peek<OpenRequest>(IdOf(sender, receiver));

    /// <summary>Those whom the player can't ask: themselves, their friends, and whoever they have asked already.</summary>
    public HashSet<string> Acquaintances(string playerId) =>
    [
        playerId,
        .. store.Columns<Friendship, string>("_json ->> '$.FriendId'", "WHERE PlayerId = ?1", row => row.GetString(0), playerId),
        .. store.Columns<OpenRequest, string>("Receiver", "WHERE Sender = ?1", row => row.GetString(0), playerId),
    ];

    /// <summary>Rows for a list of players, by id, as this viewer sees them.</summary>
    public Dictionary<string, FriendInList> Rows(Account viewer, IEnumerable<Profile> players)
    {
        // Requests that the viewer has received are not among these, so someone who has asked the
        // viewer can still have CanRequest true.
        var known = Acquaintances(viewer.Id);
        // ToDictionary throws on a repeated key, so a player listed twice has to be reduced to one
        // first.
        var rows = players.DistinctBy(player => player.Id).ToDictionary(player => player.Id, profiles.InList);
        foreach (var (id, row) in rows) row.CanRequest = !known.Contains(id);
        return rows;
    }

    /// <summary>None when the friend's account is gone.</summary>
    public FriendInList? Row(Friendship friendship)
    {
        if (profiles.Find(friendship.FriendId) is not { } friend) return null;

        var row = profiles.InList(friend);
        row.Helper = HelperType.Friend;
        row.SocialStartTime = friendship.Since;
        return row;
    }

    public void Ask(Account player, string receiver)
    {
        store.Add(IdOf(player.Id, receiver), new OpenRequest((int)store.Next("friendRequest"), player.Id, receiver, clock.Seconds));
        TellRequests(receiver);
    }

    public void Drop(OpenRequest request) => store.Remove<OpenRequest>(IdOf(request.Sender, request.Receiver));

    /// <summary>
    /// Pushes the number of open requests, not the requests themselves, so it has to come after the
    /// change to the store.
    /// </summary>
    public void TellRequests(string playerId) => push.Tell(playerId, ClientEventType.FriendMessage, RequestsTo(playerId).Count);

    /// <summary>Gives the receiver's side.</summary>
    public Friendship Accept(OpenRequest request)
    {
        Drop(request);
        push.Tell(request.Sender, ClientEventType.FriendChange, true);
        Begin(request.Sender, request.Receiver);
        return Begin(request.Receiver, request.Sender);
    }

    /// <summary>What they wrote to each other goes too.</summary>
    public void End(string playerId, string friendId)
    {
        store.Remove<Friendship>(IdOf(playerId, friendId));
        store.Remove<Friendship>(IdOf(friendId, playerId));
        store.Remove<Conversation>(Conversation.IdOf(playerId, friendId));
        // Only the friend is pushed to; the player who ends it gets no event from here.
        push.Tell(friendId, ClientEventType.FriendChange, true);
    }

    /// <summary>For an account that is being closed.</summary>
    public void EndAll(string playerId)
    {
        // Of returns a finished list, so End can remove documents while the loop runs.
        foreach (var friendship in Of(playerId)) End(playerId, friendship.FriendId);
        // The senders of these get no push. The receivers in the loop below do, since their number
        // of open requests falls.
        RequestsTo(playerId).ForEach(Drop);
        foreach (var request in RequestsFrom(playerId))
        {
            Drop(request);
            TellRequests(request.Receiver);
        }
    }

    /// <summary>
    /// The order matters: "a b" is a's side of a friendship or a's request to b, and "b a" is the
    /// reverse.
    /// </summary>
    static string IdOf(string playerId, string otherId) => $"{playerId} {otherId}";

    /// <summary>
    /// Counts after adding, so that the deed includes the new friend. The player's account has to
    /// exist, as the result of Find is passed on without a check for null.
    /// </summary>
    Friendship Begin(string playerId, string friendId)
    {
        var side = store.Add(IdOf(playerId, friendId), new Friendship { PlayerId = playerId, FriendId = friendId, Since = clock.Seconds });
        deeds.Tell(store.Find<Account>(playerId)!, Deed.FriendsReached, Count(playerId));
        return side;
    }
}
