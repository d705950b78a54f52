namespace Pembra;

/// <summary>Stands before everything that can bring new monsters: with a full bag the player must sell, merge or buy room first.</summary>
public class CardbagCapacityCheckLogic(bool showCloseBtn, Action? improveCapacityAction, Action? noNeedImproveAction)
{
    /// <summary>Goes straight to the purchase.</summary>
    public CardbagCapacityCheckLogic(Action? improveCapacityAction) : this(false, improveCapacityAction, null) => goExtend();

    static MonsterCache Bag => MonsterCache.Instance;

    /// <summary>None once the bag is as large as it gets.</summary>
    static CardbagConfig? NextPurchase =>
        Bag.CardbagCapacity < GameConst.MaxCardbagCapacityLimit ? GameConfig.CardbagMap.findById($"{Bag.NextBuyCardbagTimes}") : null;

    public void CheckCapacity()
    {
        int count = MonsterCache.Count;
        if (count < Math.Min(Bag.CardbagCapacity, GameConst.MaxCardbagCapacityLimit))
            noNeedImproveAction?.Invoke();
        else if (count < GameConst.MaxCardbagCapacityLimit && NextPurchase != null)
            SayFull("btn_sell", "btn_merge", "btn_extend").SetButtonCallbacks(goSell, goMerge, goExtend);
        else
            SayFull("btn_sell", "btn_merge").SetButtonCallbacks(goSell, goMerge).ShowCloseButton = showCloseBtn;
    }

    static GenericDialog SayFull(params string[] buttonKeys) =>
        Notices.Closable("title_notice", "package_capacity_reach_limit", buttonKeys)
            .SetLocReplacements(new() { ["count"] = MonsterCache.Count, ["room"] = Bag.CardbagCapacity });

    static void goSell() => MonsterSaleScreen.Show();

    static void goMerge() => MonsterMergeScreen.Show();

    void goExtend()
    {
        if (NextPurchase is not { } offer)
        {
            GenericDialog.ShowTips("package_at_largest").SetLocReplacements(new() { ["room"] = Bag.CardbagCapacity });
            return;
        }

        var numbers = new Dictionary<string, object?>
        {
            ["cash"] = offer.Cash,
            ["old"] = Bag.CardbagCapacity,
            ["new"] = Bag.CardbagCapacity + offer.Improvement,
        };
        if (Player.Instance.Wallet.Gold >= offer.Cash)
        {
            Notices.Closable("consume_cash", "consume_cash_confirm", "btn_cancel", "btn_ok").SetLocReplacements(numbers)
                .SetButtonCallbacks(null, () => BagCalls.BuyRoom(offer, improveCapacityAction));
            return;
        }

        Notices.Insistent("consume_cash", "not_enough_cash", "btn_ok").SetLocReplacements(numbers);
        StatNotification.SendSingerEvent(StatsEventNames.DLG_NO_GOLD);
    }
}
