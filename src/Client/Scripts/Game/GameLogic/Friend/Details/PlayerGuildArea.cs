/*
 * Draws the guild lines of a profile and carries out what the viewer may do to the shown member.
 * Render gets up to two roles from ButtonsFor and stores them, and a press hands the stored role
 * to Ask. Once the question is confirmed, GuildManager is called and its result code comes back to
 * Appointed, Dismissed or Left. These adjust the screen's details, and the first two also the
 * opener's GuildDetails, so that the pages agree without another fetch. Screen must be set before
 * Render is called.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>
/// None has to stay the zero value, because ButtonsFor returns default to mean no buttons.
/// </summary>
public enum GuildBtnRole { None, Transfer, Upgrade, Downgrade, Quit, Dismiss }

/// <summary>The part of a player's page that names their guild, with what the viewer's own office lets them do about it.</summary>
public class PlayerGuildArea : Component
{
    public Text GuildName = null!, GuildRoleTxt = null!;
    public Button GuildNameBtn = null!, GuildBtn1 = null!, GuildBtn2 = null!;
    public LocText GuildBtn1Txt = null!, GuildBtn2Txt = null!;
    public SceneObject Words = null!, Buttons = null!;

    GuildBtnRole guildBtn1Role, guildBtn2Role;

    public FriendDetailScreen Screen { get; set; } = null!;

    FriendDetailModel Details => Screen.FriendDetails;
    string ShownId => Screen.Summary.PlayerId;
    static Player Me => Player.Instance;
    static GuildManager Guilds => GuildManager.Instance;

    protected override void Created()
    {
        GuildNameBtn.Click += OpenGuild;
        GuildBtn1.Click += () => Ask(guildBtn1Role);
        GuildBtn2.Click += () => Ask(guildBtn2Role);
    }

    /// <summary>
    /// Depends only on its arguments. Say A leads a guild, B is its elder and C a plain member: A
    /// sees Transfer and Downgrade on B's page, and Upgrade and Dismiss on C's. B sees only Dismiss
    /// on C's page, and C sees nothing on B's.
    /// </summary>
    public static (GuildBtnRole First, GuildBtnRole Second) ButtonsFor(FriendDetailModel shown, string viewerId, string viewerGuildId)
    {
        string shownId = shown.Summary!.PlayerId;
        if (string.IsNullOrEmpty(shown.GuildId)) return default;
        // Tested before the guilds are compared, so a player's own page offers Quit whatever
        // viewerGuildId holds, and to a leader too.
        if (shownId == viewerId) return (GuildBtnRole.None, GuildBtnRole.Quit);
        if (shown.GuildId != viewerGuildId) return default;
        if (viewerId == shown.LeaderId)
            return shownId == shown.ElderId ? (GuildBtnRole.Transfer, GuildBtnRole.Downgrade) : (GuildBtnRole.Upgrade, GuildBtnRole.Dismiss);
        return viewerId == shown.ElderId && shown.Role == GuildRole.MEMBER ? (GuildBtnRole.None, GuildBtnRole.Dismiss) : default;
    }

    public void Render()
    {
        Node.SetActive(true);
        bool hasGuild = !string.IsNullOrEmpty(Details.GuildId);
        GuildName.text = LocManager.Labelled(LocManager.DialogString("player_belonged_to_guild_label"), hasGuild ? Details.GuildName : "NA");
        GuildRoleTxt.text = LocManager.Labelled(LocManager.DialogString("player_guild_role_label"), SocialManager.GetRoleLocName(Details.Role));
        GuildRoleTxt.Node.SetActive(hasGuild);
        GuildNameBtn.Interactable = hasGuild;

        (guildBtn1Role, guildBtn2Role) = Screen.RankMode ? default : ButtonsFor(Details, Me.PlayerId, Me.GuildId);
        Show(GuildBtn1, GuildBtn1Txt, guildBtn1Role);
        Show(GuildBtn2, GuildBtn2Txt, guildBtn2Role);
        // While the details name an elder, the promotion stays visible but can't be pressed.
        GuildBtn1.Interactable = guildBtn1Role != GuildBtnRole.Upgrade || string.IsNullOrEmpty(Details.ElderId);
        bool hasButtons = guildBtn1Role != GuildBtnRole.None || guildBtn2Role != GuildBtnRole.None;
        // Without buttons the name takes over their room: words of width 300 and buttons of 200
        // give it 500. With at least one button it keeps 300.
        GuildName.Node.Width = Words.Width + (hasButtons ? 0 : Buttons.Width);
    }

    /// <summary>
    /// The last arm serves Dismiss but would also catch None, which is why Show asks for no words
    /// when the role is None.
    /// </summary>
    static (string Label, string Question) WordsOf(GuildBtnRole role) => role switch
    {
        GuildBtnRole.Transfer => ("transfer_label", "guild_transfer_leader_notice_label"),
        GuildBtnRole.Upgrade => ("promote_label", "guild_promote_elder_notice_label"),
        GuildBtnRole.Downgrade => ("demote_manager_label", "guild_demote_elder_notice_label"),
        GuildBtnRole.Quit => ("exit_guild_label", "guild_leave_notice_label"),
        _ => ("dismiss_from_guild_label", "guild_kick_member_notice_label"),
    };

    static void Show(Button button, LocText label, GuildBtnRole role)
    {
        button.Node.SetActive(role != GuildBtnRole.None);
        if (role != GuildBtnRole.None) label.SetLocale(WordsOf(role).Label);
    }

    GenericDialog Confirm(string titleKey, string questionKey, Action confirmed) =>
        Notices.AskAbout(Details.Summary!.Name, titleKey, questionKey, confirmed).AskedBy(this);

    void Ask(GuildBtnRole role)
    {
        // Promotion goes its own way because its question may have to name the present elder, who
        // must be fetched first.
        if (role == GuildBtnRole.Upgrade) AskToPromote();
        else Confirm("title_notice", WordsOf(role).Question, () =>
        {
            // Each call but the last acts on the guild at once. Quit only leads on to Warn, which
            // asks a second time in words that depend on the number of members.
            switch (role)
            {
                case GuildBtnRole.Transfer: Guilds.TransferLeader(ShownId, code => Appointed(code, GuildRole.LEADER)); break;
                case GuildBtnRole.Downgrade: Guilds.DemoteToMember(ShownId, code => Appointed(code, GuildRole.MEMBER)); break;
                case GuildBtnRole.Dismiss: Guilds.KickMember(ShownId, Dismissed); break;
                case GuildBtnRole.Quit: Warn(); break;
            }
        });
    }

    // Somebody may hold the office who makes room, and then the question names them.
    void AskToPromote() => Guilds.GetGuildDetails(Details.GuildId, (_, guild) =>
    {
        if (!this.IsAlive()) return;
        // Null when no guild came back, when it has no elder, or when the elder isn't among its
        // members; the plain promotion question is used then.
        string? elder = guild?.Members.GetValueOrDefault(guild.Elder ?? "")?.Name;
        string question = elder is null ? WordsOf(GuildBtnRole.Upgrade).Question : "guild_replace_elder_notice_label";
        Confirm("title_notice", question, () => Guilds.PromoToManager(ShownId, code => Appointed(code, GuildRole.ELDER)))
            .SetLocReplacements(new() { ["name"] = Details.Summary!.Name, ["elder"] = elder });
    });

    // A guild goes with its last member.
    void Warn() => Guilds.GetGuildDetails(null, (code, guild) =>
    {
        // The code decides what follows: Left changes the local state only for 0 or
        // UserNotInAnyGuild, and any other code leaves the membership as it was.
        if (guild is null)
        {
            GuildRefusals.Explain(code);
            Left(code);
        }
        else if (this.IsAlive())
        {
            // Two or more members give the ordinary warning, a single one the warning for the last
            // member.
            string warning = guild.Members.Count > 1 ? "quit_guild_message_label" : "quit_last_guild_message_label";
            Confirm("warn_label", warning, () => Guilds.QuitGuild(Left));
        }
    });

    void Appointed(GameErrorCodes code, GuildRole role)
    {
        GuildRefusals.Explain(code);
        if (code != 0 || !this.IsAlive()) return;

        Details.Role = role;
        // For a new leader this value lasts only until the block below, where the viewer, who led
        // the guild until now, becomes the elder.
        Details.ElderId = role == GuildRole.ELDER ? ShownId : "";
        Screen.GuildDetails?.SetRole(ShownId, role);
        if (role == GuildRole.LEADER)
        {
            Details.LeaderId = ShownId;
            Details.ElderId = Me.PlayerId;
            Screen.GuildDetails?.SetRole(Me.PlayerId, GuildRole.ELDER);
        }
        // Works out the buttons again from the changed details. After a transfer the viewer is
        // elder and the shown player leader, so both buttons disappear.
        Render();
    }

    void Dismissed(GameErrorCodes code)
    {
        if (!this.IsAlive()) return;
        if (code != 0)
        {
            GuildRefusals.Explain(code)?.SetButtonCallbacks(PushGuild);
            return;
        }
        Details.Role = GuildRole.DELETED;
        // Done before going back, so that the member list underneath no longer holds the dismissed
        // player.
        Screen.GuildDetails?.RemoveMember(ShownId);
        Screen.onBack();
    }

    void Left(GameErrorCodes code)
    {
        // Being in no guild already counts as having left, since the outcome is the same.
        if (code is not (0 or GameErrorCodes.UserNotInAnyGuild)) return;
        Me.EnterGuild("");
        Details.GuildId = null;
        // Only the drawing depends on this component. The player's own membership is cleared even
        // if the page was closed in the meantime.
        if (this.IsAlive()) Render();
        GuildScreen.Show(0, null);
    }

    void OpenGuild()
    {
        if (Screen.PvpMode) return;
        // From the player's own page or a ranking the guild screen is opened, with null in place
        // of the id for the viewer's own guild. Other openers get the guild's details pushed from
        // this screen.
        if (Screen.CaptainMode || Screen.RankMode) GuildScreen.Show(0, Details.GuildId == Me.GuildId ? null : Details.GuildId);
        else PushGuild();
    }

    void PushGuild() => GuildDetailsScreen.Push(Screen, Details.GuildId);
}
