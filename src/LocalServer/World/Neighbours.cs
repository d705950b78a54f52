/*
 * Keeps simulated players' dealings with a real player going as jobs on the agenda. A reached
 * login day makes Hear start three chains, for asking, chatting and attacking, and each run plans
 * its own successor through Visit. A chain ends once the player is away, until Hear starts it
 * again. Jobs about a pair carry both ids in their subject, and messages go out through Say. Deeds
 * run through People.Act, so one that the rules refuse leaves nothing changed.
 */
namespace Pembra.Server;

/// <summary>
/// What simulated players do to a real one: they ask for friendship, answer, chat and attack. A player who stays away is left in peace.
/// </summary>
sealed class Neighbours(
    Store store, Chance chance, Agenda agenda, People people, Sayings sayings, Friendships friendships, Friends friends, Chats chats,
    Challengers challengers, Refusals refusals) : IDeedListener
{
    public const string AnswerJob = "neighbours.answer", GreetJob = "neighbours.greet", ReplyJob = "neighbours.reply";
    const string AskJob = "neighbours.ask", ChatJob = "neighbours.chat", AttackJob = "neighbours.attack";

    const int Minute = 60, Hour = 60 * Minute;
    const int MostWaitingRequests = 3, MostRefusals = 3, MostUnread = 2;
    const double ShareOfLoners = 0.1;

    /// <summary>The subject of a job between a simulated player and a real one.</summary>
    public static string Pair(string personId, string playerId) => $"{personId} {playerId}";

    public void Hear(Account player, Deed deed, long amount)
    {
        if (deed != Deed.LoginDayReached) return;

        // The first asking comes 10 to 20 minutes after the login day. A chain that still has an
        // appointment keeps it, so no second one runs beside it.
        foreach (var (job, minutes) in new[] { (AskJob, 10), (ChatJob, 20), (AttackJob, 30) })
            if (agenda.DueOf(job, player.Id) is null) agenda.In(chance.Range(minutes, 2 * minutes) * Minute, job, player.Id);
    }

    /// <summary>They leave half of a player's places to those whom the player chooses.</summary>
    [Job(AskJob)]
    public void Ask(string playerId)
    {
        // Visit has already planned the next asking, so each return below skips only this turn.
        if (Visit(playerId, AskJob, fewestHours: 4, mostHours: 12) is not { } player) return;
        if (friendships.RequestsTo(playerId).Count >= MostWaitingRequests) return;
        // Whole-number division: with a limit of 5, asking stops at 2 friends.
        if (friendships.Count(playerId) >= friendships.Limit(playerId) / 2) return;

        var refused = refusals.Standing(player.Refused);
        if (refused.Count >= MostRefusals) return;

        string? stranger = friends.GetFriendCandidateList(player).Keys.Except(refused).FirstOrDefault(id => !people.IsReal(id));
        if (stranger != null) people.Act(stranger, person => friends.SendFriendRequest(person, playerId));
    }

    [Job(AnswerJob)]
    public void Answer(string pair)
    {
        var (personId, playerId) = Split(pair);
        if (friendships.Request(playerId, personId) is not { } request) return;

        // Somebody unknown has no whim, and null compares as false, so they are unwilling. A
        // refused acceptance also leads to the else branch, which ignores the request.
        bool isWilling = people.Find(personId)?.Whim(3) >= ShareOfLoners;
        if (isWilling && people.Act(personId, person => friends.AcceptFriendRequest(person, request.Number))) Greet(pair);
        else people.Act(personId, person => friends.IgnoreFriendRequest(person, request.Number));
    }

    [Job(GreetJob)]
    public void Greet(string pair) => Say(pair, "friend_hello_");

    [Job(ReplyJob)]
    public void Reply(string pair) => Say(pair, "friend_reply_");

    [Job(ChatJob)]
    public void Chat(string playerId)
    {
        if (Visit(playerId, ChatJob, fewestHours: 3, mostHours: 9) is null) return;

        var talkers = friendships.Of(playerId).FindAll(side => side.Unread < MostUnread && !people.IsReal(side.FriendId));
        if (talkers.Count == 0) return;
        var talker = chance.Pick(talkers, side => people.Find(side.FriendId)!.Habit == Habit.Chatty ? 4 : 1);
        Say(Pair(talker.FriendId, playerId), "friend_news_");
    }

    [Job(AttackJob)]
    public void Attack(string playerId)
    {
        if (Visit(playerId, AttackJob, fewestHours: 6, mostHours: 14) is { } player) challengers.Attack(player);
    }

    /// <summary>
    /// Works only while no id contains a space.
    /// </summary>
    static (string PersonId, string PlayerId) Split(string pair) => (pair.Split(' ')[0], pair.Split(' ')[1]);

    /// <summary>The player, with the next such visit planned; none when they are away.</summary>
    Account? Visit(string playerId, string job, int fewestHours, int mostHours)
    {
        // Returning before anything is planned is what ends the chain.
        if (!people.IsAbout(playerId)) return null;

        agenda.In(chance.Range(fewestHours * Hour, mostHours * Hour), job, playerId);
        return store.Find<Account>(playerId);
    }

    // What the player has read least, above all in this conversation.
    void Say(string pair, string topic)
    {
        var (personId, playerId) = Split(pair);
        if (store.Peek<Account>(playerId) is not { } player) return;

        // A friend's id stands here twice, so a line read once in this conversation counts 2, and
        // one read once elsewhere counts 1.
        var talks = friendships.Of(playerId).Select(side => side.FriendId).Append(personId);
        var read = talks.SelectMany(id => chats.GetPrivateMessageOfPlayer(player, id).Messages!).ToLookup(message => message.Text);
        // MinBy takes the first of equals, so shuffling lets chance decide among lines read
        // equally often.
        var lines = chance.Shuffled(sayings.Keys(topic).Select(key => sayings.Text(player.Language, key)));
        people.Act(personId, person => chats.SendMessageTo(person, playerId, lines.MinBy(line => read[line].Count())!));
    }
}
