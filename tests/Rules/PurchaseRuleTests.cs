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

    IEnumerable<string?> PaidByMail =>
        server.Console.Account.Mail.Values.Where(mail => mail.Reason == ChangeReason.Iap).Select(mail => mail.Reward);

    IapInit Lists => Call(GetItemIdsV2_MethodName).DataAsObject<IapInit>();

    (string Text, string Signature) Paid(string id, string sku, string? key = null, string? promise = null) =>
        new Receipt(id, sku, server.Console.Account.Id, now.ToUnixTimeMilliseconds(), promise)
            .Sign(key ?? Deployment.Current.SimulatedStorePrivateKey);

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

    string? Order(string sku) =>
        Call(PrePlaceOrder_MethodName, $"{{'itemSku':'{sku}'}}").DataAsObject<Dictionary<string, string>>()[Receipt.PromiseKey];

    List<string> Buy(string id, string sku) => Redeem(id, sku, Paid(id, sku));

    List<string> Redeem(string id, string sku, (string, string) receipt)
    {
        Assert.Equal(0, Verify(id, sku, receipt));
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
    public void A_receipt_pays_once_and_only_its_own_player_whoever_shows_it()
    {
        string owner = server.Console.Account.Id;
        int gems = Gems;
        var first = Paid("t1", Pinch);
        var second = Paid("t2", Chest);
        Assert.Equal(0, Verify("t1", Pinch, first));

        string another = server.Console.NewPlayer();
        Refused(() => Grant("t1"));
        Assert.Empty(Redeem("t1", Pinch, first));
        Assert.Empty(Redeem("t2", Chest, second));
        Assert.Empty(PaidByMail);

        server.Console.Choose(owner);
        Assert.Equal(["gold[60]", "gold[1450]"], PaidByMail);
        Assert.Empty(Redeem("t1", Pinch, first));

        RestartServer();
        Assert.Equal(["gold[60]"], Buy("t3", Pinch));
        RestartServer();
        Assert.Empty(Buy("t3", Pinch));
        Assert.Equal(gems + 60, Gems);
    }

    [Theory]
    [InlineData("gold320", "gold[640]", "gold[320]")]
    [InlineData("starterpack", "gold[600] item_101[3] item_2[3]", "gold[180]")]
    [InlineData("daily", "gold[120]", "gold[60]")]
    public void What_is_sold_once_comes_once_however_many_orders_were_placed_ahead(string product, string first, string others)
    {
        string sku = $"hollants.pembraprod.{product}";
        List<string?> orders = [Order(sku), Order(sku), Order(sku)];
        var goods = orders.ConvertAll(order => string.Join(' ', Redeem($"t{order}", sku, Paid($"t{order}", sku, promise: order))));
        Assert.Equal([first, others, others], goods);
    }

    [Theory]
    [InlineData("daily", 1, "gold[120]", "gold[60]")]
    [InlineData("summon_party", 7, "gacha10[1] gold[100]", "gold[360]")]
    public void A_day_or_week_brings_its_pack_once_in_whatever_order_receipts_come(string product, int days, string pack, string others)
    {
        string sku = $"hollants.pembraprod.{product}";
        var early = Enumerable.Range(1, 3).Select(number => Paid($"early{number}", sku)).ToList();
        now += TimeSpan.FromDays(days);
        List<string> goods = [string.Join(' ', Buy("late", sku))];
        for (int i = 0; i < early.Count; i++) goods.Add(string.Join(' ', Redeem($"early{i + 1}", sku, early[i])));
        Assert.Equal([pack, pack, others, others], goods);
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
    public void Each_order_brings_what_it_promised_however_late_its_receipt_and_whatever_was_ordered_since()
    {
        string promotion = $"{{'itemSku':'{Chest}','promoId':'2'}}";
        now += TimeSpan.FromDays(2);
        var orders = Enumerable.Range(0, 99).Select(_ => Order(Pinch)).ToList(); // with those below, more than are kept
        Redeem("t0", Pinch, Paid("t0", Pinch, promise: orders[0]));
        var paid = Paid("t1", Chest, promise: Order(Chest));
        string? unpaid = Order(Chest);
        now += TimeSpan.FromDays(1);
        Assert.Equal(GameErrorCodes.IapPromotionNotAvailable, Refused(PrePlaceOrder_MethodName, promotion).Code());
        string? ordinary = Order(Chest);
        Assert.Equal(["gold[60]"], Redeem("t2", Pinch, Paid("t2", Pinch, promise: unpaid)));
        Assert.Equal(["gold[2000]"], Redeem("t1", Chest, paid));
        Assert.Equal(["gold[1450]"], Redeem("t3", Chest, Paid("t3", Chest, promise: ordinary)));

        // An order of an earlier version has no number, and neither has its receipt.
        server.Console.Edit(player => player.PromisedRewards[Chest] = "gold[2000]");
        Assert.Equal(["gold[2000]"], Buy("t4", Chest));
        Assert.Equal(["gold[1450]"], Buy("t5", Chest));
    }

    [Fact]
    public void A_late_receipt_uses_up_the_day_on_which_it_was_paid()
    {
        var yesterday = Paid("t1", Daily);
        now += TimeSpan.FromDays(1);
        Redeem("t1", Daily, yesterday);
        Assert.Contains(Daily, Lists.ActiveItemIds!);

        var older = Paid("t2", Daily);
        now += TimeSpan.FromDays(1);
        Buy("t3", Daily);
        Redeem("t2", Daily, older);
        Assert.DoesNotContain(Daily, Lists.ActiveItemIds!);
    }
}
