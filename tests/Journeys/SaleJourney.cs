using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>Selling and buying back. A new player owns the cards 1, 2 and 3, six magas and 5,000 coins.</summary>
public class SaleJourney
{
    [Fact]
    public void Plain_copies_are_sold_by_the_automatic_choice_and_one_is_bought_back()
    {
        using var play = Play.Start(server =>
        {
            server.Give("monster_24[8];monster_30041[1];gApple[4]");
            CollectionStates.FillBag(server, lastKind: 23);
        });
        play.OpenMyMonsters().FromDrawer("HistoryBtn").Look("history-came").Tap("LeftTab").UntilSees("quiet week").Look("history-empty");
        play.Back().FromDrawer("SaleViewBtn").Look("sale-start");

        var screen = play.Wait(0.5f).Find<MonsterSaleScreen>();
        var button = screen.SaleBtn.Node.WorldRect.Center;
        play.TapAt(button).TapAt(button).Wait(0.5f); // the second click of a double click sells nobody
        Assert.Equal(["10", "11", "9"], screen.SelectedMonsters.Values.Where(monster => !monster.IsMaga()).Select(monster => monster.Id).Order());
        int price = MonsterSale.PriceOf(screen.SelectedMonsters.Values).Coins, coins = Player.Instance.Wallet.Coin;
        play.Swipe("MonsterList", 0, 300).Wait(1).UntilSees($"{price:N0}").Look("sale-chosen").Tap("SaleBtn").UntilSees("Auto pick");
        Assert.Equal(coins + price, play.Account.Wallet[Currency.Coin]);
        play.AssertSameCollection();

        play.Tap("ResetBtn").FromDrawer("HistoryBtn").Swipe("monsterGetList", 0, 500, 0.1f).Wait(3).Look("history-sold");
        play.Tap("LeftTab").Wait(0.5f).Look("history-left").Tap("Cell0/clickBtn").UntilSees("4 golden apples")
            .Wait(0.5f).Look("history-offer");
        play.Tap("Button1").Until(() => play.All<MonsterHistoryItemRender>().Count == 2);
        Assert.Equal(0, Player.Instance.Wallet.GoldApple);
        Assert.Equal(6, MonsterCache.Instance.MonstersList.Count(monster => monster.DescId == "24"));
        play.AssertSameCollection();

        play.Tap("Cell0/clickBtn").Tap("Button1").UntilSees("enough golden apples").Tap("Button1");
        play.Console.FailNextCall(GameErrorCodes.NoEnoughCurrency);
        play.Tap("CameTab").UntilSees("10000").Tap("Button1").Tap("LeftTab");
        play.Tap("CameTab").UntilSees("bought back").Tap("Cell0/clickBtn").Find<MonsterDetailsView>();
        play.Restart().AssertSameCollection();
    }

    [Fact]
    public void The_history_shows_a_monster_that_is_still_there_with_its_slots()
    {
        string owner = "";
        using var play = Play.Start(server =>
        {
            string slotted = server.Monster("5", 70);
            owner = server.Monster("7", 80);
            server.Edit(player => player.Cards[owner].Entanglements = [slotted]);
        });
        play.OpenMyMonsters().FromDrawer("HistoryBtn").Tap("Cell0/clickBtn").Tap("teamBtn").Wait(1).Look("history-slots");
        Assert.Equal(Numbers.Amount((int)MonsterCache.Get(owner)!.SimAttack), play.Find<MonsterSlotsView>().AttackTxt.text);
        Assert.Single(play.All<MonsterSlotItemRender>(), slot => slot.slotData.SlotData != null);
        Assert.False(play.CanTap("MonsterSlotsView/BatchViewBtn"));

        play.Back().Tap("Cell1/clickBtn").Tap("teamBtn").Wait(1); // looking takes nobody out of a slot
        Assert.True(play.Shows<MonsterSlotsView>());
        Assert.Single(play.Account.Cards[owner].Entanglements!);
    }

    [Fact]
    public void A_precious_monster_in_a_slot_is_sold_after_two_warnings_and_no_sooner()
    {
        using var play = Play.Start(server => server.Edit(player =>
        {
            player.Parties[0].Add(server.Monster("7", 70));
            player.Cards["4"].Entanglements = [server.Monster("18", 50)];
            server.Monster("24", 9);
            server.Monster("26", 10);
        }));
        play.OpenMyMonsters().FromDrawer("SaleViewBtn").TapCard("5").TapCard("6").TapCard("7").Look("sale-apples");
        play.Tap("SaleBtn").UntilSees("bonded to Dawn Vixen").Wait(0.5f).Look("sale-slot-warning").Back();
        play.Tap("SaleBtn").Tap("OkBtn").UntilSees("all the same").Wait(0.5f).Look("sale-precious");
        Assert.Equal(["5", "7"], play.Find<MonsterSaleNoticeDialog>().MonsterList.getDataProvider().Select(row => ((MonsterModel)row).Id));
        PopupManager.ClearAllDialogs();

        play.Wait(0.5f).Console.FailNextCall(GameErrorCodes.SacrificedMonsterInTeam);
        play.Tap("SaleBtn").Tap("OkBtn").Tap("OkBtn").UntilSees("locked or busy").Tap("Button1");
        Assert.Equal((7, 3), (play.Account.Cards.Count, play.Find<MonsterSaleScreen>().SelectedMonsters.Count));

        play.Tap("SaleBtn").Tap("OkBtn").Tap("OkBtn").UntilSees("Auto pick").Wait(0.5f);
        Assert.Equal((4, Player.Instance.Team.GetPlayerTeamSTR()), (play.Account.Cards.Count, play.Account.Strength));
        play.AssertSameCollection();
    }

    [Fact]
    public void A_full_bag_leads_to_the_sale_where_the_details_sell_too()
    {
        using var play = Play.Start(server => server.Give("monster_3[1];monster_30011[110]"));
        play.OpenMyMonsters().Tap("Sell").Find<MonsterSaleScreen>();
        play.TapCard("4").Hold(play.All<MonsterSDItemRender3>().Single(card => card.Model?.Id == "4").Node);
        play.Tap("saleBtn").Wait(0.5f).Look("sale-single").Tap("ConfirmBtn").UntilSees("119/120").UntilSees("Auto pick");
        Assert.Equal(1, Player.Instance.Wallet.GoldApple);
        play.AssertSameCollection();
    }

    [Theory]
    [InlineData("1 1 1", 4, "4 5 6")]
    [InlineData("1 1 1 1 1 1", 2, "9")]
    [InlineData("1 20 1 45 1", 3, "4 6 8")]     // level 45 takes three exceed steps
    [InlineData("2 2 2 2 2 2", 4, "")]
    public void The_automatic_choice_spares_what_a_limit_break_needs(string levels, int bestExceed, string chosen)
    {
        using var play = Play.Start(server => server.Edit(player =>
        {
            foreach (string level in levels.Split(' ')) server.Monster("24", int.Parse(level));
            player.Album["24"].Exceed = bestExceed;
        }));
        var bag = MonsterCache.Instance;
        Assert.Equal(chosen, string.Join(' ', MonsterSale.Spare([.. bag.MonstersList, .. bag.MagatamasList]).Select(monster => monster.Id)));
    }
}
