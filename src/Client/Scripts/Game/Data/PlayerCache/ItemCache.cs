namespace Pembra;

/// <summary>The player's items with their counts.</summary>
public class ItemCache : DataCache<InventoryBaseModel, ItemCache>
{
    public static InventoryBaseModel GetOrCreate(string id)
    {
        if (!ContainsKey(id)) Add(InventoryBaseModel.CreateModel(id));
        return Instance[id];
    }

    public static void IncreaseItem(string id, int count)
    {
        if (count > 0) GetOrCreate(id).Count += count;
    }

    public static void RemoveItem(string id, int count)
    {
        if (Get(id) is not { } item) return;

        item.Count -= count;
        if (item.Count <= 0) Remove(id);
    }

    public static void ApplyReward(BattleReward reward)
    {
        if (reward.Type == RewardType.Item) IncreaseItem(reward.RewardItem, reward.RewardCount);
    }

    public static int GetItemCountByType(ItemType type) => Get(GameConfig.GetItemsConfig(type)?.DescId)?.Count ?? 0;
}
