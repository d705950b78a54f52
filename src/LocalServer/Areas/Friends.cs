/*
 * Lets a player find others, ask for friendship, answer requests and end friendships. Friendships
 * holds the sides and the open requests; this class decides who may ask or accept, then tells the
 * player concerned that the requests have changed. Accept and Refuse are shared by the calls for
 * one request and for all of them. Simulated players take part through jobs on the agenda, which
 * answer or greet after a random delay. What a player turns down or parts from is noted in the
 * player's Refused.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Friend;

namespace Pembra.Server;

/// <summary>Finding other players, asking for their friendship, answering, and parting.</summary>
sealed class Friends(
    Friendships friendships, Profiles profiles, People people, Levels levels, Chance chance, Agenda agenda, Refusals refusals)
{
    /// <summary>
    /// Open requests are limited to 50 on the sender's side and, separately, 50 on the receiver's.
    /// </summary>
    const int MostListed = 20, MostRealSuggested = 5, MostOpenRequests = 50, LongestKey = 64;

    /// <summary>Every start of the game asks this, and so learns how many requests wait.</summary>
    [Method(GetFriends_MethodName, MayBeBatched = true)]
    public Rpc.Friends GetFriends(Account player)
    {
        if (friendships.RequestsTo(player.Id).Count > 0) friendships.TellRequests(player.Id);
        player.SideData.Remove(ClientEventType.FriendChange); // the answer itself says it
        return new() { FriendsList = ById(friendships.Of(player.Id)), FriendsCountLimit = friendships.Limit(player.Id) };
    }

    [Method(SearchUser_MethodName)]
    public Dictionary<string, FriendInList> SearchUser(Account player, string key)
    {
        if (key.Length > LongestKey) return [];
        // One more than is shown is searched for, because the player may be among the hits;
        // without it a full list could end up with 19 rows.
        return friendships.Rows(player, profiles.Search(key, MostListed + 1).Where(found => found.Id != player.Id).Take(MostListed));
    }

    /// <summary>
    /// Strangers of about the player's level, a new choice every time: a few real ones first. Where newcomers look in for one evening every
    /// day, those alone would fill the list. Whoever has no monster is still in the tutorial.
    /// </summary>
    [Method(GetFriendCandidateList_MethodName)]
    public Dictionary<string, FriendInList> GetFriendCandidateList(Account player)
    {
        var known = friendships.Acquaintances(player.Id);
        // Real players take at most five places and simulated ones fill up the rest: three real
        // ones leave room for 17, five for 15.
        return friendships.Rows(player, Strangers(simulated: 0).Take(MostRealSuggested).Concat(Strangers(simulated: 1)).Take(MostListed));

        // Shuffling comes before the cut in the caller, so the few that are shown change from call
        // to call although the search starts from the same level.
        IEnumerable<Profile> Strangers(int simulated) => chance.Shuffled(profiles.Around(
            nameof(Profile.Level), levels.Of(player), MostListed, known,
            among: $"IsSimulated = {simulated} AND AvatarLevel > 0", people.PlayingSince));
    }

    /// <summary>
    /// The result is keyed by sender, which needs at most one open request from each; a second
    /// would make ToDictionary throw. Requests whose sender has no profile are left out.
    /// </summary>
    [Method(GetFriendRequests_MethodName)]
    public Dictionary<string, Rpc.FriendRequest> GetFriendRequests(Account player) =>
        (from request in friendships.RequestsTo(player.Id)
         let sender = profiles.Find(request.Sender)
         where sender != null
         orderby people.PresenceOf(sender.Id) descending
         select new Rpc.FriendRequest
         {
             Id = request.Number,
             SenderId = sender.Id,
             FriendInList = profiles.InList(sender),
             EpochSec = request.SentAt,
         }).ToDictionary(request => request.SenderId!);

    /// <summary>
    /// Asking twice is as good as once, and asking somebody who has asked first says yes to them. A real player may wait for a place that a
    /// simulated friend holds.
    /// </summary>
    [Method(SendFriendRequest_MethodName)]
    public void SendFriendRequest(Account player, [Key(SendFriendRequest_Param_fUId)] string otherId)
    {
        if (otherId == player.Id) throw new GameError(GameErrorCodes.BadRequest, "nobody is their own friend");
        var other = profiles.Find(otherId) ?? throw new GameError(GameErrorCodes.AccountNotExist);
        if (friendships.Between(player.Id, otherId) != null) throw new GameError(GameErrorCodes.TargetAlreadyFriend);
        if (friendships.Request(player.Id, otherId) != null) return;
        var theirs = friendships.Request(otherId, player.Id);
        bool hasSimulatedFriend = friendships.Of(otherId).Exists(side => !people.IsReal(side.FriendId));
        // A request from the other side is accepted right here, so both need a free place now.
        // Otherwise a real player may ask somebody whose list is full, provided that a simulated
        // friend is on it. The player's own list must have room in either case.
        CheckRoom(player, otherId, mayWait: theirs is null && !player.IsSimulated && hasSimulatedFriend);
        if (theirs != null)
        {
            friendships.Accept(theirs);
            friendships.TellRequests(player.Id);
            // This call returns nothing, so the player hears of the new friend through an event.
            player.Tell(ClientEventType.FriendChange, true);
            return;
        }
        // Requests to players who have stopped do not count, so 50 old ones to people who left
        // don't keep a player from asking. The check below does the same for senders, and its
        // error names the other side as the full one.
        if (friendships.RequestsFrom(player.Id).Count(request => Counts(request.Receiver)) >= MostOpenRequests)
            throw new GameError(GameErrorCodes.FriendOrRequestReachLimitation);
        if (friendships.RequestsTo(otherId).Count(request => Counts(request.Sender)) >= MostOpenRequests)
            throw new GameError(GameErrorCodes.TargetFriendReachLimit);

        friendships.Ask(player, otherId);
        // A simulated player has nobody to press a button, so a job answers in its place.
        if (other.IsSimulated) agenda.In(chance.Range(10, 90), Neighbours.AnswerJob, Neighbours.Pair(otherId, player.Id));

        bool Counts(string playerId) => people.PresenceOf(playerId) != Presence.Stopped;
    }

    [Method(AcceptFriendRequest_MethodName)]
    public FriendInList? AcceptFriendRequest(Account player, int id)
    {
        // The number is looked up among the requests to this player, so that of somebody else's
        // request is refused.
        var request = OwnRequest(player, id);
        CheckRoom(player, request.Sender);
        return friendships.Row(Accept(request));
    }

    /// <summary>Those who play first, while places last on both sides; the other requests stay.</summary>
    [Method(AcceptAllRequests_MethodName)]
    public Dictionary<string, FriendInList> AcceptAllRequests(Account player)
    {
        if (!friendships.HasRoom(player.Id)) throw new GameError(GameErrorCodes.FriendOrRequestReachLimitation);
        var requests = friendships.RequestsTo(player.Id);
        var possible = requests.FindAll(request => friendships.HasRoom(request.Sender));
        // Having no requests at all is no error and gives an empty answer; having some, all from
        // players with full lists, is one.
        if (possible.Count == 0 && requests.Count > 0) throw new GameError(GameErrorCodes.AllTargetsFriendReachLimit);

        // With a limit of 30 and 28 friends, two of five possible requests are accepted, from the
        // senders with the highest presence, and three stay open.
        int places = friendships.Limit(player.Id) - friendships.Count(player.Id);
        return ById([.. possible.OrderByDescending(request => people.PresenceOf(request.Sender)).Take(places).Select(Accept)]);
    }

    [Method(IgnoreFriendRequest_MethodName)]
    public void IgnoreFriendRequest(Account player, int id)
    {
        Refuse(player, OwnRequest(player, id));
        friendships.TellRequests(player.Id);
    }

    [Method(IgnoreAllRequests_MethodName)]
    public void IgnoreAllRequests(Account player)
    {
        friendships.RequestsTo(player.Id).ForEach(request => Refuse(player, request));
        friendships.TellRequests(player.Id);
    }

    /// <summary>The friend may have been quicker, which is no reason to refuse.</summary>
    [Method(RemoveFriend_MethodName)]
    public void RemoveFriend(Account player, [Key(RemoveFriend_Param_fUId)] string friendId)
    {
        // Returning here also keeps a stranger's id out of the noted refusals.
        if (friendships.Between(player.Id, friendId) is null) return;
        friendships.End(player.Id, friendId);
        refusals.Note(player.Refused, friendId);
    }

    /// <summary>
    /// Checks no room itself, so callers must do that first. A simulated sender also gets a job to
    /// greet the new friend.
    /// </summary>
    Friendship Accept(OpenRequest request)
    {
        var friendship = friendships.Accept(request);
        friendships.TellRequests(request.Receiver);
        if (profiles.Find(request.Sender) is { IsSimulated: true })
            agenda.In(chance.Range(10, 40), Neighbours.GreetJob, Neighbours.Pair(request.Sender, request.Receiver));
        return friendship;
    }

    /// <summary>
    /// Does not tell the player about the changed requests. The callers do that afterwards, so
    /// ignoring all of them tells it once.
    /// </summary>
    void Refuse(Account player, OpenRequest request)
    {
        friendships.Drop(request);
        refusals.Note(player.Refused, request.Sender);
    }

    OpenRequest OwnRequest(Account player, int number) =>
        friendships.RequestsTo(player.Id).Find(request => request.Number == number)
        ?? throw new GameError(GameErrorCodes.NOGuildRequestForThisUser);

    /// <summary>
    /// Tests both sides before anything is changed; mayWait waives the test of the other side,
    /// never that of the player.
    /// </summary>
    void CheckRoom(Account player, string otherId, bool mayWait = false)
    {
        if (!friendships.HasRoom(player.Id)) throw new GameError(GameErrorCodes.FriendOrRequestReachLimitation);
        if (!mayWait && !friendships.HasRoom(otherId)) throw new GameError(GameErrorCodes.TargetFriendReachLimit);
    }

    /// <summary>
    /// A friendship for which no row can be made is dropped by OfType instead of failing the whole
    /// list.
    /// </summary>
    Dictionary<string, FriendInList> ById(List<Friendship> sides) =>
        sides.Select(friendships.Row).OfType<FriendInList>().ToDictionary(row => row.UserId!);
}
