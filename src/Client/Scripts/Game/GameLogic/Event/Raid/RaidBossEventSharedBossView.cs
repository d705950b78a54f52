/*
 * Rebuilds the list of shared bosses from nothing whenever the guild changes, a boss times out or
 * the player asks for a refresh. Render swaps the list and settles what an empty one shows, while
 * Resize follows the list's own height.
 */
namespace Pembra;

/// <summary>The raid's tab of bosses that guild mates want help with.</summary>
public class RaidBossEventSharedBossView : BaseView
{
    public SceneObject ActivityContent = null!, SharedBossHolder = null!;
    public Button RefreshBtn = null!;
    public SceneObject EmptyNote = null!;

    GuildSharedBossView? guildSharedBossView;

    public override void Init()
    {
        RaidEventManager.Instance.IsSharedFromEventPage = true;
        RefreshBtn.Click += Render;
    }

    public override void CreateChildren() => Render();

    public override void ConfigListeners()
    {
        NotificationCenter.UpdateGuild += Render;
        NotificationCenter.SharedBossTimeout += Render;
        NotificationCenter.SharedBossViewChange += Resize;
    }

    public override void RemoveListeners()
    {
        NotificationCenter.UpdateGuild -= Render;
        NotificationCenter.SharedBossTimeout -= Render;
        NotificationCenter.SharedBossViewChange -= Resize;
    }

    void Render()
    {
        // The old list goes first, or two would share the holder.
        guildSharedBossView?.Remove();
        guildSharedBossView = GuildSharedBossView.Show(SharedBossHolder);
        // With no boss left to help, the alert that OnMessage in RaidEventManager sets has nothing
        // to point at.
        if (guildSharedBossView is null) AlertManager.Instance.RemoveAlertById(GuildManager.activeAlertKey);
        RefreshBtn.Node.SetActive(guildSharedBossView != null);
        EmptyNote.SetActive(guildSharedBossView is null);
        EmptyNote.GetInChildren<LocText>()!.SetLocale(string.IsNullOrEmpty(Player.Instance.GuildId) ? "raid_shared_no_guild" : "raid_shared_empty");
    }

    void Resize(float height)
    {
        // Subtracting the holder's anchor adds its offset when negative: height 500 with an anchor
        // of -120 gives 620.
        ActivityContent.Height = height - SharedBossHolder.AnchoredY;
        EmptyNote.SetActive(height == 0);
    }
}
