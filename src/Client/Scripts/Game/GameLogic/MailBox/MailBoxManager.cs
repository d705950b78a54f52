/*
 * Keeps the loaded mail beside RewardMessageCount, the number the server reports, and treats the
 * mail as outdated when the two differ. InitMessages and GetMessages replace the data through
 * Fill, while ReadSideData picks up a new count that comes along with other responses. Successful
 * claims end in Receive, which books the rewards and lowers both sides together.
 */
using System.Text.Json;
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Inbox;

namespace Pembra;

/// <summary>The mail as it was last loaded, the server's count of it, and its claims.</summary>
public class MailBoxManager : SceneSingleton<MailBoxManager>
{
    /// <param name="monster">The first card that the claim brought, if any.</param>
    public delegate void ClaimAction(bool success, MonsterModel? monster, UserPropertiesChange? change);

    Dictionary<int, RewardMessage> data = [];
    ZonedDateTime? lastRefreshTime;

    public IReadOnlyDictionary<int, RewardMessage> Data => data;
    public int RewardMessageCount { get; private set; }
    /// <summary>
    /// Any difference counts, fewer as well as more: 5 loaded and 4 reported also call for a
    /// reload.
    /// </summary>
    public bool HasNew => data.Count != RewardMessageCount;

    static ZonedDateTime Now => GameTimeZoneInfo.Current.now();

    protected override void AfterAwake() => JRPC.Instance.ServerResponseExtra += ReadSideData;

    protected override void BeforeDestroy()
    {
        // JRPC may have gone before this singleton does, so its instance is asked for only while
        // it exists.
        if (JRPC.Exists) JRPC.Instance.ServerResponseExtra -= ReadSideData;
    }

    /// <summary>Joins the start-up batch, and calls back however that ends.</summary>
    public void InitMessages(Action callback) => JRPC.AddBatchCall(GetMessages_MethodName, null, (success, answer) =>
    {
        if (success) Fill(answer);
        callback();
    });

    /// <summary>Calls back only when it succeeds.</summary>
    public void GetMessages(Action callback) => JRPC.Request(GetMessages_MethodName, null, answer =>
    {
        // Filled before the alert is raised, so that its listeners see the new mail and HasNew is
        // already false.
        Fill(answer);
        AlertManager.RaiseMailBoxCountAlert();
        callback();
    });

    /// <summary>
    /// Loads when the counts differ, when nothing has been loaded yet, or when the last load is too
    /// old. With a limit of 10 minutes, mail loaded at 12:00 still counts as fresh at 12:10 and is
    /// stale after that.
    /// </summary>
    public bool CanRefreshMailbox() =>
        HasNew || lastRefreshTime is null || lastRefreshTime.AddMinutes(GameConst.MailBoxForceRefreshMinutes) < Now;

    public void ClaimReward(int id, ChangeReason reason, ClaimAction callback) =>
        JRPC.Call(Claim_MethodName, new() { [Claim_Param_msgIds] = new[] { id } }, (success, answer) =>
        {
            // A failed claim books nothing, and the callback gets null for both the card and the
            // change.
            var change = success ? answer.DataAsObject<UserPropertiesChange>() : null;
            callback(success, change is null ? null : Receive([id], change, $"{reason}").FirstMonster, change);
        }, lockScreen: true);

    public void ClaimRewards(List<int> ids, bool isMonster, Action<bool> callback) =>
        JRPC.Call(Claim_MethodName, new() { [Claim_Param_msgIds] = ids, [Claim_Param_isMonster] = isMonster }, (success, answer) =>
        {
            if (success) Receive(ids, answer.DataAsObject<UserPropertiesChange>(), "");
            else answer.ErrorWindowCloseCallback = () => { }; // the player stays in the mailbox
            callback(success);
        }, lockScreen: true);

    BattleResultModel Receive(List<int> ids, UserPropertiesChange change, string from)
    {
        var received = Player.Instance.HandlerRewards(change, null, from, isFree: true);
        ids.ForEach(id => data.Remove(id));
        // Counts ids, not removed entries, so the ids must be distinct and still in data. Two
        // claimed of five leave 3 on both sides, and HasNew stays false.
        RewardMessageCount -= ids.Count;
        NotificationCenter.RaiseRefreshMailBox();
        return received;
    }

    void Fill(RawResponse answer)
    {
        data = answer.DataAsObject<Dictionary<int, RewardMessage>?>() ?? [];
        RewardMessageCount = data.Count;
        lastRefreshTime = Now;
    }

    void ReadSideData(Dictionary<string, JsonElement> extra)
    {
        if (!extra.TryGetValue(nameof(ClientEventType.RewardMessage), out var value)) return;
        // A value that is no number, does not fit an int or repeats the known count changes
        // nothing.
        if (value.ValueKind != JsonValueKind.Number || !value.TryGetInt32(out int count) || count == RewardMessageCount) return;

        RewardMessageCount = count;
        // A changed count can also come back into line with the data: with 5 loaded, a step from 6
        // to 5 raises no alert.
        if (HasNew && AlertManager.Exists) AlertManager.RaiseMailBoxCountAlert();
    }
}
