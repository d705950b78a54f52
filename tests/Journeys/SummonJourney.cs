/*
 * Drives the summon and trade screens as a player would and checks what is paid, what is granted
 * and how far the guarantee has counted down. AtNight opens the screen at an hour without a free
 * summon, with gifts chosen so that the purse ends at a known remainder. Confirm and CloseDetails
 * carry out the steps that many purchases share, and tests that move money or monsters tend to
 * finish with AssertAgreement, which compares the client's books with the account's. Expected
 * prices come from Tables, which the tests load for themselves, so changes to the client's
 * GameConfig do not touch them.
 */
using Pembra.Bench;
using static Pembra.GachaAnimationView.AnimState;

namespace Pembra.Tests;

public sealed class SummonJourney
{
    /// <summary>From the first day's noon to an hour at which no summon is free.</summary>
    static readonly TimeSpan UntilNight = TimeSpan.FromHours(11);

    const int Purse = 300; // what a new player has

    /// <summary>
    /// Shared by the tests, so to be read and not altered. Static fields are initialised in the
    /// order they are written: Rare needs Tables, and One and Ten need Rare.
    /// </summary>
    static readonly GameTables Tables = GameTables.LoadBaked();
    static readonly GachaConfig Rare = Tables.GachaMap.findById("3")!;
    static readonly int One = Rare.Price.Amount(Currency.Gold), Ten = Rare.PriceMulti.Amount(Currency.Gold);

    static Wallet Wallet => Player.Instance.Wallet;
    static int Tickets => ItemCache.GetItemCountByType(ItemType.GachaTicket);
    /// <summary>
    /// Summons left until the guarantee, starting at 30 for a new player. Throws when no guarantee
    /// is active.
    /// </summary>
    static int GuaranteeLeft => RareGachaEnsureItemRender.getActiveGachaEnasure()!.GetLeftCount();

    /// <summary>
    /// Gifts are given before the client starts. The clock then goes from noon to 23:00, and the
    /// summon screen is opened after that, so no free button gets in the way.
    /// </summary>
    static Play AtNight(string gifts) => Play.Start(server => server.Give(gifts)).SkipTime(UntilNight).OpenSummons();

    /// <summary>
    /// C# evaluates the receiver first, so the wait is over before Find looks for the dialog. The
    /// button is taken from the dialog itself because others on the screen are also called
    /// GachaBtn.
    /// </summary>
    static Play Confirm(Play play) => play.Wait(0.4f).Tap(play.Find<GachaConfirmView>().GachaBtn.Node);

    /// <summary>
    /// A single summon ends on the monster's details instead of the result screen. Back is pressed
    /// after a short wait, and the caller gets play again once the view is gone.
    /// </summary>
    static Play CloseDetails(Play play)
    {
        play.Find<MonsterDetailsView>();
        return play.Wait(0.4f).Back().Until(() => !play.Shows<MonsterDetailsView>()).Wait(0.2f);
    }

    static void AssertAgreement(Play play)
    {
        play.AssertBooksAgree();
        // An account without tickets may have no entry for item 101; that reads as 0, like the
        // client's count.
        Assert.Equal(play.Account.Items.GetValueOrDefault("101"), Tickets);
    }

    [Fact]
    public void The_intro_plays_once_and_the_free_summon_comes_once_a_day()
    {
        using var play = Play.Start();
        play.Tap("gachaBtn").UntilSees("The toy box");
        // Taps through the intro until the summon screen shows. The limit of 20 makes a stuck
        // intro fail the test instead of hanging it.
        for (int taps = 0; taps < 20 && !play.Shows<GachaScreen>(); taps++) play.TapAt(default).Wait(0.5f);
        Assert.False(play.Wait(2).Look("summon-free").Shows<DramaScreen>());

        var view = play.Tap("Summon for free!").Find<GachaAnimationView>();
        // Waits for the states in turn, since a tap that came too early would act on another part
        // of the animation. The view is held and its State read anew at each step.
        play.Until(() => view.State == Second).Until(() => view.State == Third).Tap("ClickBtn")
            .Until(() => view.State == Idle).Tap("ClickBtn");
        CloseDetails(play).UntilSees("Summon x10").Wait(2).Look("summon-gems");
        // The free summon costs no gems yet counts towards the guarantee, 30 - 1 = 29, and puts
        // out the alert.
        Assert.Equal((300, 29, 0), (Wallet.Gold, GuaranteeLeft, AlertManager.Instance.NumAlertsForCategory(AlertManager.GachaCategory)));
        AssertAgreement(play);

        play.Restart().Tap("gachaBtn").UntilSees("Summon x10");
        Assert.Equal(29, GuaranteeLeft);
        play.SkipTime(TimeSpan.FromDays(1)).UntilSees("Summon for free!");
    }

    [Fact]
    public void Tens_for_gems_count_down_to_the_guarantee_and_end_at_an_empty_purse()
    {
        // Together with the purse this makes exactly three tens and one single.
        using var play = AtNight($"gold[{3 * Ten + One - Purse}]");
        List<int> reported = [];
        StatNotification.TrackConsumeGoldGacha += reported.Add;
        Confirm(play.Tap("TenRareGachaBtn").Wait(0.4f).Look("summon-confirm")).SkipSummon().Look("summon-result");
        // Sorted by position on screen, so the comparison below proves that the cells run from the
        // highest rarity to the lowest.
        var shown = play.All<GachaResultItemRender>().OrderBy(cell => cell.idx).Select(cell => cell.Model!.Rarity).ToList();
        Assert.Equal((2 * Ten + One, 20, 10), (Wallet.Gold, GuaranteeLeft, shown.Count));
        Assert.Equal(shown.OrderDescending(), shown);

        Confirm(play.Tap("Summon again")).SkipSummon();
        Confirm(play.Tap("Summon again")).SkipSummon();
        // Three tens take the count from 30 to 0. The thirtieth monster must be one of those
        // guaranteed, and the count starts again at 30.
        Assert.Contains(play.Find<GachaResultScreen>().Model.monsters[^1], RareGachaEnsureItemRender.getActiveGachaEnasure()!.MonsterIds);
        Assert.Equal((One, 30), (Wallet.Gold, GuaranteeLeft));

        play.Tap("Summon again").UntilSees("Not enough gems").Wait(0.4f).Look("summon-short").Back().Wait(0.2f).Back().Wait(0.3f);
        CloseDetails(Confirm(play.Tap("OneRareGachaBtn")).SkipSummon());
        // Nothing is left, and each payment was reported once: three tens, then the single. The
        // attempt that failed for lack of gems is absent.
        Assert.Equal((0, $"{Ten} {Ten} {Ten} {One}"), (Wallet.Gold, string.Join(' ', reported)));
        AssertAgreement(play);
    }

    [Fact]
    public void Tickets_go_before_gems()
    {
        using var play = AtNight("item_101[11]");
        Confirm(play.Wait(2).Look("summon-tickets").Tap("TicketTenRareGachaBtn")).SkipSummon();
        // One ticket and 300 gems remain, yet another ten is not offered here.
        Assert.False(play.Find<GachaResultScreen>().GachaAgainBtn.Interactable);

        CloseDetails(play.Back().Tap("TicketRareGachaBtn").SkipSummon());
        // Eleven tickets paid for 10 + 1 summons, so the gems are untouched and the guarantee
        // stands at 30 - 11 = 19.
        Assert.Equal((0, 300, 19), (Tickets, Wallet.Gold, GuaranteeLeft));
        Assert.True(play.CanTap("OneRareGachaBtn"));
        AssertAgreement(play);
    }

    [Fact]
    public void Friend_points_buy_as_many_as_they_can()
    {
        int price = Tables.GachaMap.findById("2")!.Price.Amount(Currency.FreeSummonPoints);
        // One point short of twelve summons: ten are bought first, which leaves 2 * price - 1,
        // enough for one more, and price - 1 stays over.
        using var play = AtNight($"freeSummonPt[{12 * price - 1}]");
        play.Tap("FreeGachaItemRender/GachaBtn").UntilSees(Numbers.Amount(10 * price)).Wait(0.4f).Look("summon-points");
        Confirm(play).SkipSummon().Look("summon-points-result");
        Assert.False(play.Shows<RareGachaEnsureItemRender>());

        CloseDetails(Confirm(play.Tap("Summon again")).SkipSummon());
        Assert.False(play.Shows<GachaResultScreen>());
        play.Tap("FreeGachaItemRender/GachaBtn").Tap("Close").Wait(0.4f);
        // Friend point summons do not count towards the guarantee, which stays at 30.
        Assert.Equal((price - 1, 30), (Wallet.FreeSummonPoints, GuaranteeLeft));
        AssertAgreement(play);
    }

    [Fact]
    public void Skipping_stops_at_new_monsters_and_only_true_spares_are_sold()
    {
        using var play = AtNight("monster_1[5];monster_6[4]");
        var screen = play.Find<GachaScreen>();
        // The server grants these seven cards and the screen plays them as if summoned. Kinds 1
        // and 6 are already owned, so skipping halts at 40 and then at 17.
        screen.LoadGachaDataResult(
            play.Console.Grant("monster_1[2];monster_40[1];monster_6[2];monster_17[1];monster_30011[1]"), isRare: true);
        var view = play.Find<GachaAnimationView>();
        foreach (string kind in (string[])["40", "17"])
        {
            play.Tap("SkipBtn").Until(() => view.State == Idle);
            Assert.Equal(kind, view.currentMonster!.DescId);
        }
        int before = MonsterCache.Count;
        // The first sale is called off with Back and must not cost a monster.
        play.Back().Wait(0.4f).Look("summon-spares").Tap("Sell spares").Wait(0.4f).Back().Wait(0.4f);
        Assert.Equal(before, MonsterCache.Count);

        play.Tap("Sell spares").Wait(0.4f).Tap(play.Find<MonsterSaleNoticeDialog>().OkBtn.Node).Find<MonsterSaleRewardsView>();
        play.Wait(0.4f).Look("summon-sold").Tap("OK").Wait(0.2f);
        // Of the seven cards just the two of kind 1 are sold. Both of kind 6 stay, although four
        // were owned before.
        Assert.Equal(["40", "6", "6", "17", "30011"], play.Find<GachaResultScreen>().Model.Cards().Select(card => card.DescId));
        Assert.False(play.CanTap("SellCardBtn"));
        AssertAgreement(play);
    }

    [Fact]
    public void A_long_name_is_not_broken_in_the_middle_of_a_word()
    {
        using var play = Play.Start().OpenSummons();
        play.Find<GachaScreen>().LoadGachaDataResult(play.Console.Grant("monster_109[1];monster_129[1]"), skipAnimate: true);
        var names = play.Wait(0.4f).All<GachaResultItemRender>().OrderBy(cell => cell.idx).Select(cell => cell.NameTxt.Shown);
        // The first name wraps onto two lines between words and the second fits on one.
        Assert.Equal([(2, false), (1, false)], names.Select(name => (name.Lines.Length, name.SplitsWord)));
    }

    [Fact]
    public void A_gift_shown_as_a_summon_is_not_given_twice()
    {
        using var play = Play.Start();
        var change = play.Console.Grant("gacha10[1];monster_30011[2]");
        // Books the gift on the client; the call after it must show the same cards without booking
        // them again.
        Player.Instance.HandlerRewards(change, null, "", isFree: true);
        CashGachaHelper.ShowCashGacha(change, isFromBanner: false);
        var result = play.SkipSummon().Find<GachaResultScreen>();
        // Ten summons and two single monsters make 12 different cards. The ten count towards the
        // guarantee, 30 - 10 = 20, and a gift cannot be repeated from here.
        Assert.Equal((12, 20, false), (result.Model.Cards().Distinct().Count(), GuaranteeLeft, play.CanTap("GachaAgainBtn")));
        AssertAgreement(play);
    }

    [Fact]
    public void Each_month_brings_a_mail_with_ten_summons_that_come_out_of_the_toy_box()
    {
        using var play = Play.Start().SkipTime(TimeSpan.FromDays(22)).Restart().Restart();
        play.FromMore("MailBoxBtn").Look("mail-monthly").Tap("Ten Summons * 1").Tap("OK").SkipSummon();
        Assert.Equal(10, play.Find<GachaResultScreen>().Model.Cards().Count);
        Assert.DoesNotContain(play.Account.Mail.Values, mail => mail.Reward == "gacha10[1]");
        AssertAgreement(play);
    }

    [Fact]
    public void A_summon_whose_answer_is_lost_is_paid_and_granted_once()
    {
        using var play = AtNight($"gold[{Ten}]");
        int before = MonsterCache.Count;
        // The wait stands before LoseNextAnswer so that the answer lost is the summon's and not
        // that of an earlier call.
        play.UntilStoreOpens().Tap("TenRareGachaBtn").Wait(1.5f).Console.LoseNextAnswer();
        Confirm(play).UntilSees("Try again").Tap("Try again").SkipSummon();
        // The gift covered one ten, so the original purse must remain, with ten more monsters,
        // although the request was sent twice.
        Assert.Equal((Purse, before + 10, 20), (Wallet.Gold, MonsterCache.Count, GuaranteeLeft));
        AssertAgreement(play);
    }

    [Fact]
    public void A_free_summon_that_is_fetched_again_after_midnight_leaves_the_new_day_its_own()
    {
        using var play = Play.Start().UntilStoreOpens().OpenSummons().Wait(1.5f);
        play.Console.LoseNextAnswer();
        // The summon was made on the first day and its answer is fetched on the next. It must not
        // use up the free one of the new day.
        play.Tap("Summon for free!").UntilSees("Try again").SkipTime(TimeSpan.FromDays(1)).Wait(65).Tap("Try again").SkipSummon();
        play.Back().UntilSees("Summon for free!");
    }

    [Fact]
    public void A_refusal_says_why()
    {
        using var play = Play.Start().OpenSummons();
        // Uses up the free summon on the server without the client's knowledge, so its button
        // still says free and the refusal has to come from the server.
        play.Console.Call("gacha.gachaV2", new() { ["gachaId"] = "3", ["multi"] = 1, ["free"] = true });
        play.Tap("Summon for free!").UntilSees("No free summon").Tap("Button1").Wait(0.4f);

        // Fills the card bag to its capacity on both sides; the same button must now speak of the
        // bag and no longer of the free summon.
        GachaCalls.Book(play.Console.Grant($"monster_1[{MonsterCache.Instance.CardbagCapacity}]"));
        play.Tap("Summon for free!").UntilSees("Enlarge");
    }

    [Fact]
    public void A_free_summon_that_has_just_ended_takes_no_ticket()
    {
        // Starts at 9.9 hours after noon, when the summon is still free, and steps to 10.1, when
        // it no longer is. The tap on the old button must bring up the ticket button and leave the
        // ticket unspent.
        using var play = Play.Start(server => server.Give("item_101[1]")).SkipTime(TimeSpan.FromHours(9.9)).OpenSummons();
        play.UntilSees("Summon for free!").SkipTime(TimeSpan.FromHours(0.2)).Tap("FreeRareGachaBtn")
            .Until(() => play.CanTap("TicketRareGachaBtn"), 1);
        Assert.Equal((1, false), (Tickets, play.Shows<GachaAnimationView>()));
    }

    [Fact]
    public void A_promotion_without_its_monster_leaves_the_summon_open()
    {
        using var play = Play.Start();
        // Points the client's promotions at a monster that does not exist; the summon must stay
        // open all the same.
        foreach (var promo in GameConfig.GachaPromoMap.allValue) promo.MonsterId = "9999";
        play.OpenSummons().UntilSees("Nimbus Rex").UntilSees("Solaria");
        Assert.True(play.CanTap("FreeRareGachaBtn"));
    }

    [Fact]
    public void A_trade_gets_dearer_until_it_is_sold_out()
    {
        var trade = Tables.GachaTradeMap.findById("5")!; // the guest of that season
        int second = trade.Price + trade.PriceAdd;
        // Pays for the first trade and the dearer second and leaves one apple, so the purse holds
        // second + 1 and then 1.
        using var play = AtNight($"gApple[{trade.Price + second + 1}]");
        play.Tap("TradeTab").UntilSees("2/2 left this month").Wait(0.4f).Look("summon-trades");
        foreach (int left in (int[])[second + 1, 1])
        {
            Confirm(play.Tap("TradeBtn").Wait(0.4f).Look("summon-trade-confirm")).Find<RewardClaimView>();
            CloseDetails(play.Wait(1.5f).Look("summon-trade-claim").TapAt(new(0, -300)));
            Assert.Equal(left, Wallet.GoldApple);
        }
        Assert.True(play.Sees("0/2 left this month"));
        AssertAgreement(play);

        play.Tap("SummonTab").Tap("TradeTab").Tap("TradeBtn").UntilSees("Not enough golden apples")
            .Wait(0.4f).Look("summon-trade-short");
        // Once the tab is opened anew the sold-out offer and its monthly count are gone, and the
        // offer in its place costs more than the one apple left.
        Assert.False(play.Sees("this month"));
    }

    [Fact]
    public void Duel_points_are_traded_by_those_who_have_a_duel_team()
    {
        int price = Tables.GachaTradeMap.findById("4")!.Price;
        using var play = Play.Start(server =>
        {
            server.OpenPvp();
            server.Give($"pvpPt[{price + 1}]");
        });
        play.OpenSummons().Tap("TradeTab").Wait(0.3f);
        // Scrolls until the trade with this price can be tapped, and gives up after 20 swipes.
        for (int swipes = 0; swipes < 20 && !play.CanTap($"Trade for {Numbers.Amount(price)}"); swipes++)
            play.Drag(new(0, -350), new(0, 200), 0.5f).Wait(0.5f);
        Confirm(play.Look("summon-duel-trade").Tap($"Trade for {Numbers.Amount(price)}")).Find<RewardClaimView>();
        CloseDetails(play.Wait(1.5f).TapAt(new(0, -300)));
        Assert.Equal((1, true), (Wallet.PvpPoints, play.Sees("0/1 left this month")));
        AssertAgreement(play);
    }

    [Fact]
    public void An_item_trade_shows_its_next_price_at_once()
    {
        var row = Tables.GachaTradeItemMap.findById("1")!;
        int second = row.Price + row.PriceAdd;
        using var play = AtNight($"gApple[{row.Price + second}]");
        play.Tap("TradeTab").Wait(0.3f);
        for (int swipes = 0; swipes < 4; swipes++) play.Drag(new(0, -350), new(0, 600), 0.2f).Wait(0.5f);
        // The cell is kept across both trades, so the price has to change in the row already on
        // screen and not in a newly built one.
        var ticket = play.Wait(1).Look("summon-items").All<GachaScrollTradeItemItemRender>().First(cell => cell.Model?.DescId == "1");
        // The prices expected after the first and the second trade: each purchase adds PriceAdd to
        // the one before.
        foreach (int next in (int[])[second, second + row.PriceAdd])
        {
            Confirm(play.Tap(ticket.TradeBtn.Node)).Find<RewardClaimView>();
            play.Wait(1.5f).TapAt(new(0, -300)).Until(() => !play.Shows<RewardClaimView>());
            Assert.Equal($"{next}", ticket.TradeBtnTxt.text);
        }
        Assert.Equal((2, 0, false), (Tickets, Wallet.GoldApple, ticket.TradeBtn.Interactable));
        AssertAgreement(play);
        Assert.True(play.Tap("SummonTab").CanTap("TicketRareGachaBtn"));
    }

    [Fact]
    public void The_rates_screen_lists_each_rarity_with_its_chance()
    {
        using var play = AtNight("monster_40[1]");
        play.Tap("MoreInfoBtn").Wait(0.4f).Look("summon-guarantee").Back().Tap("CheckMoreBtn").UntilSees($"Chance: {Rare.MonsterSummonRates[5]}");
        var list = play.Wait(0.4f).Look("summon-rates").Find<GachaRarityScreen>().RarityItemList;
        // Kept as a number before filtering. Monster 40 is owned, so asking for those not
        // collected must drop exactly one row.
        int all = list.getDataProvider().Count;

        play.Tap("Five").Tap("NotCollected").Wait(0.4f).Look("summon-rates-filter").TapAt(new(100, -200)).Wait(0.3f);
        Assert.Equal(all - 1, list.getDataProvider().Count);
        play.Tap("Five").Tap("NotCollected").Tap("NotLimited").Tap("Three").UntilSees($"Chance: {Rare.MonsterSummonRates[3]}");
        Assert.Equal(["15", "14", "13"], list.getDataProvider().Select(row => ((MonsterModel)row).DescId));
    }
}
