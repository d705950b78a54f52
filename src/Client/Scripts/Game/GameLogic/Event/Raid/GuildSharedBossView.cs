namespace Pembra;

/// <summary>
/// The bosses that guild mates have shared, one card below the other. One that escapes goes, and a new call for help comes in by itself;
/// for all else the view is made anew.
/// </summary>
public class GuildSharedBossView : BaseView
{
    readonly List<GuildSharedBossItemRender> cards = [];

    public static bool CanShow() => EventManager.GetCurrentEventConfig(false) is { EventType: EventType.Raid }
        && !string.IsNullOrEmpty(Player.Instance.GuildId) && EventManager.GetCurrentEventPhase(true) is EventPhase.Start or EventPhase.Half;

    public static GuildSharedBossView? Show(SceneObject holder) =>
        CanShow() ? SceneObjectHelper.CreateStretchUI<GuildSharedBossView>("UI/Guild/GuildSharedBossView", holder) : null;

    public override void CreateChildren() => EventAssetsLoadingUI.CheckEventAssetsDownload(_ => Fetch());

    public override void ConfigListeners() => NotificationCenter.AlertManagerUpdate += AnswerCall;

    public override void RemoveListeners() => NotificationCenter.AlertManagerUpdate -= AnswerCall;

    void Fetch() => RaidEventManager.Instance.GetGuildSharedState(LayOutCards);

    void AnswerCall()
    {
        if (AlertManager.Instance.NumAlertsForId(GuildManager.activeAlertKey) == 0) return;
        AlertManager.Instance.SetAlert(GuildManager.activeAlertKey, "", 0);
        Fetch();
    }

    void LayOutCards()
    {
        if (!this.IsAlive()) return;
        cards.ForEach(card => card.Node.Destroy());
        cards.Clear();
        float height = 0;
        foreach (var boss in RaidEventManager.Instance.SharedRaidList.Where(boss => boss.Filter()))
        {
            var card = SceneObjectHelper.CreateUI<GuildSharedBossItemRender>("UI/Guild/GuildSharedBossItemRender", Node)!;
            card.Node.AnchoredPosition = new(0, -height);
            card.setData(boss);
            card.TimeTxt.CountDownFinished = LayOutCards;
            cards.Add(card);
            height += card.Node.Height;
        }
        AlertManager.Instance.SetAlert(GuildManager.activeAlertKey, "", 0);
        NotificationCenter.RaiseSharedBossViewChange(height);
    }
}
