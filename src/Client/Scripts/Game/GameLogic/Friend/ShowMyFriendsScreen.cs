/*
 * Runs the friends screen, with its four tabs and the chat that opens within the messages tab.
 * OpenTab sets currentIndex, closes an open chat, shows the page and asks SocialManager for its
 * data; the Show methods draw when the answer comes. OpenChat sets ShowingChatFriend, and together
 * with currentIndex this decides in ShowPage what is visible. Events about friends, requests,
 * reconnection and pushed messages reload the tab or chat on view, or change it in place.
 */
namespace Pembra;

/// <summary>Friends, requests, the search and the chats, one tab each.</summary>
public class ShowMyFriendsScreen : SceneScreen
{
    /// <summary>
    /// OpenTab receives these from FriendToggles, so the toggles must stand in the same order.
    /// </summary>
    const int FriendsTab = 0, RequestsTab = 1, SearchTab = 2, MessagesTab = 3;

    public Toggle[] FriendToggles = [];
    public SceneObject FriendsPage = null!, SearchAreaGo = null!, MessagesPage = null!;
    public FriendRequestsPage RequestsPage = null!;
    public ChatFeed FriendChatArea = null!;
    public BaseList FriendList = null!, FriendMessageList = null!;
    public SceneObject FriendEmptyLabel = null!, FriendMessageEmptyLabel = null!, CountGo = null!;
    public Image CountIcon = null!;
    public Text FriendCountTxt = null!, ChatFriendTxt = null!;

    /// <summary>
    /// No tab has been opened until CreateChildren opens the first.
    /// </summary>
    int currentIndex = -1;

    /// <summary>The friend whose chat is open.</summary>
    public Friend? ShowingChatFriend { get; private set; }

    static SocialManager Social => SocialManager.Instance;

    public static ShowMyFriendsScreen? Show() => CreateRoot<FriendSceneType>() as ShowMyFriendsScreen;

    public override void Init()
    {
        base.Init();
        SetRoot(true);
        IsContentScreen = true;
        FriendToggles.OnChosen(OpenTab);
        FriendList.SlideInWhenFilled();
        FriendList.ItemClickedEvent += cell => FriendDetailScreen.Show(((FriendItemRender)cell).FriendSummary, PVPFrom.Friend);
        FriendMessageList.ItemClickedEvent += cell => OpenChat(((FriendItemRender)cell).FriendSummary);
        RequestsPage.CountChanged += count => ShowCount(RequestsTab, $"{count}");
        FriendChatArea.Publish = Publish;
    }

    public override void ConfigListeners()
    {
        ChatManager.Instance.ConnectEvent += FetchMissed;
        Social.FriendsChanged += FollowFriends;
        Social.RequestsChanged += FollowRequests;
    }

    public override void RemoveListeners()
    {
        if (ChatManager.Exists) ChatManager.Instance.ConnectEvent -= FetchMissed;
        if (!SocialManager.Exists) return;
        Social.FriendsChanged -= FollowFriends;
        Social.RequestsChanged -= FollowRequests;
    }

    public override void CreateChildren()
    {
        base.CreateChildren();

        // Also while another screen covers this one: the menu bar doesn't count meanwhile. An earlier friends screen has left by now.
        Game.Instance.GameMenuInstance.BlockFriendChatAlertUpdate = true;
        // Removed in OnExit, not in RemoveListeners. OnPush therefore checks for itself whether
        // this screen is active before it takes a message as seen.
        ChatManager.Instance.MessageEvent += OnPush;

        int first = AlertManager.Instance.NumAlertsForId(AlertManager.FriendRequestAlertKey) > 0 ? RequestsTab : FriendsTab;
        // Set silently because OpenTab is called on the next line; an ordinary change would reach
        // it through OnChosen as well.
        FriendToggles[first].SetSilently(true);
        OpenTab(first);
    }

    public override void OnExit()
    {
        if (ChatManager.Exists) ChatManager.Instance.MessageEvent -= OnPush;
        if (!SocialManager.Exists || !Game.Exists || !JRPC.Exists) return; // the game is ending

        Game.Instance.GameMenuInstance.BlockFriendChatAlertUpdate = false;
        Social.MarkStale();
    }

    /// <summary>An open chat stays open, with what was written meanwhile, unless the friendship has ended.</summary>
    public override void OnRefresh()
    {
        if (ShowingChatFriend is { } friend && Social.IsFriendTo(friend.PlayerId)) OpenChat(friend);
        else OpenTab(currentIndex);
    }

    /// <summary>
    /// Leads from a chat to the list of chats, since OpenTab clears ShowingChatFriend.
    /// </summary>
    public override void onBack() => OpenTab(MessagesTab);

    public override void onRight() => PushScreen(FriendSceneType.Add_Friends_SCREEN);

    public override void OnHardwareBackButtonPressed() => Game.ShowHome();

    void OpenTab(int index)
    {
        ShowingChatFriend = null;
        currentIndex = index;
        ShowPage();
        // Emptied so that the former tab's number doesn't stand beside the new page while its data
        // are loading.
        FriendCountTxt.text = "";
        // The chats are asked for only after the friends have loaded. The search tab loads nothing
        // here.
        if (index == FriendsTab) Social.InitFriendsList(this.WhileAlive(ShowFriends), init: false);
        else if (index == RequestsTab) Social.InitFriendRequestList(this.WhileAlive(RequestsPage.Show));
        else if (index == MessagesTab) Social.InitFriendsList(() => Social.InitFriendMessageList(this.WhileAlive(ShowMessages)), init: false);
    }

    void ShowPage()
    {
        bool isChatting = ShowingChatFriend != null;
        FriendsPage.SetActive(currentIndex == FriendsTab);
        RequestsPage.Node.SetActive(currentIndex == RequestsTab);
        SearchAreaGo.SetActive(currentIndex == SearchTab);
        MessagesPage.SetActive(currentIndex == MessagesTab && !isChatting);
        FriendChatArea.Node.SetActive(isChatting);
        CountGo.SetActive(currentIndex != SearchTab);
        CountIcon.Sprite = SpritesCache.GetSpriteFrame(isChatting ? "icon-chat" : "icon-friends");
        ShowBackBtn(isChatting);
    }

    /// <summary>
    /// An answer may arrive after the player has moved to another tab; its count is dropped then,
    /// so friends that load late can't overwrite the number of requests.
    /// </summary>
    void ShowCount(int tab, string count)
    {
        if (currentIndex == tab) FriendCountTxt.text = count;
    }

    void ShowFriends()
    {
        var friends = Social.GetFriends().Values;
        ShowCount(FriendsTab, Numbers.Share(friends.Count, Player.Instance.GetFriendNumLimit()));
        // Latest login first; a friend without a login time sorts last, as null ranks below every
        // number.
        FriendList.SetListData(friends.OrderByDescending(friend => friend.LastLoginTime?.toUnixTime()));
        FriendEmptyLabel.SetActive(friends.Count == 0);
    }

    void ShowMessages()
    {
        var summaries = Social.GetFriendsMessages().Values;
        ShowCount(MessagesTab, $"{summaries.Count}");
        FriendMessageList.SetListData(summaries.OrderByDescending(summary => summary.LastMessage.MessageCreateTime.toUnixTime()));
        FriendMessageEmptyLabel.SetActive(summaries.Count == 0);
    }

    void OpenChat(Friend friend) => Social.LoadFriendChatMessages(friend, thread =>
    {
        // The thread comes later, and by then the screen may have closed or another tab been
        // chosen; opening the chat would pull the player back.
        if (!this.IsAlive() || currentIndex != MessagesTab) return;

        // Loading the open chat again, as after a reconnection, keeps a half-written text.
        // Changing to another friend clears it.
        if (friend != ShowingChatFriend) FriendChatArea.ChatMessageInput.text = "";
        // Has to be set before ShowPage, which reads it to choose between the chat and the list.
        ShowingChatFriend = friend;
        ShowPage();
        ChatFriendTxt.text = friend.Name;
        FriendChatArea.Show(thread.Messages);
        ShowCount(MessagesTab, $"{FriendChatArea.Count}");
    });

    // Nothing is pushed while the line is down.
    void FetchMissed()
    {
        if (ShowingChatFriend is { } friend) OpenChat(friend);
        else ReloadChats();
    }

    // A frame later, since the word may ride on the very answer that fills the list.
    void FollowFriends() => CallAfter(0, () =>
    {
        // OpenTab would close the chat, so an open one only has its friendship checked. The
        // requests and search tabs don't depend on this list and are left alone.
        if (ShowingChatFriend != null) Social.InitFriendsList(this.WhileAlive(LeaveFormerFriend), init: false);
        else if (FriendsPage.IsActive || MessagesPage.IsActive) OpenTab(currentIndex);
    });

    void FollowRequests()
    {
        if (currentIndex == RequestsTab) Social.InitFriendRequestList(this.WhileAlive(RequestsPage.Follow));
    }

    void LeaveFormerFriend()
    {
        // The friend is held in a local, since OpenTab clears ShowingChatFriend.
        if (ShowingChatFriend is not { } friend || Social.IsFriendTo(friend.PlayerId)) return;
        Notices.Insistent("title_notice", "friendship_is_over_label", "confirm_label").SetLocReplacements(new() { ["name"] = friend.Name });
        OpenTab(MessagesTab);
    }

    void ReloadChats()
    {
        // Other tabs need no reload here, because the chats are asked for whenever their tab is
        // opened.
        if (!MessagesPage.IsActive) return;
        Social.MarkStale();
        OpenTab(MessagesTab);
    }

    FriendMessage? Publish(string text)
    {
        if (ShowingChatFriend is not { } friend) return null;
        // The feed doesn't hold the new message yet, so one is added: 12 lines become 13.
        ShowCount(MessagesTab, $"{FriendChatArea.Count + 1}");
        return Social.SendMessageTo(friend, text);
    }

    void OnPush(Whisper.Message push)
    {
        if (push.Channel != SocialManager.FriendChatChannel || push.GetPayloadAs<Rpc.TextMessage>() is not { } text) return;
        // The player's own words enter the chat through Publish, so their echo is skipped.
        if (text.FromPlayer == Player.Instance.PlayerId) return;

        // Node.IsActive matters because a chat can be open underneath another screen; its messages
        // must then stay unread.
        bool isInOpenChat = Node.IsActive && text.FromPlayer == ShowingChatFriend?.PlayerId;
        var message = Social.Receive(text, isSeen: isInOpenChat);
        if (isInOpenChat) Social.MarkFriendMessagesAsRead(text.FromPlayer!);
        // A message for the open chat is appended, and one for the visible list redraws just that
        // friend's row. If Receive gave no message, the list is reloaded instead; a sender missing
        // from the friends shows that the friends page is out of date, so it is reloaded too.
        if (isInOpenChat && message != null) Append(message);
        else if (MessagesPage.IsActive && message != null) FriendMessageList.Redraw(Social.GetFriendsMessages()[text.FromPlayer!]);
        else if (MessagesPage.IsActive || (FriendsPage.IsActive && !Social.IsFriendTo(text.FromPlayer ?? ""))) OpenTab(currentIndex);
    }

    void Append(FriendMessage message)
    {
        // A thread that was loaded just after the message was written has it already.
        if (FriendChatArea.ChatList.getDataProvider().Exists(row => ((FriendMessage)row).Id == message.Id)) return;
        FriendChatArea.Append(message);
        // Read after the append, so unlike in Publish nothing is added.
        ShowCount(MessagesTab, $"{FriendChatArea.Count}");
    }
}
