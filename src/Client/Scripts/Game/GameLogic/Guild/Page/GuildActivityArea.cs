/*
 * Switches the tab between the guild raid and the shared bosses. Render decides which each time
 * the tab is enabled, or when Show brings another guild while it is visible. The raid view is
 * created through a callback and kept until it is outdated or the guild is replaced without it;
 * the shared bosses are rebuilt on every refresh. Both views are null while they are not open, and
 * the checks rely on that.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>The third tab of the player's guild: the guild raid while one is on, otherwise the bosses that members have shared.</summary>
public class GuildActivityArea : Component
{
    public SceneObject SharedBossContent = null!, SharedBossHolder = null!, ActivityContent = null!, GuildRaidArea = null!;
    public LocText EmptyLabel = null!;
    public Toggle PnToggle = null!;
    public Button RefreshBtn = null!;

    GuildSharedBossView? guildSharedBossView;
    GuildRaidMainView? guildRaidMainView;

    public GuildDetailsModel? GuildDetails { get; private set; }

    protected override void Created()
    {
        RefreshBtn.Click += RebuildSharedBosses;
        PnToggle.Changed += isOn => PushNotificationManager.Instance.ChangeAndSavePnSetting(PushNotificationType.ShareRaidBoss, isOn);
    }

    protected override void Enabled()
    {
        // Subscribed only while the tab is enabled, and removed in Disabled with the same two
        // handlers, so a hidden tab doesn't rebuild its list.
        NotificationCenter.SharedBossTimeout += RebuildSharedBosses;
        NotificationCenter.SharedBossViewChange += FitSharedBosses;
        RaidEventManager.Instance.IsSharedFromEventPage = false; // a fight that starts here ends here
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_SHOW_ALL);
        Render();
    }

    protected override void Disabled()
    {
        NotificationCenter.SharedBossTimeout -= RebuildSharedBosses;
        NotificationCenter.SharedBossViewChange -= FitSharedBosses;
    }

    /// <summary>A hidden tab is drawn when it next shows.</summary>
    public void Show(GuildDetailsModel guild)
    {
        // Compares references: the same object, changed in place, causes no redraw.
        if (guild == GuildDetails) return;
        GuildDetails = guild;
        // A raid view that is still current takes the new guild and refreshes, which spares
        // closing and opening it again.
        if (Node.IsActive && guildRaidMainView is { IsOutdated: false } raid)
        {
            raid.GuildDetails = guild;
            raid.onRefreshEventState();
            return;
        }
        // A raid view left from the old guild must not survive, because Render opens a new one
        // only when the field is null.
        CloseGuildRaid();
        if (Node.IsActive) Render();
    }

    void Render()
    {
        bool isGuildRaid = GuildRaidEventManager.IsOn;
        GuildRaidArea.SetActive(isGuildRaid);
        SharedBossContent.SetActive(!isGuildRaid);
        AlertManager.Instance.RemoveAlertById(GuildManager.activeAlertKey, 1);
        // Has to come before the null check below, so that an outdated view is replaced in the
        // same pass.
        if (guildRaidMainView?.IsOutdated == true) CloseGuildRaid();
        if (isGuildRaid && guildRaidMainView is null) GuildRaidEventManager.Instance.SyncAndShowWithIntro(OpenGuildRaid);
        if (isGuildRaid) return;

        PnToggle.Node.SetActive(EventManager.IsCurrentEventActive(false));
        PnToggle.SetSilently(PushNotificationManager.Instance.IsPnOpened(PushNotificationType.ShareRaidBoss));
        RebuildSharedBosses();
    }

    void OpenGuildRaid() => EventAssetsLoadingUI.CheckEventAssetsDownload(_ =>
    {
        // By the time of this callback the area may be destroyed or hidden, or an earlier callback
        // may have opened the view already.
        if (!this.IsAlive() || !Node.IsActive || guildRaidMainView != null) return; // once hidden, it is opened when it next shows
        MusicManager.PlayMusic(MusicManager.BGM_Home); // a drama or a download has ended it
        guildRaidMainView = SceneObjectHelper.CreateStretchUI<GuildRaidMainView>("UI/Guild/GuildRaidMainView", GuildRaidArea)!;
        guildRaidMainView.GuildDetails = GuildDetails;
    });

    void CloseGuildRaid()
    {
        guildRaidMainView?.Remove();
        guildRaidMainView = null;
    }

    void RebuildSharedBosses()
    {
        guildSharedBossView?.Remove();
        guildSharedBossView = GuildSharedBossView.Show(SharedBossHolder);
        RefreshBtn.Node.SetActive(guildSharedBossView != null);
        // Without a current event config there is no level to compare, and the else branch picks
        // the text. With a minimum of 20, a player of level 15 is told of the level, one of level
        // 20 is not.
        if (EventManager.GetCurrentEventConfig(true)?.MinUserLevel is { } level && Player.Instance.Level < level)
            EmptyLabel.SetLocale("guild_raid_needs_level", "level", level);
        else EmptyLabel.SetLocale(guildSharedBossView is null ? "guild_no_event_label" : "guild_no_shared_boss_label");
        EmptyLabel.Node.SetActive(guildSharedBossView is null);
    }

    void FitSharedBosses(float height)
    {
        // Adds the holder's offset to the list's height: anchored at -80 with a list of 400, the
        // content becomes 480 high.
        ActivityContent.Height = height - SharedBossHolder.AnchoredY;
        EmptyLabel.Node.SetActive(height == 0);
    }
}
