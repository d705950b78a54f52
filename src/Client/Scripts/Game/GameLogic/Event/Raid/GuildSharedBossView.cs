/*
 * Keeps a column of cards in step with the bosses in RaidEventManager's SharedRaidList.
 * CreateChildren makes the first fetch, and from then on Frame has a quiet one made while the
 * guild's alert count is above zero. Each answer rebuilds all cards, sets that alert to zero and
 * announces the new height.
 */
namespace Pembra;

/// <summary>
/// The bosses that guild mates have shared, one card below the other. One that escapes goes, and a new call for help comes in by itself;
/// for all else the view is made anew.
/// </summary>
public class GuildSharedBossView : BaseView
{
    readonly List<GuildSharedBossItemRender> cards = [];
    readonly PatientQuestion news;
    /// <summary>
    /// Holds the quiet questions back until the first fetch has ended, so that the two don't
    /// overlap.
    /// </summary>
    bool isOpening = true;

    public GuildSharedBossView() => news = new(ended => Fetch(ended, isQuiet: true));

    public static bool CanShow() => EventManager.GetCurrentEventConfig(false) is { EventType: EventType.Raid }
        && !string.IsNullOrEmpty(Player.Instance.GuildId) && EventManager.GetCurrentEventPhase(true) is EventPhase.Start or EventPhase.Half;

    public static GuildSharedBossView? Show(SceneObject holder) =>
        CanShow() ? SceneObjectHelper.CreateStretchUI<GuildSharedBossView>("UI/Guild/GuildSharedBossView", holder) : null;

    public override void CreateChildren() =>
        EventAssetsLoadingUI.CheckEventAssetsDownload(_ => Fetch(() => isOpening = false, isQuiet: false));

    protected override void Frame()
    {
        if (!isOpening) news.AskWhile(AlertManager.Instance.NumAlertsForId(GuildManager.activeAlertKey) > 0);
    }

    void Fetch(Action ended, bool isQuiet) => RaidEventManager.Instance.GetGuildSharedState(() =>
    {
        // Comes before the check that the view is alive, so the end is reported even if the player
        // has left.
        ended();
        LayOutCards();
    }, ended, isQuiet);

    void LayOutCards()
    {
        if (!this.IsAlive()) return;
        cards.ForEach(card => card.Node.Destroy());
        cards.Clear();
        float height = 0;
        foreach (var boss in RaidEventManager.Instance.SharedRaidList.Where(boss => boss.Filter()))
        {
            var card = SceneObjectHelper.CreateUI<GuildSharedBossItemRender>("UI/Guild/GuildSharedBossItemRender", Node)!;
            // Cards hang downwards from the top: after a first card of height 200 the second
            // stands at -200.
            card.Node.AnchoredPosition = new(0, -height);
            card.setData(boss);
            // Rebuilds from the list already held, without asking the server, and relies on Filter
            // to leave out the boss whose time is up.
            card.TimeTxt.CountDownFinished = LayOutCards;
            cards.Add(card);
            height += card.Node.Height;
        }
        // Frame asks for as long as this count is above zero, so laying out the cards has to reset
        // it.
        AlertManager.Instance.SetAlert(GuildManager.activeAlertKey, "", 0);
        NotificationCenter.RaiseSharedBossViewChange(height);
    }
}
