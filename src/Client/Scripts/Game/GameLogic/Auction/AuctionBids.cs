/*
 * Lists the player's bids and lets the player claim what has come of them. Load fetches the bids,
 * wraps each in a row and fills the list; renderMyBidding calls it on demand, the PatientQuestion
 * quietly. A claim starts to fade its row and asks the server meanwhile: success books the change
 * and tells the player, failure loads the list again. Rows that have faded stay in the list with
 * height 0.
 */
using Pembra.Rpc;
using static Pembra.AuctionManager;

namespace Pembra;

/// <summary>The bids tab: what the player has won, and the money that comes back from bids that lost.</summary>
public class AuctionBids : Component
{
    const float RowHeight = 273;

    public BaseList MyBiddingList = null!;
    public SceneObject MyBiddingEmptyGo = null!;
    public OnUpdateComponent MyBiddingUpdator = null!;

    readonly PatientQuestion news;
    List<MyAuctionModelWithItemRemoveStatus> rows = [];
    bool canRefreshMyBidding = true;

    public AuctionBids() => news = new(ended => Load(ended, isQuiet: true));

    protected override void Created()
    {
        MyBiddingList.CellSizeCallback = (row, size, _) => size with { Y = ((MyAuctionModelWithItemRemoveStatus)row).ItemRemoved ? 0 : RowHeight };
        MyBiddingList.CellRenderCallback = cell => ((MyBiddingItemRender)cell).CardClaimClickedAction = onMyBiddintCardClaimClicked;
        MyBiddingUpdator.OnUpdateAction = refreshMyBidding;
    }

    public void renderMyBidding()
    {
        // One load on demand at a time. Load is given the same callback for success and failure,
        // so the gate opens again either way.
        if (!canRefreshMyBidding || !this.IsAlive()) return;
        canRefreshMyBidding = false;
        MyBiddingEmptyGo.SetActive(false);
        Load(() => canRefreshMyBidding = true, isQuiet: false);
    }

    void Load(Action ended, bool isQuiet) => AuctionManager.Instance.GetMyBiddingSummary(bids =>
    {
        ended();
        if (!this.IsAlive()) return;
        rows = bids.ConvertAll(bid => new MyAuctionModelWithItemRemoveStatus(bid) { AfterFadeAction = afterMyBiddingItemFade });
        MyBiddingList.SetListData(rows);
        MyBiddingEmptyGo.SetActive(rows.Count == 0);
    }, ended, isQuiet);

    void onMyBiddintCardClaimClicked(MyBiddingItemRender cell)
    {
        var row = cell.MyBiddingModel;
        var bid = row.BiddingModel;
        MyBiddingList.FadeRow(row, () => row.AfterFadeAction?.Invoke(row));
        AuctionManager.Instance.ClaimMyBidding(bid.AuctionId, change =>
        {
            Apply(change);
            // WalletChange is keyed by the currency's number; without an entry the refund reads 0.
            // It is shown just when no monster came with the change.
            int refund = change.WalletChange?.GetValueOrDefault((int)bid.TradeCurrency) ?? 0;
            string message = change.Monsters is [var monster, ..]
                ? VLoc.T2("dialog", "claim_bid_success_monster_label", "name", LocManager.MonsterName(monster.DescId))
                : AuctionTypeIconComponent.Priced("claim_bid_currency_back_label", refund, bid.TradeCurrency);
            DiaplayErrorDialog(message, null);
        }, failed: renderMyBidding);
    }

    void afterMyBiddingItemFade(MyAuctionModelWithItemRemoveStatus row)
    {
        row.ItemRemoved = true;
        // Faded rows are still in the list, so empty means that all are removed: with two of three
        // faded the hint stays hidden.
        MyBiddingEmptyGo.SetActive(rows.TrueForAll(other => other.ItemRemoved));
    }

    /// <summary>
    /// Count visits every cell in use, where Any would stop at the first that says true and leave
    /// the rest without their refresh.
    /// </summary>
    void refreshMyBidding() => news.AskWhile(MyBiddingList.UsedItems().Count(cell => ((MyBiddingItemRender)cell).OnRefresh()) > 0);
}
