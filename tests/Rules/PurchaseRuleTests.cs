using System.Security.Cryptography;
using Pembra.Rpc;
using Pembra.Server;
using static Pembra.Rpc.Methods.Iap;
using static Pembra.Tests.PurchaseTaps;

namespace Pembra.Tests;

public sealed class PurchaseRuleTests : ServerTest
{
    const string Hoard = "hollants.pembraprod.gold3800", Chest = "hollants.pembraprod.gold1450";

    int Gems => server.Console.Account.Wallet[Currency.Gold];

    IapInit Lists => Call(GetItemIdsV2_MethodName).DataAsObject<IapInit>();

    (string Text, string Signature) Paid(string id, string sku, string? key = null) =>
        new Receipt(id, sku, server.Console.Account.Id, 0).Sign(key ?? Deployment.Current.SimulatedStorePrivateKey);

    /// <summary>The status, which is 0 for success.</summary>
    int Verify(string id, string sku, (string? Text, string? Signature) receipt)
    {
        var result = server.Console.Call(VerifyTransaction_MethodName, new()
        {
            ["platform"] = 2,
            ["itemSku"] = sku,
            ["transactionId"] = id,
            ["receipt"] = receipt.Text,
            ["signature"] = receipt.Signature,
        }).DataAsObject<VerifyResult>();
        Assert.Equal(result.status == 0, result.success);
        return result.status;
    }

    RawResponse Grant(string id) => Call(Grant_MethodName, $"{{'transactionId':'{id}'}}");

    List<string> Buy(string id, string sku)
    {
        Assert.Equal(0, Verify(id, sku, Paid(id, sku)));
        return Grant(id).DataAsObject<UserPropertiesChange>().Reward!;
    }

    [Fact]
    public void A_receipt_that_is_forged_or_names_something_else_grants_nothing()
    {
        using var stranger = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var real = Paid("t1", Pinch);
        Assert.Equal(VerifyResult.NotLegal, Verify("t1", Pinch, Paid("t1", Pinch, Convert.ToBase64String(stranger.ExportPkcs8PrivateKey()))));
        Assert.Equal(VerifyResult.NotLegal, Verify("t1", Hoard, (real.Text.Replace(Pinch, Hoard), real.Signature)));
        Assert.Equal(VerifyResult.NotLegal, Verify("t1", Pinch, (real.Text, "not base 64")));
        Assert.Equal(VerifyResult.NotLegal, Verify("t1", Hoard, real));
        Assert.Equal(VerifyResult.NotLegal, Verify("t2", Pinch, real));
        Assert.Equal(VerifyResult.Unverifiable, Verify("t1", Pinch, (real.Text, null)));
        Refused(() => Grant("t1"));
        Refused(() => Grant("t2"));
    }

    [Fact]
    public void A_receipt_pays_once_and_only_its_own_player()
    {
        var (owner, gems, receipt) = (server.Console.Account.Id, Gems, Paid("t1", Pinch));
        string thief = server.Console.NewPlayer();
        Assert.Equal(VerifyResult.NotLegal, Verify("t1", Pinch, receipt));
        server.Console.Choose(owner);
        Assert.Equal(0, Verify("t1", Pinch, receipt));
        server.Console.Choose(thief);
        Assert.Equal(VerifyResult.NotLegal, Verify("t1", Pinch, receipt));
        Refused(() => Grant("t1"));

        RestartServer();
        Assert.Equal(["gold[60]"], Buy("t1", Pinch));
        RestartServer();
        Assert.Empty(Buy("t1", Pinch));
        Assert.Equal(gems + 60, Gems);
    }

    [Fact]
    public void Without_the_store_s_key_nothing_is_sold_and_a_paid_purchase_waits()
    {
        server.Get<Offers>().StoreKey = null;
        Assert.Empty(Lists.ActiveItemIds!);
        Refused(PrePlaceOrder_MethodName, $"{{'itemSku':'{Pinch}'}}");
        Assert.Equal(VerifyResult.Undecided, Verify("t1", Pinch, Paid("t1", Pinch)));
        Refused(() => Grant("t1"));
    }

    [Theory] // bought on a Wednesday at noon
    [InlineData("gold60", 0, true)]
    [InlineData("daily", 11, false)]
    [InlineData("daily", 12, true)]
    [InlineData("summon_party", 4 * 24 + 11, false)]
    [InlineData("summon_party", 4 * 24 + 12, true)]
    [InlineData("starterpack", 9000, false)]
    [InlineData("weekend_pack", 24, false)]
    [InlineData("weekend_pack", 48, true)]
    public void Limits_hold_before_the_payment_and_never_after_it(string product, int hoursLater, bool isOnSale)
    {
        string sku = $"hollants.pembraprod.{product}";
        server.Console.Edit(player => player.UtcOffsetMinutes = 8 * 60);
        Buy("t1", sku);
        now += TimeSpan.FromHours(hoursLater);
        Assert.Equal(isOnSale, Lists.ActiveItemIds!.Contains(sku));
        Assert.Equal(isOnSale, Call(PrePlaceOrder_MethodName, $"{{'itemSku':'{sku}'}}").Success);
        Assert.NotEmpty(Buy("t2", sku));
    }

    [Fact]
    public void A_promotion_that_was_ordered_in_time_is_kept()
    {
        string order = $"{{'itemSku':'{Chest}','promoId':'2'}}";
        now += TimeSpan.FromDays(2);
        Assert.True(Call(PrePlaceOrder_MethodName, order).Success);
        now += TimeSpan.FromDays(1);
        Assert.Equal(GameErrorCodes.IapPromotionNotAvailable, Refused(PrePlaceOrder_MethodName, order).Code());
        Assert.Equal(["gold[2000]"], Buy("t1", Chest));
        Assert.Equal(["gold[1450]"], Buy("t2", Chest));
    }
}
