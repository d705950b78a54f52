/*
 * Shows one ranking at a time, either from the top or around the player's own place. Choosing a
 * tab leads to ShowList and a click on the own row to ShowSurround; both ask the server, shape the
 * rows in Build and hand them to Show. SetSurround decides whether pulling loads pages, and
 * LoadPage works out the page from the rows on display. Each request is preceded by LeaveIfOver,
 * which needs the eventId taken in CreateChildren.
 */
namespace Pembra;

/// <summary>The ranking tab of a raid or tower: a hundred places at a time, and a pull at either end turns the page.</summary>
public class RaidBossEventRankView : BaseToggleView
{
    public const int RANK_FETCH_EACH_COUNT = 100;
    const int RowsAboveOwn = 2;

    public BaseList RankList = null!;
    public Text FirstTimeTxt = null!, SecondTimeTxt = null!, TotalTimeTxt = null!;
    public Button BackBtn = null!;
    public SceneObject LoadingMore = null!, LoadingPre = null!, EmptyNote = null!;
    public Text LoadingMoreTips = null!, LoadingPreTips = null!;
    public float OwnRowHeight;

    /// <summary>
    /// None matches no tab, so the first selection isn't mistaken for a repeat.
    /// </summary>
    EventRankType currentRank = EventRankType.None;
    string? eventId;
    bool isRankSurroundFlag;
    int request; // counts the lists asked for: one that arrives after the next was asked for is dropped

    /// <summary>
    /// Counts from 0. The own row on top is skipped, since its rank says nothing about the page.
    /// </summary>
    int FirstRankShown => RankList.getDataProvider().OfType<EventRankModel>().FirstOrDefault(row => !row.IsMine)?.Rank ?? 0;
    /// <summary>
    /// Offsets count from 1: with rank 0 first the next page starts at 101, with rank 100 first at
    /// 201.
    /// </summary>
    int NextOffset => FirstRankShown + 1 + RANK_FETCH_EACH_COUNT;
    Toggle SecondHalf => ViewToggles[(int)EventRankType.Half2];
    /// <summary>
    /// Rank 100 first gives 1. On the first page the sum would be -99, so it is held at 1 and a
    /// pull reloads that page.
    /// </summary>
    int PreviousOffset => Math.Max(1, FirstRankShown + 1 - RANK_FETCH_EACH_COUNT);

    public override void Init()
    {
        base.Init();
        RankList.LoadingMoreTipRectT = LoadingMore;
        RankList.LoadingPreTipRectT = LoadingPre;
        RankList.CellSizeCallback = (row, size, _) => ((EventRankModel)row).IsMine ? size with { Y = OwnRowHeight } : size;
        RankList.BeginLoadingMore = () => LoadingMoreTips.text = PageTip(NextOffset);
        RankList.BeginLoadingPre = () => LoadingPreTips.text = PageTip(PreviousOffset);
        RankList.ItemClickedEvent += cell => Open(((RaidBossEventRankItemRender)cell).Model);
        RankList.SlideInWhenFilled();
        BackBtn.Click += ShowList;
    }

    public override void CreateChildren()
    {
        // Must precede Select, which runs ShowList and compares this id.
        eventId = EventManager.GetCurrentEventConfig(true)?.DescId;
        OpenSecondHalf();
        Select((int)(SecondHalf.Interactable ? EventRankType.Half2 : EventRankType.Half1));
    }

    // It may begin while the player looks on.
    protected override void Frame()
    {
        // Stops asking once the half is open.
        if (!SecondHalf.Interactable) OpenSecondHalf();
    }

    public override void OnSelectHandler(int idx)
    {
        if ((EventRankType)idx == currentRank) return;
        currentRank = (EventRankType)idx;
        ShowList();
    }

    static string PageTip(int offset) =>
        VLoc.T2("dialog", "fetch_more_ranks_info_label", "first", offset, "last", offset + RANK_FETCH_EACH_COUNT - 1);

    void OpenSecondHalf()
    {
        SecondHalf.Interactable = EventManager.GetCurrentEventPhase(true) != EventPhase.Start;
        SecondTimeTxt.Node.SetActive(SecondHalf.Interactable);
    }

    // The server ranks only the current event, and this page would show its players under the old one's name.
    bool LeaveIfOver()
    {
        // No current event also counts as over when the page was opened for one.
        if (EventManager.GetCurrentEventConfig(fromSave: false)?.DescId == eventId) return false;
        EventManager.ShowOverNotice().CloseDelegate = Game.ShowHome;
        return true;
    }

    void ShowList()
    {
        if (LeaveIfOver()) return;
        // Set before the request, so the back button goes at once.
        SetSurround(false);
        var row = EventManager.GetCurrentEventConfig(true)!;
        FirstTimeTxt.Follow(() => LocManager.FormatTimeLeft(row.EventHalfTime));
        foreach (var label in new[] { SecondTimeTxt, TotalTimeTxt }) label.Follow(() => LocManager.FormatTimeLeft(row.EventEndTime));
        EventManager.GetEventRanks(currentRank, IfStillWanted(rows => Show(Build(rows, withOwnRow: true))));
    }

    void ShowSurround()
    {
        if (LeaveIfOver()) return;
        EventManager.GetEventRankSurrounds(currentRank, IfStillWanted(rows =>
        {
            // Set only when the answer is accepted, so until then the list on display keeps its
            // paging.
            SetSurround(true);
            Show(Build(rows, withOwnRow: false));
            int own = rows.FindIndex(row => row.UserId == Player.Instance.PlayerId);
            // Keeps two rows visible above the player: index 5 scrolls to 3. Indexes up to 2 are
            // left alone, as is -1 for a player who isn't in the rows.
            if (own > RowsAboveOwn) RankList.ScrollToItemWithEffect(own - RowsAboveOwn, top: true, null);
        }));
    }

    void SetSurround(bool surround)
    {
        isRankSurroundFlag = surround;
        BackBtn.Node.SetActive(surround);
        // Friends and the surrounding places come as one list, so pulling has nothing to load.
        bool hasPages = !surround && currentRank != EventRankType.Friend;
        RankList.LoadingMoreAction = hasPages ? deliver => LoadPage(NextOffset, deliver) : null;
        RankList.LoadingPreAction = hasPages ? deliver => LoadPage(PreviousOffset, deliver) : null;
    }

    // The list takes no input until it is answered, so it gets its own rows back when there are no others.
    void LoadPage(int offset, Action<List<object>> deliver)
    {
        void Stay() => deliver(RankList.getDataProvider());

        if (LeaveIfOver())
        {
            Stay();
            return;
        }
        EventManager.GetEventRanksByOffset(offset, currentRank, rows =>
        {
            if (rows.Count == 0) Stay();
            else deliver(Build(rows, withOwnRow: offset == 1));
        }, Stay);
    }

    Action<List<EventRankModel>> IfStillWanted(Action<List<EventRankModel>> show)
    {
        int own = ++request;
        return rows =>
        {
            // The view may have been destroyed while the request was under way.
            if (own == request && this.IsAlive()) show(rows);
        };
    }

    List<object> Build(List<EventRankModel> rows, bool withOwnRow)
    {
        // Reads the standing when the rows arrive, not when they were asked for.
        if (currentRank != EventRankType.Friend)
            return withOwnRow ? [EventRankModel.Of(EventManager.Instance.MyRanks[currentRank]), .. rows] : [.. rows];

        // The player is in this list too and keeps the level text instead of a relation.
        foreach (var row in rows) row.IsFriend = row.UserId != Player.Instance.PlayerId;
        // A negative rank means no score, and would otherwise sort above the leader.
        return [.. rows.OrderBy(row => row.Rank < 0 ? int.MaxValue : row.Rank)];
    }

    void Show(List<object> rows)
    {
        RankList.setDataProvider(rows);
        EmptyNote.SetActive(rows.Count == 0);
    }

    void Open(EventRankModel row)
    {
        // The own row on top has no id and falls to the second branch, as does the player's place
        // in the list. There it opens the surrounding places, unless they are already shown or the
        // list is of friends.
        if (row.UserId is { } id && id != Player.Instance.PlayerId) OpenProfile(id);
        else if (!isRankSurroundFlag && currentRank != EventRankType.Friend) ShowSurround();
    }

    static void OpenProfile(string playerId) =>
        FriendDetailScreen.Show(new() { PlayerId = playerId }, EventManager.Kind.RankPage)?.RankMode = true;
}
