/*
 * Turns guild actions into remote calls, each with a method name and a dictionary of parameters,
 * and turns the answers into models for the callback. Many go through Try, which passes on the
 * code with the result and mutes the standard error window for refusals that GuildRefusals knows.
 * The two guild lists share ListGuilds, and the remaining calls use JRPC directly where they need
 * other locking, errors or results. Updating the player after an answer is up to the caller, as
 * CreateGuildScreen does.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Guild;

namespace Pembra;

/// <summary>
/// The calls about guilds. It remembers nothing: the models belong to the screen that asked. A callback that takes a code runs
/// after every answer, and tells of a refusal through <see cref="GuildRefusals"/>; the others run only after a success.
/// </summary>
public class GuildManager
{
    public const string activeAlertKey = "guildActiveIndicator", numGuildRequestsAlertKey = "guildReqNumIndicator";
    public const string newChatAlertKey = "guildNewChatNumIndicator", unreadChatAlertKey = "guildChatIndicator";
    public const string guildChatChannel = "6", raidEventChannel = "8", pvpChannel = "4";

    /// <summary>
    /// Sent by PublishChatMessage only when the message replies to another.
    /// </summary>
    const string RepliedMessageParam = "oId";

    public static GuildManager Instance { get; } = new();

    /// <summary>
    /// Missing texts become empty and a missing avatar becomes "1", so these fields of the view are
    /// not null. PeekOlderChatMessages uses this as its converter for each comment on a page.
    /// </summary>
    public static GuildChatView parseChatView(GuildBbsComment comment) => new()
    {
        MessageId = comment.Id,
        MessageType = comment.Type,
        Message = comment.Message ?? "",
        Name = comment.Nickname ?? "",
        PlayerId = comment.UserId ?? "",
        AvatarId = comment.Avatar ?? "1",
        AvatarLevel = comment.AvatarLevel,
        ExceedTimes = comment.AvatarExceed,
        CreateTime = GameTimeZoneInfo.Current.fromUnixTime(comment.TimeStamp),
    };

    /// <summary>Answers the new guild's id.</summary>
    public void CreateGuild(string name, string enounce, bool isPublic, string language, Action<GameErrorCodes, string?> callback)
    {
        // The language travels as a number looked up by locale code, so the caller must pass a
        // code that the table holds, not the language's displayed name.
        Dictionary<string, object?> parameters = new()
        {
            [CreateGuild_Param_name] = name,
            [CreateGuild_Param_lang] = (int)LocManager.localeToLangCode[language],
            [CreateGuild_Param_isPub] = isPublic,
        };
        // An empty manifesto is left out of the request altogether. ModifyGuild differs: it sends
        // the manifesto even when empty, so a text can be emptied there.
        if (enounce != "") parameters[CreateGuild_Param_manifesto] = enounce;
        Try(CreateGuild_MethodName, parameters, callback);
    }

    /// <summary>Answers the time of the change.</summary>
    /// <param name="name">Null when it stays.</param>
    public void ModifyGuild(
        string? name, string enounce, bool isPublic, string language, string notice, Action<GameErrorCodes, ZonedDateTime> callback) =>
        Try<long>(ModifyGuild_MethodName, new()
        {
            [ModifyGuild_Param_name] = name,
            [ModifyGuild_Param_lang] = (int)LocManager.localeToLangCode[language],
            [ModifyGuild_Param_isPub] = isPublic,
            [ModifyGuild_Param_manifesto] = enounce,
            [ModifyGuild_Param_bulletin] = notice,
        }, (code, time) => callback(code, GameTimeZoneInfo.Current.fromUnixTime(time)));

    /// <summary>It leaves the screen unlocked, or the tap that has just left the name's field would be lost.</summary>
    public void CheckUniqueGuildName(string name, Action<bool> callback) =>
        JRPC.Request(IsGuildNameUnique_MethodName, new() { [IsGuildNameUnique_Param_name] = name }, callback, lockScreen: false);

    /// <summary>
    /// Takes no criteria, so it sends no parameters; the answer has the same shape as that of
    /// SearchGuilds.
    /// </summary>
    public void GetRecommendedGuilds(Action<Dictionary<string, GuildModel>> callback) =>
        ListGuilds(GetGuildCandidateList_MethodName, [], callback);

    public void SearchGuilds(string search, Action<Dictionary<string, GuildModel>> callback) =>
        ListGuilds(SearchGuild_MethodName, new() { [SearchGuild_Param_key] = search }, callback);

    /// <summary>
    /// Sends only the guild's id. Recording the membership in the player is left to the callback,
    /// as CreateGuildScreen.Founded does for a new guild.
    /// </summary>
    public void JoinGuild(GuildModel guild, Action<GameErrorCodes> callback) =>
        Try(JoinGuild_MethodName, new() { [JoinGuild_Param_gId] = guild.GuildId }, callback);

    public void SendApplyGuildRequest(GuildModel guild, Action<GameErrorCodes> callback) =>
        Try(RequestJoinGuild_MethodName, new() { [RequestJoinGuild_Param_gId] = guild.GuildId }, callback);

    /// <summary>
    /// The answer itself is dropped and no code is passed on; that the callback runs at all is the
    /// caller's sign of success.
    /// </summary>
    public void SendApplyGuildMergeRequest(GuildModel guild, Action callback) =>
        JRPC.Request(RequestGuildMerge_MethodName, new() { [RequestGuildMerge_Param_gId] = guild.GuildId }, _ => callback());

    /// <summary>No window opens, whatever the code.</summary>
    /// <param name="guildId">None for the player's own.</param>
    public void GetGuildDetails(string? guildId, Action<GameErrorCodes, GuildDetailsModel?> callback) =>
        JRPC.CallWithErrorCode(GetGuild_MethodName, string.IsNullOrEmpty(guildId) ? [] : new() { [GetGuild_Param_gId] = guildId },
            (success, code, answer) =>
            {
                // Set whatever the code, because the callers explain a refusal themselves:
                // GuildScreen.Show through Explain, ModifyGuildScreen through ExplainOrLeave.
                answer.IgnoreErrorWindow = true;
                // The model is null exactly when the call failed, so callers can test it first and
                // turn to the code only for the reason.
                callback(code, success ? new(answer.DataAsObject<Guild>()) : null);
            });

    /// <summary>
    /// The answer may be null, and it goes to GuildMemberModel.Parse as it is.
    /// </summary>
    public void GetGuildMembers(string guildId, Action<Dictionary<string, GuildMemberModel>> callback) =>
        JRPC.Request<Dictionary<string, GuildMemberData>?>(GetMember_MethodName, new() { [GetMember_Param_gId] = guildId },
            members => callback(GuildMemberModel.Parse(members)));

    /// <summary>Answers none when it fails.</summary>
    public void GetOlderChatMessages(long messageId, Action<GuildChatsModel?> callback) =>
        JRPC.Call(GetOlderMsgFromGuildBbs_MethodName, new() { [GetOlderMsgFromGuildBbs_Param_messageId] = messageId },
            (success, answer) => callback(success ? new(answer.DataAsObject<GuildBbs>()) : null));

    /// <summary>The same page, without the player noticing either the call or its failure.</summary>
    public void PeekOlderChatMessages(long messageId, Action<List<GuildChatView>> callback, Action<GameErrorCodes> failed) =>
        JRPC.CallUnReliable<GuildBbs>(GetOlderMsgFromGuildBbs_MethodName, new() { [GetOlderMsgFromGuildBbs_Param_messageId] = messageId })
            .Subscribe(
                page => callback(page.Data?.ConvertAll(parseChatView) ?? []),
                failure => failed((GameErrorCodes)((RpcException)failure).ErrCode));

    /// <param name="reference">The id of the message that this one replies to.</param>
    public void PublishChatMessage(
        string message, Action<GameErrorCodes, GuildChatView?> callback, long? reference = null, string? referMessage = null, bool lockScreen = true)
    {
        Dictionary<string, object?> parameters = new() { [InsertMsgToGuildBbs_Param_msg] = message };
        // Without a reference the key is left out, not sent as null.
        if (reference != null) parameters[RepliedMessageParam] = reference;
        JRPC.CallWithErrorCode(InsertMsgToGuildBbs_MethodName, parameters, (success, code, answer) =>
        {
            // The server answers only the new id, so the line to show is built here from the text
            // that was sent. After a failure it stays null and the callback gets just the code.
            var own = success ? GuildChatView.Own(message) : null;
            // A null-conditional assignment does not evaluate its right side when the target is
            // null, so a failed answer is not read as an id.
            own?.MessageId = answer.DataAsObject<long>();
            // The quoted text is not sent: only its id goes to the server, and the text is put
            // into the local view.
            if (reference != null) own?.ReferMessage = referMessage;
            callback(code, own);
        }, lockScreen);
    }

    /// <summary>Sends a line that stands on the board already, and shows there how that goes. No window opens.</summary>
    public void SendChatMessage(GuildChatView message, Action<GameErrorCodes> callback) =>
        message.Send(InsertMsgToGuildBbs_MethodName, new() { [InsertMsgToGuildBbs_Param_msg] = message.Message }, answer =>
        {
            // A failed send leaves MessageId as it was; the callback gets the code either way.
            if (answer.Success) message.MessageId = answer.DataAsObject<long>();
            callback((GameErrorCodes)answer.errCode);
        });

    /// <summary>
    /// "Manager" here and "elder" in the remote method are the same rank; DemoteToMember is the way
    /// back.
    /// </summary>
    public void PromoToManager(string memberId, Action<GameErrorCodes> callback) =>
        Try(PromoteMemberToElder_MethodName, new() { [PromoteMemberToElder_Param_targetId] = memberId }, callback);

    public void DemoteToMember(string managerId, Action<GameErrorCodes> callback) =>
        Try(DemoteElder_MethodName, new() { [DemoteElder_Param_targetId] = managerId }, callback);

    public void KickMember(string memberId, Action<GameErrorCodes> callback) =>
        Try(KickMember_MethodName, new() { [KickMember_Param_targetId] = memberId }, callback);

    /// <summary>
    /// The remote call is an abdication: the player gives up the lead and names the successor by
    /// player id.
    /// </summary>
    public void TransferLeader(string playerId, Action<GameErrorCodes> callback) =>
        Try(Abdicate_MethodName, new() { [Abdicate_Param_targetUId] = playerId }, callback);

    /// <summary>
    /// The callback also gets UserNotInAnyGuild, which GuildMembersScreen.doQuitGuild treats as
    /// having left.
    /// </summary>
    public void QuitGuild(Action<GameErrorCodes> callback) => Try(QuitGuild_MethodName, [], callback);

    /// <summary>Those of the player's guild, merges first.</summary>
    public void GetGuildRequests(Action<GameErrorCodes, List<GuildRequestModel>> callback) =>
        Try<GuildAllRequests>(GetAllTypeRequestsInGuild_MethodName, [], (code, all) => callback(code,
        [
            .. all?.MergeRequests?.Select(request => new GuildRequestModel(request)) ?? [],
            .. all?.NormalRequests?.Select(request => new GuildRequestModel(request)) ?? [],
        ]));

    /// <param name="requestId">The applicant's player id.</param>
    public void ApproveGuildRequest(string requestId, Action<GameErrorCodes> callback) =>
        Try(ApproveJoinGuild_MethodName, new() { [ApproveJoinGuild_Param_targetId] = requestId }, callback);

    /// <summary>
    /// Like ApproveGuildRequest, it names the request by its target id; a request has no separate
    /// number here.
    /// </summary>
    public void IgnoreGuildRequest(string requestId, Action<GameErrorCodes> callback) =>
        Try(IgnoreRequest_MethodName, new() { [IgnoreRequest_Param_targetId] = requestId }, callback);

    /// <summary>
    /// A merge is named by the id of a guild, unlike a request to join, which is named by a player.
    /// </summary>
    public void ApproveGuildMergeRequest(string guildId, Action<GameErrorCodes> callback) =>
        Try(AcceptGuildMerge_MethodName, new() { [AcceptGuildMerge_Param_gId] = guildId }, callback);

    public void IgnoreGuildMergeRequest(string guildId, Action<GameErrorCodes> callback) =>
        Try(IgnoreGuildMerge_MethodName, new() { [IgnoreGuildMerge_Param_gId] = guildId }, callback);

    /// <summary>Answers the new members, or false and none.</summary>
    public void ApproveAllGuildRequests(Action<bool, Dictionary<string, GuildMemberModel>?> callback) =>
        JRPC.Call(AcceptAllRequests_MethodName, [], (success, answer) =>
            callback(success, success ? GuildMemberModel.Parse(answer.DataAsObject<Dictionary<string, GuildMemberData>>()) : null));

    /// <summary>
    /// Uses JRPC.Call and not Try, so the callback learns only whether it worked, and the refusals
    /// that GuildRefusals knows are not muted here.
    /// </summary>
    public void IgnoreAllGuildRequests(Action<bool> callback) => JRPC.Call(IgnoreAllRequests_MethodName, [], (success, _) => callback(success));

    /// <summary>
    /// The flag is sent only for ten at once; a single donation sends no parameters.
    /// </summary>
    public void Donate(Action<GameErrorCodes, GuildDonateSummary?> callback, bool tenTimes) =>
        Try(Donate_MethodName, tenTimes ? new() { [Donate_Param_isTen] = true } : [], callback);

    /// <summary>
    /// Keeps the server's keys and wraps each row in a model. A null answer becomes an empty
    /// dictionary, so the callers can count and list the result without a check.
    /// </summary>
    static void ListGuilds(string method, Dictionary<string, object?> parameters, Action<Dictionary<string, GuildModel>> callback) =>
        JRPC.Request<Dictionary<string, GuildInList>?>(method, parameters,
            rows => callback(rows?.ToDictionary(row => row.Key, row => new GuildModel(row.Value)) ?? []));

    /// <summary>
    /// For calls whose result does not matter: it drops the data and passes on the code, while the
    /// muting of windows stays in one place below.
    /// </summary>
    static void Try(string method, Dictionary<string, object?> parameters, Action<GameErrorCodes> callback) =>
        Try<RawResponse>(method, parameters, (code, _) => callback(code));

    /// <summary>
    /// After a failure the result is the default of its type: null for a model or a string, 0 for
    /// the long that ModifyGuild asks for. A callback must therefore look at the code before it
    /// uses a value such as a time.
    /// </summary>
    static void Try<T>(string method, Dictionary<string, object?> parameters, Action<GameErrorCodes, T?> callback) =>
        JRPC.CallWithErrorCode(method, parameters, (success, code, answer) =>
        {
            answer.IgnoreErrorWindow = GuildRefusals.Knows(code); // or a second window would say the same
            callback(code, success ? answer.DataAsObject<T>() : default);
        });
}
