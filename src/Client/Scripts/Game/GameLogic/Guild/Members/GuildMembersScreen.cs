/*
 * Loads the members of the guild it was opened with, stores them in that guild's model and lists
 * those still present. Each row gets the same model when it is rendered. The static doQuitGuild
 * needs no open screen: it acts on the player's own guild and ends in the lobby.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>A guild's members alone, the least generous first. Its data is a <see cref="GuildDetailsModel"/>. No screen leads here.</summary>
public class GuildMembersScreen : SceneScreen
{
    public LocText MembersInfoTxt = null!;
    public BaseList MemberList = null!;

    GuildDetailsModel GuildDetails => (GuildDetailsModel)m_data!;

    public static void doQuitGuild() => GuildManager.Instance.QuitGuild(code =>
    {
        // UserNotInAnyGuild counts as success, since the player is out either way; any other
        // refusal leaves the membership alone.
        if (code is not (0 or GameErrorCodes.UserNotInAnyGuild)) return;
        Player.Instance.EnterGuild("");
        GuildScreen.ShowLobby();
    });

    public override void Init()
    {
        base.Init();
        SceneAtlasKey = "Guild";
        IsContentScreen = true;
        MemberList.CellRenderCallback = cell =>
        {
            var row = (MemberItemRender)cell;
            row.GuildDetails = GuildDetails;
            row.TransferLeaderCallback = MemberList.ReloadDataAndScrollToOriginIndex;
        };
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        var guild = GuildDetails.Summary;
        MembersInfoTxt.SetLocale("guild_member_info_label", "count", guild.MemberCount, "limit", guild.MemberLimit);
        GuildManager.Instance.GetGuildMembers(guild.GuildId, members =>
        {
            if (!this.IsAlive()) return;
            GuildDetails.SetMembers(members);
            // The model gets all members, deleted ones included; only the list leaves those out.
            var present = members.Values.Where(member => member.Role != GuildRole.DELETED);
            // Role decides first, in the enum's order. Within one role, donations of 50 and 10
            // show as 10, then 50.
            MemberList.SetListData(present.OrderBy(member => member.Role).ThenBy(member => member.Donation));
        });
    }
}
