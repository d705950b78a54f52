/*
 * Parses the JSON messages of the store plug-ins and reports them to the StoreController, which
 * has to be set through Constroller before messages arrive. Cancellations and errors go to its
 * Listener, a successful purchase becomes a MarketPurchase for VerifyMarketPurchase, and item
 * information becomes one dictionary by SKU. STORE_FRONT_TYPE tells which store front a message
 * belongs to and so which fields and shape to expect.
 */
using System.Globalization;
using static Pembra.StoreConstants;
using Fields = System.Collections.Generic.Dictionary<string, object?>;

namespace Pembra;

/// <summary>Turns the plug-in's messages into calls of the controller. Each public method is a message, and takes its JSON text.</summary>
public class NativeStoreMessageReceiver : Component
{
    StoreController controller = null!;

    public StoreController Constroller { set => controller = value; }

    public void OnPurchaseInitiated(string text) { }

    public void OnPurchaseCancelled(string text)
    {
        var message = JsonUtils.JsonToDictionary(text);
        controller.Listener.OnPurchaseCancelled(Read(message, REQUEST_ID), Read(message, ITEM_SKU));
    }

    public void OnPurchaseError(string text)
    {
        var message = JsonUtils.JsonToDictionary(text);
        controller.Listener.OnPurchaseError(
            Read(message, REQUEST_ID), Read(message, ITEM_SKU), Read(message, ERROR_CODE), Read(message, ERROR_MESSAGE));
    }

    public void OnPurchaseSuccess(string text)
    {
        var message = JsonUtils.JsonToDictionary(text);
        // The SKU and the transaction id may not be null in a MarketPurchase, so a missing one
        // becomes an empty text.
        var purchase = new MarketPurchase(Read(message, ITEM_SKU) ?? "", Read(message, TRANSACTION_ID) ?? "")
        {
            RequestId = Read(message, REQUEST_ID),
            Timestamp = long.TryParse(Read(message, DATE), out long date) ? date : 0, // it has been paid, with or without a date
        };
        // The cases are class names taken with nameof, so renaming a store front class changes the
        // text that a message must carry.
        switch (Read(message, STORE_FRONT_TYPE))
        {
            case nameof(AppleStoreFront):
                purchase.ReceiptData = Read(message, RECEIPT_DATA);
                break;
            case nameof(GoogleStoreFront):
                purchase.ReceiptData = Read(message, SIGNED_DATA);
                purchase.ReceiptSignature = Read(message, SIGNATURE);
                purchase.NotificationId = Read(message, NOTIFICATION_ID);
                break;
            case nameof(AliStoreFront) or nameof(P99StoreFront):
                // For these two stores the player's clock replaces the message's date, and no
                // receipt fields are read.
                purchase.Timestamp = Player.Instance.timeZoneInfo.now().toUnixTime();
                break;
            default:
                // A purchase from an unknown store front, or one without a type, is not passed on
                // for verification.
                return;
        }
        controller.VerifyMarketPurchase(purchase);
    }

    public void OnItemInfoFetchCompleted(string text)
    {
        var message = JsonUtils.JsonToDictionary(text);
        // An unknown store front gives an empty dictionary, which is still reported as an update.
        controller.InfoUpdatedFromStore(Read(message, STORE_FRONT_TYPE) switch
        {
            nameof(AppleStoreFront) => ListedItems(message),
            nameof(GoogleStoreFront) => EncodedItems(message),
            nameof(AliStoreFront) => ItemsOfTable(message, row => PriceOf(row.Rmb, "CNY")),
            nameof(P99StoreFront) => ItemsOfTable(message, row => PriceOf(row.Twd, "TWD")),
            _ => [],
        });
    }

    public void OnItemInfoFetchError(string text)
    {
        RemoteLogManager.log(StoreController.LogCategory, $"action=error  request {text}");
        controller.InfoUpdateFromStoreFailed();
    }

    public void OnStoreErrorCallback(string text) => RemoteLogManager.log(StoreController.LogCategory, $"action=error {text}");

    static Dictionary<string, StoreItemInfo> ListedItems(Fields message)
    {
        Dictionary<string, StoreItemInfo> items = [];
        // Entries that are not objects or have no SKU are skipped; when a SKU comes twice, the
        // last entry wins.
        foreach (var entry in (DictionaryUtils.GetList(message, ITEM_SKUS) ?? []).Select(DictionaryUtils.ConvertToDictionary).OfType<Fields>())
            if (Read(entry, ITEM_SKU) is { } sku) items[sku] = Describe(entry, priceText: null);
        return items;
    }

    // A text that holds an object, whose values are texts that hold objects.
    static Dictionary<string, StoreItemInfo> EncodedItems(Fields message)
    {
        Dictionary<string, StoreItemInfo> items = [];
        // The text is parsed twice, once for the outer object and once for each value: {"a":
        // "{...}"} gives the item "a". The SKU is the outer key, and a value that is not text is
        // skipped.
        foreach (var (sku, value) in JsonUtils.JsonToDictionary(Read(message, ITEM_SKUS)))
        {
            if (value is not string text) continue;
            var entry = JsonUtils.JsonToDictionary(text);
            items[sku] = Describe(entry, Read(entry, ITEM_LOCALIZED_PRICE));
        }
        return items;
    }

    /// <summary>
    /// The message brings only the SKUs here; names, descriptions and prices come from
    /// GameConfig.IapItemMap. A SKU that the table lacks is left out.
    /// </summary>
    static Dictionary<string, StoreItemInfo> ItemsOfTable(Fields message, Func<IapItemConfig, Price?> priceOf)
    {
        Dictionary<string, StoreItemInfo> items = [];
        // The parts are not trimmed, so "a, b" matches the SKU "a" but not "b".
        string[] skus = (Read(message, ITEM_SKUS) ?? "").Split(',');
        foreach (var row in GameConfig.IapItemMap.Where(row => skus.Contains(row.Sku)))
            items[row.Sku] = new(VLoc.T("iapitem_name", row.DescId), VLoc.T("iapitem_discription", row.DescId), priceOf(row));
        return items;
    }

    static StoreItemInfo Describe(Fields entry, string? priceText) =>
        new(Read(entry, ITEM_LOCALIZED_NAME), Read(entry, ITEM_LOCALIZED_DESCRIPTION), priceText,
            PriceOf(Read(entry, ITEM_LOCALIZED_PRICE_AMOUNT), Read(entry, ITEM_LOCALIZED_PRICE_CURRENCY_CODE)));

    /// <summary>
    /// None without a currency or a readable amount. The invariant culture reads "4.99" alike on
    /// every device, and the style allows no thousands separators, so "1,299.00" gives none.
    /// </summary>
    static Price? PriceOf(string? amount, string? currency) =>
        !string.IsNullOrEmpty(currency) && decimal.TryParse(amount, NumberStyles.Float, CultureInfo.InvariantCulture, out decimal value)
            ? new(value, currency)
            : null;

    static string? Read(Fields message, string key) => DictionaryUtils.GetOrDefaultString(message, key, null);
}
