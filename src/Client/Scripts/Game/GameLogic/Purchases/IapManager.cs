using System.Globalization;
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Iap;

namespace Pembra;

/// <summary>Opens the store after start-up, knows what is on sale, and starts purchases. Ask <see cref="Initialized"/> first.</summary>
public class IapManager : SceneSingleton<IapManager>
{
    const float StartDelay = 3;

    static readonly Dictionary<string, string> CURRENCY_TO_LOCALE_MAP = new()
    {
        ["USD"] = "en-US",
        ["CAD"] = "en-CA",
        ["MXN"] = "es-MX",
        ["AUD"] = "en-AU",
        ["NZD"] = "en-NZ",
        ["JPY"] = "ja-JP",
        ["EUR"] = "fr-FR",
        ["CHF"] = "fr-CH",
        ["GBP"] = "en-GB",
        ["DKK"] = "da-DK",
        ["SEK"] = "sv-SE",
        ["CNY"] = "zh-CN",
        ["SGD"] = "zh-SG",
        ["HKD"] = "zh-HK",
        ["TWD"] = "zh-TW",
        ["NOK"] = "nb-NO",
        ["RUB"] = "ru-RU",
        ["TRY"] = "tr-TR",
        ["INR"] = "hi-IN",
        ["ILS"] = "he-IL",
        ["ZAR"] = "en-ZA",
        ["SAR"] = "ar-SA",
        ["AED"] = "ar-AE",
        ["IDR"] = "in-ID",
    };

    public StoreListenerImpl storeListener = null!;
    public Dictionary<string, IapPromotion> activePromitions = [];
    public Dictionary<string, IapItemConfig> activeItemConfig = [];

    // All of these go by the store's product ids.
    List<string> filteringConfigIds = [], activeConfigIds = [];
    Dictionary<string, IapItemConfig>? filteringActiveItemConfig;
    StoreController storeController = null!;

    /// <summary>Also safe to ask before there is a manager.</summary>
    public static bool IsOpen => Exists && Instance.Initialized;

    public bool Initialized => storeListener.Initialized;
    public StoreController Controller => storeController;
    public bool OverrideInfoFromStore => storeListener.OverrideFromStore;

    public bool IsPurchaseOnGoing
    {
        get
        {
            CheckInitialized();
            return storeListener.IsPurchaseOnGoing();
        }
    }

    /// <summary>The products on sale now.</summary>
    public Dictionary<string, IapItemConfig> ActiveItemsConfig
    {
        get
        {
            CheckInitialized();
            ComputeActiveItemsConfig();
            return activeItemConfig;
        }
    }

    public Dictionary<string, IapPromotion> ActiveItemPromotions
    {
        get
        {
            CheckInitialized();
            return activePromitions;
        }
    }

    int PlatformCode => (int)storeController.StoreFront.Platform();

    protected override void AfterAwake()
    {
        Node.Add<IapHelper>();
        storeController = Node.Add<StoreController>();
        storeListener = new StoreListenerImpl(PlatformCode);
        storeController.storeListener = storeListener; // a plug-in may report an old purchase before it is asked anything
        CallAfter(StartDelay, OpenStore);
    }

    /// <summary>For a store that gives an amount and no wording: as at home when it is the device's currency, else as in its country.</summary>
    public static string GetPriceInStoreLocale(decimal price, string currencyCode)
    {
        string code = currencyCode.ToUpperInvariant();
        var device = FindCulture(Platform.Locale.Replace('_', '-'));
        if (device is { IsNeutralCulture: false, Name: not "" } && new RegionInfo(device.Name).ISOCurrencySymbol == code)
            return FormatPrice(device, price);
        if (CURRENCY_TO_LOCALE_MAP.TryGetValue(code, out string? name) && FindCulture(name) is { } home) return FormatPrice(home, price);
        return $"{currencyCode} {price:F}";
    }

    public static void GetGoldLog(Action<List<PlayLog>> done) => JRPC.Request(Methods.PlayerLog.GoldLog_MethodName, [], answer =>
        done(answer.DataAsObject<List<PlayLog>?>() ?? []));

    /// <param name="lockScreen">The player waits for it. Otherwise the game asks in passing, and nobody notices a failure.</param>
    public void GetAllConfigIdsFromServer(Action<bool> next, bool lockScreen) =>
        JRPC.Request<IapInit>(GetItemIdsV2_MethodName, new() { [GetItemIdsV2_Param_p] = PlatformCode }, lists =>
        {
            if (!this.IsAlive()) return;
            filteringConfigIds = lists.AllItemIds ?? [];
            activeConfigIds = lists.ActiveItemIds ?? [];
            activePromitions = lists.Promotions ?? [];
            next(true);
        }, lockScreen, failed: this.WhileAlive(() => next(false)), isQuiet: !lockScreen);

    public StoreItemInfo? StoreItem(string itemSku) => storeListener.StoreItems?.GetValueOrDefault(itemSku);

    /// <summary>A product speaks with the words of its promotion, while it has one.</summary>
    public (string Name, string Description) Wording(IapItemConfig product) => activePromitions.TryGetValue(product.Sku, out var promotion)
        ? (VLoc.T("iapitem_promotion", promotion.DescId), VLoc.T("iapitem_promotion_desc", promotion.DescId))
        : (VLoc.T("iapitem_name", product.DescId), VLoc.T("iapitem_discription", product.DescId));

    /// <summary>False, and nothing happens, while another purchase is in progress.</summary>
    public bool BuyMarketItem(string sku, Dictionary<string, object?>? additionalProperties, PurchaseListener purchaseListener)
    {
        CheckInitialized();
        if (!storeListener.SetPurchaseListener(purchaseListener, sku)) return false;
        storeController.BuyMarketItem(sku, additionalProperties);
        return true;
    }

    public void CheckInitialized()
    {
        if (!Initialized) throw new InvalidOperationException("StoreControllerIsNot Initialized");
    }

    void OpenStore() => GetAllConfigIdsFromServer(success =>
    {
        if (success) storeController.Initialize(Player.Instance.PlayerId, filteringConfigIds, storeListener);
        else CallAfter(StartDelay, OpenStore);
    }, lockScreen: false);

    // What is offered at all is settled once; which of that is on sale follows the server.
    public void ComputeActiveItemsConfig()
    {
        IEnumerable<string> offered = filteringConfigIds;
        if (OverrideInfoFromStore) offered = storeListener.StoreItems?.Keys.ToList() ?? [];
        filteringActiveItemConfig ??= offered.Distinct()
            .Select(sku => GameConfig.IapItemMap.allValue.FirstOrDefault(row => row.Sku == sku)).OfType<IapItemConfig>()
            .ToDictionary(row => row.Sku);
        activeItemConfig = filteringActiveItemConfig.Where(item => activeConfigIds.Contains(item.Key)).ToDictionary();
    }

    static CultureInfo? FindCulture(string name)
    {
        try
        {
            return CultureInfo.GetCultureInfo(name, predefinedOnly: true);
        }
        catch (CultureNotFoundException)
        {
            return null;
        }
    }

    static string FormatPrice(CultureInfo culture, decimal price) => culture.Name switch
    {
        "hi-IN" => "Rs. " + price.ToString("C", new NumberFormatInfo
        {
            CurrencySymbol = "",
            CurrencyDecimalDigits = 0,
            CurrencyGroupSizes = $"{price}".Length < 6 ? [3] : [3, 2],
        }),
        "ja-JP" => price.ToString("C", culture).Replace('\\', '¥'),
        _ => price.ToString("C", culture),
    };
}
