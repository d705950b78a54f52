/*
 * Holds the shared vocabulary of store messages: the lower-case values are keys of fields inside a
 * message, and the ON_ values name the message itself. The simulated store also keeps whole
 * messages on disk and searches them by key, so a changed value no longer matches purchases saved
 * earlier.
 */
namespace Pembra;

/// <summary>The keys and the names of the messages that a store's plug-in sends.</summary>
public static class StoreConstants
{
    public const string ITEM_SKU = "itemSku";
    public const string REQUEST_ID = "requestId";
    public const string VARIANT_CODE = "variantCode";
    public const string ADDITIONAL_PROPERTIES = "additionalProperties";
    public const string STORE_FRONT_TYPE = "storeFrontType";
    public const string STORE_FRONT_LIB_VERSION = "storeFrontLibVersion";
    public const string PURCHASE_TOKEN = "purchaseToken";
    public const string USER_ID = "userId";
    public const string DATE = "date";
    /// <summary>
    /// Signed text and signature come from the same signing and belong together.
    /// </summary>
    public const string SIGNED_DATA = "signedData";
    public const string SIGNATURE = "signature";
    public const string NOTIFICATION_ID = "notificationId";
    public const string TRANSACTION_ID = "transactionId";
    /// <summary>
    /// Holds JSON text that maps each product id to its description, while ITEM_SKU holds a single
    /// id.
    /// </summary>
    public const string ITEM_SKUS = "itemSkus";
    public const string ITEM_LOCALIZED_NAME = "localizedName";
    public const string ITEM_LOCALIZED_DESCRIPTION = "localizedDescription";
    public const string ITEM_LOCALIZED_PRICE = "localizedPrice";
    public const string ITEM_LOCALIZED_PRICE_AMOUNT = "localizedPriceAmount";
    public const string ITEM_LOCALIZED_PRICE_CURRENCY_CODE = "localizedPriceCurrencyCode";
    public const string RECEIPT_DATA = "receiptData";
    /// <summary>
    /// The value says "Retry" where the name says REFRESH; the value is what travels.
    /// </summary>
    public const string RECEIPT_REFRESH_COUNT = "receiptRetryCount";
    public const string ERROR_CODE = "errorCode";
    public const string ERROR_MESSAGE = "errorMessage";

    public const string ON_PURCHASE_INITIATED = "OnPurchaseInitiated";
    public const string ON_PURCHASE_CANCELLED = "OnPurchaseCancelled";
    public const string ON_PURCHASE_ERROR = "OnPurchaseError";
    /// <summary>
    /// Follows an initiated purchase, but also comes alone when an open one is restored.
    /// </summary>
    public const string ON_PURCHASE_SUCCESS = "OnPurchaseSuccess";
    public const string ON_PURCHASE_RESTORE_INITIATED = "OnPurchaseRestoreInitiated";
    public const string ON_PURCHASE_RESTORE_COMPLETED = "OnPurchaseRestoreCompleted";
    public const string ON_PURCHASE_RESTORE_ERROR = "OnPurchaseRestoreError";
    public const string ON_ITEM_INFO_FETCH_COMPLETED = "OnItemInfoFetchCompleted";
}
