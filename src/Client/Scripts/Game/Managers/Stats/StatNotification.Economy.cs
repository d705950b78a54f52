/*
 * Announces gains and spending of items, coins, gold and points through static events, each paired
 * with a Send method that raises it with the same arguments. Listeners run on the caller's thread,
 * in the order they subscribed, before Send returns. A report with no listener is dropped and not
 * queued, so subscribe before the first one that matters. Amounts are forwarded unchecked, and no
 * balance changes here.
 */
namespace Pembra;

public static partial class StatNotification
{
    public static event Action<int, string>? TrackCoinsChange;
    public static void SendCoinsChange(int amount, string reason) => TrackCoinsChange?.Invoke(amount, reason);

    public static event Action<string?, int, bool, string?>? TrackGetItem;
    /// <summary>
    /// Both itemId and from may reach listeners as null; from is null whenever the caller leaves it
    /// out.
    /// </summary>
    public static void SendGetItem(string? itemId, int num, bool isFree, string? from = null) =>
        TrackGetItem?.Invoke(itemId, num, isFree, from);

    public static event Action<int, bool, string?>? TrackGetCoin;
    public static void SendGetCoin(int num, bool isFree, string? from = null) => TrackGetCoin?.Invoke(num, isFree, from);

    public static event Action<int, bool, string?>? TrackGetGold;
    public static void SendGetGold(int num, bool isFree, string? from = null) => TrackGetGold?.Invoke(num, isFree, from);

    public static event Action<int, bool, string?>? TrackGetGoldApple;
    public static void SendGetGoldApple(int num, bool isFree, string? from = null) => TrackGetGoldApple?.Invoke(num, isFree, from);

    public static event Action<int, bool, string?>? TrackGetFreePt;
    public static void SendGetFreePt(int num, bool isFree, string? from = null) => TrackGetFreePt?.Invoke(num, isFree, from);

    public static event Action<int, bool, string?>? TrackGetEventPt;
    /// <summary>
    /// eventId has no default, unlike the from of the other gains, so a caller with no event must
    /// pass null explicitly.
    /// </summary>
    public static void SendGetEventPt(int num, bool isFree, string? eventId) => TrackGetEventPt?.Invoke(num, isFree, eventId);

    public static event Action<int>? TrackGetPvpPoint;
    public static void SendGetPvpPoint(int num) => TrackGetPvpPoint?.Invoke(num);

    public static event Action<string, int>? TrackConsumeItem;
    public static void SendConsumeItem(string itemId, int num) => TrackConsumeItem?.Invoke(itemId, num);

    public static event Action<int>? TrackConsumeCoin;
    public static void SendConsumeCoin(int num) => TrackConsumeCoin?.Invoke(num);

    public static event Action<int>? TrackDonateCoin;
    public static void SendDonateCoin(int num) => TrackDonateCoin?.Invoke(num);

    public static event Action<int, string>? TrackConsumeGoldShop;
    public static void SendConsumeGoldShop(int num, string goodsId) => TrackConsumeGoldShop?.Invoke(num, goodsId);

    public static event Action<int>? TrackConsumeGoldGacha;
    public static void SendConsumeGoldGacha(int num) => TrackConsumeGoldGacha?.Invoke(num);

    public static event Action<int, int>? TrackConsumeGoldCardbag;
    /// <summary>
    /// Both arguments are int, so swapping them still compiles: (5, 60) reports num 5 and newSize
    /// 60.
    /// </summary>
    public static void SendConsumeGoldCardbag(int num, int newSize) => TrackConsumeGoldCardbag?.Invoke(num, newSize);

    public static event Action<int, string>? TrackConsumeGoldApple;
    public static void SendConsumeGoldApple(int num, string tradeFor) => TrackConsumeGoldApple?.Invoke(num, tradeFor);
}
