/*
 * Asks the player to confirm a trade at the tower, as the dialog that TowerTradeItemRender opens
 * through GachaConfirmView.Ask before it sends anything to the server.
 */
namespace Pembra;

/// <summary>Sets the price of one or ten trades against the player's event points.</summary>
public class TowerTradeConfirmView : GachaConfirmView
{
    public Text EventPtNeededTxt = null!, EventPtOwndedTxt = null!;
    public Image CurrencyImg = null!;

    public void setData(TowerTradeItemModel offer, bool isTen)
    {
        // The price depends on the trades made so far, so TradeTimes has to be up to date when the
        // dialog opens. The second key of the title and of the button is for a player with too few
        // points.
        Compare(offer.Config.PriceOf(offer.TradeTimes, isTen), Player.Instance.Wallet.EventSummonPoints);
        Write(EventPtNeededTxt, "tower_trade_point_needed_label");
        Write(EventPtOwndedTxt, "tower_trade_point_owned_label");
        Write(TitleTxt, "tower_trade_confirm_label", "tower_trade_not_enough_label");
        Write(GachaButtonTxt, "trade_label", "close_label");
        TowerEventIconDownloader.ShowOn(CurrencyImg);
    }
}
