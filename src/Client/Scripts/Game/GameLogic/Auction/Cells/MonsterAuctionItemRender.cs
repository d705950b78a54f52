/*
 * Shows a sale slot in one of four states, which follow from two facts: whether there is a bidder
 * and whether time is up. setData stores the sale, or null for an empty slot, and OnRefresh
 * derives everything else from it, so it can be called again as time passes. Selecting the card
 * and claiming are left to callbacks. ShowKind is static because the cells of the player's bids
 * use it too.
 */
namespace Pembra;

/// <summary>One of the player's sale slots.</summary>
public class MonsterAuctionItemRender : ItemRender
{
    /// <summary>
    /// A single price stands at 40; two prices share the space at 66 and 21.
    /// </summary>
    const float OnlyLine = 40, UpperLine = 66, LowerLine = 21;

    public ClickCell CardItemCell = null!;
    public SceneObject SaleGo = null!, HintGo = null!, LaterHint = null!;
    public AuctionPriceLine StartPrice = null!, CurrentPrice = null!;
    public Text CardNameTxt = null!, CountdownTxt = null!, CountdownValueTxt = null!, SoldTxt = null!, OverTimeTxt = null!, ClaimBtnTxt = null!;
    public Button ClaimBtn = null!;

    public AuctionManager.MyAuctionModel? Model { get; private set; }
    public Action<MonsterAuctionItemRender>? CardClickedAction { get; set; }
    public Action<MonsterAuctionItemRender>? CardClaimClickedAction { get; set; }

    public Image EmptyImage => Card.NoDataImage;

    MonsterSDItemRender3 Card
    {
        get
        {
            // Asked for on each access, so that the render exists before the cast, even if the
            // card is wanted before setData.
            CardItemCell.CreateItemRender();
            return (MonsterSDItemRender3)CardItemCell.itemRender!;
        }
    }

    /// <summary>An auction doesn't tell its card's level, so the details are those of a new one.</summary>
    public static void ShowKind(string descId)
    {
        // The id is made up from the kind, as this monster is built only to be looked at.
        var monster = MonsterModel.CreateLv1MonsterModel(descId, $"auc_{descId}", MonsterOwnerType.Monster);
        if (monster.IsMonsterExsit) MonsterDetailsView.ShowDetails(monster, isCollect: true, isInitSelect: false);
    }

    public void Select() => CardClickedAction?.Invoke(this);

    protected override void Created()
    {
        CardItemCell.onPress += _ => Select();
        CardItemCell.onLongPress += _ => Select();
        ClaimBtn.Click += () => CardClaimClickedAction?.Invoke(this);
    }

    public override void setData(object? d)
    {
        base.setData(d);
        Model = d as AuctionManager.MyAuctionModel;
        Card.setData(GameConfig.MonsterMap.findById(Model?.DescId));
        OnRefresh();
    }

    public void OnRefresh()
    {
        SaleGo.SetActive(Model != null);
        // An empty slot stops here; its old texts remain, but SaleGo hides them.
        if (Model is not { HasBidder: var hasBid, HasEnded: var hasEnded } sale) return;

        bool isSold = hasBid && hasEnded;
        CardNameTxt.text = LocManager.MonsterName(sale.DescId);
        SoldTxt.Node.SetActive(isSold);
        OverTimeTxt.Node.SetActive(hasEnded && !hasBid);
        // Hidden in one case only: the sale is running, has a bid, and DisableForceRevoke is on.
        ClaimBtn.Node.SetActive(hasEnded || !hasBid || !GameConst.DisableForceRevoke);
        ClaimBtnTxt.text = LocManager.DialogString(isSold ? "claim_reward_label" : "get_auction_monster_back_label");

        // Sold: the final price alone at 40. Running with a bid: start price at 66, current price
        // at 21. No bid, ended or not: start price alone at 40.
        if (isSold) StartPrice.Node.SetActive(false);
        else StartPrice.Show("auction_start_price_label", sale.StartPrice, sale.TradeCurrency, hasBid ? UpperLine : OnlyLine);
        if (isSold) CurrentPrice.Show("auction_transction_price_label", sale.CurrentPrice, sale.TradeCurrency, OnlyLine);
        else if (hasBid) CurrentPrice.Show("auction_current_price_label", sale.CurrentPrice, sale.TradeCurrency, LowerLine);
        else CurrentPrice.Node.SetActive(false);

        CountdownTxt.Node.SetActive(!hasEnded);
        CountdownValueTxt.Node.SetActive(!hasEnded);
        if (hasEnded) return;
        CountdownTxt.text = LocManager.DialogString(hasBid ? "auction_sold_countdown_label" : "auction_offshelf_countdown_label");
        // Without a bid the time left leads to the sale being taken off, hence isOff and the other
        // caption above.
        CountdownValueTxt.text = MonsterAuctionScreen.GetAuctionLeftString(sale.TimeLeft, isAuctionTime: true, isOff: !hasBid);
    }
}
