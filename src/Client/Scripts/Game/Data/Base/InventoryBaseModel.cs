namespace Pembra;

/// <summary>Something the player holds: a stack of items or a monster.</summary>
public class InventoryBaseModel : BaseData
{
    public int Count { get; set; }
    public bool IsSelected { get; set; }
    public bool IsBatchEnable { get; set; }
    public bool IsSellEnable { get; set; }
    public bool IsNew { get; set; }
    public bool UseEnable { get; set; }
    public bool IsFrag { get; set; }
    public bool IsLock { get; set; }

    /// <summary>How many of a monster's exceeds can no longer be undone.</summary>
    public int SliceOffset { get; set; }

    public static InventoryBaseModel CreateModel(string id) => new() { Id = id };
}
