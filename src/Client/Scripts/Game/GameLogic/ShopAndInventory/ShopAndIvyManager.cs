using Pembra.Rpc;
using static Pembra.Rpc.Methods.Goods;
using static Pembra.Rpc.Methods.Item;

namespace Pembra;

/// <summary>Buys goods, uses items, and knows which goods are still to be had today.</summary>
public class ShopAndIvyManager
{
    Dictionary<string, int> activeGoodIds = [];
    Action<Dictionary<string, int>>? waiting;   // all who asked since the request for today's goods went out
    JRPC? askedThrough;                         // a restart ends it, and its request is never answered

    public static ShopAndIvyManager Instance { get; } = new();

    /// <summary>How often each limited goods may still be bought. Goods that are not listed have no limit.</summary>
    public IReadOnlyDictionary<string, int> ActiveGoodsIds => activeGoodIds;

    public ZonedDateTime? GoodsRefreshDay { get; private set; }

    public static ZonedDateTime Today => GameTimeZoneInfo.Current.now().StartOfDay();

    /// <param name="day">When the server was asked; a retry may bring its answer on a later one.</param>
    public void InitActiveGoodsIds(Dictionary<string, int>? activeIds, ZonedDateTime day)
    {
        activeGoodIds = activeIds ?? [];
        GoodsRefreshDay = day;
    }

    public bool IsAvailable(GoodsConfig goods) => activeGoodIds.GetValueOrDefault(goods.DescId, 1) > 0;

    /// <summary>Asks the server only once a day. After a failure nobody is called back.</summary>
    /// <param name="lockScreen">False for a question in the background, which fails in silence.</param>
    public void FilterGoods(Action<Dictionary<string, int>> callback, bool lockScreen)
    {
        if (GoodsRefreshDay is { } known && Today <= known) callback(activeGoodIds);
        else if (askedThrough == JRPC.Instance) waiting += callback;
        else
        {
            waiting = callback;
            askedThrough = JRPC.Instance;
            var day = Today;
            JRPC.Request<Dictionary<string, int>>(
                Filter_MethodName, [], left => OnFiltered(left, day), lockScreen, StopWaiting, isQuiet: !lockScreen);
        }
    }

    /// <param name="price">What the caller showed; the server charges its own.</param>
    /// <param name="callback">Gets the id of the item that was bought, if the goods held one.</param>
    /// <param name="showReward">A pop-up lays out what was bought.</param>
    /// <param name="failed">Runs when the error window closes.</param>
    public void BuyGoodsNew(string descId, int count, int price, Action<string?>? callback, bool showReward, Action? failed = null)
    {
        var day = Today;
        JRPC.Request(BuyV3_MethodName, new() { [BuyV3_Param_goodsDescId] = descId, [BuyV3_Param_count] = count }, answer =>
        {
            var bought = answer.DataAsObject<GoodsBuy>();
            var change = bought.UserChange ?? new();
            InitActiveGoodsIds(bought.GoodsFilter, day);
            if (descId == GameConst.HalfPriceDailyItem) AlertManager.ClearHalfPriceItemAlert();
            Player.Instance.TakeGoods(change);
            if (showReward) CustomRewardView.Show(change, "buy_success_title");

            callback?.Invoke(change.Items?.Keys.LastOrDefault());
            BannerManager.Instance.CheckRefresh(descId, Navigation.BuyGoods);
            StatNotification.SendConsumeGoldShop(count, descId);
        }, dismissed: failed);
    }

    /// <param name="failed">Runs when the error window closes.</param>
    public void UseItem(string descId, int count, Action? callback, Action? failed = null) =>
        JRPC.Request(Use_MethodName, new() { [Use_Param_descId] = descId, [Use_Param_count] = count }, _ =>
        {
            StatNotification.SendConsumeItem(descId, count);
            ItemCache.RemoveItem(descId, count);
            callback?.Invoke();
        }, dismissed: failed);

    /// <summary>The energy may pass its maximum.</summary>
    public void UseRecoveryItem(string descId, Action? callback, int count = 1) => UseItem(descId, count, () =>
    {
        if (GameConfig.GetItemsConfig(descId)?.Recovery(count) is var (amount, isPercent))
            Player.Instance.PlayerEnergyData.AddEnergy(amount, isPercent, isOverflow: true);
        callback?.Invoke();
    });

    /// <summary>Where the player's gold apples came from and went.</summary>
    public void GetMochiLog(Action<List<PlayLog>> done) => JRPC.Request(Methods.PlayerLog.MochiLog_MethodName, [], answer =>
        done(answer.DataAsObject<List<PlayLog>?>() ?? []));

    void OnFiltered(Dictionary<string, int> left, ZonedDateTime day)
    {
        var callbacks = waiting;
        StopWaiting();
        InitActiveGoodsIds(left, day);
        callbacks?.Invoke(activeGoodIds);
    }

    void StopWaiting()
    {
        waiting = null;
        askedThrough = null;
    }
}
