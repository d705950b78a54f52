using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;
using static Pembra.Rpc.AuctionItemState;
using static Pembra.Rpc.Methods.Card;

namespace Pembra.Tests;

/// <summary>The auction makes and loses nothing, whoever tries what.</summary>
public sealed class AuctionRuleTests : ServerTest
{
    const string Kind = "2";
    const int Purse = 5000;

    TradeMonsterConfig Terms => server.Get<GameTables>().TradeMonsterMap.findById(Kind)!;

    /// <summary>More than any simulated player pays, so that they stay out of it.</summary>
    int Dear => Terms.PriceInit + 3 * Terms.PriceStep;

    OtherPlayer Trader(string name) => OtherPlayer.Create(() => server, name, console =>
    {
        console.Level(20);
        console.Edit(player => player.Wallet[Currency.Gold] = Purse);
    });

    static string NewCard(OtherPlayer owner, int level = 1)
    {
        string id = "";
        owner.Edit(console => id = console.Monster(Kind, level));
        return id;
    }

    static AuctionMonster List(OtherPlayer seller, string card, int price) =>
        seller.Call<AuctionMonster>(AuctionMonsterV2_MethodName, new() { ["monsterId"] = card, ["price"] = price });

    static AuctionItemContainer Do(OtherPlayer player, string method, string lot, int amount = 0) =>
        player.Call<AuctionItemContainer>(method, new() { ["auctionId"] = lot, ["price"] = amount, ["fee"] = amount });

    static int Gems(OtherPlayer player) => player.Account.Wallet[Currency.Gold];

    [Fact]
    public void What_the_rules_forbid_is_refused_and_changes_nothing()
    {
        var seller = Trader("Sel");
        var first = Trader("One");
        var second = Trader("Two");
        string card = NewCard(seller, level: 9), locked = NewCard(seller), inTeam = NewCard(seller), inSlot = NewCard(seller);
        seller.Edit(console => console.Edit(player =>
        {
            player.Cards[locked].Locked = true;
            player.Parties[1] = [inTeam];
            player.Cards[locked].Entanglements = [inSlot];
        }));
        void Refuses(AuctionItemState result, OtherPlayer player, Func<AuctionItemState> attempt)
        {
            string Holdings() => Json.Write(new { player.Account.Cards, player.Account.Wallet });
            string before = Holdings();
            Assert.Equal((result, before), (attempt(), Holdings()));
        }

        foreach (var (id, price) in new[] { (locked, Dear), (inTeam, Dear), (inSlot, Dear), ("99", Dear), (card, Dear + 1), (card, 0) })
            Refuses(ErrNoInPlan, seller, () => List(seller, id, price).State);
        string lot = List(seller, card, Dear).AuctionItemView!.Id!;
        int next = Dear + Terms.PriceStep;
        Refuses(ErrNoInPlan, seller, () => Do(seller, Bid_MethodName, lot, next).State);
        Refuses(ErrNeedRefresh, first, () => Do(first, Bid_MethodName, lot, next + 1).State);
        Assert.Equal(Normal, Do(first, Bid_MethodName, lot, next).State);
        Refuses(ErrNeedRefresh, second, () => Do(second, Bid_MethodName, lot, next).State);
        Refuses(ErrNeedRefresh, first, () => Do(first, BidOver_MethodName, lot).State);
        Refuses(ErrNeedRefresh, seller, () => Do(seller, Revoke_MethodName, lot, 0).State);
        Refuses(ErrNeedRefresh, seller, () => Do(seller, SaleOver_MethodName, lot).State);
        Refuses(ErrEnded, second, () => Do(second, Revoke_MethodName, lot, next / 10).State);

        now += TimeSpan.FromMinutes(61);
        Refuses(ErrEnded, second, () => Do(second, Bid_MethodName, lot, Terms.PriceMax).State);
        Refuses(ErrEnded, seller, () => Do(seller, Revoke_MethodName, lot, next / 10).State);
        var won = Assert.Single(Do(first, BidOver_MethodName, lot).Change!.Monsters!);
        Assert.Equal(($"{first.Account.LastCardId}", 9), (won.Id, server.Get<Bags>().Level(won)));
        Refuses(ErrEnded, first, () => Do(first, BidOver_MethodName, lot).State);
        Assert.Equal(next - next / 10, Do(seller, SaleOver_MethodName, lot).Change!.WalletChange![(int)Currency.Gold]);
        Refuses(ErrEnded, seller, () => Do(seller, SaleOver_MethodName, lot).State);
        Assert.Equal(next, seller.Call<int>(GetPriceInit_MethodName, new() { ["descId"] = Kind }));
        var usual = List(seller, NewCard(seller), next).P!;
        Assert.InRange(next, usual.Min, usual.Max);
    }

    [Fact]
    public void Simulated_players_let_two_real_ones_strike_their_bargain()
    {
        var seller = Trader("Sel");
        var friend = Trader("Fri");
        string lot = List(seller, NewCard(seller), Terms.PriceMin).AuctionItemView!.Id!;
        Assert.Equal(Normal, Do(friend, Bid_MethodName, lot, Terms.PriceMin + Terms.PriceStep).State);
        now += TimeSpan.FromMinutes(61);
        Assert.Single(Do(friend, BidOver_MethodName, lot).Change!.Monsters!);
    }

    [Fact]
    public void A_limit_break_that_cannot_be_split_off_stays_so_through_the_auction()
    {
        var seller = Trader("Sel");
        string card = NewCard(seller);
        seller.Edit(console => console.Edit(player =>
        {
            player.Cards[card].ExceedTime = 3;
            player.Cards[card].SliceOffset = 2;
        }));

        string lot = List(seller, card, Dear).AuctionItemView!.Id!;
        var back = Assert.Single(Do(seller, Revoke_MethodName, lot).Change!.Monsters!);
        Assert.Equal((3, 2), (back.ExceedTime, back.SliceOffset));
    }

    [Fact]
    public void Every_card_and_every_gem_is_accounted_for()
    {
        var random = new Random(1);
        var players = Enumerable.Range(0, 6).Select(n => Trader($"P{n}")).ToList();
        var marks = Enumerable.Range(2, 24).Select(level => MarkedCard(players[level % players.Count], level)).ToList();
        List<string> lots = ["none"];
        int taxes = 0;
        void Settle(OtherPlayer player, string method, string lot, int fee)
        {
            var answer = Do(player, method, lot, fee);
            if (answer.State == Normal && method != BidOver_MethodName && answer.AuctionItemView!.CurBidder != "")
                taxes += answer.AuctionItemView.CurPrice / 10;
        }

        for (int step = 0; step < Runs.Count(400, 5000); step++)
        {
            var player = players[random.Next(players.Count)];
            string lot = lots[^random.Next(1, Math.Min(8, lots.Count + 1))];
            int price = server.Get<Store>().Transact(() => server.Get<AuctionHouse>().Find(lot)?.Price ?? 0);
            switch (random.Next(8))
            {
                case 0 or 1 when player.Account.Cards.Values.FirstOrDefault(card => card.DescId == Kind) is { } card:
                    var listed = player.Try(AuctionMonsterV2_MethodName, new() { ["monsterId"] = card.Id, ["price"] = Dear });
                    if (listed.Success) lots.Add(listed.DataAsObject<AuctionMonster>().AuctionItemView!.Id!);
                    break;
                case 2 or 3:
                    int bid = random.Next(5) == 0 ? Terms.PriceMax : price + Terms.PriceStep;
                    player.Try(Bid_MethodName, new() { ["auctionId"] = lot, ["price"] = bid });
                    break;
                case 4: Settle(player, Revoke_MethodName, lot, random.Next(2) * price / 10); break;
                case 5: CollectAll(player); break;
                case 6: now += TimeSpan.FromMinutes(random.Next(20) == 0 ? random.Next(-2000, 5000) : random.Next(20)); break;
                case 7 when random.Next(20) == 0: RestartServer(); break;
            }
        }

        now += TimeSpan.FromDays(400);
        players.ForEach(CollectAll);
        Assert.Equal(marks, players.SelectMany(player => player.Account.Cards.Values).Where(card => card.DescId == Kind)
            .Select(card => card.Experience).Order());
        Assert.Equal(players.Count * Purse, players.Sum(Gems) + taxes);
        Assert.True(taxes > 0 && server.Get<Store>().Transact(() => server.Get<Store>().Count<Lot>("")) == 0);

        void CollectAll(OtherPlayer player)
        {
            foreach (var sale in player.Call<List<AuctionItem>>(GetSales_MethodName).Where(sale => sale.SyncedOver))
                Settle(player, sale.CurBidder == "" ? Revoke_MethodName : SaleOver_MethodName, sale.Id!, 0);
            foreach (var bid in player.Call<List<BidItem>>(GetBiddings_MethodName)) Settle(player, BidOver_MethodName, bid.Id!, 0);
        }

        // Ids change with the owner, so a card is known by its experience.
        static int MarkedCard(OtherPlayer owner, int level)
        {
            string id = NewCard(owner, level);
            return owner.Account.Cards[id].Experience;
        }
    }

    [Fact]
    public void Simulated_players_trade_while_the_game_is_closed_and_leave_no_profit()
    {
        var player = Trader("Flip");
        int rounds = 0;
        for (int day = 0; day < 60 && rounds < Runs.Count(2, 60); day++)
        {
            Assert.Contains(player.Call<List<AuctionSummaryInList>>(GetAuctionsSummary_MethodName), stall => stall.Count > 0);
            var offers = player.Call<AuctionsByDescId>(GetAuctionsByDescId_MethodName, new() { ["descId"] = Kind }).Auctions!;
            int before = Gems(player);
            if (offers is [var cheapest, ..]) Do(player, Bid_MethodName, cheapest.Id!, cheapest.CurPrice + Terms.PriceStep);
            now += TimeSpan.FromDays(1);
            if (offers is [] || Do(player, BidOver_MethodName, offers[0].Id!).Change!.Monsters is not [var card]) continue;

            string lot = List(player, card.Id!, Terms.PriceInit).AuctionItemView!.Id!;
            now += TimeSpan.FromDays(1);
            Assert.Equal(Normal, Do(player, SaleOver_MethodName, lot).State);
            Assert.InRange(before - Gems(player), 0, Terms.PriceInit / 2);
            rounds++;
        }
        Assert.True(rounds > 0);
    }
}
