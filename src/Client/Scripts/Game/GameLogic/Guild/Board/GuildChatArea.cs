/*
 * Keeps the guild board complete while messages come from the first page, pushes, the player's own
 * posts and scrolling back. Show sets the model; Hear takes a push that follows directly and
 * otherwise fetches the gap. Both ways end in Take, which inserts at once if the feed can show it
 * or parks the batch for Frame to insert later. ChatViews and all batches run newest first, and
 * the filter affects what is shown, not what is stored.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>The board tab of the player's guild. However messages arrive, each stands here once and in the order of their ids.</summary>
public class GuildChatArea : Component
{
    public ChatFeed Feed = null!;
    public Button ChatFilterBtn = null!, ChatFilterHlBtn = null!, NewChatGo = null!;
    public LocText NewChatCountTxt = null!;
    public SceneObject EmptyLabel = null!;

    /// <summary>
    /// Null until Show is called; pushes heard before that only raise highestHeardId.
    /// </summary>
    GuildChatsModel? chats;
    GuildChatFilter chatListFilter = StoredFilter;
    List<GuildChatView> pendingChatMessages = [];   // newest first; they came while another tab was showing
    long pendingChatMessagesHighId;                 // nothing up to here is missing; an own post, which may leap a gap, doesn't move it
    /// <summary>
    /// The largest id known to exist, perhaps not fetched yet; it may run ahead of
    /// pendingChatMessagesHighId.
    /// </summary>
    long highestHeardId;
    bool isFetching, hasHeardMore;

    BaseList ChatItemList => Feed.ChatList;
    bool isChatListInited => Node.IsActive && Feed.IsReady;

    static AlertManager Alerts => AlertManager.Instance;

    /// <summary>
    /// HasKey tells a stored None, which is 0, from no stored choice, which means All.
    /// </summary>
    static GuildChatFilter StoredFilter => LocalData.HasKey(LocalDataType.Guild_Chat_Filter)
        ? (GuildChatFilter)LocalData.Get<int>(LocalDataType.Guild_Chat_Filter)
        : GuildChatFilter.All;

    protected override void Created()
    {
        Feed.Publish = Publish;
        ChatItemList.LoadingMoreAction = LoadOlder;
        ChatFilterBtn.Click += ChooseFilter;
        ChatFilterHlBtn.Click += ChooseFilter;
        NewChatGo.Click += () => ChatItemList.ScrollToEndWithEffect(ForgetNew);
    }

    protected override void Enabled()
    {
        NotificationCenter.AlertManagerUpdate += ShowNewCount;
        ShowNewCount();
        ShowFilter();
    }

    protected override void Frame()
    {
        if (pendingChatMessages is not [_, ..] batch || !isChatListInited) return;
        // The field gets a fresh list before the insertion, so this batch isn't inserted again
        // next frame.
        pendingChatMessages = [];
        Insert(batch);
    }

    protected override void Disabled() => NotificationCenter.AlertManagerUpdate -= ShowNewCount;

    /// <summary>A board that is showing already stays where the player has scrolled it.</summary>
    public void Show(GuildChatsModel model)
    {
        if (model == chats) return;
        chats = model;
        pendingChatMessages = [];
        // Set before FetchInOrder, which measures the gap from it: with 40 here and 43 as the
        // latest id, it fetches below 44.
        pendingChatMessagesHighId = model.HighId;
        renderChatList();
        FetchInOrder(Player.Instance.LatestChatMessageId); // pushed while the page was on its way
    }

    public void Hear(GuildBbsComment comment)
    {
        var message = GuildManager.parseChatView(comment);
        // Publish has already put the player's own posts on the board.
        if (message.IsOwn) return;
        // After 40, a pushed 41 is taken as it is; 44 means that 41 to 43 may be missing, so the
        // server is asked.
        if (chats != null && message.MessageId == pendingChatMessagesHighId + 1) Take([message]);
        else FetchInOrder(message.MessageId);
    }

    /// <summary>After a time in which no push was heard.</summary>
    public void CatchUp()
    {
        if (chats != null) Fetch(long.MaxValue, []);
    }

    void renderChatList()
    {
        ForgetNew();
        Feed.Show(chats!.ChatViews.Where(Passes));
        ShowEmptiness();
    }

    bool Passes(GuildChatView message) => message.MessageType switch
    {
        GuildMessageType.Chat => chatListFilter.HasFlag(GuildChatFilter.Chat),
        GuildMessageType.Event => chatListFilter.HasFlag(GuildChatFilter.Event),
        GuildMessageType.System => chatListFilter.HasFlag(GuildChatFilter.System),
        _ => false,
    };

    // One fetch runs at a time; what is heard meanwhile is fetched after it.
    void FetchInOrder(long id)
    {
        highestHeardId = Math.Max(highestHeardId, id);
        // Remembers a call made during a fetch; the call after the fetch finds isFetching false
        // and so clears it.
        hasHeardMore = isFetching;
        // The bound is exclusive, so the 1 added lets the highest message itself be included.
        if (chats != null && !isFetching && highestHeardId > pendingChatMessagesHighId) Fetch(highestHeardId + 1, []);
    }

    // A gap may be longer than a page, so it goes on backwards until it meets what the board has.
    void Fetch(long below, List<GuildChatView> newer)
    {
        isFetching = true;
        GuildManager.Instance.PeekOlderChatMessages(below, page =>
        {
            if (!this.IsAlive()) return;
            newer.AddRange(page);
            // With 40 on the board, 100 heard and pages of 30, the first page ends at 71, so the
            // next is asked below 71; it ends at 41, which adjoins 40, and the walk stops. An
            // empty page stops it too.
            if (page is [.., var oldest] && oldest.MessageId > pendingChatMessagesHighId + 1)
            {
                Fetch(oldest.MessageId, newer);
                return;
            }
            isFetching = false;
            // Filtered against the mark as it is now, since pushes may have been taken while the
            // pages were on their way.
            Take(newer.FindAll(message => message.MessageId > pendingChatMessagesHighId));
            if (hasHeardMore) FetchInOrder(highestHeardId);
        }, failed: code =>
        {
            // What was gathered so far is dropped and the mark hasn't moved, so a later fetch
            // covers the whole gap again.
            isFetching = false; // the next push tries again
            if (code is GameErrorCodes.DeprecatedGuildPage or GameErrorCodes.UserNotInAnyGuild && this.IsAlive()) GuildScreen.Show(0);
        });
    }

    void Take(List<GuildChatView> batch)
    {
        if (batch is not [var newest, ..]) return;
        pendingChatMessagesHighId = newest.MessageId;
        // While older messages still wait, newer ones must queue in front of them; inserting
        // directly would break the order.
        if (isChatListInited && pendingChatMessages is []) Insert(batch);
        else pendingChatMessages.InsertRange(0, batch);
    }

    void Insert(List<GuildChatView> batch)
    {
        // Own posts can come back in a fetch, so what the board holds already is dropped first.
        batch.RemoveAll(chats!.Holds);
        if (batch is not [var newest, ..]) return;
        chats.ChatViews.InsertRange(0, batch);
        chats.HighId = Math.Max(chats.HighId, newest.MessageId);

        var shown = batch.FindAll(Passes);
        // A single message is appended quietly if the player is at the end of the feed; otherwise
        // the messages are flagged and counted as new.
        if (shown is [var only] && Feed.IsAtBottom && !Feed.IsBehind) Feed.Append(only);
        else if (shown.Count > 0)
        {
            shown.ForEach(message => message.NewMessage = true);
            // Adds as many alerts as messages flagged, because each cell takes one off when it
            // draws a flagged message.
            Alerts.AddAlert(GuildManager.newChatAlertKey, "", shown.Count);
            Feed.AppendAtOnce(shown);
        }
        ShowEmptiness();
    }

    void LoadOlder(Action<List<object>> loaded)
    {
        var asked = chats!;
        // The oldest message with a positive id marks where to go on; 0 is sent when there is
        // none.
        GuildManager.Instance.GetOlderChatMessages(asked.ChatViews.FindLast(message => message.MessageId > 0)?.MessageId ?? 0, window =>
        {
            // The list gets an empty answer even when the board was replaced meanwhile, so its
            // request is always completed.
            if (window is null || asked != chats || !this.IsAlive())
            {
                loaded([]);
                return;
            }
            window.ChatViews.RemoveAll(asked.Holds);
            asked.LowId = window.LowId;
            asked.ChatViews.AddRange(window.ChatViews);
            loaded([.. window.ChatViews.Where(Passes)]);
            ShowEmptiness();
        });
    }

    GuildChatView? Publish(string text)
    {
        if (chats is null) return null;
        var message = GuildChatView.Own(text);
        // Stands on the board before the server answers; the same object is returned to the caller
        // and checked again in Published.
        chats.ChatViews.Insert(0, message);
        EmptyLabel.SetActive(false);
        GuildManager.Instance.SendChatMessage(message, code =>
        {
            if (this.IsAlive()) Published(message, code);
        });
        return message;
    }

    void Published(GuildChatView message, GameErrorCodes code)
    {
        if (code == GameErrorCodes.UserNotInAnyGuild) GuildRefusals.ExplainOrLeave(code);
        if (code == GameErrorCodes.DeprecatedGuildPage) GuildScreen.Show(0);
        // Show may have replaced the model while the post was being sent, and then there is
        // nothing left to tidy.
        if (code != 0 || !chats!.ChatViews.Contains(message)) return;

        chats.HighId = Math.Max(chats.HighId, message.MessageId);
        // A fetch may have brought it before this answer did.
        if (chats.ChatViews.RemoveAll(other => other != message && other.MessageId == message.MessageId) > 0) renderChatList();
    }

    void ChooseFilter()
    {
        var dialog = SceneObjectHelper.CreateUI<GuildChatFilterDialog>("UI/Guild/GuildChatFilterDialog")!;
        dialog.setFilter(chatListFilter);
        dialog.AskedBy(this).Ask(() =>
        {
            if (!this.IsAlive()) return;
            chatListFilter = dialog.getFilter();
            LocalData.SaveData(LocalDataType.Guild_Chat_Filter, (int)chatListFilter);
            ShowFilter();
            renderChatList();
        });
    }

    /// <summary>
    /// Both buttons open the same dialog; the second is shown while anything is filtered out.
    /// </summary>
    void ShowFilter()
    {
        ChatFilterBtn.Node.SetActive(chatListFilter == GuildChatFilter.All);
        ChatFilterHlBtn.Node.SetActive(chatListFilter != GuildChatFilter.All);
    }

    void ShowEmptiness() => EmptyLabel.SetActive(Feed.Count == 0);

    void ForgetNew()
    {
        // Flags and alerts are cleared together, or cells drawn later would take off alerts that
        // no longer exist.
        chats!.ChatViews.ForEach(message => message.NewMessage = false);
        Alerts.RemoveAlertById(GuildManager.newChatAlertKey);
    }

    void ShowNewCount()
    {
        // Checks Exists first, so Instance isn't touched when there is no manager.
        int count = AlertManager.Exists ? Alerts.NumAlertsForId(GuildManager.newChatAlertKey) : 0;
        NewChatGo.Node.SetActive(count > 0);
        if (count > 0) NewChatCountTxt.SetLocale("new_chat_message_count_label", "num", count);
    }
}
