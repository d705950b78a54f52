/*
 * Plays purchases through the simulated store and checks that goods arrive once and that store,
 * queue and gem counts agree. The usual path is OpenGemShop, then Pay, which returns when the
 * store lists a new open purchase, then AcceptGoods for the reward dialog and AssertSettled for
 * the books. Purchases can also arrive without a tap, by ReceivePurchase or raw bridge messages.
 * Expected gems add up within a test, so a purchase put in early shifts the later sums.
 */
using Pembra.Bench;
using static Pembra.Tests.PurchaseTaps;

namespace Pembra.Tests;

public sealed class PurchaseJourney
{
    const string BadNews = "couldn't be finished", Pending = "still being checked", Party = "hollants.pembraprod.summon_party";

    /// <summary>
    /// Keeps the order of the list on screen, so comparisons check the order too.
    /// </summary>
    static List<string> Packs(Play play) => [.. play.Find<CashBuyScreen>().ItemList.getDataProvider().Select(row => ((IapItemConfig)row).DescId)];

    [Fact]
    public void The_store_opens_without_a_word_once_the_line_is_back()
    {
        using var play = Play.Start().StopServer().Wait(10);
        Assert.False(play.Shows<GenericDialog>());
        play.StartServer().UntilStoreOpens();
    }

    [Fact]
    public void The_daily_pack_comes_once_a_day_the_promotion_once_and_the_log_tells_of_both()
    {
        using var play = Play.Start().OpenGemShop().Look("gems-shop").UntilSees("No real money");
        int gems = play.Gems();
        Assert.Equal(["1", "2", "3", "4", "5", "6"], Packs(play));
        Assert.Equal(1, Alerts("cashBuyNumIndicator"));
        // The log is opened once before anything is bought, so the visit further down must show
        // entries added since.
        play.Tap("LogTab").Tap("PacksTab").Wait(0.5f);

        play.Pay("Daily Bread").AcceptGoods();
        Assert.Equal(["1", "3", "4", "5", "6"], Packs(play));
        Assert.Equal(0, Alerts("cashBuyNumIndicator"));
        // 120 gems come from Daily Bread and 640 from Double Purse, whose place Purse of Gems then
        // takes.
        play.Pay("Double Purse").AcceptGoods().UntilSees("Purse of Gems").AssertSettled(gems + 120 + 640);
        play.Tap("LogTab").UntilSees("Gems: +640").UntilSees("Gems: +120").Wait(0.5f).Look("gems-log");

        // The pack must return in the running game and still be there after a restart.
        play.SkipTime(TimeSpan.FromDays(1)).Until(() => Packs(play).Contains("2")).Restart().OpenGemShop();
        Assert.Contains("2", Packs(play));
        Assert.Equal([Daily], Player.Instance.DailyLimitedIap.Keys);
    }

    [Fact]
    public void A_purchase_that_is_cancelled_declined_or_refused_costs_nothing_and_the_next_one_works()
    {
        using var play = Play.Start().OpenGemShop();
        int gems = play.Gems();
        play.Tap("Pinch of Gems").UntilSees("you pay nothing").Wait(0.5f).Look("gems-sheet");
        IapHelper.Instance.BuyMarketItem(IapHelper.StarterPackConfig()!, null); // one at a time, and this one must leave no overlay
        // The sheet is left once by its button and once by going back; the pack can be tapped
        // again only if nothing stays behind.
        play.Tap("CancelBtn").Tap("Pinch of Gems").Wait(0.5f).Back().Wait(0.5f);

        // The setting outlives the purchase it spoils, so it is deleted before the next one.
        Settings.SetInt(SimulatedStore.DeclinesKey, 1);
        play.Tap("Pinch of Gems").Tap("PayBtn").Wait(0.5f).Look("gems-waiting").UntilSees(BadNews).Wait(0.5f).Look("gems-failed").Tap("OK");
        Settings.DeleteKey(SimulatedStore.DeclinesKey);
        // The refusal comes from the server when the order is placed, before the store is asked,
        // so there is no PayBtn to tap here.
        play.Console.FailNextCall(GameErrorCodes.IapPromotionNotAvailable, Rpc.Methods.Iap.PrePlaceOrder_MethodName);
        play.Tap("Double Purse").UntilSees("That offer is over").Tap("OK");

        play.Pay("Pinch of Gems").AcceptGoods().AssertSettled(gems + 60);
    }

    [Fact]
    public void A_pending_purchase_follows_the_player_back_into_the_game()
    {
        using var play = Play.Start().OpenGemShop();
        int gems = play.Gems();
        play.FrameTime = 0.2f;
        play.Console.StoreOutage();
        play.Pay("Pinch of Gems").Wait(55);
        // For 55 seconds the player is held without a word; the notice must follow within 25 more.
        // Keep waiting starts the same span again, and the 80 seconds further down are the two
        // parts together.
        Assert.False(play.Sees(Pending) || play.CanTap("homeBtn"));
        play.UntilSees(Pending, 25).Wait(0.5f).Look("gems-pending").Tap("Keep waiting").Wait(55);
        Assert.False(play.Sees(Pending) || play.CanTap("homeBtn"));
        play.UntilSees(Pending, 25).Tap("Play on");

        // It arrives while the player thinks about another pack, and is not taken for that one.
        play.Tap("Daily Bread").Console.StoreOutage(on: false);
        play.UntilSees("All yours!", 20);
        // The late gems have arrived, but the sheet for Daily Bread is still open and its purchase
        // must go on.
        Assert.True(IapManager.Instance.IsPurchaseOnGoing);
        // Two reward dialogs are accepted, one for the late 60 gems and one for the 120 of Daily
        // Bread.
        play.Tap("PayBtn").Until(() => !IapManager.Instance.IsPurchaseOnGoing, 20).AcceptGoods().AcceptGoods().AssertSettled(gems + 60 + 120);

        play.Console.StoreOutage();
        // The store recovers while the notice is up, and the delivery must take the notice away
        // without a tap.
        play.Pay("Pinch of Gems").UntilSees(Pending, 80).Console.StoreOutage(on: false);
        play.AcceptGoods().AssertSettled(gems + 60 + 120 + 60);
        Assert.False(play.Sees(Pending));
    }

    [Fact]
    public void Banners_sell_the_starter_pack_the_weekend_s_and_ten_summons()
    {
        using var play = Play.Start().OpenGemShop().UntilSees("$2.99");
        int gems = play.Gems(), cards = MonsterCache.Count;
        // PromosSnap sells whichever banner is showing. Once the starter pack is bought, its id 7
        // goes and the next offer appears at $5.99.
        play.Pay("PromosSnap").AcceptGoods().UntilSees("$5.99");
        Assert.DoesNotContain("7", Player.Instance.BannerIds);

        play.Pay("PromosSnap").UntilSees("All yours!").Wait(0.5f).Look("gems-party").AcceptGoods();
        // The summons start only after the goods are accepted. The two packs together bring 700
        // gems and ten cards.
        play.Until(() => Game.Instance.CurrentState == GameState.GAME_GACHA).SkipSummon().AssertSettled(gems + 600 + 100);
        Assert.Equal(cards + 10, MonsterCache.Count);

        // Saturday, just after noon: the game has run all the while.
        play.SkipTime(TimeSpan.FromDays(3));
        Game.ShowHome();
        play.Until(() => IapHelper.GetIapBannerConfig("hollants.pembraprod.weekend_pack") != null).Wait(1);
        // Taps on an empty spot clear whatever covers the home screen after the days skipped, at
        // most 20 times.
        for (int taps = 0; taps < 20 && !play.CanTap("moreBtn"); taps++) play.TapAt(new(0, -300)).Wait(1);
        var banner = play.OpenGemShop().Look("gems-weekend").Find<BannerItemRender>();
        var left = TimeSpan.Parse(banner.TimeField.text);
        // Just after noon, eleven full hours and some minutes are left until midnight.
        Assert.Equal(("$4.99", 11), (banner.Price.text, left.Hours));
        // The new day's banners may still take the place of these.
        play.Until(() => TimeSpan.Parse(play.All<BannerItemRender>()[0].TimeField.text) == left - TimeSpan.FromSeconds(2), 3);
        play.Pay("PromosSnap").AcceptGoods().AssertBooksAgree();
        Assert.Contains("8", Player.Instance.BannerIds);
    }

    [Fact]
    public void A_starter_pack_that_arrives_late_takes_its_banner_along()
    {
        using var play = Play.Start().UntilStoreOpens();
        Assert.Contains("7", Player.Instance.BannerIds);
        // Nothing is tapped in the shop, so the store's message alone must deliver the pack and
        // remove its banner.
        play.ReceivePurchase(IapHelper.StarterPackId).AcceptGoods().AssertBooksAgree();
        Assert.DoesNotContain("7", Player.Instance.BannerIds);
    }

    [Fact]
    public void Ten_summons_that_arrive_during_a_drama_are_shown_after_it()
    {
        using var play = Play.Start().UntilStoreOpens();
        play.OpenEpisodes("9").StartEpisode("9").Find<DramaScreen>();
        play.ReceivePurchase(Party).AcceptGoods().Wait(1);
        // The goods are accepted, yet the drama must keep running; the summons show up only when
        // PlayOn has brought it to its end.
        Assert.Equal((GameState.GAME_DRAMA, true), (Game.Instance.CurrentState, play.Shows<DramaScreen>()));

        play.PlayOn(() => Game.Instance.CurrentState == GameState.GAME_GACHA).SkipSummon();
        Assert.True(play.CanTap("homeBtn"));
        play.AssertBooksAgree();
    }

    [Theory]
    [InlineData("zh_CN", "¥6")]
    [InlineData("zh_TW", "NT$30")]
    [InlineData("ja_JP", "¥160")]
    [InlineData("ko_KR", "₩1,500")]
    public void Each_language_has_its_own_prices(string locale, string price)
    {
        try
        {
            // Locale is static and must be set before Start. The play lives inside the try, so it
            // is disposed before finally puts English back for the other tests.
            Play.Locale = locale;
            using var play = Play.Start().OpenGemShop().Look($"gems-{locale}");
            Assert.Equal(price, play.All<CashAndBuyItemRender>()[0].ValueTxt.text);
        }
        finally
        {
            Play.Locale = "en_US";
        }
    }

    [Fact]
    public void Whatever_form_the_store_s_messages_take_a_bad_amount_or_date_loses_nothing()
    {
        using var play = Play.Start().OpenGemShop();
        void Receive(string operation, object message)
        {
            NativeBridge.SendMessage(StoreController.MessageReceiverGO, operation, Json.Write(message));
            play.Step();
        }
        // Sends one price list in the given store's form and returns what the manager then holds
        // for Pinch, or null if it holds nothing.
        StoreItemInfo? Fetched(string storeFrontType, object itemSkus)
        {
            Receive(StoreConstants.ON_ITEM_INFO_FETCH_COMPLETED, new { storeFrontType, itemSkus });
            return IapManager.Instance.StoreItem(Pinch);
        }

        // Here each entry is JSON written as a string inside JSON. The amount is no number, so
        // Price stays null while the store's own text survives; the bare 1 for the daily pack must
        // not stop the reading.
        string entry = Json.Write(new { localizedPrice = "1 shell", localizedPriceAmount = "n/a", localizedPriceCurrencyCode = "USD" });
        Assert.True(Fetched("GoogleStoreFront", Json.Write(new Dictionary<string, object> { [Daily] = 1, [Pinch] = entry }))
            is { Price: null, LocalizedPrice: "1 shell" });
        // There is no ready text in this form, so £1.50 has to be built from amount and currency.
        object[] list = [1, new { itemSku = Pinch, localizedPriceAmount = 1.5, localizedPriceCurrencyCode = "GBP" }];
        Assert.Equal("£1.50", Fetched("AppleStoreFront", list)!.LocalizedPrice);
        // These two forms carry ids without prices, so the amounts come from the game's side; an
        // unknown id is skipped.
        Assert.Equal(new Price(6, "CNY"), Fetched("AliStoreFront", $"unknown,{Pinch}")!.Price);
        Assert.Equal(new Price(30, "TWD"), Fetched("P99StoreFront", Pinch)!.Price);
        Assert.Null(Fetched("AnotherFront", Pinch));
        // After a list from an unknown store there is no price left, and the redrawn cells must
        // stay empty instead of keeping old ones.
        NotificationCenter.RaiseResetBanner();
        Assert.All(play.Wait(0.5f).All<CashAndBuyItemRender>(), cell => Assert.Empty(cell.ValueTxt.text));

        int gems = play.Gems();
        var (signedData, signature) = new Receipt("t1", Pinch, play.Account.Id, 0).Sign(Deployment.Current.SimulatedStorePrivateKey);
        var paid = new { storeFrontType = "GoogleStoreFront", itemSku = Pinch, transactionId = "t1", signedData, signature };
        // The same transaction arrives three times, once as restored and twice as bought, and must
        // pay out once.
        Receive(StoreConstants.ON_PURCHASE_RESTORE_COMPLETED, paid);
        Receive(StoreConstants.ON_PURCHASE_SUCCESS, paid);
        Receive(StoreConstants.ON_PURCHASE_SUCCESS, paid);
        // Only the outer id changes; the signed receipt still says t1. This message must add
        // nothing to the 60 gems.
        Receive(StoreConstants.ON_PURCHASE_SUCCESS, paid with { transactionId = "forged" });
        play.AcceptGoods().AssertSettled(gems + 60);
    }

    /// <summary>
    /// Rupees group the last three digits and then pairs, hence 1,00,000. The currency code may be
    /// in lower case, and one without a country is written out before the amount with two decimals.
    /// </summary>
    [Theory]
    [InlineData(4.99, "usd", "$4.99")]
    [InlineData(99999, "INR", "Rs. 99,999")]
    [InlineData(100000, "INR", "Rs. 1,00,000")]
    [InlineData(1200, "XTS", "XTS 1200.00")]
    public void A_bare_amount_is_written_as_in_its_country(decimal amount, string currency, string text) =>
        Assert.Equal(text, IapManager.GetPriceInStoreLocale(amount, currency));
}
