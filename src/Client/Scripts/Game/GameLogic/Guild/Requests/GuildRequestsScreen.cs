/*
 * Lists the open requests and sends the officer's answers, one by one or all together. Load
 * fetches them for both the first showing and later news, and ShowCount then brings the label, the
 * player's count and the alert into line. A single answer folds its row on the spot, while an
 * answer to all fetches the list again.
 */
namespace Pembra;

/// <summary>Where leader and elder answer those who want in. Its data is the page's <see cref="GuildDetailsModel"/>.</summary>
public class GuildRequestsScreen : SceneScreen
{
    public RequestPage Requests = null!;
    public Text GuildReqCount = null!;

    bool isShown;
    int followed; // the badge's number that the list shows or is being fetched for

    GuildDetailsModel GuildDetails => (GuildDetailsModel)m_data!;
    IEnumerable<GuildRequestModel> OpenRequests => Requests.OpenRows.Cast<GuildRequestModel>();
    /// <summary>
    /// Counted anew at each reading, so it is right straight after a row has been folded.
    /// </summary>
    int reqCount => OpenRequests.Count();

    static GuildManager Guilds => GuildManager.Instance;

    public override void Init()
    {
        base.Init();
        IsContentScreen = true;
        Requests.Answer = (row, accept) => Answer((GuildRequestModel)row, accept);
        Requests.AnswerAll = AnswerAll;
        Requests.ShowAsker = row => ShowAsker((GuildRequestModel)row);
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        ShowAnew(null);
    }

    public override void ConfigListeners() => NotificationCenter.AlertManagerUpdate += Follow;

    public override void RemoveListeners() => NotificationCenter.AlertManagerUpdate -= Follow;

    // Somebody asks while the page is open, or the other officer answers. Of a guild that has moved in elsewhere nobody may ask any more.
    void Follow()
    {
        bool isOwn = GuildDetails.Summary.GuildId == Player.Instance.GuildId;
        // Until the list has been shown there is nothing to follow, and an unchanged number brings
        // no fetch.
        if (!isShown || !isOwn || Player.Instance.GuildRequest == followed) return;
        followed = Player.Instance.GuildRequest; // one piece of news raises several alerts
        Load(Requests.Follow);
    }

    void ShowAnew(Action? shown) => Load(open =>
    {
        Requests.Show(open);
        // Set only after the rows are in, so an early alert can't follow up on a list that isn't
        // there.
        isShown = true;
    }, shown);

    /// <summary>
    /// A refusal is explained and leaves the list and the count as they were. The count comes after
    /// the rows are taken, since it is read from them.
    /// </summary>
    void Load(Action<List<GuildRequestModel>> take, Action? shown = null) => Guilds.GetGuildRequests((code, open) =>
    {
        GuildRefusals.ExplainOrLeave(code);
        if (code != 0 || !this.IsAlive()) return;
        take(open);
        ShowCount();
        shown?.Invoke();
    });

    void ShowCount()
    {
        GuildReqCount.text = Numbers.Amount(reqCount);
        // Both numbers change before the alert is set. After one of 5 requests is answered both
        // are 4, so Follow finds them equal and doesn't fetch because of the page's own answer.
        Player.Instance.GuildRequest = followed = reqCount;
        AlertManager.Instance.SetAlert(GuildManager.numGuildRequestsAlertKey, AlertManager.MoreCategory, reqCount);
    }

    void ShowAsker(GuildRequestModel request)
    {
        if (request.IsMerge) GuildDetailsScreen.Push(this, request.GuildId);
        else FriendDetailScreen.Show(
            new() { PlayerId = request.PlayerId!, Name = request.Name, Avatar = request.Avatar, STR = request.Str }, PVPFrom.Guild);
    }

    void Answer(GuildRequestModel request, bool accept)
    {
        if (request.IsMerge && accept) Guilds.ApproveGuildMergeRequest(request.GuildId!, Answered);
        else if (request.IsMerge) Guilds.IgnoreGuildMergeRequest(request.GuildId!, Answered);
        else if (accept) Guilds.ApproveGuildRequest(request.PlayerId!, Answered);
        else Guilds.IgnoreGuildRequest(request.PlayerId!, Answered);

        void Answered(GameErrorCodes code)
        {
            GuildRefusals.ExplainOrLeave(code);
            // A request that no longer stands is as good as answered, so its row is folded too.
            // Other errors leave it open.
            if (code != 0 && !IsWithdrawn(code)) return;
            // Comes before the check for a closed screen, because the details belong to the
            // guild's page and need the new members anyway.
            if (accept) Guilds.GetGuildMembers(GuildDetails.Summary.GuildId, GuildDetails.SetMembers);
            if (!this.IsAlive()) return;
            Requests.Fold(request);
            ShowCount();
        }
    }

    static bool IsWithdrawn(GameErrorCodes code) => code is GameErrorCodes.NOGuildRequestForThisUser
        or GameErrorCodes.UserAlreadyInGuild or GameErrorCodes.GuildMergeStateError;

    // A merge is too big a thing to be answered along with the rest.
    void AnswerAll(bool accept)
    {
        // Also true of an empty list, so with no join request open nothing is sent.
        if (OpenRequests.All(request => request.IsMerge)) return;
        if (accept) Guilds.ApproveAllGuildRequests((success, newcomers) =>
        {
            if (!success) return;
            GuildDetails.AddMembers(newcomers!);
            // The explanation waits for the fresh list, which shows who is still asking.
            ShowAnew(ExplainWhoIsLeft);
        });
        else Guilds.IgnoreAllGuildRequests(success =>
        {
            if (success) ShowAnew(null);
        });
    }

    void ExplainWhoIsLeft()
    {
        // Join requests that remain after all were accepted are put down to a full guild. Merges
        // are left out, as they were never part of that answer.
        if (OpenRequests.Any(request => !request.IsMerge)) GuildRefusals.Explain(GameErrorCodes.GuildIsAlreadyFull);
    }
}
