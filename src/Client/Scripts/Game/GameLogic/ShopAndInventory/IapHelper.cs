namespace Pembra;

/// <summary>Stand-in until purchases are built: it names the starter pack and has nothing on offer.</summary>
public static class IapHelper
{
    public const string StarterPackId = "velkorasoft_pembraprod_starterpack";

    public static IapItemConfig? StarterPackConfig => null;

    public static IapItemConfig? GetIapBannerConfig(string id) => null;

    public static void BuyMarketItem(IapItemConfig item, Action bought) { }
}
