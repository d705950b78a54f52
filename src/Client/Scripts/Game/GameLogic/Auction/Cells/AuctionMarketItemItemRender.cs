/*
 * Lays out a list cell once per auction in setData, by whether the player made the auction or
 * leads it, and then keeps it current through OnRefresh. OnRefresh touches only the countdown and
 * the look of an ended auction, so it builds on the state that setData left. The cell sends no bid
 * itself: its two buttons pass the cell to callbacks that whoever uses it must set.
 */
namespace Pembra;

/// <summary>One auction of a kind, or the line that parts the player's own from the others.</summary>
public class AuctionMarketItemItemRender : ItemRender
{
    /// <summary>
    /// Heights for RePosY: -1 leaves room for the countdown texts, -11 is for when they are hidden.
    /// </summary>
    const float PriceAboveCountdown = -1, PriceAlone = -11;

    public SceneObject ItemDetailsGo = null!, EmptyItemGo = null!, ButtonArea = null!, PriceLine = null!;
    public Text CurrentPriceLabelTxt = null!, CurrentPriceTxt = null!, CountdownLabelTxt = null!, CountdownTxt = null!, StatusTxt = null!;
    public Button BidBtn = null!, FixedPriceBtn = null!;
    public AuctionTypeIconComponent AuctionIcon = null!;

    public AuctionManager.MyAuctionModel? Model { get; private set; }
    public Action<AuctionMarketItemItemRender>? BidMarketItemAction { get; set; }
    public Action<AuctionMarketItemItemRender>? BidMarketItemWithFixedPriceAction { get; set; }

    bool IsOwn => Model?.CreatedPlayerId == Player.Instance.PlayerId;
    bool IsLeading => Model?.CurrentPriceBidPlayerId == Player.Instance.PlayerId;

    protected override void Created()
    {
        BidBtn.Click += () => BidMarketItemAction?.Invoke(this);
        FixedPriceBtn.Click += () => BidMarketItemWithFixedPriceAction?.Invoke(this);
    }

    public override void setData(object? d)
    {
        base.setData(d);
        // Data that is not an auction, null included, turns the cell into the dividing line.
        Model = d as AuctionManager.MyAuctionModel;
        ItemDetailsGo.SetActive(Model != null);
        EmptyItemGo.SetActive(Model is null);
        if (Model is null) return;

        CurrentPriceLabelTxt.text = LocManager.DialogString(Model.HasBidder ? "auction_current_price_label" : "auction_start_price_label");
        CurrentPriceTxt.text = Numbers.Amount(Model.HasBidder ? Model.CurrentPrice : Model.StartPrice);
        AuctionIcon.SetIconType(Model.TradeCurrency);
        // The owner and the leading bidder get a status and a countdown where everybody else gets
        // the buttons.
        bool takesPart = IsOwn || IsLeading;
        StatusTxt.text = LocManager.DialogString(IsOwn ? "self_auction_items_label" : "auction_inbiding_label");
        StatusTxt.Node.SetActive(takesPart);
        ButtonArea.SetActive(!takesPart);
        CountdownLabelTxt.Node.SetActive(takesPart);
        CountdownTxt.Node.SetActive(takesPart);
        AuctionManager.RePosY(PriceLine, takesPart ? PriceAboveCountdown : PriceAlone);
        // Comes last, because for an ended auction it overrides the status and the buttons set
        // above.
        OnRefresh();
    }

    /// <returns>Whether the player's bid has won.</returns>
    public bool OnRefresh()
    {
        if (Model is null) return false;
        if (!Model.HasEnded)
        {
            CountdownTxt.text = MonsterAuctionScreen.GetAuctionLeftString(Model.TimeLeft, isAuctionTime: true, isOff: false);
            return false;
        }
        CountdownTxt.text = LocManager.DialogString("auction_time_complete_label");
        StatusTxt.text = LocManager.DialogString("auction_countdown_label");
        StatusTxt.Node.SetActive(true);
        ButtonArea.SetActive(false);
        // Stays true on each later call for a won auction, so a caller that acts on it must expect
        // repeats.
        return IsLeading && !IsOwn;
    }
}
