using Pembra.Bench;
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Card;

namespace Pembra.Tests;

/// <summary>Selling and buying at the auction. The player owns a spare four-star, card 4.</summary>
public class AuctionJourney
{
    const string Kind = "2";

    static Play Open(string? alsoOwned = null)
    {
        var play = Play.Start(server =>
        {
            server.Level(20);
            server.Monster(Kind, level: 12);
            if (alsoOwned != null) server.Monster(alsoOwned, level: 3);
            server.Give("gold[1000];gApple[40]");
        });
        return play.OpenMore().Tap("AuctionBtn").Until(() => play.All<MonsterAuctionMarketItemRender>().Count > 0).Wait(0.5f);
    }

    static Play Offer(Play play)
    {
        var card = MonsterCache.Instance.MonstersList.Single(monster => monster.DescId == Kind);
        return play.Tap("Slot1/HintGo").TapCard(card.Id).UntilSees("Starting price").Wait(0.5f);
    }

    [Fact]
    public void A_monster_is_listed_taken_down_listed_again_and_sold()
    {
        using var play = Open();
        play.Look("auction-market").Tap("RarityFilterHolder").Wait(0.5f).Look("auction-filter").Tap("Twins").Wait(0.5f).Look("auction-twins");
        Assert.Equal(["13", "14", "15", Kind], play.All<MonsterAuctionMarketItemRender>().Select(cell => cell.Model.DescId).Order());

        Offer(play.Tap("SalesTab").Wait(0.5f).Look("auction-stands")).Tap("PlusBtn").Swipe("PriceSlider", 400, 0).Look("auction-price");
        play.Tap("ConfirmBtn").Reply("far from the usual price", "Button1").Look("auction-listed").AssertSameCollection();
        play.Tap("Slot1/ClaimBtn").Reply("Take this monster back", "Button2").AssertSameCollection();
        Assert.Equal(12, MonsterCache.Instance.MonstersList.Single(monster => monster.DescId == Kind).Level);

        Offer(play).Tap("ConfirmBtn").Wait(1).SkipTime(TimeSpan.FromMinutes(2))
            .Tap("SalesRefreshBtn").UntilSees("Highest bid").Look("auction-bid-came");
        int gems = Player.Instance.Wallet.Gold;
        play.SkipTime(TimeSpan.FromHours(1)).Tap("SalesRefreshBtn").UntilSees("gone!").Look("auction-sold");
        play.Until(() => Alerts(nameof(ClientEventType.MySale)) == 1);
        play.Tap("Slot1/ClaimBtn").UntilSees("The house keeps").Wait(0.5f).Look("auction-proceeds").Reply("The house keeps", "Button1");
        Assert.InRange(Player.Instance.Wallet.Gold - gems, 119, 130);
        Assert.Equal(0, Alerts(nameof(ClientEventType.MySale)));
        play.AssertSameCollection();
    }

    [Fact]
    public void A_sale_that_nobody_watched_tells_how_it_ended()
    {
        using var play = Open();
        Offer(play.Tap("SalesTab").Wait(0.5f)).Tap("ConfirmBtn").Wait(1).SkipTime(TimeSpan.FromHours(13)).UntilSees("gone!").Wait(1);
        play.Tap("Slot1/ClaimBtn").Reply("The house keeps", "Button1").AssertSameCollection();
    }

    [Fact]
    public void An_outbid_player_gets_their_money_back_and_buys_outright()
    {
        using var play = Open(alsoOwned: "5");
        var seller = play.NewPlayer("Sel", console => console.Level(20));
        var rival = play.NewPlayer("Riv", console => console.Level(20));
        string lot = "";
        seller.Edit(console => lot = console.Call(AuctionMonsterV2_MethodName, new() { ["monsterId"] = console.Monster("5", 33), ["price"] = 60 })
            .DataAsObject<AuctionMonster>().AuctionItemView!.Id!);
        void Outbid(int price) => rival.Call(Bid_MethodName, new() { ["auctionId"] = lot, ["price"] = price });
        AuctionMarketItemItemRender Row() => play.All<AuctionMarketItemItemRender>().Single(cell => cell.Model?.AuctionId == lot);

        play.Tap("RefreshBtn").Tap("RarityFilterHolder").Tap("Four").Wait(0.5f);
        play.Console.FailNextCall(GameErrorCodes.NoEnoughCurrency);
        var kind = play.All<MonsterAuctionMarketItemRender>().Single(cell => cell.Model.DescId == "5").Node;
        play.Tap(kind).Reply("afford", "Button1").Tap(kind).Wait(1).Look("auction-kind");
        Outbid(72);
        play.Tap(Row().BidBtn.Node).Reply("Bid 72 gems", "Button2").Reply("has just bid 72", "Button1");
        play.Tap(Row().BidBtn.Node).Reply("Bid 84 gems", "Button2").UntilSees("You lead").Look("auction-leading").AssertSameCollection();
        play.Tap("BidsTab").UntilSees("Hammer falls").Look("auction-bid-running");

        Outbid(96);
        Assert.Equal("1", $"{play.Account.SideData.GetValueOrDefault(ClientEventType.MyBid)}");
        play.Restart();
        Assert.Equal(1, Alerts(nameof(ClientEventType.MyBid)));
        play.FromMore("AuctionBtn").Tap("BidsTab").UntilSees("outbid").Look("auction-outbid").Console.FailNextCall(GameErrorCodes.NoEnoughCurrency);
        play.Tap("Cell0/ClaimBtn").Reply("afford", "Button1");
        play.Tap("Cell0/ClaimBtn").Reply("84 gems are back", "Button1").UntilSees("No bids yet").Look("auction-no-bids");
        Assert.Equal(0, Alerts(nameof(ClientEventType.MyBid)));
        Assert.Equal(1300, Player.Instance.Wallet.Gold);

        play.Tap("MarketTab").Wait(0.5f).Tap("RarityFilterHolder").Tap("Four").Wait(0.5f);
        play.Tap(play.All<MonsterAuctionMarketItemRender>().Single(cell => cell.Model.DescId == "5").Node)
            .Find<AuctionMarketItemItemRender>();
        play.Tap(Row().FixedPriceBtn.Node).Reply("at once for 240", "Button2").Reply("is waiting for you", "Button1");
        if (play.Sees("the last one")) play.Reply("the last one", "Button1");
        play.Tap("BidsTab").UntilSees("It's yours").Look("auction-won").Tap("Cell0/ClaimBtn").Reply("has moved in", "Button1").AssertSameCollection();
        Assert.Equal((33, 1060), (MonsterCache.Instance.MonstersList.Last(monster => monster.DescId == "5").Level, Player.Instance.Wallet.Gold));
        Assert.True(MonsterCache.Instance.IsAbilityLevelOpen("5", 33));
        play.Tap("TipsBtn").Wait(1).Look("auction-rules");
    }

    [Fact]
    public void Open_sales_and_bids_follow_what_others_bid()
    {
        using var play = Open().UntilListening();
        var rival = play.NewPlayer("Riv", console => console.Level(20));
        var terms = GameConfig.TradeMonsterMap.findById(Kind)!;
        void Bid(OtherPlayer bidder, AuctionItem lot, int steps) =>
            bidder.Call(Bid_MethodName, new() { ["auctionId"] = lot.Id, ["price"] = lot.CurPrice + steps * terms.PriceStep });

        Offer(play.Tap("SalesTab").Wait(0.5f)).Tap("ConfirmBtn").UntilSees("On offer for");
        Bid(rival, play.Me().Call<List<AuctionItem>>(GetSales_MethodName).Single(), steps: 1);
        play.UntilSees("Highest bid", seconds: 1);

        string card = "";
        rival.Edit(console => card = console.Monster(Kind));
        var lot = rival.Call<AuctionMonster>(AuctionMonsterV2_MethodName, new() { ["monsterId"] = card, ["price"] = terms.PriceInit }).AuctionItemView!;
        Bid(play.Me(), lot, steps: 1);
        play.Tap("BidsTab").UntilSees("Hammer falls");
        Bid(play.NewPlayer("Sel", console => console.Level(20)), lot, steps: 2);
        play.UntilSees("outbid", seconds: 1);
    }

    [Fact]
    public void Two_guests_leave_the_open_market_and_the_next_two_come()
    {
        using var play = Open();
        List<TradeMonsterConfig> Guests() => // with a card to bid on
            play.All<MonsterAuctionMarketItemRender>().FindAll(cell => cell.Model.Count > 0).ConvertAll(cell => cell.AuctionConfig)
                .FindAll(terms => terms.TimeLimit);
        var first = Guests();
        Assert.Equal(2, first.Count);
        play.Look("auction-guests").SkipTo(first[0].OpenTime.end.toUnixTime() - 20).UntilSees("Last minute").Look("auction-guests-leaving");
        Http.Lag = TimeSpan.FromSeconds(1); // what the server says in the guests' last second comes after it
        play.Until(() => Guests().Count == 2 && !Guests().Intersect(first).Any(), seconds: 60).Look("auction-next-guests");
    }

    [Fact]
    public void An_exceeded_monster_stays_off_the_market_whatever_is_done_with_its_padlock()
    {
        using var play = Open();
        MonsterCache.Get("4")!.ExceedTime = 1;
        var cell = play.Tap("SalesTab").Tap("Slot1/HintGo").Wait(0.5f).All<MonstersSelectItemRender>().Single();
        play.Hold(cell.Node).Tap("lockBtn").UntilSees("Unlock").Tap("lockBtn").Until(() => play.CanTap("saleBtn"));
        Assert.True(play.Back().TapCard("4").Shows<TargetSelectScreen>());
    }

    [Fact]
    public void A_refused_listing_leaves_the_monster_in_the_collection()
    {
        using var play = Open();
        Offer(play.Tap("SalesTab").Wait(0.5f)).Console.Edit(player => player.Cards["4"].Locked = true);
        play.Tap("ConfirmBtn").Reply("Something has changed", "Button1");
        Assert.NotNull(MonsterCache.Get("4"));
    }
}
