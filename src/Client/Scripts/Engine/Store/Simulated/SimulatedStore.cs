/*
 * Plays a store on the player's own disk, where each open purchase is one JSON file in a folder
 * chosen by the player's id. Call initialize before startup, since the messages go to the receiver
 * set there. A purchase is announced, then refused or put to the player on the sheet; after
 * consent, Pay signs a receipt, saves the success message and sends it. restorePurchases sends the
 * saved messages again, and closePurchase ends that by deleting the file.
 */
using System.Globalization;
using static Pembra.StoreConstants;

namespace Pembra;

/// <summary>
/// Stands where a phone has its store's plug-in, with the same calls and messages, and takes no money. Like a real store it signs a
/// receipt for each purchase, and reports that purchase at every start until it has been closed.
/// </summary>
public class SimulatedStore : Component
{
    /// <summary>The setting that makes the store decline every payment, at 1.</summary>
    public const string DeclinesKey = "simulatedStore.declines";
    /// <summary>
    /// Delays both the restore after startup and the payment after consent, so those answers arrive
    /// later, as messages, and not within the call.
    /// </summary>
    const float ThinkingTime = 0.8f;

    string receiver = "", frontType = "";
    /// <summary>
    /// Null until startup, which is what hasSetUp tests; Folder depends on it.
    /// </summary>
    string? playerId;
    bool isLogging;

    /// <summary>The ids of this player's purchases that have not been closed.</summary>
    public List<string> OpenPurchases => [.. OpenFiles.Select(path => Path.GetFileNameWithoutExtension(path))];

    // Holds the message of each open purchase. Every player has their own, so nobody can close another's.
    string Folder => SafeFiles.Resolve(Path.Join(Folders.Persistent, "SimulatedStore"), playerId);

    /// <summary>
    /// A player who has bought nothing may have no folder, and GetFiles would throw on a missing
    /// one.
    /// </summary>
    string[] OpenFiles => Directory.Exists(Folder) ? Directory.GetFiles(Folder, "*.json") : [];

    public static SimulatedStore getInstance() => new SceneObject(nameof(SimulatedStore)).Add<SimulatedStore>();

    public void initialize(string receiver, string frontType)
    {
        this.receiver = receiver;
        this.frontType = frontType;
    }

    public void startup(string playerId, object activity)
    {
        this.playerId = playerId;
        // hasSetUp is already true while this delay runs, so product information can be asked for
        // before the open purchases are reported.
        CallAfter(ThinkingTime, restorePurchases);
    }

    public void destroy() => Node.Destroy();

    public bool hasSetUp() => playerId != null;

    public void enableLogging() => isLogging = true;

    public void fetchItemInfo(string skus)
    {
        // Unknown ids give null and are dropped by OfType, so "a,b,x" without a product x gives
        // two entries. An id listed twice makes ToDictionary throw. Each value is JSON text inside
        // a map that is itself written as text, so a reader has to parse layer by layer.
        var items = skus.Split(',').Select(Product).OfType<IapItemConfig>().ToDictionary(row => row.Sku, row => Json.Write(Describe(row)));
        Send(ON_ITEM_INFO_FETCH_COMPLETED, Message(new() { [ITEM_SKUS] = Json.Write(items) }));
    }

    public void purchase(string sku, string variantCode, object activity, string additionalProperties)
    {
        // The same request id goes into every later message about this purchase, whether it ends
        // in success, error or cancellation.
        Dictionary<string, object> request = new() { [ITEM_SKU] = sku, [REQUEST_ID] = NewId() };
        Send(ON_PURCHASE_INITIATED, Message(request));
        if (Product(sku) is not { } product) Refuse(request, "unknown", "the store has no such product");
        else if (IsOpen(sku)) Refuse(request, "owned", "the last purchase of this product is still open");
        else SimulatedStoreSheet.Show(product, PriceText(product),
            confirmed: () => CallAfter(ThinkingTime, () => Pay(sku, request, PromiseIn(additionalProperties))),
            cancelled: () => Send(ON_PURCHASE_CANCELLED, Message(request)));
    }

    public void closePurchase(string? requestId, string transactionId, string? notificationId, string? receipt, string? signature)
    {
        // Only the transaction id matters here; it equals the file's name because Pay uses the
        // order id for both. The set-up test comes first, as Folder needs a player.
        if (hasSetUp() && SafeFiles.TryResolve(Folder, $"{transactionId}.json", out string path)) SafeFiles.TryDelete(path);
    }

    public void restorePurchases()
    {
        // The text goes out unchanged, with its first request and transaction ids. The paths are
        // gathered before the loop, so closing a purchase already sent doesn't disturb it.
        foreach (string path in OpenFiles) Send(ON_PURCHASE_SUCCESS, File.ReadAllText(path));
    }

    static IapItemConfig? Product(string sku) => GameConfig.IapItemMap.allValue.FirstOrDefault(row => row.Sku == sku);

    static string NewId() => $"{Guid.NewGuid():N}";

    // Each language shops in its own country.
    static Price PriceOf(IapItemConfig row) => LocManager.DefaultLocale switch
    {
        "zh_CN" => new(decimal.Parse(row.Rmb, CultureInfo.InvariantCulture), "CNY"),
        "zh_TW" => new(decimal.Parse(row.Twd, CultureInfo.InvariantCulture), "TWD"),
        "ja_JP" => new(row.Price * 160, "JPY"),
        "ko_KR" => new(row.Price * 1500, "KRW"),
        _ => new(row.Price - 0.01m, "USD"),
    };

    /// <summary>
    /// The pattern groups thousands and drops trailing zeros: a row price of 5 gives "4.99" in
    /// dollars and "7,500" in won.
    /// </summary>
    static string PriceText(IapItemConfig row) =>
        VLoc.T2("dialog", "store_price", "amount", PriceOf(row).Value.ToString("#,0.##", CultureInfo.InvariantCulture));

    static Dictionary<string, object> Describe(IapItemConfig row) => new()
    {
        [ITEM_LOCALIZED_NAME] = VLoc.T("iapitem_name", row.DescId),
        [ITEM_LOCALIZED_DESCRIPTION] = VLoc.T("iapitem_discription", row.DescId),
        [ITEM_LOCALIZED_PRICE] = PriceText(row),
        [ITEM_LOCALIZED_PRICE_AMOUNT] = PriceOf(row).Value,
        [ITEM_LOCALIZED_PRICE_CURRENCY_CODE] = PriceOf(row).CurrencyCode,
    };

    /// <summary>
    /// Searches the saved text without parsing it, so it relies on Json.Write putting no space
    /// after the colon. The closing quote keeps "gem1" from matching "gem10".
    /// </summary>
    bool IsOpen(string sku) => OpenFiles.Any(path => File.ReadAllText(path).Contains($"\"{ITEM_SKU}\":{Json.Write(sku)}"));

    static string? PromiseIn(string properties) =>
        Json.Read<Dictionary<string, object?>?>(properties)?.GetValueOrDefault(Receipt.PromiseKey)?.ToString();

    void Pay(string sku, Dictionary<string, object> request, string? promise)
    {
        string key = Deployment.Current.SimulatedStorePrivateKey;
        // Declining comes before any receipt exists, so no file is left and the product can be
        // bought again.
        if (key == "" || Settings.GetInt(DeclinesKey) == 1)
        {
            Refuse(request, "declined", "the payment was declined");
            return;
        }

        var receipt = new Receipt(NewId(), sku, playerId!, GameTimeZoneInfo.Current.unixTimeNowMilli(), promise);
        var (text, signature) = receipt.Sign(key);
        // Copies the request, so that a refusal after a failed write carries no receipt fields.
        string message = Message(new(request)
        {
            [TRANSACTION_ID] = receipt.OrderId,
            [NOTIFICATION_ID] = NewId(),
            [DATE] = receipt.PurchaseTime,
            [SIGNED_DATA] = text,
            [SIGNATURE] = signature,
        });
        try
        {
            // Saved before it is sent: if the game stops in between, the next startup still
            // reports the purchase.
            SafeFiles.Write(Path.Join(Folder, $"{receipt.OrderId}.json"), System.Text.Encoding.UTF8.GetBytes(message));
            Send(ON_PURCHASE_SUCCESS, message);
        }
        catch (IOException)
        {
            Refuse(request, "storage", "the purchase can't be written down");
        }
    }

    void Refuse(Dictionary<string, object> request, string code, string reason) =>
        Send(ON_PURCHASE_ERROR, Message(new(request) { [ERROR_CODE] = code, [ERROR_MESSAGE] = reason }));

    string Message(Dictionary<string, object> fields) => Json.Write(new Dictionary<string, object>(fields) { [STORE_FRONT_TYPE] = frontType });

    void Send(string operation, string message)
    {
        if (isLogging) Log.Info($"Simulated store: {operation}");
        NativeBridge.SendMessage(receiver, operation, message);
    }
}
