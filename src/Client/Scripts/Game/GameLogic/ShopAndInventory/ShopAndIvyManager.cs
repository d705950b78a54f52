namespace Pembra;

/// <summary>Stand-in until the shop is built: it keeps the day's goods as they came at start-up.</summary>
public class ShopAndIvyManager
{
    public static ShopAndIvyManager Instance { get; } = new();

    public Dictionary<string, int> ActiveGoodsIds { get; private set; } = [];

    public void InitActiveGoodsIds(Dictionary<string, int>? goods) => ActiveGoodsIds = goods ?? [];
    public void FilterGoods(Action<Dictionary<string, int>> callback, bool lockScreen) => callback(ActiveGoodsIds);
    public void UseRecoveryItem(string descId, Action? callback) => callback?.Invoke();
}
