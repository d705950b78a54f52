/*
 * Shows the player's event points and a page for each trade offer. SetParent has to come before
 * Show, because the offers take the parent scroll as it stands when their pages are built.
 */
namespace Pembra;

/// <summary>What the tower's points buy, a page for each offer.</summary>
public class TowerEventTradeView : BaseView
{
    public AssetRawImage TitleBG = null!;
    public Text TradeInfoTxt = null!;
    public SnapScroll TradeSnap = null!;

    public override void Init() => TitleBG.SetImageData("events/tower/tower_title_bg");

    public void SetParent(ScrollRect2 page) => TradeSnap.SnapParent = page;

    public void Show(TowerStateModel state)
    {
        updateTradeInfo();
        renderTradeItems(state);
    }

    void updateTradeInfo()
    {
        // Each offer also gets this method as its callback, which may come after the view is gone.
        // It renews the points alone; the pages and their order stay until the next Show.
        if (!this.IsAlive()) return;
        TradeInfoTxt.text = VLoc.T2("dialog", "tower_main_trade_info", "num", Numbers.Amount(Player.Instance.Wallet.EventSummonPoints));
    }

    void renderTradeItems(TowerStateModel state) => TradeSnap.setDataProvider(
    [
        .. GameConfig.TowerTradeMap.allValue
            .Select(row => new TowerTradeItemModel(row)
            {
                CanTrade = TowerEventManager.Instance.StoryData.CanTrade(row.FinishChapter),
                TradeTimes = state.TowerTradeTimes.GetValueOrDefault(row.DescId),
                Callback = updateTradeInfo,
                SkillSnapParent = TradeSnap.SnapParent,
            })
            // First what is open, then what is locked; in both, what is sold out comes last.
            .OrderByDescending(offer => offer.CanTrade).ThenBy(offer => offer.TradeLeftTimes == 0).ThenBy(offer => offer.Config.Order),
    ]);
}
