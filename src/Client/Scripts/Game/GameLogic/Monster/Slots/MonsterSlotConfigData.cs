namespace Pembra;

/// <summary>One slot as the panel shows it.</summary>
/// <param name="Index">Counted from 1.</param>
/// <param name="Level">The owner's level at which it opens.</param>
public record MonsterSlotViewData(int Index, int Level, bool IsOpen, MonsterSlotModel? SlotData);

/// <summary>How many slots the monsters of a rarity have.</summary>
public record MonsterSlotConfigData(int rarity, int num)
{
    static Dictionary<int, MonsterSlotConfigData> slotData => field ??= SlotRules.ParseCounts(GameConst.MonsterSlotLVConfig)
        .ToDictionary(entry => entry.Key, entry => new MonsterSlotConfigData(entry.Key, entry.Value));

    public static MonsterSlotConfigData? GetSlotConfigData(int rarity) => slotData.GetValueOrDefault(rarity);

    public static List<MonsterSlotViewData>? GetSlotList(MonsterModel monster) =>
        GetSlotConfigData(monster.Rarity)?.CreateSlotList(monster);

    /// <summary>The placed monsters stand from the first slot on, without gaps.</summary>
    public List<MonsterSlotViewData> CreateSlotList(MonsterModel monster)
    {
        var placed = monster.GetSlotList() ?? [];
        List<MonsterSlotViewData> slots = [];
        for (int index = 1; index <= num; index++)
        {
            int level = SlotRules.OpeningLevel(index, GameConst.MonsterMainSlotLV);
            bool isOpen = monster.Level >= level;
            slots.Add(new(index, level, isOpen, isOpen ? placed.ElementAtOrDefault(index - 1) : null));
        }
        return slots;
    }
}
