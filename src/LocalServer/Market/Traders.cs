using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>
/// The simulated players at the auction. They ask at least a card's worth and never pay a real player so much more than it
/// that the tax would leave a profit. The market sleeps until a player first comes to it.
/// </summary>
public sealed class Traders(
    GameTables tables, ServerClock clock, Calendar calendar, Chance chance, Agenda agenda, People people, Bags bags, AuctionHouse house)
{
    public const string CollectJob = "auction.collect";
    const string StockJob = "auction.stock", InterestJob = "auction.interest";
    const int Minute = 60, Hour = 60 * Minute;
    const int MostOfAKind = 4, MostStepsAboveWorth = 2, MostStepsInARivalry = 5;

    /// <summary>The first bid on their cheapest lot.</summary>
    public static int LeastAsked(TradeMonsterConfig terms) => terms.OnGrid(terms.PriceInit) + terms.PriceStep;

    /// <summary>For a real player's card.</summary>
    public static int MostPaid(TradeMonsterConfig terms) => terms.PriceInit + terms.PriceStep * MostStepsAboveWorth;

    public void Open()
    {
        if (agenda.DueOf(StockJob) is null) Stock();
    }

    /// <summary>A real player has listed this lot or bid on it.</summary>
    public void Notice(Lot lot) => agenda.In(chance.Range(Minute / 2, 2 * Minute), InterestJob, lot.Id);

    [Job(StockJob)]
    public void Stock()
    {
        agenda.In(Hour - clock.Seconds % Hour, StockJob); // on the hour, when the calendar changes the guests
        var dealers = Dealers();
        foreach (var terms in tables.TradeMonsterMap.Where(calendar.IsTraded))
        {
            int onOffer = house.StallOf(terms.DescId).OpenLots;
            int wanted = chance.Range(onOffer == 0 ? 1 : 0, MostOfAKind + 1);
            if (bags.Kind(terms.DescId).IsRarityMonster()) wanted /= 2;
            for (int i = onOffer; i < wanted; i++) TryToSell(chance.Pick(dealers), terms);

            // Many a dealer has their hands full, but a guest's visit shouldn't begin sold out.
            if (!terms.TimeLimit || house.StallOf(terms.DescId).OpenLots > 0) continue;
            foreach (var dealer in chance.Shuffled(dealers))
                if (TryToSell(dealer, terms)) break;
        }
    }

    [Job(InterestJob)]
    public void Consider(string lotId, long due)
    {
        if (house.Find(lotId) is not { IsOpen: true } lot || house.Terms(lot.Kind) is not { } terms) return;
        if (lot.BidderId != "" && people.IsReal(lot.BidderId) && people.IsReal(lot.SellerId)) return; // the two are agreed
        int most = people.IsReal(lot.SellerId) ? MostStepsAboveWorth : MostStepsInARivalry;
        int steps = 1 + ConfigNumber.Parse(lot.Id) % most; // so that lots go at different prices
        int price = AuctionRules.NextBid(terms, lot.Price);
        if (price > terms.PriceInit + terms.PriceStep * steps) return;

        var rivals = Dealers().FindAll(person => person.DescId != lot.SellerId && person.DescId != lot.BidderId);
        people.Act(chance.Pick(rivals).DescId, bidder => house.Bid(bidder, lot, price, due));
        agenda.In(chance.Range(2 * Minute, 15 * Minute), InterestJob, lotId, since: due);
    }

    /// <summary>What comes back to them, or what they win, goes into their own merging and leaves the game.</summary>
    [Job(CollectJob)]
    public void Collect(string personId) => people.Act(personId, person =>
    {
        List<Monster?> cards = [];
        foreach (var lot in house.SalesOf(personId).Where(lot => !lot.IsOpen).Select(lot => house.Find(lot.Id)))
        {
            if (house.CollectProceeds(person, lot) == AuctionItemState.Normal) continue;
            house.TakeDown(person, lot, fee: 0, out var unsold);
            cards.Add(unsold);
        }
        foreach (var stake in house.StakesOf(personId))
        {
            house.CollectStake(person, house.Find(stake.LotId), out var won);
            cards.Add(won);
        }
        foreach (var card in cards.OfType<Monster>()) bags.RemoveCard(person, card, ChangeReason.Merge);
    });

    bool TryToSell(PersonConfig dealer, TradeMonsterConfig terms)
    {
        if (house.SalesOf(dealer.DescId).Count >= TradeMonsterConfig.SaleSlots) return false;
        people.ActSurely(dealer.DescId, seller => Offer(seller, terms));
        return true;
    }

    void Offer(Account seller, TradeMonsterConfig terms)
    {
        var card = bags.AddCard(seller, terms.DescId, ChangeReason.Gacha, level: chance.Percent(40) ? chance.Range(2, 16) : 1);
        int price = terms.OnGrid(terms.PriceInit) + terms.PriceStep * chance.Range(0, 3);
        if (house.List(seller, card.Id!, price, out var lot) != AuctionItemState.Normal) throw new GameError(GameErrorCodes.BadRequest);
        if (chance.Percent(35)) agenda.In(chance.Range(Minute, 10 * Hour), InterestJob, lot!.Id);
    }

    List<PersonConfig> Dealers() =>
        [.. people.All.Where(person => person.Level >= tables.Const.AuctionLevelLimit * (person.Habit == Habit.Trader ? 1 : 3))];
}
