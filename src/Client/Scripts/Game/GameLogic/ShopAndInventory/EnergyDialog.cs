namespace Pembra;

/// <summary>A message over the three energy items. The greatest of them shows only to a player who owns one.</summary>
public abstract class EnergyDialog : BaseDialog
{
    const float PairOffset = 115, PulseScale = 1.15f, PulseTime = 0.1f;

    public Text Message = null!;
    public EnergyNotEnoughItemRender Item3 = null!, Item2 = null!, Item1 = null!;

    protected static int Energy => Player.Instance.PlayerEnergyData.EnergyData.Count;

    protected abstract string Words { get; }

    protected void Fill(Action<ItemsConfig, Action>? useItem = null)
    {
        Message.Follow(() => Words); // energy grows meanwhile, and nobody should buy what is there already
        foreach (var (slot, itemId) in new[] { (Item3, "3"), (Item2, "2"), (Item1, "1") })
        {
            slot.AfterItemUsedCallback = AfterItemUsed;
            slot.UseItemCallback = useItem;
            slot.SetItem(GameConfig.GetItemsConfig(itemId)!);
        }
        PlaceSlots();
    }

    protected virtual void AfterItemUsed()
    {
        PlaceSlots();
        this.Sequence()
            .Append(Message.Node.TweenScale(PulseScale, PulseTime).OnComplete(() => Message.text = Words))
            .Append(Message.Node.TweenScale(1, PulseTime));
    }

    void PlaceSlots()
    {
        if (Item3.IsOwned) return;
        Item3.Node.SetActive(false);
        Item2.Node.LocalX = -PairOffset;
        Item1.Node.LocalX = PairOffset;
    }
}
