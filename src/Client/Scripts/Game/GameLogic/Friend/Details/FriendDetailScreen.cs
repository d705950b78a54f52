/*
 * Shows one player's profile and lets the viewer add, accept, ignore or delete them as a friend.
 * Load looks at what the opener passed: a PVPDirectSearch is drawn at once, while a Friend is
 * fetched by id and drawn after the friend and request lists have been brought up to date.
 * renderFriendDetails fills the header, then the friend buttons, the guild area and the duel area.
 * Both areas read Summary, FriendDetails and the mode flags from this screen, so these must be set
 * before the drawing.
 */
namespace Pembra;

/// <summary>One player's page. Whoever opens it sets its mode right after the push; it is drawn when the details have come.</summary>
public class FriendDetailScreen : SceneScreen
{
    const string TemplatePath = "Friend/FriendDetailScreen";

    public SceneObject FriendInfoAreaGo = null!, CaptainHint = null!;
    public PlayerAvatar AvartarCell = null!;
    public Text NameTxt = null!, LevelTxt = null!, IdTxt = null!, LastLoginTxt = null!, StrTxt = null!;
    public LocText StoryInfoTxt = null!, CardsCollectTxt = null!, FriendCountTxt = null!, Add2DeleteFriendBtnTxt = null!;
    public Button Add2DeleteFriendBtn = null!, IgnoreFriendRequestBtn = null!;
    public PlayerPvPArea PvPAreaGo = null!;
    public PlayerGuildArea GuildAreaGo = null!;

    /// <summary>
    /// Written by RenderFriendButtons and read when a button is pressed, so a press does what the
    /// label promised at the last drawing. The two are never true together.
    /// </summary>
    bool isFriend, isFriendReq;

    /// <summary>The guild whose member list opened the screen; it is kept in step.</summary>
    public GuildDetailsModel? GuildDetails { get; set; }

    /// <summary>Where a duel that starts here leads back to.</summary>
    public PVPFrom PvpFrom { get; set; } = PVPFrom.Default;
    public bool OpenRecord { get; set; }

    /// <summary>The player's own page, where the avatar chooses the captain.</summary>
    public bool CaptainMode { get; set; }

    /// <summary>Opened from a ranking: no guild buttons.</summary>
    public bool RankMode { get; set; }

    /// <summary>Opened for a duel: the guild's name leads nowhere.</summary>
    public bool PvpMode { get; set; }

    /// <summary>
    /// Comes from the opener and may hold nothing but the id, so name, level and strength are drawn
    /// from FriendDetails.Summary instead.
    /// </summary>
    public Friend Summary { get; private set; } = new();
    public FriendDetailModel FriendDetails { get; private set; } = new();
    public bool IsSelf => Summary.PlayerId == Player.Instance.PlayerId;

    static SocialManager Social => SocialManager.Instance;

    /// <summary>Pushes the screen under the number that it has in the current scene. Of the player it needs only the id.</summary>
    public static FriendDetailScreen? Show(Friend player, PVPFrom from = PVPFrom.Default)
    {
        var scene = Game.Instance.CurrentScene;
        var screen = scene?.PushScreen(scene.KeyOf(TemplatePath), player) as FriendDetailScreen;
        // Set only after the push, so code that runs during PushScreen still sees PVPFrom.Default.
        screen?.PvpFrom = from;
        return screen;
    }

    public override void Init()
    {
        base.Init();
        IsContentScreen = true;
        // The event is static and would go on calling this screen after it has closed, so OnExit
        // must take the handler off again.
        NotificationCenter.UpdateTeamSTR += FollowOwnStrength;
        // Both areas reach their data only through Screen, so it has to be set before
        // renderFriendDetails calls them.
        PvPAreaGo.Screen = this;
        GuildAreaGo.Screen = this;
        Add2DeleteFriendBtn.Click += ChangeFriendship;
        IgnoreFriendRequestBtn.Click += () => Social.IgnoreFriendRequest(Summary.PlayerId, FriendActionDone);
        AvartarCell.onPress += _ => OnAvatarPressed(isLong: false);
        AvartarCell.onLongPress += _ => OnAvatarPressed(isLong: true);
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        Load();
    }

    public override void ConfigListeners() => Social.FriendsChanged += FollowFriendship;

    public override void RemoveListeners()
    {
        if (SocialManager.Exists) Social.FriendsChanged -= FollowFriendship;
    }

    /// <summary>Waits a frame, for the opener's modes.</summary>
    public override void ReSetData(object? data)
    {
        base.ReSetData(data);
        // Before the children exist nothing is started here, because CreateChildren calls Load
        // itself.
        if (isCreated) CallAfter(0, Load);
    }

    /// <summary>A rival may have been busy, or a guild's leader have changed, behind the screen that was above.</summary>
    public override void OnRefresh()
    {
        // The player's own page isn't fetched again; its strength follows team changes through
        // FollowOwnStrength, and ChooseCaptain redraws its avatar.
        if (!IsSelf) Fetch();
    }

    public override void OnExit() => NotificationCenter.UpdateTeamSTR -= FollowOwnStrength;

    public void ShowOpponent(FriendDetailModel found)
    {
        // The same screen now shows somebody else, so the avatar must no longer choose a captain,
        // and a leftover OpenRecord would make renderPvPArea push the records at once.
        CaptainMode = false;
        OpenRecord = false;
        PvpMode = true;
        Summary = new() { PlayerId = found.Summary!.PlayerId };
        renderFriendDetails(found);
    }

    /// <summary>
    /// Keeps the text before the first break when there are at least two non-empty pieces: a title
    /// made of One, a break and Two gives One. A title without a break comes back unchanged.
    /// </summary>
    static string FirstLine(string title) =>
        title.Split("<br/>", StringSplitOptions.RemoveEmptyEntries) is [var first, _, ..] ? first : title;

    void Load()
    {
        // A search result already carries the full details and needs no request. Data of any type
        // but these two loads nothing.
        if (m_data is PVPDirectSearch search)
        {
            Summary = search.FriendInfo;
            renderFriendDetails(search.FriendDetailInfo);
        }
        else if (m_data is Friend player)
        {
            Summary = player;
            Fetch();
        }
    }

    // The answer may bring word that friends or requests have changed, and the buttons depend on both.
    void Fetch() => Social.GetFriendDetails(Summary.PlayerId,
        details => MainThread.Post(() => RenderWithFreshLists(details)), failed: this.WhileAlive(onBack));

    /// <summary>
    /// Friends, then requests, then the drawing: the steps are chained because RenderFriendButtons
    /// reads both lists. The screen may close while an answer is on its way, so it is checked
    /// before the chain and again before the drawing.
    /// </summary>
    void RenderWithFreshLists(FriendDetailModel details)
    {
        if (!this.IsAlive()) return;
        Social.InitFriendsList(() => Social.InitFriendRequestList(this.WhileAlive(() => renderFriendDetails(details))), init: false);
    }

    void renderFriendDetails(FriendDetailModel details)
    {
        FriendDetails = details;
        var shown = details.Summary!;
        FriendInfoAreaGo.SetActive(true);
        AvartarCell.Show(shown.Avatar);
        CaptainHint.SetActive(CaptainMode);
        NameTxt.text = shown.Name;
        LevelTxt.text = Numbers.Level(shown.Level);
        IdTxt.text = $"ID {shown.PlayerId}";
        LastLoginTxt.text = IsSelf ? "" : LocManager.LastLoginText(details.LastLoginTime);
        StrTxt.text = $"STR: {Numbers.Amount(shown.STR)}";
        // On the player's own page this replaces the strength written just above with the one
        // computed from the local team.
        FollowOwnStrength();

        // With 45 cards of 180 the text reads 45 (25%), and 1 of 3 gives 33.3%. The lower bound of
        // 1 keeps an empty configuration from dividing by zero.
        float collected = 100f * details.CardsCollectionSum / Math.Max(1, MonsterCache.Instance.AllConfigMonsters.Count);
        CardsCollectTxt.SetLocale("card_collection_count_label", "num", $"{details.CardsCollectionSum} ({collected:0.#}%)");
        FriendCountTxt.SetLocale("friend_count_label", "num", details.FriendCount);
        string section = MainEpisodeConfig.GetSectionId(details.LastEpisodeIdRead);
        string chapter = MainSectionConfig.GetChapterId(ConfigNumber.Parse(section));
        StoryInfoTxt.SetLocale("friend_story_progress_label", "story",
            $"{FirstLine(LocManager.ChapterTitle(chapter))} {FirstLine(LocManager.MainSectionTitle(section))}");

        RenderFriendButtons();
        GuildAreaGo.Render();
        PvPAreaGo.renderPvPArea();
    }

    /// <summary>
    /// Friendship is tested before a request, so a request left over from a friend shows no ignore
    /// button. A friend can be deleted and an asker accepted or ignored; anyone else can be asked
    /// while CanRequest holds, and otherwise the button is off and says that the request was sent.
    /// </summary>
    void RenderFriendButtons()
    {
        isFriend = Social.IsFriendTo(Summary.PlayerId);
        isFriendReq = !isFriend && Social.GetFriendRequests().ContainsKey(Summary.PlayerId);
        IgnoreFriendRequestBtn.Node.SetActive(isFriendReq);
        // FriendActionDone may have switched it off since the last drawing.
        IgnoreFriendRequestBtn.Interactable = true;
        Add2DeleteFriendBtn.Node.SetActive(!IsSelf);
        Add2DeleteFriendBtn.Interactable = isFriend || isFriendReq || FriendDetails.CanRequest;

        if (isFriend) Add2DeleteFriendBtnTxt.SetLocale("delete_friend_label");
        else if (isFriendReq) Add2DeleteFriendBtnTxt.SetLocale("agree_friend_request_label");
        else Add2DeleteFriendBtnTxt.SetLocale(FriendDetails.CanRequest ? "apply_friend_label" : "friend_request_sent_label");
        string face = isFriend ? "button-berry" : "button-leaf";
        Add2DeleteFriendBtn.Node.Get<Image>()!.Sprite = SpritesCache.GetSpriteFrame(face);
        Add2DeleteFriendBtn.PressedSprite = SpritesCache.GetSpriteFrame($"{face}-pressed");
    }

    // A frame later, since the word may ride on the answer to the player's own request.
    void FollowFriendship() => CallAfter(0, () => Social.InitFriendsList(this.WhileAlive(() =>
    {
        // Compared with what the buttons show now, so news about some other friend causes no
        // fetch.
        if (Social.IsFriendTo(Summary.PlayerId) != isFriend) Fetch();
    }), init: false));

    void FollowOwnStrength()
    {
        if (IsSelf) StrTxt.text = $"STR: {Numbers.Amount(Player.Instance.Team.GetPlayerTeamSTR())}";
    }

    void ChangeFriendship()
    {
        // Only the deletion asks first, and Part runs once it is confirmed; accepting and
        // requesting are sent straight away.
        if (isFriend) Notices.AskAbout(FriendDetails.Summary!.Name, "delete_friend_label", "delete_friend_confirm_message_label", Part);
        else if (isFriendReq) Social.AcceptFriendRequest(Summary.PlayerId, FriendActionDone);
        else Social.SendFriendRequest(Summary.PlayerId, FriendActionDone);
    }

    void Part()
    {
        // Asks the list again instead of trusting isFriend, since the friendship may have ended
        // while the question stood open.
        if (Social.IsFriendTo(Summary.PlayerId)) Social.DeleteFriend(Summary.PlayerId, FriendActionDone);
        else FriendActionDone(success: true); // they were quicker
    }

    void FriendActionDone(bool success)
    {
        if (!success || !this.IsAlive()) return;
        Summary.CanRequest = false;
        // Both stay off until the next drawing, so an action that has succeeded isn't sent a
        // second time from the same state.
        Add2DeleteFriendBtn.Interactable = IgnoreFriendRequestBtn.Interactable = false;
        if (!isFriend && !isFriendReq) Add2DeleteFriendBtnTxt.SetLocale("friend_request_sent_label");
    }

    void OnAvatarPressed(bool isLong)
    {
        // Outside CaptainMode a short and a long press do the same. In CaptainMode a short press
        // chooses the captain and a long one shows the present captain, if there is one that the
        // cache knows.
        if (!CaptainMode) AvartarCell.ShowMonsterDetails();
        else if (!isLong) ChooseCaptain();
        else if (MonsterCache.Get(Player.Instance.CaptainMonsterId) is { } captain)
            MonsterDetailsView.ShowDetails(captain, isCollect: false, isInitSelect: false);
    }

    void ChooseCaptain()
    {
        if (PushScreen(AvartarScreenType.Avartar_Select_SCREEN, TargetSelectScreenType.Captain) is not TargetSelectScreen choice) return;
        choice.TargetSelectedAction = monster => TeamCalls.SetCaptain(monster, this.WhileAlive(() =>
        {
            // The avatar is read back from the player's own data, which is why this waits for
            // SetCaptain to call back.
            Summary.Avatar = Friend.Self().Avatar;
            AvartarCell.Show(Summary.Avatar);
        }));
    }
}
