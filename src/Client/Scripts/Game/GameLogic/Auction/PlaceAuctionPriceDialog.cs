/*
 * Lets the player choose a price by slider or by plus and minus, and keeps it within the limits
 * and on the steps of the kind. Every input passes through OnGrid and then SetPrice, which brings
 * the text, the buttons and the slider into line. Confirm, cancel and the back button all end in
 * Answer, after which the opener reads UserCanceled and ConfirmedPrice in its callback.
 */
namespace Pembra;

/// <summary>Asks at what price an auction is to start.</summary>
public class PlaceAuctionPriceDialog : BaseDialog, IHardwareBackButtonHandler
{
    public Button CancelBtn = null!, ConfirmBtn = null!, PlusBtn = null!, MinusBtn = null!;
    public Text PriceTxt = null!, AvgPriceTxt = null!;
    public Slider PriceSlider = null!;
    public AuctionTypeIconComponent AuctionIcon = null!;

    bool isAnswered;

    /// <summary>Runs when it closes, either way.</summary>
    public Action? OnProceConfirmedAction { get; set; }
    public bool UserCanceled { get; private set; }
    /// <summary>
    /// Follows each change of the price, so it is set after a cancel as well; check UserCanceled
    /// first.
    /// </summary>
    public int ConfirmedPrice { get; private set; }
    public int InitPrice { get; private set; }
    public int MinPrice { get; private set; }
    public int MaxPrice { get; private set; }
    public int PriceStep { get; private set; }

    /// <param name="isInitPrice">The table's guess, for want of any sale.</param>
    public static PlaceAuctionPriceDialog OpenDialog(int initPrice, int minPrice, int maxPrice, int priceStep, Currency currency, bool isInitPrice) =>
        PopupManager.Open<PlaceAuctionPriceDialog>("UI/Auction/PlaceAuctionPriceDialog",
            dialog => dialog.setData(initPrice, minPrice, maxPrice, priceStep, currency, isInitPrice));

    public void OnHardwareBackButtonPressed() => Answer(cancelled: true);

    void setData(int initPrice, int minPrice, int maxPrice, int priceStep, Currency currency, bool isInitPrice)
    {
        MinPrice = minPrice;
        MaxPrice = maxPrice;
        PriceStep = priceStep;
        // Needs the limits and the step from the lines above.
        InitPrice = OnGrid(initPrice);
        PriceSlider.Max = maxPrice;
        PriceSlider.Min = minPrice;
        SetPrice(InitPrice);
        AuctionIcon.SetIconType(currency);
        AvgPriceTxt.Node.SetActive(!isInitPrice);
        // Shows the average after it was put on the grid, so it matches a price that can be
        // chosen.
        AvgPriceTxt.text = AuctionTypeIconComponent.Priced("avg_auction_price_label", InitPrice, currency);

        // Attached after the first price is set, so that the setup above doesn't pass through this
        // handler.
        PriceSlider.Changed += value => SetPrice(OnGrid((int)value));
        PlusBtn.Click += () => SetPrice(OnGrid(ConfirmedPrice + PriceStep));
        MinusBtn.Click += () => SetPrice(OnGrid(ConfirmedPrice - PriceStep));
        ConfirmBtn.Click += () => Answer(cancelled: false);
        CancelBtn.Click += () => Answer(cancelled: true);
    }

    /// <summary>
    /// The limits come first: with a MaxPrice of 500, 530 becomes 500 before it is fitted to the
    /// steps, which are counted from MinPrice.
    /// </summary>
    int OnGrid(int price) => TradeMonsterConfig.OnGrid(Math.Clamp(price, MinPrice, MaxPrice), MinPrice, PriceStep);

    void SetPrice(int price)
    {
        // Dragging within one step gives the same price many times over.
        if (price == ConfirmedPrice) return;
        ConfirmedPrice = price;
        PriceTxt.text = Numbers.Amount(price);
        MinusBtn.Interactable = MinPrice < price;
        PlusBtn.Interactable = price < MaxPrice;
        // Silent, because a Changed event would lead back into SetPrice.
        PriceSlider.SetSilently(price);
    }

    void Answer(bool cancelled)
    {
        if (isAnswered) return; // it takes a moment to close
        isAnswered = true;
        UserCanceled = cancelled;
        // The answer must be stored before this runs, since the callback takes no arguments and
        // has to read it from the dialog.
        OnProceConfirmedAction?.Invoke();
        Dismiss();
    }
}
