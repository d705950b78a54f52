namespace Pembra.Bench;

static class Tonics
{
    /// <summary>What so many of an item give to a player whose bar holds <paramref name="bar"/>; 0 for an item that is no tonic.</summary>
    public static int Energy(ItemsConfig item, int count, int bar)
    {
        if (item.Type != ItemType.GutsRecovery || item.Recovery(count) is not var (amount, isPercent)) return 0;
        return isPercent ? amount * bar / 100 : amount;
    }
}
