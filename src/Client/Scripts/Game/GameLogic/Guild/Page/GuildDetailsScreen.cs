using System.Text.Json;
using Pembra.Rpc;

namespace Pembra;

/// <summary>
/// A guild's page; its data is a <see cref="GuildDetailsModel"/> or a list's <see cref="GuildModel"/>. The player's own has three tabs,
/// any other only the first, with a button to get in.
/// </summary>
public class GuildDetailsScreen : SceneScreen
{
    const string TemplatePath = "Guild/GuildDetailsScreen";
    const int InfoTab = 0, BoardTab = 1;
    const float OwnInfoHeight = 334, OtherInfoHeight = 302, RoomForApplyBtn = 96;

    public Toggle[] GuildToggles = null!;
    public SceneObject BaseInfoArea = null!, MembersArea = null!;
    public GuildChatArea ChatInfoArea = null!;
    public GuildActivityArea ActivityArea = null!;
    public BaseList GuildMembersList = null!;
    public Button ManageBtn = null!, GuildReqBtn = null!;
    public GuildApplyButton ApplyGuildBtn = null!;

    bool selfGuild;

    /// <summary>For the next page of the player's own guild: above 1 the activity tab, otherwise the board.</summary>
    public static int NeedToShowTab { get; set; }

    public GuildDetailsModel? GuildDetails { get; private set; }

    // Other scenes have this page too, but not the screens behind it.
    bool IsInGuildScene => SceneType == typeof(GuildScreenType);

    /// <summary>Pushes the page above a screen. From a scene that has no such page it leads to the guild's.</summary>
    public static void Push(UIScreen from, string? guildId) => GuildManager.Instance.GetGuildDetails(guildId, (code, guild) =>
    {
        GuildRefusals.Explain(code);
        if (guild is null || !from.IsAlive()) return;
        int key = from.Scene.KeyOf(TemplatePath);
        if (key > 0) from.PushScreen(key, guild)?.ShowBackBtn(true);
        else NotificationCenter.RaiseChangeScene(GameState.GAME_GUILD, GuildScreenType.GUILD_Details_SCREEN, guild);
    });

    public override void Init()
    {
        base.Init();
        SceneAtlasKey = "Guild";
        IsContentScreen = true;
        GuildToggles.OnChanged(showAreas);
        ManageBtn.Click += () => Reload(OpenForm);
        GuildReqBtn.Click += () => OpenOffice(GuildScreenType.GUILD_Requests_SCREEN);
        GuildMembersList.CellSizeCallback = (row, size, _) =>
            row is GuildDetailsModel guild ? size with { Y = guild.IsOwn ? OwnInfoHeight : OtherInfoHeight } : size;
        GuildMembersList.CellRenderCallback = cell => ((GuildBaseInfoMemberItemRender)cell).Info?.Donation.AfterDonationCallback = renderBaseInfo;
        GuildMembersList.ItemClickedEvent += onRowClicked;
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        renderContent();
    }

    public override void ConfigListeners()
    {
        ChatManager.Instance.MessageEvent += onWhisperMessage;
        ChatManager.Instance.ConnectEvent += CatchUp;
        BlockMenuBadge(selfGuild);
    }

    public override void RemoveListeners()
    {
        if (ChatManager.Exists)
        {
            ChatManager.Instance.MessageEvent -= onWhisperMessage;
            ChatManager.Instance.ConnectEvent -= CatchUp;
        }
        BlockMenuBadge(false);
    }

    public override void ReSetData(object? data)
    {
        base.ReSetData(data);
        if (isCreated) renderContent();
    }

    public override void OnRefresh()
    {
        if (GuildDetails is null) return;
        renderGuildDetails();
        CatchUp();
        if (selfGuild && GuildToggles[InfoTab].IsOn) Reload(); // a second page of the guild may have stood above, and raised the day's price
    }

    public override void OnHardwareBackButtonPressed() => Game.ShowHome();

    public void ShowChatView() => GuildToggles[BoardTab].IsOn = true;

    public void ShowActivityView() => GuildToggles[GuildScreen.ActivityTab].IsOn = true;

    public void ShowPlayer(Friend player) => FriendDetailScreen.Show(player, PVPFrom.Guild)?.GuildDetails = GuildDetails;

    // While the board can hear, the menu bar doesn't count its messages as unread.
    static void BlockMenuBadge(bool block)
    {
        if (Game.Exists) Game.Instance.GameMenuInstance?.BlockChatAlertUpdate = block;
        if (block) AlertManager.Instance.SetAlert(GuildManager.unreadChatAlertKey, AlertManager.MoreCategory, 0);
    }

    void renderContent()
    {
        var given = m_data as GuildDetailsModel;
        bool wasOwn = selfGuild;
        selfGuild = given?.IsOwn == true;
        if (!selfGuild) ShowBackBtn(true);

        foreach (var tab in GuildToggles.Skip(BoardTab)) tab.Node.SetActive(selfGuild);
        MembersArea.OffsetMin = new(0, selfGuild ? 0 : RoomForApplyBtn);
        BlockMenuBadge(selfGuild);
        if (given != null) Take(given);
        else GuildManager.Instance.GetGuildDetails(((GuildModel)m_data!).GuildId, onDetails);

        if (!selfGuild) GuildToggles[InfoTab].IsOn = true;
        else if (NeedToShowTab > BoardTab) ShowActivityView();
        else if (!wasOwn) ShowChatView();
        if (selfGuild) NeedToShowTab = 0;
    }

    void onDetails(GameErrorCodes code, GuildDetailsModel? guild)
    {
        if (!this.IsAlive()) return;
        if (code == GameErrorCodes.UserNotInAnyGuild) GuildScreen.ShowLobbyWithoutGuild();
        else if (guild != null) Take(guild);
        else GuildRefusals.Explain(code)?.AskedBy(this).SetButtonCallbacks(onBack); // a list may name one that is gone
    }

    void Take(GuildDetailsModel guild)
    {
        GuildDetails = guild;
        if (selfGuild)
        {
            SetData(guild);
            var player = Player.Instance;
            player.WhisperConnectInfo = guild.RpcWhisper ?? player.WhisperConnectInfo;
            ChatManager.Instance.RefreshConnectInfo();
            player.GuildRequest = guild.RequestsCount;
            AlertManager.Instance.SetAlert(GuildManager.numGuildRequestsAlertKey, AlertManager.MoreCategory, guild.RequestsCount);
        }
        renderGuildDetails();
    }

    void renderGuildDetails()
    {
        var guild = GuildDetails!;
        var role = selfGuild ? guild.Self?.Role : null;
        renderBaseInfo();
        ApplyGuildBtn.Show(selfGuild ? null : guild);
        ManageBtn.Node.SetActive(role is GuildRole.LEADER or GuildRole.ELDER);
        GuildReqBtn.Node.SetActive(role == GuildRole.LEADER || role == GuildRole.ELDER && !guild.Summary.IsPublic);
        if (role is null) return;

        ChatInfoArea.Show(guild.ChatsModel);
        ActivityArea.Show(guild);
    }

    void renderBaseInfo()
    {
        if (!this.IsAlive()) return;
        var guild = GuildDetails!;
        var members = guild.Members.Values
            .OrderBy(member => member.PlayerId != guild.LeaderId)
            .ThenBy(member => member.Role != GuildRole.ELDER)
            .ThenByDescending(member => member.Donation);
        GuildMembersList.SetDataAndScrollToOriginIndex([guild, .. members]);
    }

    void showAreas(int index, bool isOn)
    {
        if (!isOn) return;
        BaseInfoArea.SetActive(index == InfoTab);
        ChatInfoArea.Node.SetActive(index == BoardTab);
        if (index == GuildScreen.ActivityTab && !IsInGuildScene) GuildScreen.Show(index);
        else ActivityArea.Node.SetActive(index == GuildScreen.ActivityTab);
        if (index == InfoTab && selfGuild) Reload();
    }

    // Members come, go and donate while the page is open. The board goes on as it is, with what failed to be sent.
    void Reload(Action? shown = null) => GuildManager.Instance.GetGuildDetails(null, (code, fresh) =>
    {
        if (fresh?.Summary.GuildId == GuildDetails!.Summary.GuildId) fresh.ChatsModel = GuildDetails.ChatsModel;
        onDetails(code, fresh);
        if (fresh != null && this.IsAlive()) shown?.Invoke();
    });

    // Saving sends every field, so the form has to start from what the guild's other officer has left there.
    void OpenForm()
    {
        if (ManageBtn.Node.IsActive) OpenOffice(GuildScreenType.GUILD_Info_Modify_SCREEN);
    }

    void onRowClicked(ItemRender cell)
    {
        if (cell.data is GuildMemberModel member && member != GuildDetails!.Self)
            ShowPlayer(new() { PlayerId = member.PlayerId, Name = member.Name, Avatar = member.Avatar, STR = member.Str });
    }

    void onWhisperMessage(Whisper.Message message)
    {
        if (message.Channel == ChatManager.SideDataChannel) FollowOffice(message);
        if (message.Channel != GuildManager.guildChatChannel || m_data is not GuildDetailsModel { IsOwn: true }) return;
        if (message.GetPayloadAs<GuildBbsComment>() is not { } comment) return;
        ChatInfoArea.Hear(comment);
        bool isMine = comment.UserId == Player.Instance.PlayerId;
        bool concernsPage = comment.Type switch
        {
            GuildMessageType.System => isMine || GuildToggles[InfoTab].IsOn, // a new office of one's own has its buttons
            GuildMessageType.Event => !isMine && GuildToggles[GuildScreen.ActivityTab].IsOn,
            _ => false,
        };
        if (concernsPage) Reload();
    }

    // Whoever is an officer no more has no requests to answer. Nothing else says so.
    void FollowOffice(Whisper.Message message)
    {
        if (!ManageBtn.Node.IsActive || message.GetPayloadAs<Dictionary<string, JsonElement>>() is not { } news) return;
        if (news.TryGetValue(nameof(ClientEventType.GuildMessage), out var requests) && $"{requests}" == "0") Reload();
    }

    void CatchUp()
    {
        if (selfGuild) ChatInfoArea.CatchUp();
    }

    void OpenOffice(GuildScreenType screen)
    {
        if (!IsInGuildScene) NotificationCenter.RaiseChangeScene(GameState.GAME_GUILD, GuildScreenType.GUILD_Details_SCREEN, GuildDetails);
        NotificationCenter.RaiseChangeScene(GameState.GAME_GUILD, screen, GuildDetails);
    }
}
