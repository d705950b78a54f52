/*
 * Draws one guild member in a list cell and carries out what is decided about that member. setData
 * fills the cell and leaves the title to renderMemberRole, which can then be redrawn alone after a
 * change. doAction pairs each action with a question, a server call and the role it leads to.
 * Appoint asks, sends the call and, once the server agrees, writes the role into the GuildDetails
 * that other screens share.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>A member of a guild. Its template has no buttons for <see cref="doAction"/>: the player's profile offers the same.</summary>
public class MemberItemRender : ItemRender
{
    public enum ButtonRole { None, Transfer, Demote, Promote, Kick, Leave }

    public PlayerAvatar CardItemCell = null!;
    public Text NameTxt = null!, LevelTxt = null!, AtkTxt = null!;
    public LocText DonateTxt = null!, LastLoginTxt = null!, WorldBossTimesTxt = null!, TitleTxt = null!;
    public Image TitleDecorate = null!;
    public SceneObject OwnCard = null!;

    /// <summary>
    /// Read from the cell's data at each use, so it follows whichever row the cell shows. The cast
    /// allows nothing but a GuildMemberModel.
    /// </summary>
    public GuildMemberModel Model => (GuildMemberModel)data!;
    /// <summary>
    /// When this is null, the server calls still go out, but no role is updated on this side.
    /// </summary>
    public GuildDetailsModel? GuildDetails { get; set; }
    public Action? TransferLeaderCallback { get; set; }

    static GuildManager Guilds => GuildManager.Instance;

    protected override void Created() => CardItemCell.OnTouch(CardItemCell.ShowMonsterDetails);

    public override void setData(object? d)
    {
        base.setData(d);
        bool isSelf = Model.PlayerId == Player.Instance.PlayerId;
        OwnCard.SetActive(isSelf);
        CardItemCell.Show(Model.Avatar);
        NameTxt.text = Model.Name;
        LevelTxt.text = Numbers.Level(Model.Level);
        AtkTxt.text = $"STR:{Numbers.Amount(isSelf ? Player.Instance.Team.GetPlayerTeamSTR() : Model.Str)}"; // the server hears of it late
        DonateTxt.SetLocale("donation_info_label", "donate", Numbers.Amount(Model.Donation));
        LastLoginTxt.Node.SetActive(!isSelf);
        LastLoginTxt.SetLocale("friend_last_login_info_label", "time", LocManager.GetRalativeTimeText(Model.LastLoginTime, playerLastLogin: true));
        WorldBossTimesTxt.SetLocale("worldboss_in_times_info", "time", Model.WorldBossTimes);
        renderMemberRole();
    }

    public void renderMemberRole()
    {
        // Roles other than LEADER and ELDER share the plain member's title and background.
        var (key, sprite) = Model.Role switch
        {
            GuildRole.LEADER => ("guild_leader_label", "Guild3_Member_bg2"),
            GuildRole.ELDER => ("guild_vice_leader_label", "Guild3_Member_bg1"),
            _ => ("guild_member_label", "Share3_completeBG"),
        };
        TitleTxt.SetLocale(key);
        TitleDecorate.Sprite = SpritesCache.GetSpriteFrame(sprite);
    }

    public void doAction(ButtonRole action)
    {
        switch (action)
        {
            case ButtonRole.Transfer: Appoint("guild_transfer_leader_notice_label", Guilds.TransferLeader, GuildRole.LEADER); break;
            // The member's present role decides, not which of the two was passed: Promote on an
            // elder asks to demote, and Demote on a plain member asks to promote. This guarded
            // case has to stand before the next one, which accepts both without a condition.
            case ButtonRole.Demote or ButtonRole.Promote when Model.Role == GuildRole.ELDER:
                Appoint("guild_demote_elder_notice_label", Guilds.DemoteToMember, GuildRole.MEMBER);
                break;
            case ButtonRole.Demote or ButtonRole.Promote: Appoint("guild_promote_elder_notice_label", Guilds.PromoToManager, GuildRole.ELDER); break;
            case ButtonRole.Kick: Appoint("guild_kick_member_notice_label", Guilds.KickMember, GuildRole.DELETED); break;
            // Leave and None both end here. Quitting goes through GuildMembersScreen rather than
            // Appoint, so this cell writes no role for it.
            default: Ask("guild_leave_notice_label", GuildMembersScreen.doQuitGuild); break;
        }
    }

    void Ask(string questionKey, Action confirmed) => Notices.AskAbout(Model.Name, "title_notice", questionKey, confirmed).AskedBy(this);

    void Appoint(string questionKey, Action<string, Action<GameErrorCodes>> call, GuildRole role)
    {
        var member = Model; // the cell may show another by the time of the answer
        Ask(questionKey, () => call(member.PlayerId, code =>
        {
            // Comes before the return below, since a refused call is what needs explaining. After
            // a kick the window's buttons lead to the guild's own screen, after other actions to
            // the lobby.
            GuildRefusals.Explain(code)?.SetButtonCallbacks(role == GuildRole.DELETED ? () => GuildScreen.Show(0) : GuildScreen.ShowLobby);
            if (code != 0) return;

            // The two swap places: if an elder is made leader, the old leader becomes the elder.
            // This must run before the next line, which can change member.Role itself; in the
            // other order both would end up as LEADER.
            if (role == GuildRole.LEADER) GuildDetails?.SetRole(Player.Instance.PlayerId, member.Role);
            GuildDetails?.SetRole(member.PlayerId, role);
            // The shared model is updated even if the cell is gone by now; only the drawing and
            // the callback need it alive.
            if (!this.IsAlive()) return;
            renderMemberRole();
            if (role == GuildRole.LEADER) TransferLeaderCallback?.Invoke();
        }));
    }
}
