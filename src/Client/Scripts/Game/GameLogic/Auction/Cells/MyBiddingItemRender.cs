/*
 * Shows a bid as won, lost or still open. setData settles which it is and stores in CanDoCountdown
 * whether the bid is open; OnRefresh reads that flag to tell a bid that was settled when loaded
 * from one whose time ran out since. Claiming goes to a callback, and the row's ItemRemoved flag
 * then decides whether the cell can still be seen and tapped.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>A bid of the player's: running, won or lost.</summary>
public class MyBiddingItemRender : ItemRender
{
    const float PriceY = 40;

    public ClickCell CardItemCell = null!;
    public AuctionPriceLine MyBidPrice = null!;
    public Text CardNameTxt = null!, CountdownTxt = null!, CountdownValueTxt = null!, SoldTxt = null!, OverBidTxt = null!, ClaimBtnTxt = null!;
    public Button ClaimBtn = null!;
    public CanvasGroup ItemCanvasGroup = null!;

    public AuctionManager.MyAuctionModelWithItemRemoveStatus MyBiddingModel { get; private set; } = null!;
    public Action<MyBiddingItemRender>? CardClaimClickedAction { get; set; }

    protected override void Created()
    {
        CardItemCell.onPress += ShowKind;
        CardItemCell.onLongPress += ShowKind;
        ClaimBtn.Click += Claim;
    }

    public override void setData(object? d)
    {
        base.setData(d);
        MyBiddingModel = (AuctionManager.MyAuctionModelWithItemRemoveStatus)d!;
        var bid = MyBiddingModel.BiddingModel;
        bool hasWon = bid.State == AuctionState.Success && !bid.BidFail;
        // Kept on the row's model rather than in the cell, and needed by the claim button below
        // and by OnRefresh.
        MyBiddingModel.CanDoCountdown = !hasWon && !bid.BidFail;

        CardItemCell.setData(GameConfig.MonsterMap.findById(bid.DescId));
        CardNameTxt.text = LocManager.MonsterName(bid.DescId);
        // A lost bid shows what the player offered, any other the auction's current price.
        MyBidPrice.Show("auction_my_bid_label", bid.BidFail ? bid.MyPrice : bid.CurrentPrice, bid.TradeCurrency, PriceY);
        SoldTxt.Node.SetActive(hasWon);
        OverBidTxt.Node.SetActive(bid.BidFail);
        OverBidTxt.text =
            LocManager.DialogString(bid.State == AuctionState.Revoked ? "mybidding_revoke_by_owner_label" : "bid_price_is_exceeded_label");
        // A settled bid has something to collect: the monster if won, the currency if lost.
        ClaimBtn.Node.SetActive(!MyBiddingModel.CanDoCountdown);
        ClaimBtn.Interactable = !MyBiddingModel.ItemRemoved;
        ClaimBtnTxt.text = hasWon
            ? LocManager.DialogString("claim_monster_rewards_label")
            : VLoc.T2("dialog", "claim_item_back_label", "currency", AuctionTypeIconComponent.GetAcutionLocText(bid.TradeCurrency));
        // A removed row turns transparent but stays active.
        ItemCanvasGroup.Alpha = MyBiddingModel.ItemRemoved ? 0 : 1;
        OnRefresh();
    }

    /// <returns>Whether the auction has ended since the list was loaded.</returns>
    public bool OnRefresh()
    {
        var bid = MyBiddingModel.BiddingModel;
        // An open bid whose time has run out counts as neither running nor settled, and falls
        // through to the end of the method.
        bool isRunning = MyBiddingModel.CanDoCountdown && !bid.HasEnded;
        CountdownTxt.Node.SetActive(isRunning);
        CountdownValueTxt.Node.SetActive(isRunning);
        if (isRunning) CountdownValueTxt.text = MonsterAuctionScreen.GetAuctionLeftString(bid.TimeLeft, isAuctionTime: true, isOff: false);
        // Settled bids leave here with the texts from setData untouched.
        if (isRunning || !MyBiddingModel.CanDoCountdown) return false;

        OverBidTxt.Node.SetActive(true);
        OverBidTxt.text = LocManager.DialogString("auction_time_complete_label");
        // Repeated on later calls until setData brings a settled state; the claim button stays
        // hidden until then.
        return true;
    }

    void ShowKind(ClickCell _) => MonsterAuctionItemRender.ShowKind(MyBiddingModel.BiddingModel.DescId);

    void Claim()
    {
        // Disabled before the callback, so that a second tap can't claim again; setData enables it
        // unless the row is removed.
        ClaimBtn.Interactable = false;
        CardClaimClickedAction?.Invoke(this);
    }
}
