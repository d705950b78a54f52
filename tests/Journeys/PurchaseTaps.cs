using Pembra.Bench;

namespace Pembra.Tests;

static class PurchaseTaps
{
    public const string Pinch = "hollants.pembraprod.gold60", Daily = "hollants.pembraprod.daily";

    public static int Gems(this Play play) => play.Account.Wallet[Currency.Gold];

    public static List<string> OpenPurchases(this Play play) => play.Find<SimulatedStore>().OpenPurchases;

    public static Play OpenGemShop(this Play play)
    {
        play.UntilStoreOpens().OpenMore().Tap("AddCashBtn").Find<CashBuyScreen>();
        return play.Wait(0.6f);
    }

    /// <summary>Up to the very frame in which the store confirms.</summary>
    public static Play Pay(this Play play, string pack)
    {
        int before = play.OpenPurchases().Count;
        return play.Tap(pack).Tap("PayBtn").Until(() => play.OpenPurchases().Count > before);
    }

    /// <summary>The store confirms a purchase that the player made earlier.</summary>
    public static Play ReceivePurchase(this Play play, string pack, string transaction = "t1")
    {
        var (signedData, signature) = new Receipt(transaction, pack, play.Account.Id, 0).Sign(Deployment.Current.SimulatedStorePrivateKey);
        NativeBridge.SendMessage(StoreController.MessageReceiverGO, StoreConstants.ON_PURCHASE_SUCCESS,
            Json.Write(new { storeFrontType = "GoogleStoreFront", itemSku = pack, transactionId = transaction, signedData, signature }));
        return play;
    }

    public static Play AcceptGoods(this Play play, float seconds = 20) => play.UntilSees("All yours!", seconds).Tap("OkBtn").Wait(0.5f);

    /// <summary>The purchase is closed at the store, gone from the queue, and both ends count so many gems.</summary>
    public static void AssertSettled(this Play play, int gems)
    {
        play.Until(() => Settings.GetString("defaultQueue") == "[]", 20).AssertBooksAgree();
        Assert.Empty(play.OpenPurchases());
        Assert.Equal(gems, play.Gems());
    }
}
