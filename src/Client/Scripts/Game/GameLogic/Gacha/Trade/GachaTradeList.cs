/*
 * Lists the open monster trades from top to bottom and puts the paged item trades under them.
 * renderGachaTrades builds everything anew and records the rows; updateGradeInfo, run by the
 * update component, compares those rows with the trades now active and either rebuilds or just
 * refreshes texts. A change of gold apples refreshes the balance and the item trades.
 */
namespace Pembra;

/// <summary>The trade tab: a row for each monster on offer, and the item trades below them.</summary>
public class GachaTradeList : BaseView
{
    /// <summary>
    /// One tall and one short row start at 54 and 554, the item trades at 982, and the content ends
    /// at 1362.
    /// </summary>
    const float FirstTop = 54, TallRow = 500, ShortRow = 428, ItemsHeight = 380;

    public ScrollRect2 TradeScroll = null!;
    public SceneObject GachaTradeGo = null!;    // holds the rows
    public Text GoldAppleTxt = null!;
    public OnUpdateComponent TradeOnUpdate = null!;

    readonly List<GachaTradeItemRender> rows = [];
    GachaScrollTradeItemRender? itemTrades;
    /// <summary>
    /// Stays true after the first listing with content, so a list that has emptied since is still
    /// watched and can fill again.
    /// </summary>
    bool hasHadRows;

    public Action<RawResponse>? ShowTradeResult { get; set; }

    /// <summary>Told after each listing whether there is anything to trade.</summary>
    public Action<bool>? Listed { get; set; }

    public static List<GachaTradeConfig> getActiveGachaTrades()
    {
        var now = GameTimeZoneInfo.Current.now();
        return [.. GameConfig.GachaTradeMap.Where(IsActive).OrderBy(trade => trade.Order)];

        // Point trades depend on PvP being enabled and a team being set, so they stay listed when
        // sold out; others go once closed or used up.
        bool IsActive(GachaTradeConfig trade) => trade.CurrencyType == Currency.PvpPoint
            ? PVPManager.EnablePVP() && Player.Instance.Team.HasPvPTeam()
            : trade.IsOpen(now) && !trade.ReachBuyLimit();
    }

    public override void Init() => TradeOnUpdate.OnUpdateAction = updateGradeInfo;

    public override void ConfigListeners()
    {
        NotificationCenter.UpdateGoldApple += renderGoldAppleInfo;
        // The event tells of later changes only, so the current balance is drawn here.
        renderGoldAppleInfo();
    }

    public override void RemoveListeners() => NotificationCenter.UpdateGoldApple -= renderGoldAppleInfo;

    public void renderGoldAppleInfo()
    {
        GoldAppleTxt.text = VLoc.T2("dialog", "gold_apple_own_info", "n", Numbers.Amount(Player.Instance.Wallet.GoldApple));
        itemTrades?.OnRefresh();
    }

    public void renderGachaTrades()
    {
        Player.Instance.RefreshGachaTradeStatus();
        SceneObjectHelper.ClearUI(GachaTradeGo);
        rows.Clear();
        // Its node went with the cleared holder, and no refresh may reach it until a new one is
        // made.
        itemTrades = null;

        float top = FirstTop;
        foreach (var trade in getActiveGachaTrades())
        {
            float height = GachaTradeItemRender.HasTitle(trade) ? TallRow : ShortRow;
            var row = Add<GachaTradeItemRender>("UI/Gacha/GachaTradeItemRender", top, height);
            // These two come before setData, which already reads ParentScroll.
            row.ParentScroll = TradeScroll;
            row.ShowTradeResult = ShowTradeResult;
            row.setData(trade);
            rows.Add(row);
            top += height;
        }
        if (Runtime.getOrDefaultBool("enable.new.gacha.trade", false) && GameConfig.GetActiveGachaItemTrades().Count > 0)
        {
            itemTrades = Add<GachaScrollTradeItemRender>("UI/Gacha/GachaScrollTradeItemRender", top, ItemsHeight);
            itemTrades.TradeItemSnap.SnapParent = TradeScroll;
            top += ItemsHeight;
        }
        TradeScroll.m_Content!.Height = top;
        bool hasRows = rows.Count > 0 || itemTrades != null;
        hasHadRows |= hasRows;
        Listed?.Invoke(hasRows);
    }

    public void updateGradeInfo()
    {
        Player.Instance.RefreshGachaTradeStatus();
        if (!hasHadRows) return;

        // The comparison minds order as well as content, so a trade that opens, closes, sells out
        // or moves rebuilds the list.
        if (!getActiveGachaTrades().SequenceEqual(rows.Select(row => row.Config))) renderGachaTrades();
        else UpdateTimes();
    }

    public void UpdateTimes()
    {
        rows.ForEach(row => row.updateTime());
        itemTrades?.OnRefresh();
    }

    T Add<T>(string template, float top, float height) where T : Component
    {
        var holder = new SceneObject("Holder", GachaTradeGo);
        // Anchored to the upper edge at full width; since y grows upwards, a top of 554 becomes
        // -554.
        holder.SetRect(new(0, 1), new(1, 1), new(0.5f, 1), new(0, -top), new(0, height));
        return SceneObjectHelper.CreateStretchUI<T>(template, holder)!;
    }
}
