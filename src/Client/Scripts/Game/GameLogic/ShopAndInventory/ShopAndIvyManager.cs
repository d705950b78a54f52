namespace Pembra;

/// <summary>Stand-in until the shop is built: it keeps the day's goods as they came at start-up.</summary>
public class ShopAndIvyManager
{
    public static ShopAndIvyManager Instance { get; } = new();

    public Dictionary<string, int> ActiveGoodsIds { get; private set; } = [];

    public void InitActiveGoodsIds(Dictionary<string, int>? goods) => ActiveGoodsIds = goods ?? [];
    public void FilterGoods(Action<Dictionary<string, int>> callback, bool lockScreen) => callback(ActiveGoodsIds);
    public void UseRecoveryItem(string descId, Action? callback) => callback?.Invoke();

    public void UseItem(string descId, int count, Action? callback, Action? failed = null) =>
        Call("item.use", descId, count, failed, _ =>
        {
            ItemCache.RemoveItem(descId, count);
            callback?.Invoke();
        });

    public void BuyGoodsNew(string descId, int count, int price, Action<string?>? callback, bool showReward, Action? failed = null) =>
        Call("goods.buyV3", descId, count, failed, answer =>
        {
            var change = answer.GetField<Rpc.UserPropertiesChange>("u");
            Player.Instance.HandlerRewards(change, null, "", isFree: true);
            Player.Instance.Wallet.UpdateWalletChanges(change.WalletChange, isDelta: false);
            callback?.Invoke(null);
        });

    static void Call(string method, string id, int count, Action? failed, Action<RawResponse> done) =>
        JRPC.Call(method, new() { ["id"] = id, ["count"] = count }, (success, answer) =>
        {
            if (success) done(answer);
            else answer.ErrorWindowCloseCallback = failed;
        });
}
