/*
 * Keeps the player's friends, the open friend requests and the chat summaries in dictionaries
 * keyed by player id, and fills them from the server when asked. Each of the three has a flag:
 * while it is up, the Init method calls back at once, otherwise it loads first. Actions such as
 * accepting or deleting go to the server, change the dictionaries and badges on success, and only
 * then report to the caller. Side data arriving with server responses enters through ReadSideData,
 * which lowers flags and raises events but loads no list itself. Summaries refer to the Friend
 * objects of the friend list, so that list has to be loaded before them.
 */
using System.Text.Json;
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Friend;

namespace Pembra;

/// <summary>Knows the player's friends and who wants to be one, and finds other players. A load calls back only when it succeeds.</summary>
public class SocialManager : SceneSingleton<SocialManager>
{
    public const string FriendChatChannel = "10";
    const string GetFriendsMethod = GetFriends_MethodName;
    const string GetFriendRequestsMethod = GetFriendRequests_MethodName;
    const string SendFriendRequestMethod = SendFriendRequest_MethodName;
    const string AcceptFriendRequestMethod = AcceptFriendRequest_MethodName;
    const string IgnoreFriendRequestMethod = IgnoreFriendRequest_MethodName;
    const string DeleteFrindMethod = RemoveFriend_MethodName;
    const string SearchByUserNameMethod = SearchUser_MethodName;
    const string GetFriendCandidateMethod = GetFriendCandidateList_MethodName;
    /// <summary>
    /// In seconds, since it is compared with a difference of two Now values; the friend list is
    /// trusted for five minutes.
    /// </summary>
    const int ListLifetime = 300;

    readonly Dictionary<string, Friend> friends = [];
    readonly Dictionary<string, FriendRequest> friendRequests = [];
    /// <summary>
    /// Lowering a flag doesn't empty its dictionary: the old entries stay readable until the next
    /// successful load replaces them.
    /// </summary>
    bool friendsInfoUpToDate, friendRequestsLoaded;
    long friendsDataLastUpdated;
    readonly Dictionary<string, FriendMessageSummary> friendsMessages = [];
    /// <summary>
    /// Confirmed messages stay in here too. An Id of 0 marks one whose sending hasn't been
    /// confirmed; Unsent relies on that.
    /// </summary>
    readonly Dictionary<string, List<FriendMessage>> written = [];   // in this sitting, by friend, newest first
    bool friendsMessageUpdated;

    /// <summary>Word has come that somebody has begun or ended a friendship with the player.</summary>
    public event Action? FriendsChanged;

    /// <summary>Word has come that more or fewer want to be friends than the last load told.</summary>
    public event Action? RequestsChanged;

    /// <summary>
    /// The latest request count told by side data, which may differ from friendRequests.Count until
    /// the requests are loaded again.
    /// </summary>
    public int FriendRequestsCountFromExtraData { get; private set; }

    static long Now => DateTimeUtils.CurrentTimeSeconds();

    protected override void AfterAwake() => JRPC.Instance.ServerResponseExtra += ReadSideData;

    protected override void BeforeDestroy()
    {
        // At teardown JRPC may already be gone, and then there is nothing left to unsubscribe
        // from.
        if (JRPC.Exists) JRPC.Instance.ServerResponseExtra -= ReadSideData;
    }

    public Dictionary<string, Friend> GetFriends() => friends;
    public Dictionary<string, FriendRequest> GetFriendRequests() => friendRequests;
    public bool IsFriendTo(string playerId) => friends.ContainsKey(playerId);

    public static string GetRoleLocName(GuildRole role) => LocManager.DialogString(role switch
    {
        GuildRole.LEADER => "guild_leader_label",
        GuildRole.ELDER => "guild_vice_leader_label",
        _ => "guild_member_label",
    });

    /// <summary>Has everything loaded again when it is next asked for.</summary>
    public void MarkStale() => friendsInfoUpToDate = friendRequestsLoaded = friendsMessageUpdated = false;

    /// <param name="init">Joins the start-up batch, and calls back whatever the answer: the game starts without friends too.</param>
    public void InitFriendsList(Action callback, bool init)
    {
        // The &= can only lower the flag. An age of 300 still passes and 301 doesn't; a clock set
        // back by 400 gives -400, which Abs turns into a stale 400.
        friendsInfoUpToDate &= Math.Abs(Now - friendsDataLastUpdated) <= ListLifetime; // the clock may have been set back
        if (friendsInfoUpToDate) callback();
        else if (init) JRPC.AddBatchCall(GetFriendsMethod, null, Answered);
        else JRPC.Call(GetFriendsMethod, null, Answered);

        void Answered(bool success, RawResponse answer)
        {
            // An answer that can't be read counts as a failure, and the old list stays untouched.
            if (success && answer.TryDataAsObject(out Friends? list) && list != null)
            {
                friends.Clear();
                foreach (var (id, record) in list.FriendsList ?? []) friends[id] = Friend.Create(record);
                friendsDataLastUpdated = Now;
                friendsInfoUpToDate = true;
                // A summary holds a Friend object from the list just replaced, and new friends
                // have no summary yet, so the summaries must be built again.
                friendsMessageUpdated = false; // the chats are built over it
            }
            // The flag was down when the call went out, so after a failure an ordinary caller
            // hears nothing, while the start-up caller goes on.
            if (friendsInfoUpToDate || init) callback();
        }
    }

    public void InitFriendRequestList(Action callback)
    {
        if (friendRequestsLoaded) callback();
        else Load<Dictionary<string, Rpc.FriendRequest>>(GetFriendRequestsMethod, null, requests =>
        {
            friendRequests.Clear(); // a request that the server no longer has could never be answered
            foreach (var request in requests.Values)
            {
                var sender = Friend.Create(request.FriendInList ?? new());
                // Keyed by the sender and not by the request, because callers answer by player id;
                // the request's own id is kept for the server call. A second request from the same
                // sender replaces the first.
                friendRequests[sender.PlayerId] = new(request.Id, GameTimeZoneInfo.Current.fromUnixTime(request.EpochSec), sender);
            }
            AlertManager.RaiseFriendRequestAlert(friendRequests.Count);
            friendRequestsLoaded = true;
            callback();
        });
    }

    public void SendFriendRequest(string? playerId, Action<bool> done) =>
        Act(SendFriendRequestMethod, new() { [SendFriendRequest_Param_fUId] = playerId }, done, _ => { });

    public void SendFriendRequest(Friend friend, Action<bool> done) => SendFriendRequest(friend.PlayerId, success =>
    {
        // Success forbids another request; a failure leaves the value as it was, so it never turns
        // a false into true.
        friend.CanRequest &= !success;
        done(success);
    });

    public void AcceptFriendRequest(string playerId, Action<bool> done)
    {
        // When the list is full, checkFriendLimit takes over done and calls it with false once its
        // notice is confirmed, so this method must not call it too.
        if (!checkFriendLimit(done)) return;
        AnswerRequest(AcceptFriendRequestMethod, playerId, done);
    }

    public void AcceptAllFriendRequests(Action<bool> done)
    {
        if (!checkFriendLimit(done)) return;
        if (friendRequests.Count == 0) done(true);
        else Act(AcceptAllRequests_MethodName, [], done, answer =>
        {
            var accepted = answer.DataAsObject<Dictionary<string, FriendInList>?>() ?? [];
            // The server may accept only some of the requests. Each record needs a user id, as
            // that is the key for both the new friend and the request to drop.
            foreach (var record in accepted.Values.Where(record => !string.IsNullOrEmpty(record.UserId)))
            {
                Befriend(record);
                DropRequest(record.UserId!);
            }
            // Shows the notice only if the list is full by now. The callback is empty because Act
            // calls done itself, and it must not run twice.
            if (friendRequests.Count > 0) checkFriendLimit(_ => { }); // says why they go on waiting
        });
    }

    public void IgnoreFriendRequest(string playerId, Action<bool> done) => AnswerRequest(IgnoreFriendRequestMethod, playerId, done);

    public void IgnoreAllFriendRequests(Action<bool> done)
    {
        // With nothing to ignore, this reports success without asking the server.
        if (friendRequests.Count == 0) done(true);
        else Act(IgnoreAllRequests_MethodName, [], done, _ =>
        {
            friendRequests.Clear();
            AlertManager.RaiseFriendRequestAlert(0);
        });
    }

    /// <summary>Does nothing, and doesn't call back, for somebody who is no friend.</summary>
    public void DeleteFriend(string playerId, Action<bool> done)
    {
        if (!IsFriendTo(playerId)) return;
        Act(DeleteFrindMethod, new() { [RemoveFriend_Param_fUId] = playerId }, done, _ =>
        {
            // The friend goes first, then the chat with its unread count, and last RecountUnread
            // checks whether the badge still shows something that the summaries didn't know of.
            friends.Remove(playerId);
            ForgetChat(playerId);
            RecountUnread();
        });
    }

    /// <param name="done">Gets null when the search failed.</param>
    public void SearchFriends(string key, Action<Dictionary<string, Friend>?> done) =>
        JRPC.Call(SearchByUserNameMethod, new() { [SearchUser_Param_key] = key }, (success, answer) =>
            done(success ? Parse(answer.DataAsObject<Dictionary<string, FriendInList>?>() ?? []) : null));

    public void GetRecommendedFriends(Action<Dictionary<string, Friend>> done) =>
        Load<Dictionary<string, FriendInList>>(GetFriendCandidateMethod, null, found => done(Parse(found)));

    /// <summary>Who would come along to a battle now.</summary>
    public void GetBattleHelperList(Action<List<BattleFriendAssistantModel>> done) =>
        Load<Dictionary<string, FriendInList>>(GetBattleHelperList_MethodName, [], offer => done(
        [
            .. offer.Values.Where(record => GameConfig.HasMonsterID(record.Avatar?.BasicData?.DescId ?? ""))
                .Select(BattleFriendAssistantModel.Create),
        ]));

    /// <param name="failed">Runs once the player has read why.</param>
    public void GetFriendDetails(string playerId, Action<FriendDetailModel> done, Action failed) => JRPC.CallWithErrorCode(
        GetFriendDetail_MethodName, new() { [GetFriendDetail_Param_friendUId] = playerId }, (success, code, answer) =>
        {
            // Details go through Take, which also refreshes the listed friend. On an error, failed
            // hangs on whichever window tells the player: the special notice for a closed account,
            // or else the answer's own error window.
            if (success) done(Take(answer.DataAsObject<FriendDetail>()));
            else if (code == GameErrorCodes.AccountNotExist) ExplainWhoIsGone().SetButtonCallbacks(failed);
            else answer.ErrorWindowCloseCallback = failed;
        });

    /// <summary>Asks the player, then looks for a PvP opponent.</summary>
    public void DoSearch(Action<FriendDetailModel> found)
    {
        var dialog = Notices.Closable("pvp_search_title", "pvp_search_desc", "cancel_label", "confirm_label");
        dialog.SetMessageAlign(Align.Center);
        // The first callback belongs to the cancel button and does nothing; only confirming sends
        // the request.
        dialog.SetButtonCallbacks(null, () =>
            Load<PvpMatch>(Methods.Pvp.MakeMatch_MethodName, null, match => found(Take(match.FriendDetailView ?? new()))));
    }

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
                // A title counts only if it has a last message; otherwise the friend gets the
                // greeting, so LastMessage is set in each summary.
                friendsMessages[id] = titles.GetValueOrDefault(id) is { LastMessage: { } last } title
                    ? new() { MessageCount = title.UnReadMessage, LastMessage = parseFriendMessage(last, friend) }
                    : new() { LastMessage = defaultFriendMessage(friend) };
            }
            // Counts from all titles and not from the summaries, so unread messages of senders
            // outside the friend list are on the badge as well.
            ShowUnread(titles);
            friendsMessageUpdated = true;
            callback();
        });
    }

    /// <summary>Whoever asks for them shows them, so they count as read from now on.</summary>
    public void LoadFriendChatMessages(Friend friend, Action<FriendChatMessages> done) => Load<PrivateMessageThread>(
        GetPrivateMessageOfPlayer_MethodName, new() { [GetPrivateMessageOfPlayer_Param_fid] = friend.PlayerId }, thread =>
        {
            var self = Friend.Self();
            var stored = (thread.Messages ?? []).ConvertAll(message => parseFriendMessage(message, message.SendBySelf ? self : friend));
            // Unsent has to see the stored messages first: it gives ids to those that did arrive
            // and returns only the rest, so no message shows twice. The rest goes in front, as
            // threads run newest first.
            List<FriendMessage> messages = [.. Unsent(friend.PlayerId, stored), .. stored];
            // Clears the count on this side, while the next call tells the server. Without that
            // call, the next load of the summaries would bring the old count back.
            ClearUnread(friend.PlayerId);
            MarkFriendMessagesAsRead(friend.PlayerId);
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
        written.TryAdd(friend.PlayerId, []);
        // Booked before sending, so a thread loaded while the answer is still out already includes
        // the message.
        written[friend.PlayerId].Insert(0, message);
        message.Send(SendMessageTo_MethodName, new()
        {
            [SendMessageTo_Param_text] = text,
            [SendMessageTo_Param_fid] = friend.PlayerId,
        }, answer =>
        {
            // This failure is taken as a sign that the friendship may have ended, so the friend
            // list is loaded again. It has to come before the return below, which ends each failed
            // answer.
            if (answer.errCode == (int)GameErrorCodes.PreconditionFail) AskWhoIsStillAFriend();
            if (!answer.Success) return;
            // The server's id replaces the 0, so Unsent no longer returns this message.
            message.Id = answer.DataAsObject<int>();
            if (friendsMessages.GetValueOrDefault(friend.PlayerId)?.LastMessage is { } last)
            {
                // Changes the summary's own message object in place and leaves its FriendSummary
                // alone, which must stay the friend.
                last.Message = text;
                last.MessageCreateTime = message.MessageCreateTime;
                last.SelfMessage = true;
            }
        });
        return message;
    }

    /// <summary>Whoever is on no list is a new friend or one no longer, and only the server knows which.</summary>
    public void CountUnread(TextMessage pushed)
    {
        // Adding 1 would be wrong for an unknown sender, so the whole count is fetched again; for
        // a known friend the badge just goes up by one.
        if (!IsFriendTo(pushed.FromPlayer ?? "")) LoadUnread();
        else AlertManager.Instance.AddAlert(AlertManager.FriendMessageAlertKey, AlertManager.MoreCategory, 1);
    }

    /// <summary>Books a pushed message. Null when its sender has no summary: the lists are then out of date.</summary>
    public FriendMessage? Receive(TextMessage pushed, bool isSeen)
    {
        var summary = friendsMessages.GetValueOrDefault(pushed.FromPlayer ?? "");
        // If the summary's last message has id 12, a push with id 11 or 12 was already in the
        // loaded count, while 13 is new. Without a summary the comparison is false, so the push
        // counts unless it has been seen.
        bool isCounted = isSeen || summary?.LastMessage.Id >= pushed.Id; // a list may overtake the push
        if (!isCounted) CountUnread(pushed);
        if (summary is null)
        {
            // Leaves the flag alone for a sender who is a friend and lowers it for a stranger,
            // whose friendship the list may have missed.
            friendsInfoUpToDate &= IsFriendTo(pushed.FromPlayer ?? "");
            friendsMessageUpdated = false;
            return null;
        }
        // CountUnread has raised the badge by one already; the summary must follow, since
        // ClearUnread later takes its count off the badge.
        if (!isCounted) summary.MessageCount++;
        summary.LastMessage = parseFriendMessage(pushed, summary.LastMessage.FriendSummary);
        return parseFriendMessage(pushed, summary.LastMessage.FriendSummary); // the summary's own changes with every later message
    }

    static Dictionary<string, Friend> Parse(Dictionary<string, FriendInList> records) =>
        records.ToDictionary(record => record.Key, record => Friend.Create(record.Value));

    /// <summary>
    /// An answer without data becomes an empty T, so the callbacks needn't check for null.
    /// </summary>
    static void Load<T>(string method, Dictionary<string, object?>? parameters, Action<T> loaded) where T : class, new() =>
        JRPC.Request(method, parameters, answer => loaded(answer.DataAsObject<T?>() ?? new()));

    /// <summary>
    /// On success, book runs before done, so a caller that redraws in done already sees the changed
    /// dictionaries.
    /// </summary>
    static void Act(string method, Dictionary<string, object?> parameters, Action<bool> done, Action<RawResponse> book) =>
        JRPC.CallWithErrorCode(method, parameters, (success, code, answer) =>
        {
            if (success) book(answer);
            else if (code == GameErrorCodes.AccountNotExist) ExplainWhoIsGone();
            done(success);
        });

    // Whoever was on a list may have closed their account since.
    static GenericDialog ExplainWhoIsGone() => Notices.Insistent("error_label", "player_is_gone_label", "confirm_label");

    // One that has been taken back meanwhile is done with too.
    void AnswerRequest(string method, string playerId, Action<bool> done)
    {
        // A request that is no longer in the dictionary needs no answer, so it counts as done.
        if (!friendRequests.TryGetValue(playerId, out var request)) done(true);
        else JRPC.CallWithErrorCode(method, new() { [AcceptFriendRequest_Param_requestId] = request.MessageId }, (success, code, answer) =>
        {
            // Serves both accepting and ignoring: only an answer that carries a record with a user
            // id makes a friend.
            if (success && answer.TryDataAsObject(out FriendInList? record) && record is { UserId.Length: > 0 }) Befriend(record);
            // The server's word that there is no such request settles it as well, so it leaves the
            // list and the caller hears true.
            bool isSettled = success || code == GameErrorCodes.NOGuildRequestForThisUser;
            if (isSettled) DropRequest(playerId);
            done(isSettled);
        });
    }

    // The answer brings word of a friendship that has ended.
    void AskWhoIsStillAFriend()
    {
        // Without this, InitFriendsList would find a list younger than five minutes and never ask
        // the server.
        MarkStale();
        InitFriendsList(() => { }, init: false);
    }

    bool checkFriendLimit(Action<bool> done)
    {
        int limit = Player.Instance.GetFriendNumLimit();
        // With a limit of 50, a player with 49 friends may add one more; with 50 the notice
        // appears.
        if (friends.Count < limit) return true;

        bool atTop = Player.Instance.Level >= UserExpLevelConfig.MaxLevelLimit;
        string message = atTop ? "cannot_add_friend_at_top_label" : "cannot_add_friend_label"; // below it, each level makes room
        // done gets its false only when the button is pressed, not when this method returns.
        Notices.Insistent("cannot_add_friend_title", message, "confirm_label")
            .SetLocReplacements(new() { ["count"] = Numbers.Share(friends.Count, limit) }).SetButtonCallbacks(() => done(false));
        return false;
    }

    void Befriend(FriendInList record)
    {
        var friend = friends[record.UserId!] = Friend.Create(record);
        // A new friend gets a summary with the greeting at once, so that Receive can book their
        // first message without a reload. Callers make sure that UserId isn't empty.
        friendsMessages[friend.PlayerId] = new() { LastMessage = defaultFriendMessage(friend) };
    }

    void DropRequest(string playerId)
    {
        // Remove tells whether the request was there, so the badge drops by one only for a request
        // that was really listed.
        if (friendRequests.Remove(playerId)) AlertManager.Instance.RemoveAlertById(AlertManager.FriendRequestAlertKey, 1);
    }

    // The details are newer than the list.
    FriendDetailModel Take(FriendDetail record)
    {
        var details = FriendDetailModel.Create(record);
        if (!friends.TryGetValue(details.Summary!.PlayerId, out var friend)) return details;

        // Copies into the listed object instead of replacing it, because chat summaries hold the
        // same Friend and so show the new values too.
        friend.Name = details.Name;
        friend.CanRequest = details.CanRequest;
        friend.CardsCollectionSum = details.CardsCollectionSum;
        friend.FriendCount = details.FriendCount;
        friend.LastLoginTime = details.LastLoginTime;
        friend.LastEpisodeIdRead = details.LastEpisodeIdRead;
        return details;
    }

    void ReadSideData(Dictionary<string, JsonElement> extra)
    {
        if (extra.ContainsKey(nameof(ClientEventType.FriendChange)))
        {
            // The flags go down before the event, so a listener that calls InitFriendsList gets a
            // fresh load and not the old list.
            friendsInfoUpToDate = friendsMessageUpdated = false;
            FriendsChanged?.Invoke();
            RecountUnread();
        }
        // Despite its key, the value is used as the number of open friend requests. Turning it
        // into text first lets both 3 and "3" parse; anything else is ignored.
        if (!extra.TryGetValue(nameof(ClientEventType.FriendMessage), out var value) || !int.TryParse($"{value}", out int count)) return;

        FriendRequestsCountFromExtraData = count;
        if (AlertManager.Exists) AlertManager.RaiseFriendRequestAlert(count);
        // With two requests listed, a count of 2 changes nothing, while 1 or 3 lowers the flag and
        // tells the listeners to load again.
        if (friendRequests.Count == count) return;
        friendRequestsLoaded = false;
        RequestsChanged?.Invoke();
    }

    // A chat that goes with its friendship takes along what the badge still counts, and may never have been listed.
    static void RecountUnread()
    {
        // When the badge shows no unread messages there is nothing to correct, and the call is
        // saved.
        if (AlertManager.Exists && AlertManager.Instance.NumAlertsForId(AlertManager.FriendMessageAlertKey) > 0) LoadUnread();
    }

    /// <summary>
    /// A failure is ignored on purpose: the badge then keeps its number until the next count.
    /// </summary>
    static void LoadUnread() =>
        JRPC.CallUnReliable<Dictionary<string, TextMessageTitle>>(GetPrivateMessages_MethodName).Subscribe(ShowUnread, _ => { });

    static void ShowUnread(Dictionary<string, TextMessageTitle> titles)
    {
        // Set before the alert is raised, since that call is given no number.
        Player.Instance.FriendMessageCount = titles.Values.Sum(title => title.UnReadMessage);
        AlertManager.RaiseFriendMessageAlert();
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

    // The server may have taken a message although its answer was lost.
    List<FriendMessage> Unsent(string friendId, List<FriendMessage> stored)
    {
        var own = written.GetValueOrDefault(friendId) ?? [];
        // Own messages and stored ones both run newest first, so equal texts pair up in order. If
        // "ok" was sent twice without an answer and the server has ids 11 and 10, the newer takes
        // 11; the older finds 11 taken and gets 10.
        foreach (var message in own.Where(message => message.Id == 0))
        {
            var earliest = message.MessageCreateTime.AddMinutes(-1); // the clocks may differ a little
            // A match needs the same text, the player as its writer, a time later than one minute
            // before sending, and an id that no other own message holds. The time bound keeps an
            // old message with the same words from matching.
            var arrived = stored.Find(taken => taken.SelfMessage && taken.Message == message.Message
                && taken.MessageCreateTime > earliest && !own.Exists(known => known.Id == taken.Id));
            if (arrived != null) message.Id = arrived.Id;
        }
        // Whatever still has Id 0 was not found in the server's thread, so the caller has to add
        // it.
        return own.FindAll(message => message.Id == 0);
    }

    void ClearUnread(string playerId)
    {
        if (!friendsMessages.TryGetValue(playerId, out var summary)) return;
        // The badge needs the old count, so it is lowered before the summary is reset.
        AlertManager.Instance.RemoveAlertById(AlertManager.FriendMessageAlertKey, summary.MessageCount);
        summary.MessageCount = 0;
    }

    void ForgetChat(string playerId)
    {
        // Needs the summary that the next line removes.
        ClearUnread(playerId);
        friendsMessages.Remove(playerId);
        written.Remove(playerId);
    }
}
