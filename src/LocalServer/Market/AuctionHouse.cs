/*
 * Carries a lot from listing to removal, with all state in the store: the Lot, one Stake per
 * bidder and a Stall per kind of card. List takes the card from the seller, Bid takes money into a
 * stake, and End, run by the agenda or by a bid at the highest price, closes the lot. Nothing is
 * paid out at that point: seller and bidders fetch card or money through TakeDown, CollectProceeds
 * and CollectStake. A lot lives until its seller is owed nothing and no stake is left on it, which
 * Tidy checks after each of these steps.
 */
using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Holds the cards and the money while an auction runs. Each step answers whether it was taken; one that wasn't changes nothing.</summary>
public sealed class AuctionHouse(
    Store store, GameTables tables, ServerClock clock, Calendar calendar, Agenda agenda, Bags bags, Wallets wallets, People people, Deeds deeds,
    PushChannel push)
{
    public const string EndJob = "auction.end";

    /// <summary>
    /// Caps Stall.Prices: an eleventh sale pushes out the oldest price.
    /// </summary>
    const int SalesRemembered = 10;

    public TradeMonsterConfig? Terms(string kind) => tables.TradeMonsterMap.findById(kind);

    public Lot? Find(string lotId) => store.Find<Lot>(lotId);

    /// <summary>
    /// For reading only: the empty stall returned for an unknown kind isn't stored. Changes go
    /// through Edit.
    /// </summary>
    public Stall StallOf(string kind) => store.Peek<Stall>(kind) ?? new();

    public List<Lot> SalesOf(string playerId) => store.PeekAll<Lot>("WHERE OwedTo = ?1 ORDER BY Added", playerId);

    public List<Stake> StakesOf(string playerId) => store.PeekAll<Stake>("WHERE PlayerId = ?1 ORDER BY Added DESC", playerId);

    /// <summary>The cheapest first.</summary>
    public List<Lot> OpenLots(string kind, int skip, int most) =>
        store.PeekAll<Lot>("WHERE IsOpen = 1 AND Kind = ?1 ORDER BY Price, Added LIMIT ?2 OFFSET ?3", kind, most, skip);

    public AuctionItemState List(Account seller, string cardId, int price, out Lot? lot)
    {
        // All checks come before RemoveCard, so a refusal leaves card, lot and stall untouched.
        lot = null;
        if (seller.Cards.GetValueOrDefault(cardId) is not { } card || !Bags.IsSpare(seller, card) || Bags.SitsInSlot(seller, card))
            return AuctionItemState.ErrNoInPlan;
        if (Terms(card.DescId!) is not { } terms) return AuctionItemState.ErrNoInPlan;
        if (price < terms.PriceMin || price > terms.PriceMax || price != terms.OnGrid(price)) return AuctionItemState.ErrNoInPlan;
        if (!calendar.IsTraded(terms)) return AuctionItemState.ErrNoInTime;
        // Counts lots by OwedTo, not by IsOpen, so a lot that has ended still fills a slot until
        // the seller collects the proceeds or takes the card back.
        if (SalesOf(seller.Id).Count >= TradeMonsterConfig.SaleSlots) throw new GameError(GameErrorCodes.AuctionTimeByDescIdReachLimit);

        bags.RemoveCard(seller, card, ChangeReason.Auction);
        string id = $"{store.Next("lot")}";
        lot = store.Add(id, new Lot
        {
            Id = id,
            Kind = terms.DescId,
            Currency = terms.TradeCurrency,
            Card = card,
            SellerId = seller.Id,
            OwedTo = seller.Id,
            FirstPrice = price,
            Price = price,
            ListedAt = clock.Seconds,
        });
        Edit(lot.Kind).OpenLots++;
        EndIn(lot, tables.Const.AuctionUnderTimeMin, clock.Seconds);
        return AuctionItemState.Normal;
    }

    /// <summary>The next step, or the highest price, which buys at once. What the bidder has lying on the lot counts towards it.</summary>
    /// <param name="time">Now, or for a simulated player a moment that passed while the game was closed.</param>
    public AuctionItemState Bid(Account bidder, Lot? lot, int price, long time)
    {
        if (lot is not { IsOpen: true }) return AuctionItemState.ErrEnded;
        if (lot.SellerId == bidder.Id || Terms(lot.Kind) is not { } terms) return AuctionItemState.ErrNoInPlan;
        // The leader can't raise their own bid, and a price below the current one means that the
        // bidder saw an older state of the lot.
        if (lot.BidderId == bidder.Id || price < lot.Price) return AuctionItemState.ErrNeedRefresh;
        if (price != AuctionRules.NextBid(terms, lot.Price) && price != terms.PriceMax) return AuctionItemState.ErrNeedRefresh;

        string outbid = lot.BidderId;
        string stakeId = Stake.IdOf(bidder.Id, lot.Id);
        // Only the difference is charged: with 300 already staked, a bid of 500 costs 200. The old
        // stake has to be read before Put replaces it with the full price.
        wallets.Pay(bidder, lot.Currency, price - (store.Peek<Stake>(stakeId)?.Amount ?? 0), ChangeReason.Bid);
        store.Put(stakeId, new Stake(bidder.Id, lot.Id, price));
        lot.Price = price;
        lot.BidderId = bidder.Id;
        lot.BidderName = bidder.Name;
        lot.BidAt = time;
        lot.State = AuctionState.Bidding;
        // Must follow the change of BidAt, which Wake uses as the time for a simulated player. The
        // outbid player's stake stays on the lot until they collect it.
        if (outbid != "") Wake(outbid, lot);
        if (store.Find<Account>(lot.SellerId) is { IsSimulated: false } seller) TellNews(seller);
        // Only the first bid sets a new end, counted from its own time; later bids leave the end
        // where it is.
        if (price == terms.PriceMax) End(lot.Id, time);
        else if (outbid == "") EndIn(lot, tables.Const.AuctionEffectiveTimeMin, time);
        return AuctionItemState.Normal;
    }

    /// <summary>The seller takes the card back: freely when nobody has bid, for the tax while a bid stands.</summary>
    public AuctionItemState TakeDown(Account seller, Lot? lot, int fee, out Monster? card)
    {
        card = null;
        if (lot is null || lot.OwedTo != seller.Id || lot.State == AuctionState.Success) return AuctionItemState.ErrEnded;
        bool hasBid = lot.BidderId != "";
        if (hasBid && tables.Const.DisableForceRevoke) return AuctionItemState.ErrNeedRefresh;
        // The caller states the fee it expects to pay. If a bid has come in or risen since, the
        // numbers differ and nothing is charged. Without a bid only 0 matches.
        if (fee != (hasBid ? AuctionRules.Tax(tables.Const, lot.Price) : 0)) return AuctionItemState.ErrNeedRefresh;

        wallets.Pay(seller, lot.Currency, fee, ChangeReason.AuctionRevoke);
        // The card must be handed over first, as Revoke clears it and may remove the lot.
        card = HandOver(lot, seller, ChangeReason.AuctionRevoke);
        Revoke(lot);
        return AuctionItemState.Normal;
    }

    public AuctionItemState CollectProceeds(Account seller, Lot? lot)
    {
        if (lot is null || lot.OwedTo != seller.Id) return AuctionItemState.ErrEnded;
        if (lot.State != AuctionState.Success) return AuctionItemState.ErrNeedRefresh;

        wallets.Earn(seller, lot.Currency, lot.Price - AuctionRules.Tax(tables.Const, lot.Price), ChangeReason.Auction);
        deeds.Tell(seller, Deed.AuctionSold);
        // Frees the seller's slot and keeps the proceeds from being collected twice. The lot
        // itself stays while the winner or an outbid player still has a stake on it.
        lot.OwedTo = "";
        Tidy(lot);
        return AuctionItemState.Normal;
    }

    /// <summary>The card for the winner, their money for anybody else.</summary>
    public AuctionItemState CollectStake(Account bidder, Lot? lot, out Monster? card)
    {
        card = null;
        if (lot is null || store.Peek<Stake>(Stake.IdOf(bidder.Id, lot.Id)) is not { } stake) return AuctionItemState.ErrEnded;
        // Only the leader has to wait for the end; somebody who was outbid can take their money
        // back while the lot is still open.
        if (lot.IsOpen && lot.IsLedBy(bidder.Id)) return AuctionItemState.ErrNeedRefresh;

        if (lot.IsLedBy(bidder.Id))
        {
            Bags.RequireRoom(bidder);
            card = HandOver(lot, bidder, ChangeReason.BidSuccess);
            deeds.Tell(bidder, Deed.AuctionWon);
        }
        else
        {
            wallets.Earn(bidder, lot.Currency, stake.Amount, ChangeReason.BidFail);
        }
        // Without its stake a second collection is refused above. It has to go before Tidy, which
        // counts the stakes left.
        store.Remove<Stake>(Stake.IdOf(bidder.Id, lot.Id));
        Tidy(lot);
        return AuctionItemState.Normal;
    }

    [Job(EndJob)]
    public void End(string lotId, long due)
    {
        // A lot that is gone or closed already is passed over, so a late or repeated job does
        // nothing.
        if (Find(lotId) is not { IsOpen: true } lot) return;
        Close(lot, due);
        // Without a bid the lot is closed but not a success, so the seller gets the card back
        // through TakeDown at no fee.
        if (lot.BidderId != "")
        {
            lot.State = AuctionState.Success;
            var stall = Edit(lot.Kind);
            stall.Prices = [.. stall.Prices.Append(lot.Price).TakeLast(SalesRemembered)];
            Wake(lot.BidderId, lot);
        }
        Wake(lot.SellerId, lot);
    }

    /// <summary>For an account that is being deleted: its sales are taken down, and a lot that it leads starts afresh.</summary>
    public void Forget(string playerId)
    {
        foreach (var lot in SalesOf(playerId).Select(sale => Find(sale.Id)!))
        {
            lot.OwedTo = "";
            // A sold lot stays for a winner who hasn't collected yet; an unsold one is revoked, so
            // that a standing bidder can get their money.
            if (lot.State == AuctionState.Success) Tidy(lot);
            else Revoke(lot);
        }
        foreach (var lot in StakesOf(playerId).Select(stake => Find(stake.LotId)!))
        {
            store.Remove<Stake>(Stake.IdOf(playerId, lot.Id));
            if (lot.IsOpen && lot.BidderId == playerId)
            {
                // The player's own stake is gone by now. With a first price of 100 and stakes of
                // 150 and 120 left, the price becomes 150; with none left, Max gives 0 and the
                // price returns to 100. Nobody leads afterwards, so the next bid counts as a first
                // one.
                int second = store.PeekAll<Stake>("WHERE LotId = ?1", lot.Id).Select(stake => stake.Amount).DefaultIfEmpty().Max();
                lot.BidderId = "";
                lot.BidderName = "";
                lot.Price = Math.Max(second, lot.FirstPrice);
                lot.State = AuctionState.Placed;
            }
            Tidy(lot);
        }
    }

    /// <summary>Lights or clears the marks on the auction's tabs.</summary>
    public void TellNews(Account player)
    {
        bool anySale = SalesOf(player.Id).Exists(lot => !lot.IsOpen);
        // The lot can be relied on to exist, because Tidy keeps it as long as a stake refers to
        // it.
        bool anyBid = StakesOf(player.Id).Select(stake => store.Peek<Lot>(stake.LotId)!).Any(lot => !lot.IsOpen || !lot.IsLedBy(player.Id));
        push.Tell(player, ClientEventType.MySale, anySale ? "1" : "0");
        push.Tell(player, ClientEventType.MyBid, anyBid ? "1" : "0");
    }

    // There is something for them to collect.
    void Wake(string playerId, Lot lot)
    {
        // An open lot means that they were outbid, so the collecting job is set for the moment of
        // that bid; otherwise it is set for the lot's end.
        if (!people.IsReal(playerId)) agenda.At(lot.IsOpen ? lot.BidAt : lot.EndsAt, Traders.CollectJob, playerId);
        else if (store.Find<Account>(playerId) is { } player) TellNews(player);
    }

    void Revoke(Lot lot)
    {
        // An unsold lot may have ended already, and closing it again would count it out of the
        // stall twice.
        if (lot.IsOpen) Close(lot, clock.Seconds);
        lot.State = AuctionState.Revoked;
        lot.OwedTo = "";
        lot.Card = null;
        if (lot.BidderId != "") Wake(lot.BidderId, lot);
        Tidy(lot);
    }

    /// <summary>
    /// Callers check IsOpen first, since each call lowers the stall's count by one.
    /// </summary>
    void Close(Lot lot, long time)
    {
        lot.IsOpen = false;
        lot.EndsAt = time;
        Edit(lot.Kind).OpenLots--;
        agenda.Cancel(EndJob, lot.Id);
    }

    /// <summary>
    /// Counts from the given moment, which may be in the past: 3 minutes from second 1000 end at
    /// 1180.
    /// </summary>
    void EndIn(Lot lot, int minutes, long since)
    {
        long seconds = minutes * TimeSpan.SecondsPerMinute;
        lot.EndsAt = since + seconds;
        agenda.In(seconds, EndJob, lot.Id, since);
    }

    // Ids count per player, so a card that changes hands gets a new one. So does one that comes back: its old id is history.
    Monster HandOver(Lot lot, Account owner, ChangeReason reason)
    {
        // Makes a new card of the lot's kind and copies expiry, slice offset and experience onto
        // it, so lot.Card must still be there.
        var card = bags.AddCard(owner, lot.Kind, reason);
        card.ExceedTime = lot.Card!.ExceedTime;
        card.SliceOffset = lot.Card.SliceOffset;
        bags.SetExperience(owner, card, lot.Card.Experience);
        lot.Card = null;
        return card;
    }

    void Tidy(Lot lot)
    {
        if (lot.OwedTo == "" && store.Count<Stake>("WHERE LotId = ?1", lot.Id) == 0) store.Remove<Lot>(lot.Id);
    }

    Stall Edit(string kind) => store.Find<Stall>(kind) ?? store.Add(kind, new Stall());
}
