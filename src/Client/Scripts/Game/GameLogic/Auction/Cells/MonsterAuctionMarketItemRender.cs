/*
 * Joins two sources for a kind: the MarketItem with its count and average price, and the trade
 * table with its currency, price grid and period. setData needs a row in that table for the kind
 * and must run before OnRefresh. OnRefresh renews only the countdown, and only for kinds with a
 * time limit.
 */
namespace Pembra;

/// <summary>A kind on the market: how many are on offer, and what one goes for.</summary>
public class MonsterAuctionMarketItemRender : ItemRender
{
    /// <summary>
    /// Keeps the badge short: 150 auctions show as 99.
    /// </summary>
    const int MostShown = 99;

    public MonsterSDItemRender3 SelectItem = null!;
    public SceneObject DisableImg = null!, LimitGo = null!, LimitMask = null!, UpperRightNumGo = null!;
    public Text CountdownTxt = null!, UpperRightNumTxt = null!, CountTxt = null!;
    public AuctionTypeIconComponent AuctionIcon = null!;

    public AuctionManager.MarketItem Model { get; private set; } = null!;
    public TradeMonsterConfig AuctionConfig { get; private set; } = null!;

    public override void setData(object? d)
    {
        base.setData(d);
        Model = (AuctionManager.MarketItem)d!;
        AuctionConfig = GameConfig.TradeMonsterMap.findById(Model.DescId)!;
        SelectItem.setData(GameConfig.MonsterMap.findById(Model.DescId));
        LimitGo.SetActive(AuctionConfig.TimeLimit);
        DisableImg.SetActive(Model.Count <= 0);
        // Only a kind with a time limit and nothing on offer gets this mask; DisableImg covers
        // each kind with nothing on offer.
        LimitMask.SetActive(AuctionConfig.TimeLimit && Model.Count <= 0);
        UpperRightNumGo.SetActive(Model.Count > 0);
        UpperRightNumTxt.text = $"{Math.Min(Model.Count, MostShown)}";
        // With no average to go by, the table's initial price stands in; either is put on the
        // kind's price grid.
        CountTxt.text = Numbers.Amount(AuctionConfig.OnGrid(Model.AvgPrice > 0 ? Model.AvgPrice : AuctionConfig.PriceInit));
        AuctionIcon.SetIconType(AuctionConfig.TradeCurrency);
        OnRefresh();
    }

    /// <returns>Whether the kind's trading period is over.</returns>
    public bool OnRefresh()
    {
        if (!AuctionConfig.TimeLimit) return false;
        var left = AuctionManager.TimeLeftUntil(AuctionConfig.OpenTime.end);
        CountdownTxt.text = left > TimeSpan.Zero
            ? MonsterAuctionScreen.GetAuctionLeftString(left, isAuctionTime: false, isOff: false)
            : LocManager.DialogString("auction_time_complete_label");
        // The answer comes from IsTraded and not from the time left, which only chooses the text.
        return !AuctionManager.IsTraded(AuctionConfig);
    }
}
