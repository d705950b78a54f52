/*
 * Runs the player's own sales in a row of slots. The state is the list myAuctions: slot n shows
 * auction n, the first slot after them takes a new one, and renderAuctionSlots draws the slots
 * from it. A new sale runs from a click through the picker, the slot checks, the average price and
 * the price dialog to List. A claim on a slot leads to handleAuctionRevoke or handleAuctionOver,
 * and Finish takes the auction out of the list.
 */
using Pembra.Rpc;
using static Pembra.AuctionManager;

namespace Pembra;

/// <summary>The sales tab: a few slots in which the player lists a monster, takes it down or collects its price.</summary>
public class AuctionSales : Component
{
    const int NoPrice = -1;

    public MonsterAuctionItemRender[] AuctionSlots = null!;
    public OnUpdateComponent AuctionItemsUpdator = null!;

    readonly PatientQuestion news;
    List<MyAuctionModel> myAuctions = [];
    Tween? auctionUnselectAlphaTween;

    public AuctionSales() => news = new(ended => Load(ended, isQuiet: true));

    protected override void Created()
    {
        foreach (var (index, slot) in AuctionSlots.Index())
        {
            // Must be set before the first render, which finds the slot's auction by idx.
            slot.idx = index;
            slot.CardClickedAction = onCardSelected;
            slot.CardClaimClickedAction = onCardClaimClicked;
        }
        AuctionItemsUpdator.OnUpdateAction = refreshAuctionItems;
        renderAuctionSlots();
    }

    public void renderSell() => Load(ended: null, isQuiet: false);

    void Load(Action? ended, bool isQuiet) => AuctionManager.Instance.LoadMyAuctions(sales =>
    {
        ended?.Invoke();
        myAuctions = sales;
        renderAuctionSlots();
    }, ended, isQuiet);

    void renderAuctionSlots()
    {
        if (!this.IsAlive()) return;
        // The old blink is stopped before the alpha is set back; left running, it would go on
        // changing an image whose slot may now hold a sale.
        auctionUnselectAlphaTween?.Kill();
        foreach (var slot in AuctionSlots)
        {
            slot.EmptyImage.Color = slot.EmptyImage.Color with { A = 1 };
            slot.setData(myAuctions.ElementAtOrDefault(slot.idx));
            // With two auctions, slots 0 and 1 are filled, slot 2 gets HintGo and those after it
            // LaterHint.
            slot.HintGo.SetActive(slot.idx == myAuctions.Count);
            slot.LaterHint.SetActive(slot.idx > myAuctions.Count);
        }
        renderUnselectAuctionSlot();
    }

    /// <summary>
    /// When the slots are full there is none at this index, so the result is null and nothing
    /// blinks.
    /// </summary>
    void renderUnselectAuctionSlot() => auctionUnselectAlphaTween = AuctionSlots.ElementAtOrDefault(myAuctions.Count)?.EmptyImage
        .TweenAlpha(0.7f, 0.8f).Eased(Ease.Linear).Looped(Tween.Endless, LoopKind.Yoyo);

    void refreshAuctionItems()
    {
        foreach (var slot in AuctionSlots) slot.OnRefresh();

        // Whether anybody has bid in the end, only the server knows.
        news.AskWhile(myAuctions.Exists(sale => sale.HasEnded && !sale.Over));
    }

    void onCardSelected(MonsterAuctionItemRender slot)
    {
        if (slot.Model is { } sale) MonsterAuctionItemRender.ShowKind(sale.DescId);
        // A filled slot has an idx below the count and stops here, as do the empty ones past the
        // first free slot.
        if (slot.idx != myAuctions.Count) return;

        var picker = Node.GetInParents<UIScreen>()!.PushScreen(AuctionScreenType.TARGET_SELECT_SCREEN, TargetSelectScreenType.Auction);
        (picker as TargetSelectScreen)?.TargetSelectedAction = onAuctionTargetSelected;
    }

    void onAuctionTargetSelected(MonsterModel monster) => MonsterSlotChecker.CheckSlot(monster, cancelled =>
    {
        if (!cancelled) getPricesAndAuctionMonster(monster);
    });

    void getPricesAndAuctionMonster(MonsterModel monster) => AuctionManager.Instance.GetAvgPrice(monster.DescId, average =>
    {
        // Without terms there are no limits for the dialog, so nothing opens.
        if (!this.IsAlive() || GameConfig.TradeMonsterMap.findById(monster.DescId) is not { } terms) return;
        // An average of -1 means no known price, and the dialog then starts from PriceInit.
        // Another average is offered as it is.
        var dialog = PlaceAuctionPriceDialog.OpenDialog(
            average == NoPrice ? terms.PriceInit : average, terms.PriceMin, terms.PriceMax, terms.PriceStep, terms.TradeCurrency,
            isInitPrice: average == NoPrice);
        dialog.OnProceConfirmedAction = () =>
        {
            if (!dialog.UserCanceled) MonsterSlotChecker.CheckSlotRemoveOwner(monster, () => List(monster, dialog.ConfirmedPrice));
        };
    });

    void List(MonsterModel monster, int price) => AuctionManager.Instance.AuctionMonster(monster, price, answer =>
    {
        if (answer is not { State: AuctionItemState.Normal, AuctionModel: { } sale })
        {
            SayChanged();
            return;
        }
        myAuctions.Add(sale);
        renderAuctionSlots();
        // A notice after the fact: with a usual band of 100 to 200, a price of 250 is already
        // listed when the player reads it.
        if (answer.Prices is { } usual && (price < usual.MinPrice || price > usual.MaxPrice))
            DiaplayErrorDialog(LocManager.DialogString("auction_monster_price_may_misalign_label"), null);
    });

    void onCardClaimClicked(MonsterAuctionItemRender slot)
    {
        var sale = slot.Model!;
        // The fee arises just when somebody has bid, so an ended sale without a bidder is revoked
        // with fee 0 and no question. An ended sale with a bidder is paid out; a running one is
        // taken down after a question, which names the fee unless it is 0.
        int fee = sale.HasBidder ? AuctionRules.Tax(GameConfig.Tables.Const, sale.CurrentPrice) : 0;
        if (sale.HasEnded && sale.HasBidder) handleAuctionOver(sale);
        else if (sale.HasEnded) handleAuctionRevoke(sale, fee);
        else if (fee == 0) DisplayStringDialog(LocManager.DialogString("if_offshelf_auction_label"), Revoke);
        else DisplayStringDialog(AuctionTypeIconComponent.Priced("if_offshelf_auction_with_gapple_label", fee, sale.TradeCurrency), Revoke);

        void Revoke() => handleAuctionRevoke(sale, fee);
    }

    void handleAuctionRevoke(MyAuctionModel sale, int fee) => AuctionManager.Instance.RevokeMyAuction(sale, fee, answer =>
    {
        if (answer.State == AuctionItemState.Normal)
        {
            Apply(answer.PropertiesChange);
            Finish(sale);
        }
        else if (answer is { State: AuctionItemState.ErrNeedRefresh or AuctionItemState.ErrEnded, AuctionModel: { } now })
        {
            // The auction from the answer takes the place of the old one, so the slots keep their
            // order; the dialog's button redraws them.
            myAuctions = myAuctions.ConvertAll(other => other.AuctionId == now.AuctionId ? now : other);
            string key = answer.State == AuctionItemState.ErrEnded ? "auction_ended_label" : "auction_changed_label";
            DiaplayErrorDialog(LocManager.DialogString(key), renderAuctionSlots);
        }
        else
        {
            SayChanged();
        }
    });

    void handleAuctionOver(MyAuctionModel sale) => AuctionManager.Instance.SaleOverMyAuction(sale, answer =>
    {
        if (answer.State != AuctionItemState.Normal)
        {
            SayChanged();
            return;
        }
        Apply(answer.PropertiesChange);
        // The wallet's figure is what was paid out, and the message also names the difference from
        // the price. At a price of 200 with 190 in WalletChange it gives 190 and 10; without a
        // WalletChange, 200 and 0.
        int proceeds = answer.PropertiesChange?.WalletChange is { } money ? money.GetValueOrDefault((int)sale.TradeCurrency) : sale.CurrentPrice;
        string message = AuctionTypeIconComponent.Priced("claim_auction_reward_info_label", proceeds, sale.TradeCurrency, sale.CurrentPrice - proceeds);
        // The change is booked already; the slot is cleared when the player confirms.
        DiaplayErrorDialog(message, () => Finish(sale), LocManager.DialogString("claim_reward_label"));
    });

    void Finish(MyAuctionModel sale)
    {
        myAuctions.RemoveAll(other => other.AuctionId == sale.AuctionId); // the list may have been loaded anew
        renderAuctionSlots();
    }

    /// <summary>
    /// Loads the sales anew when the player confirms, as the slots may no longer match the server.
    /// </summary>
    void SayChanged() => DiaplayErrorDialog(LocManager.DialogString("auction_changed_label"), renderSell);
}
