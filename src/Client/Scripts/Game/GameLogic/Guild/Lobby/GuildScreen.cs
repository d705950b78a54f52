namespace Pembra;

/// <summary>The lobby, for a player without a guild. <see cref="Show"/> is the one door to everything about guilds.</summary>
public class GuildScreen : SceneScreen
{
    public const int ActivityTab = 2;

    public Button CreateBtn = null!, SearchBtn = null!;
    public BaseList RecommendedGuilds = null!;
    public SceneObject EmptyLabel = null!;

    static bool HasNone => Player.Instance.GuildId == "";

    // A profile opens a guild's page in its own scene.
    static bool IsOpen => Game.Instance.CurrentState == GameState.GAME_GUILD || Game.Instance.CurrentScene?.CurrentScreen is GuildDetailsScreen;

    /// <summary>Opens a guild's page; without an id the player's own on that tab, or the lobby when they have none.</summary>
    public static void Show(int tab, string? guildID = null) => GuildManager.Instance.GetGuildDetails(guildID, (code, guild) =>
    {
        if (guild != null)
        {
            if (guild.IsOwn) EnterOwn(guild, tab);
            NotificationCenter.RaiseChangeScene(GameState.GAME_GUILD, GuildScreenType.GUILD_Details_SCREEN, guild);
        }
        else if (guildID is null && code == GameErrorCodes.UserNotInAnyGuild)
        {
            ShowLobbyWithoutGuild();
            if (tab == ActivityTab) MessageTip.Show(LocManager.DialogString("guild_raid_needs_guild"), null, lockScreen: false);
        }
        else GuildRefusals.Explain(code);
    });

    public static void ShowLobby() => NotificationCenter.RaiseChangeScene(GameState.GAME_GUILD, GuildScreenType.GUILD_SCREEN);

    /// <summary>
    /// Leaves the lobby, or the pages of a guild, when somebody has let the player in or shown them the door.
    /// Elsewhere the player only hears of the door, in a quiet moment.
    /// </summary>
    public static void Follow()
    {
        if (IsOpen)
        {
            if (HasNone) GuildRefusals.Explain(GameErrorCodes.UserNotInAnyGuild);
            Show(0);
        }
        else if (HasNone) Game.WhenPlayerIsFree(() =>
        {
            if (HasNone) Notices.Insistent("title_notice", "guild_lost_label", "btn_ok");
        });
    }

    /// <summary>The server knows of no guild of the player's. If they thought they had one, they are told.</summary>
    public static void ShowLobbyWithoutGuild()
    {
        if (Player.Instance.EnterGuild("")) GuildRefusals.Explain(GameErrorCodes.UserNotInAnyGuild);
        ShowLobby();
    }

    public override void Init()
    {
        base.Init();
        SetRoot(true);
        IsContentScreen = true;
        CreateBtn.Click += AskToFound;
        SearchBtn.Click += () => PushScreen(GuildScreenType.GUILD_Join_SCREEN);
        RecommendedGuilds.SlideInWhenFilled();
        RecommendedGuilds.ItemClickedEvent += cell => PushScreen(GuildScreenType.GUILD_Details_SCREEN, cell.data);
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        GuildManager.Instance.GetRecommendedGuilds(guilds =>
        {
            if (!this.IsAlive()) return;
            RecommendedGuilds.SetListData(guilds.Values);
            EmptyLabel.SetActive(guilds.Count == 0);
        });
    }

    public override void OnHardwareBackButtonPressed() => Game.ShowHome();

    // Nothing may lead back to pages about a guild or an office that the player no longer has.
    static void EnterOwn(GuildDetailsModel guild, int tab)
    {
        var scene = Game.Instance.CurrentScene;
        bool isOpen = scene?.CurrentScreen is GuildDetailsScreen { GuildDetails: { IsOwn: true } open } && open.Summary.GuildId == guild.Summary.GuildId;
        if (!isOpen) scene?.ClearStack();
        Player.Instance.EnterGuild(guild.Summary.GuildId);
        GuildDetailsScreen.NeedToShowTab = tab;
    }

    void AskToFound()
    {
        var price = SceneObjectHelper.CreateUI<CreateGuildCoinConfirmView>("UI/Guild/CreateGuildCoinConfirmView")!;
        price.AskedBy(this).Ask(() =>
        {
            if (price.IsCoinEnough && this.IsAlive()) PushScreen(GuildScreenType.GUILD_Create_SCREEN);
        });
    }
}
