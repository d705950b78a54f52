namespace Pembra;

/// <summary>The bosses that guild mates have shared, one card below the other. It is never updated, only made anew.</summary>
public class GuildSharedBossView : BaseView
{
    public static bool CanShow() => EventManager.GetCurrentEventConfig(false) is { EventType: EventType.Raid }
        && !string.IsNullOrEmpty(Player.Instance.GuildId) && EventManager.GetCurrentEventPhase(true) is EventPhase.Start or EventPhase.Half;

    public static GuildSharedBossView? Show(SceneObject holder) =>
        CanShow() ? SceneObjectHelper.CreateStretchUI<GuildSharedBossView>("UI/Guild/GuildSharedBossView", holder) : null;

    public override void CreateChildren() =>
        EventAssetsLoadingUI.CheckEventAssetsDownload(_ => RaidEventManager.Instance.GetGuildSharedState(LayOutCards));

    void LayOutCards()
    {
        if (!this.IsAlive()) return;
        float height = 0;
        foreach (var boss in RaidEventManager.Instance.SharedRaidList)
        {
            var card = SceneObjectHelper.CreateUI<GuildSharedBossItemRender>("UI/Guild/GuildSharedBossItemRender", Node)!;
            card.Node.AnchoredPosition = new(0, -height);
            card.setData(boss);
            height += card.Node.Height;
        }
        AlertManager.Instance.SetAlert(GuildManager.activeAlertKey, "", 0);
        NotificationCenter.RaiseSharedBossViewChange(height);
    }
}
