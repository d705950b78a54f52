/*
 * Pages the active item trades through a snapping scroll, three cells to a page. The outer render
 * keeps the list it last drew and compares it with the current one on refresh: a change rebuilds
 * the pages, otherwise the active pages pass the refresh down to their cells.
 */
namespace Pembra;

/// <summary>The item trades, three to a page.</summary>
public class GachaScrollTradeItemRender : ItemRender
{
    const int PerPage = 3;

    public SnapScroll TradeItemSnap = null!;
    public LocImage TitleLocImg = null!;

    List<GachaTradeItemConfig> savedDataSource = [];
    /// <summary>
    /// Set by the scroll's own callback; until then a refresh doesn't ask it for its pages.
    /// </summary>
    bool snapInited;

    protected override void Created()
    {
        base.Created();
        TradeItemSnap.SnapInitedAction = () => snapInited = true;
        TitleLocImg.SetNativeSize();
        renderTrades();
    }

    public void renderTrades()
    {
        savedDataSource = ActiveTrades();
        if (savedDataSource.Count == 0) return;
        // Seven trades make pages of 3, 3 and 1; ElementAtOrDefault fills the two empty places of
        // the last with null.
        TradeItemSnap.setDataProvider([.. savedDataSource.Chunk(PerPage).Select(page =>
            new GachaScrollTradeSnapItemRenderModel(page[0], page.ElementAtOrDefault(1), page.ElementAtOrDefault(2)))]);
    }

    public void OnRefresh()
    {
        if (!ActiveTrades().SequenceEqual(savedDataSource)) renderTrades();
        else if (snapInited) TradeItemSnap.GetActiveItemRenders().ForEach(page => ((GachaScrollTradeSnapItemRender)page).OnRefresh());
    }

    /// <summary>
    /// The cells parse the reward and look up the currency without checking, so trades that would
    /// fail either are dropped here.
    /// </summary>
    static List<GachaTradeItemConfig> ActiveTrades() => GameConfig.GetActiveGachaItemTrades()
        .FindAll(trade => BattleReward.Parse(trade.MonsterId) != null && Wallet.CurrencyConvertMap.ContainsKey(trade.Currency));
}

public record GachaScrollTradeSnapItemRenderModel(
    GachaTradeItemConfig? Config1, GachaTradeItemConfig? Config2, GachaTradeItemConfig? Config3);

/// <summary>One of those pages.</summary>
public class GachaScrollTradeSnapItemRender : ItemRender
{
    public SceneObject[] ItemHolders = [];

    /// <summary>
    /// Built on first use and then kept, one cell for each holder, so that later data reuses them.
    /// </summary>
    GachaScrollTradeItemItemRender[] TradeItemItemRenders => field ??= Array.ConvertAll(ItemHolders, holder =>
        SceneObjectHelper.CreateScaleToParentUI<GachaScrollTradeItemItemRender>("UI/Gacha/GachaScrollTradeItemItemRender", holder)!);

    public GachaScrollTradeSnapItemRenderModel? Model { get; private set; }

    public override void setData(object? d)
    {
        base.setData(d);
        Model = (GachaScrollTradeSnapItemRenderModel)d!;
        foreach (var (slot, trade) in new[] { Model.Config1, Model.Config2, Model.Config3 }.Index())
        {
            // The holder is switched off for a null trade, as its cell still exists and may hold
            // an earlier one.
            ItemHolders[slot].SetActive(trade != null);
            if (trade != null) TradeItemItemRenders[slot].setData(trade);
        }
    }

    public void OnRefresh() => Array.ForEach(TradeItemItemRenders, cell => cell.OnRefresh());
}
