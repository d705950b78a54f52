/*
 * Plays the item shop, the energy dialogs and the reward pop-up through the screen and checks what
 * becomes of gold, items and energy. A test prepares the server's player, drives the client with
 * taps, then compares the client's numbers (Energy, Gold, ItemCache) with fixed expectations or
 * with the server's view in play.Account. Prices come from the baked tables, so a change of price
 * moves the expectations with it. AssertAgreement is the closing check that client and server have
 * reached the same state.
 */
using Pembra.Bench;

namespace Pembra.Tests;

public sealed class ShopJourney
{
    const string DailyOffer = "Tonic of the Day", Honey = "1", Tonic = "2", Elixir = "3";

    /// <summary>
    /// Must stay above the prices: static initialisers run in textual order, and Price reads this
    /// field.
    /// </summary>
    static readonly ConfigMap<GoodsConfig> Goods = GameTables.LoadBaked().GoodsMap;
    static readonly int BargainPrice = Price("2"), TonicPrice = Price("3"), HandfulPrice = Price("8"), SackPrice = Price("10");

    static int Energy => Player.Instance.PlayerEnergyData.Available;
    static int Gold => Player.Instance.Wallet.Gold;
    static int Badge => Alerts(AlertManager.HalfPriceItemAlertKey);

    [Fact]
    public void An_item_bought_and_used_lets_the_battle_go_on()
    {
        using var play = Start(energy: 1, gold: 300, lastEpisode: 9).OpenEpisodes("10").StartEpisode("10").Wait(0.5f);
        play.Back().Wait(0.5f);
        Assert.False(play.Shows<EnergyNotEnoughDialog>() || BattleManager.Exists);

        var helper = play.All<FriendAssistantItemRender>().Last(cell => play.CanTap(cell.NameTxt.Node)); // still the chosen one
        play.Tap(helper.NameTxt.Node).UntilSees("and you have").Wait(0.5f).Look("energy-short");
        Assert.Equal([-115, 115], play.All<EnergyNotEnoughItemRender>().Select(slot => slot.Node.LocalX));
        Tap(play, "Item2/UseOrBuyBtn").UntilSees($"{BargainPrice} gems").Look("energy-confirm");
        Tap(play, "ConfirmBtn").Look("energy-ask-use").Tap("Yes").Find<BattleStartAnim>();
        int cost = GameConfig.MainEpisodeMap.findById("10")!.Energy;
        // The tonic adds half the energy limit, rounded down, before the battle takes its cost:
        // with a limit of 25, 1 + 12 - cost would remain.
        Assert.Equal((300 - BargainPrice, 1 + Player.Instance.GetEnergyNumLimit() / 2 - cost), (Gold, Energy));
        AssertAgreement(play);

        play.Settle();
        Assert.Equal(10, play.Account.LastEpisode);
        Assert.False(OpenShop(play).Sees(DailyOffer));
    }

    [Fact]
    public void A_scene_of_the_story_goes_on_after_a_refill_too()
    {
        using var play = Play.Start(server =>
        {
            server.Story(38);
            server.Energy(0);
        });
        play.OpenEpisodes("39").TapEpisode("39").Tap("Item1/UseOrBuyBtn").Find<DramaScreen>();
        Assert.Equal(39, play.Settle().Account.LastEpisode);
        AssertAgreement(play);
    }

    [Fact]
    public void The_energy_dialog_stays_until_there_is_enough()
    {
        // The gold pays for one tonic at the bargain price and one at the normal price and then
        // stands at exactly 0, which the last step needs.
        using var play = Start(energy: 0, gold: BargainPrice + TonicPrice, "item_3[1]");
        // Asking for 200 keeps the shortage alive after the refills below, so the dialog has no
        // reason to close by itself.
        var dialog = EnergyNotEnoughDialog.Show(needed: 200);
        Tap(play.Wait(0.5f).Look("energy-three"), "Item3/UseOrBuyBtn");
        Assert.Contains($">{Player.Instance.GetEnergyNumLimit()}<", dialog.Message.text);
        Assert.False(dialog.Item3.Node.IsActive);

        Tap(play, "Item2/UseOrBuyBtn", "ConfirmBtn", "No").UntilSees("Berry Tonic x 1");
        // The first tap uses the tonic in stock; the second finds none left and offers to buy at
        // the normal price.
        Tap(play, "Item2/UseOrBuyBtn", "Item2/UseOrBuyBtn").UntilSees($"{TonicPrice} gems"); // the bargain is gone
        Assert.Equal(0, Badge);
        // The failure is armed after the purchase is confirmed, so it strikes the use of the
        // tonic, which must then still be in stock.
        Tap(play, "ConfirmBtn").Console.FailNextCall(GameErrorCodes.NoEnoughItem);
        Tap(play, "Yes", "OK").UntilSees("Berry Tonic x 1");

        Tap(play, "Item1/UseOrBuyBtn").Look("no-gold").Tap("Get gems").Find<CashBuyScreen>();
        Assert.True(dialog is { IsRemoved: true, IsCancel: true });
        AssertAgreement(play);
    }

    [Fact]
    public void The_dialog_without_a_shortage_lets_its_caller_use_the_items()
    {
        using var play = Start(energy: 7, gold: 0, "item_1[1]");
        var dialog = EnergyAddDialog.Show();
        // The caller's callback takes the place of the dialog's own use: 7 + 2 gives 9 energy on
        // the client, while the server still counts one item.
        dialog.DoItemUseCallback = (_, done) =>
        {
            Player.Instance.PlayerEnergyData.AddEnergy(2, isPercent: false, isOverflow: true);
            done();
        };
        Tap(play.Wait(0.5f).Look("energy-add"), "Item1/UseOrBuyBtn");
        Assert.Equal(($"9/{Player.Instance.GetEnergyNumLimit()}", 1), (dialog.Message.text, play.Account.Items[Honey]));
        play.TapAt(new(0, -400)).Until(() => dialog is { IsRemoved: true, IsCancel: true });
    }

    [Fact]
    public void The_daily_offer_is_gone_until_midnight_in_the_players_zone()
    {
        using var play = Play.Launch();
        Platform.Zone = TimeZoneInfo.CreateCustomTimeZone("West", TimeSpan.FromHours(-10), null, null); // 18:00 there
        play.Relaunch().GoHome().OpenMore().Look("shop-badge").Tap("InventoryBtn").Wait(1).Look("shop-goods");
        Assert.Equal(1, Badge);
        Assert.True(play.All<ShopAndIvyItemRender>()[0].ReqGo.IsActive);

        Tap(play, DailyOffer).Look("shop-confirm");
        Assert.Equal(0, Badge); // whatever the player decides
        Tap(play, "ConfirmBtn", "No");
        Assert.Equal((300 - BargainPrice, 2, 0, false), (Gold, ItemCache.Get(Tonic)!.Count, Badge, play.Sees(DailyOffer)));
        // From 18:00, 5.9 hours lead to 23:54, still the day of the purchase, so the offer stays
        // away even after a restart.
        Assert.False(OpenShop(play.SkipTime(TimeSpan.FromHours(5.9)).Restart()).Sees(DailyOffer));

        // The remaining 6 minutes pass midnight with the shop open, so the offer has to come back
        // without the screen being reopened.
        play.Wait(10).SkipTime(TimeSpan.FromHours(0.1)).UntilSees(DailyOffer, 61).Wait(11);
        Assert.Equal(1, Badge);
        play.Back().Find<HomeScreen>();
        Assert.Equal(0, Badge);
        AssertAgreement(play);
    }

    [Fact]
    public void All_who_ask_for_a_new_days_goods_share_one_request()
    {
        // A day later the client's goods are out of date, so FilterGoods has to ask the server.
        using var play = Play.Start().SkipTime(TimeSpan.FromDays(1));
        int answers = 0;
        void Ask() => ShopAndIvyManager.Instance.FilterGoods(_ => answers++, lockScreen: false);

        // Only one failure is armed. If each caller sent its own request, the second would succeed
        // and answers would be 1, so 0 proves that they share one.
        play.Console.FailNextCall(GameErrorCodes.PreconditionFail, "goods.filter");
        Ask();
        Ask();
        play.Step(3);
        Assert.Equal(0, answers);

        Ask();
        Ask();
        play.Until(() => answers == 2);
    }

    /// <summary>
    /// Zero hours retries at once. 48 hours runs 288 rounds of ten minutes first, so a new day's
    /// offer has come before the retry.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(48)]
    public void A_purchase_whose_answer_is_lost_is_paid_and_granted_once(int hoursLeftOpen)
    {
        using var play = OpenShop(Start(energy: 0, gold: 100));
        Tap(play, DailyOffer).Console.LoseNextAnswer();
        play.Tap("ConfirmBtn").UntilSees("Try again").Wait(0.5f);
        // Only the answer got lost: the server has already taken the gold, while the client still
        // shows the full 100.
        Assert.Equal((100, 100 - BargainPrice), (Gold, play.Account.Wallet[Currency.Gold]));
        for (int minutes = 0; minutes < 60 * hoursLeftOpen; minutes += 10)
        {
            JRPC.CallUnReliable<Rpc.UserRefresh>("user.refresh").Subscribe(_ => { }, _ => { }); // as the game asks by itself
            play.SkipTime(TimeSpan.FromMinutes(10)).Step();
        }
        // Read right before the retry, since the waiting can change the energy; half the limit
        // must then come on top once.
        int energy = play.Console.CurrentEnergy;

        Tap(play, "Try again", "Yes");
        Assert.Equal(hoursLeftOpen > 0, play.Sees(DailyOffer)); // the new day has one of its own
        Assert.Equal((100 - BargainPrice, energy + Player.Instance.GetEnergyNumLimit() / 2), (Gold, Energy));
        AssertAgreement(play);
    }

    [Fact]
    public void Coins_are_bought_at_the_far_end_of_the_list_and_an_empty_purse_buys_nothing()
    {
        // One gold short of two sacks: the first purchase leaves SackPrice - 1, and the second
        // leads to the gem shop.
        using var play = OpenShop(Start(energy: 0, gold: 2 * SackPrice - 1));
        int coins = Player.Instance.Wallet.Coin;
        play.Swipe("ItemList", 0, 280).Swipe("ItemList", 0, 280).Swipe("ItemList", 0, 280).Wait(1).Look("shop-goods-end");
        Tap(play, "Sack of Coins", "ConfirmBtn", "OK");
        Assert.Equal((SackPrice - 1, coins + Goods.findById("10")!.Contents.Amount(Currency.Coin)), (Gold, Player.Instance.Wallet.Coin));

        Tap(play, "Sack of Coins").Tap("Get gems").Find<CashBuyScreen>();
        AssertAgreement(play);
    }

    [Fact]
    public void Items_are_used_one_by_one_or_ten_at_a_time()
    {
        using var play = Start(energy: 0, gold: 0, "item_1[25];item_2[3];item_3[1];item_4[2];item_101[4];item_102[1]");
        int max = Player.Instance.GetEnergyNumLimit();
        Tap(OpenShop(play), "ItemsTab").Look("shop-inventory");
        Assert.False(play.Sees("Bag Space") || Tap(play, "Second Wind").Shows<BaseDialog>());

        Tap(play, "Honey Drop").Look("shop-use");
        Tap(play, "Use 10", "Honey Drop", "Use 1", "Berry Tonic", "Use 3", "Sunrise Elixir", "Button1");
        // Eleven Honey Drops give 20 each, three tonics together 150% and the elixir 100% of the
        // limit. The three tonics are rounded once: with a limit of 25 they give 37, not three
        // times 12.
        Assert.Equal(11 * 20 + 150 * max / 100 + max, Energy);
        Assert.Equal((14, null, false), (ItemCache.Get(Honey)!.Count, ItemCache.Get(Elixir), play.Sees("Berry Tonic")));
        play.Tap("Summon Ticket").Find<GachaScreen>();
        AssertAgreement(play);
    }

    [Fact]
    public void Empty_tabs_say_so_and_the_log_lists_the_newest_first()
    {
        using var play = Start(energy: 0, gold: 0);
        ShopAndIvyScreen.Show(ivyView: true);
        Tap(play.UntilSees("but a moth").Wait(0.5f).Look("shop-inventory-empty"), "LogTab").UntilSees("No golden apples").Look("shop-log-empty");

        play.Console.Give("gApple[3];gApple[12]");
        Tap(OpenShop(Tap(play, "homeBtn")), "LogTab").UntilSees("as far back").Look("shop-log");
        var rows = play.All<PlayLogItemRender>();
        Assert.Equal(("Golden Apples: +12", "15", "03/10 12:00"), (rows[0].NumChangeTxt.text, rows[0].OwnedTxt.text, rows[0].TimeTxt.text));
        Assert.Equal([true, true, false], rows.Select(row => row.BG.IsActive));
    }

    [Fact]
    public void A_purchase_is_the_player_s_before_its_pop_up_is_closed()
    {
        using var play = Start(energy: 0, gold: 2 * HandfulPrice + 1);
        string? bought = null;
        ShopAndIvyManager.Instance.BuyGoodsNew("8", count: 2, price: 0, item => bought = item, showReward: true);
        // Neither the back key nor a tap outside closes the pop-up, so the purchase is checked
        // while it is still open.
        play.UntilSees("All yours!").Wait(0.5f).Look("reward-one").Back().TapAt(new(0, -400)).Wait(0.5f);
        Assert.Equal((Honey, 0f), (bought, MathF.Round(play.Find<CustomRewardItemRender>().ItemHolder.Position.X)));
        Assert.Equal((1, 10), (Gold, ItemCache.Get(Honey)!.Count));
        Tap(play, "OkBtn");

        // Four entries give three cells: the one whose count is no number is left out, and the one
        // without a count hides its label.
        CustomRewardView.Show(new() { TitleStr = "Gifts", Reward = ["gold[300]", "coin[many]", "monster_6[2]", "gApple"] });
        play.Wait(0.5f).Look("reward-three");
        Assert.Equal([true, true, false], play.All<CustomRewardItemRender>().Select(cell => cell.CountTxt.Node.IsActive));
        AssertAgreement(Tap(play, "OkBtn"));
    }

    // Waits after each tap until a dialog has stopped growing.
    static Play Tap(Play play, params string[] targets)
    {
        foreach (string target in targets) play.Tap(target).Wait(0.5f);
        return play;
    }

    /// <summary>
    /// An id missing from the tables ends in a null reference; as the prices are static fields,
    /// that would fail all tests of the class.
    /// </summary>
    static int Price(string goods) => Goods.findById(goods)!.Price;

    static Play OpenShop(Play play) => Tap(play, "moreBtn", "InventoryBtn");

    static Play Start(int energy, int gold, string items = "", int lastEpisode = 8) => Play.Start(server => server.Edit(player =>
    {
        player.Items = [];
        player.Wallet[Currency.Gold] = gold;
        server.Give(items);
        server.Energy(energy);
        server.Story(lastEpisode);
    }));

    /// <summary>
    /// The item dictionaries must match entry for entry, so an item kept with a count of 0 on one
    /// side only fails too.
    /// </summary>
    static void AssertAgreement(Play play)
    {
        var held = play.Account;
        Assert.Equal((held.Wallet[Currency.Gold], held.Wallet[Currency.Coin]), (Gold, Player.Instance.Wallet.Coin));
        Assert.Equal(held.Items, ItemCache.Instance._Values.ToDictionary(item => item.Id, item => item.Count));
        Assert.Equal(held.Energy.Count, Energy);
    }
}
