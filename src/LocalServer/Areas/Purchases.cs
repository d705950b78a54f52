using Pembra.Rpc;
using static Pembra.Rpc.Methods.Iap;

namespace Pembra.Server;

public sealed partial class Account
{
    /// <summary>
    /// What each order promised until its receipt comes, by product id and the order's number; those of earlier versions have no number.
    /// Written by Purchases.
    /// </summary>
    public OrderedDictionary<string, string> PromisedRewards { get; set; } = [];
}

/// <summary>A payment whose receipt was found good, under the store's id for it. It is kept for ever, so that it pays out once.</summary>
[Document("purchase")]
public sealed record Purchase(string PlayerId, string Sku, string Reward, long VerifiedAt)
{
    public bool IsGranted { get; set; }
}

/// <summary>
/// The gem shop. Limits and dates are checked before the player pays; whatever the store has then signed is honoured, however late.
/// Verifying and granting may be repeated at will.
/// </summary>
sealed class Purchases(
    Store store, GameTables tables, ServerClock clock, Offers offers, Rewards rewards, Mail mail, Mishaps mishaps)
{
    const int MostPromises = 100; // most orders are never paid

    [Method(GetItemIdsV2_MethodName, IsQuiet = true)]
    public IapInit GetItemIdsV2(Account player)
    {
        var onSale = tables.IapItemMap.Where(product => offers.IsOnSale(player, product.Sku));
        Dictionary<string, IapPromotion> promotions = [];
        foreach (var product in onSale)
            if (offers.PromotionOf(player, product) is { } row) promotions[product.Sku] = new() { DescId = row.DescId, Notify = row.Notify };
        return new()
        {
            AllItemIds = [.. tables.IapItemMap.allValue.Select(product => product.Sku)],
            ActiveItemIds = onSale.ConvertAll(product => product.Sku),
            Promotions = promotions,
        };
    }

    [Method(PrePlaceOrder_MethodName)]
    public Dictionary<string, string> PrePlaceOrder(Account player, string itemSku, string? promoId = null)
    {
        var product = offers.Product(itemSku) ?? throw new GameError(GameErrorCodes.BadRequest, "no such product");
        if (!offers.IsOnSale(player, itemSku)) throw new GameError(GameErrorCodes.CanNotBuyAgain);
        if (promoId != null && promoId != offers.PromotionOf(player, product)?.DescId)
            throw new GameError(GameErrorCodes.IapPromotionNotAvailable);

        string number = $"{store.Next("order")}";
        player.PromisedRewards[PromiseId(itemSku, number)] = RewardNow(player, product);
        if (player.PromisedRewards.Count > MostPromises) player.PromisedRewards.RemoveAt(0);
        return new() { [Receipt.PromiseKey] = number };
    }

    /// <summary>
    /// The receipt names the player who ordered, and only they get the goods. When another player shows it, as the device has changed hands
    /// meanwhile, these come by mail.
    /// </summary>
    [Method(VerifyTransaction_MethodName, IsQuiet = true)]
    public VerifyResult VerifyTransaction(
        Account player, PlatformSku platform, string itemSku, string transactionId, string? receipt = null, string? signature = null)
    {
        // A final answer makes the client close the purchase, so a trouble of our own must leave it undecided.
        if (offers.StoreKey is not { } key || mishaps.StoreOutage) return new() { status = VerifyResult.Undecided };
        if (platform != PlatformSku.GooglePlay || receipt is null || signature is null) return new() { status = VerifyResult.Unverifiable };
        if (Receipt.Open(receipt, signature, key) is not { } paid) return new() { status = VerifyResult.NotLegal };
        if (paid.OrderId != transactionId || paid.ProductId != itemSku) return new() { status = VerifyResult.NotLegal };
        if (store.Find<Account>(paid.PlayerId) is not { } buyer) return new() { status = VerifyResult.NotLegal };

        var purchase = store.Find<Purchase>(transactionId);
        if (purchase is null && offers.Product(itemSku) is not null) purchase = Book(buyer, paid);
        if (purchase is null) return new() { status = VerifyResult.Undecided };

        if (buyer.Id != player.Id && !purchase.IsGranted)
        {
            purchase.IsGranted = true;
            mail.Send(buyer, purchase.Reward, ChangeReason.Iap);
        }
        return new() { success = true };
    }

    [Method(Grant_MethodName)]
    public UserPropertiesChange Grant(Account player, string transactionId)
    {
        var purchase = store.Find<Purchase>(transactionId);
        if (purchase is { IsGranted: true }) return new() { Reason = ChangeReason.Iap, Reward = [] };
        if (purchase?.PlayerId != player.Id) throw new GameError(GameErrorCodes.BadRequest, "no such purchase");

        purchase.IsGranted = true;
        return rewards.Grant(player, purchase.Reward, ChangeReason.Iap);
    }

    Purchase Book(Account buyer, Receipt paid)
    {
        var product = offers.Product(paid.ProductId)!;
        long paidAt = Math.Min(paid.PurchaseTime / 1000, clock.Seconds);
        buyer.PromisedRewards.Remove(PromiseId(product.Sku, paid.Promise), out string? promised);
        string reward = offers.Due(buyer, product, promised ?? RewardNow(buyer, product), paidAt);
        offers.Count(buyer, product.Sku, paidAt);
        return store.Add(paid.OrderId, new Purchase(buyer.Id, product.Sku, reward, clock.Seconds));
    }

    static string PromiseId(string itemSku, string? number) => number is null ? itemSku : $"{itemSku} {number}";

    string RewardNow(Account player, IapItemConfig product) => offers.PromotionOf(player, product)?.Reward ?? product.Reward;
}
