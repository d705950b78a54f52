using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;
using static Pembra.Rpc.Methods.Card;

namespace Pembra.Tests;

/// <summary>Selling and buying at the auction. The player owns a spare four-star, card 4.</summary>
public class AuctionJourney
{
    const string Kind = "2";

    static Play Open()
    {
        var play = Play.Start(server =>
        {
            server.Level(20);
            server.Monster(Kind, level: 12);
            server.Give("gold[1000];gApple[40]");
        });
        return play.Tap("moreBtn").Wait(0.5f).Tap("AuctionBtn").Until(() => play.All<MonsterAuctionMarketItemRender>().Count > 0).Wait(0.5f);
    }

    static Play Confirm(Play play, string words, string button = "Button1") => play.UntilSees(words).Wait(0.5f).Tap(button).Wait(0.5f);

    static Play Offer(Play play)
    {
        var card = MonsterCache.Instance.MonstersList.Single(monster => monster.DescId == Kind);
        return play.Tap("Slot1/HintGo").Wait(0.5f).TapCard(card.Id).UntilSees("Starting price").Wait(0.5f);
    }

    [Fact]
    public void A_monster_is_listed_taken_down_listed_again_and_sold()
    {
        using var play = Open();
        play.Look("auction-market").Tap("RarityFilterHolder").Wait(0.5f).Look("auction-filter").Tap("Twins").Wait(0.5f).Look("auction-twins");
        Assert.Equal(["13", "14", "15", Kind], play.All<MonsterAuctionMarketItemRender>().Select(cell => cell.Model.DescId).Order());

        Offer(play.Tap("SalesTab").Wait(0.5f).Look("auction-stands")).Tap("PlusBtn").Swipe("PriceSlider", 400, 0).Look("auction-price");
        Confirm(play.Tap("ConfirmBtn"), "far from the usual price").Look("auction-listed").AssertSameCollection();
        Confirm(play.Tap("Slot1/ClaimBtn"), "Take this monster back", "Button2").AssertSameCollection();
        Assert.Equal(12, MonsterCache.Instance.MonstersList.Single(monster => monster.DescId == Kind).Level);

        Offer(play).Tap("ConfirmBtn").Wait(1).SkipTime(TimeSpan.FromMinutes(2)).Tap("SalesRefreshBtn").UntilSees("Highest bid").Look("auction-bid-came");
        int gems = Player.Instance.Wallet.Gold;
        play.SkipTime(TimeSpan.FromHours(1)).Tap("SalesRefreshBtn").UntilSees("gone!").Look("auction-sold");
        Assert.True(play.Find<MonsterAuctionScreen>().ActionNoticeGo.IsActive);
        Confirm(play.Tap("Slot1/ClaimBtn").UntilSees("The house keeps").Wait(0.5f).Look("auction-proceeds"), "The house keeps");
        Assert.InRange(Player.Instance.Wallet.Gold - gems, 119, 130);
        Assert.False(play.Find<MonsterAuctionScreen>().ActionNoticeGo.IsActive);
        play.AssertSameCollection();
    }

    [Fact]
    public void An_outbid_player_gets_their_money_back_and_buys_outright()
    {
        using var play = Open();
        var seller = play.NewPlayer("Sel", console => console.Level(20));
        var rival = play.NewPlayer("Riv", console => console.Level(20));
        string lot = "";
        seller.Edit(console => lot = console.Call(AuctionMonsterV2_MethodName, new() { ["monsterId"] = console.Monster("5", 33), ["price"] = 60 })
            .DataAsObject<AuctionMonster>().AuctionItemView!.Id!);
        void Outbid(int price) => rival.Call(Bid_MethodName, new() { ["auctionId"] = lot, ["price"] = price });
        AuctionMarketItemItemRender Row() => play.All<AuctionMarketItemItemRender>().Single(cell => cell.Model?.AuctionId == lot);

        play.Tap("RefreshBtn").Wait(0.5f).Tap("RarityFilterHolder").Wait(0.5f).Tap("Four").Wait(0.5f);
        play.Console.FailNextCall(GameErrorCodes.NoEnoughCurrency);
        var kind = play.All<MonsterAuctionMarketItemRender>().Single(cell => cell.Model.DescId == "5").Node;
        Confirm(play.Tap(kind), "afford").Tap(kind).Wait(1).Look("auction-kind");
        Outbid(72);
        Confirm(Confirm(play.Tap(Row().BidBtn.Node), "Bid 72 gems", "Button2"), "has just bid 72");
        Confirm(play.Tap(Row().BidBtn.Node), "Bid 84 gems", "Button2").UntilSees("You lead").Look("auction-leading").AssertSameCollection();
        play.Tap("BidsTab").UntilSees("Hammer falls").Look("auction-bid-running");

        Outbid(96);
        play.Tap("MyBiddingsRefreshBtn").UntilSees("outbid").Look("auction-outbid").Console.FailNextCall(GameErrorCodes.NoEnoughCurrency);
        Confirm(play.Tap("Cell0/ClaimBtn"), "afford").Wait(1);
        Confirm(play.Tap("Cell0/ClaimBtn"), "84 gems are back").UntilSees("No bids yet").Look("auction-no-bids");
        Assert.Equal(1300, Player.Instance.Wallet.Gold);

        play.Tap("MarketTab").Wait(0.5f).Tap(play.All<MonsterAuctionMarketItemRender>().Single(cell => cell.Model.DescId == "5").Node).Wait(1);
        Confirm(Confirm(play.Tap(Row().FixedPriceBtn.Node), "at once for 240", "Button2"), "is waiting for you");
        if (play.Sees("last one has just gone")) Confirm(play, "last one");
        Confirm(play.Tap("BidsTab").UntilSees("It's yours").Look("auction-won").Tap("Cell0/ClaimBtn"), "has moved in").AssertSameCollection();
        Assert.Equal((33, 1060), (MonsterCache.Instance.MonstersList.Single(monster => monster.DescId == "5").Level, Player.Instance.Wallet.Gold));
        play.Tap("TipsBtn").Wait(1).Look("auction-rules");
    }

    [Fact]
    public void A_refused_listing_leaves_the_monster_in_the_collection()
    {
        using var play = Open();
        Offer(play.Tap("SalesTab").Wait(0.5f)).Console.Edit(player => player.Cards["4"].Locked = true);
        Confirm(play.Tap("ConfirmBtn"), "Something has changed");
        Assert.NotNull(MonsterCache.Get("4"));
    }
}
