/*
 * Shows one trade of an item for currency and carries the purchase through. setData parses the
 * reward and places its icon, while OnRefresh works out price, remaining count and button state
 * anew and can be repeated whenever purse or counts change. A click leads through a capacity check
 * for monsters to a confirmation and then the server call, whose answer is booked before anything
 * is shown.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>One item trade: the reward, what is left of it today, and its price on the button.</summary>
public class GachaScrollTradeItemItemRender : ItemRender
{
    public SceneObject CardHolder = null!, ItemHolder = null!;
    public Button TradeBtn = null!;
    public Text TradeBtnTxt = null!, NameTxt = null!, LeftTxt = null!;
    public Image TradeCurrencyImg = null!;

    BattleReward tradeReward = null!;
    SceneObject RewardGroup = null!;

    public GachaTradeItemConfig? Model { get; private set; }

    /// <summary>
    /// The lookup throws for a currency the map lacks, so the page list filters such trades out
    /// beforehand.
    /// </summary>
    Currency Currency => Wallet.CurrencyConvertMap[Model!.Currency];

    protected override void Created()
    {
        base.Created();
        TradeBtn.Click += doTrade;
    }

    public override void setData(object? d)
    {
        base.setData(d);
        Model = (GachaTradeItemConfig)d!;
        tradeReward = BattleReward.Parse(Model.MonsterId)!;
        TradeCurrencyImg.Sprite = ItemIconItemRender.GetCurrencySprite(Currency);
        NameTxt.text = tradeReward.GetItemLocName();
        RewardGroup = RewardIcon.Show(tradeReward, CardHolder, ItemHolder).Node;
        OnRefresh();
    }

    public void OnRefresh()
    {
        // A page refreshes its hidden cells too, and those may not have been given a trade yet.
        if (Model is null) return;
        int price = Model.GetCurrentPrice();
        // Means something only for a positive limit: 5 with 2 bought leaves 3, but 0 (unlimited)
        // with 2 bought gives -2, hence the checks on Limit below.
        int left = Model.Limit - Model.GetBuyCount();
        TradeBtnTxt.text = Numbers.Amount(price);
        LeftTxt.text = Model.Limit > 0 ? VLoc.T2("dialog", "max_trade_limit_day_label", "left", left, "limit", Model.Limit) : "";
        TradeBtn.Interactable = Player.Instance.Wallet[Currency] >= price && (Model.Limit <= 0 || left > 0);
    }

    void doTrade()
    {
        if (tradeReward.Type == RewardType.Monster)
            new CardbagCapacityCheckLogic(showCloseBtn: false, doTrade, showConfirmDialog).CheckCapacity();
        else showConfirmDialog();
    }

    void showConfirmDialog()
    {
        var trade = Model!;
        if (Currency == Currency.GoldApple)
            GachaConfirmView.Ask<TradeGachaConfirmView>(view => view.setTradeConfigItemData(trade), doTradeWithServer);
        else
            GachaConfirmView.Ask<CurrencyTradeGachaConfirmView>(
                view => view.setData(trade.GetCurrentPrice(), Currency, rises: trade.PriceAdd > 0), doTradeWithServer);
    }

    void doTradeWithServer() => GachaCalls.Trade(Model!, ShowTradeResult);

    void ShowTradeResult(RawResponse answer)
    {
        var change = answer.DataAsObject<UserPropertiesChange>();
        var gains = Player.Instance.TakeGoods(change);
        // The goods are booked above this check, so the player has them even if the cell is gone
        // by now.
        if (!this.IsAlive()) return;

        Node.GetInParents<GachaScrollTradeItemRender>()?.OnRefresh();
        var view = RewardClaimView.OpenDialog();
        // Held in a local, because setData may replace RewardGroup while the dialog is open.
        var reward = RewardGroup;
        view.CloseDelegate = () =>
        {
            if (reward.IsAlive()) reward.SetActive(true);
        };
        view.MoveRewardItem(reward, new() { FirstReward = tradeReward, MonsterReward = gains.MonsterModels.FirstOrDefault() },
            duplicate: true, showDetail: true);
    }
}
