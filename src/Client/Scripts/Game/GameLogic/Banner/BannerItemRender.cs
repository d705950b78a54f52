/*
 * Turns a banner's row into a picture with a tap action, chosen by the row's ToPage. StoreOffer
 * decides first: if it finds an item, the tap buys it for money and a price is shown; otherwise
 * the tap buys goods for gold or opens a page. setData must come before a tap. The price is drawn
 * again when the store is ready, as the banner may be on screen earlier than that.
 */
namespace Pembra;

public record BannerItemRenderModel(Texture Texture, BannerConfig Config)
{
    /// <summary>
    /// Made once with the model, so that showing the same model again makes no new sprite.
    /// </summary>
    public Sprite Sprite { get; } = new(Texture);
}

/// <summary>One banner: a tap leads to its page or buys its offer. An offer of the store shows its price and its last hours.</summary>
public class BannerItemRender : ItemRender
{
    public Image BannerImg = null!;
    public Button GoPromoBtn = null!;
    public Text Price = null!, TimeField = null!;
    public SceneObject PriceTag = null!, TimeTag = null!;

    public BannerItemRenderModel? Model { get; private set; }

    /// <summary>None for a banner that sells nothing for money, or whose item is not on offer.</summary>
    IapItemConfig? StoreOffer => Model?.Config.ToPage switch
    {
        Navigation.StarterPack => IapHelper.StarterPackConfig(),
        Navigation.Iap => IapHelper.GetIapBannerConfig(Model.Config.ToPageParam),
        _ => null,
    };

    protected override void Created()
    {
        base.Created();
        SetHightlightScaleFactor(1);
        GoPromoBtn.Click += Tap;
        // May fire before setData; StoreOffer is then null and the price stays empty.
        NotificationCenter.StoreInitialized += ShowPrice;
    }

    /// <summary>
    /// The subscription has to end with the cell, or the event would go on calling a destroyed one.
    /// </summary>
    protected override void Destroyed() => NotificationCenter.StoreInitialized -= ShowPrice;

    /// <summary>False for a page that no banner or notification can lead to.</summary>
    public static bool JumpToPage(int toPage)
    {
        // A number without a page here falls to null. That includes StarterPack, Iap and BuyGoods,
        // which need more than a jump.
        Action? jump = (Navigation)toPage switch
        {
            Navigation.Home => Game.ShowHome,
            Navigation.Gacha => Game.ShowGacha,
            Navigation.Monster => Game.ShowMonster,
            Navigation.Drama => Game.ShowDrama,
            Navigation.Shop => Game.ShowShop,
            Navigation.Raid or Navigation.GuildEvent => EventManager.ShowEventScreen,
            Navigation.Goods => Game.ShowGoods,
            _ => null,
        };
        jump?.Invoke();
        return jump != null;
    }

    public override void setData(object? data)
    {
        base.setData(data);
        Model = (BannerItemRenderModel)data!;
        GoPromoBtn.Interactable = Model.Config.ToPage != Navigation.None;
        BannerImg.Sprite = Model.Sprite;
        ShowPrice();
        CountDown(Model.Config);
    }

    static void BuyGoods(string goodsId)
    {
        if (GameConfig.GoodsMap.findById(goodsId) is not { } goods) return;
        // Checked before asking, so nobody confirms a purchase they can't pay for; a wallet of
        // exactly the price is enough.
        if (Player.Instance.Wallet.Gold < goods.Price)
        {
            Notices.Insistent("", "not_enough_money", "yes_label");
            StatNotification.SendSingerEvent(StatsEventNames.DLG_NO_GOLD);
            return;
        }
        ConfirmBuyDialog.Ask(goods, () => ShopAndIvyManager.Instance.BuyGoodsNew(goodsId, 1, goods.Price, null, showReward: true));
    }

    static void Bought(BannerConfig banner)
    {
        // Only the starter pack's banner is struck from the player's list here, but the event is
        // raised after any store purchase.
        if (banner.ToPage == Navigation.StarterPack) Player.Instance.BannerIds.Remove(banner.DescId);
        NotificationCenter.RaiseRemoveStarterPackBanner();
    }

    void Tap()
    {
        // Held in a local, so that Bought gets the banner that was tapped even if the cell shows
        // another by the time the purchase is done.
        var banner = Model!.Config;
        if (StoreOffer is { } offer) IapHelper.Instance.BuyMarketItem(offer, () => Bought(banner));
        else if (banner.ToPage == Navigation.BuyGoods) BuyGoods(banner.ToPageParam);
        else JumpToPage((int)banner.ToPage);
        StatNotification.SendBannerTap(banner.DescId);
    }

    void ShowPrice()
    {
        // Empty both without an offer and while the store has no price for it; the tag is hidden
        // in either case.
        Price.text = StoreOffer is { } offer ? IapManager.Instance.StoreItem(offer.Sku)?.LocalizedPrice ?? "" : "";
        PriceTag.SetActive(Price.text != "");
    }

    // An offer of certain weekdays counts down through the last of them.
    void CountDown(BannerConfig banner)
    {
        // The player's own time zone decides which weekday it is and when it ends.
        var clock = Player.Instance.timeZoneInfo;
        var today = clock.now().StartOfDay();
        // For an offer on days 2 and 4 the highest is 4, so the tag shows on Thursday and not on
        // Tuesday.
        bool isLastDay = banner is { ToPage: Navigation.Iap, DaysOfWeek.Count: > 0 }
            && Math.Max(1, banner.DaysOfWeek.Max()) == (int)today.localDateTime.DayOfWeek;
        TimeTag.SetActive(isLastDay);
        // Counts to the midnight after the day on which setData ran. Part seconds round up, so 1.6
        // s left shows as 2, and after midnight it stays at 0.
        if (isLastDay) TimeField.Follow(() => Numbers.Time(Math.Max(0, (long)Math.Ceiling((today.AddDays(1) - clock.now()).TotalSeconds))));
    }
}
