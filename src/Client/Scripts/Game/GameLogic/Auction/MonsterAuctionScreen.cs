/*
 * Switches between three areas, of which one is active at a time, and has an area load its data
 * whenever its tab is opened. Messages on the side data channel reload an area only while it is
 * showing, since a hidden one loads anyway when its tab is chosen. The screen also shows the apple
 * balance, and offers the cells one shared way to word the time left.
 */
using System.Text.Json;

namespace Pembra;

/// <summary>The auction: the market, the player's sales and the player's bids, each on a tab.</summary>
public class MonsterAuctionScreen : SceneScreen
{
    public Toggle[] viewToggles = null!;
    public AuctionMarket MarketArea = null!;
    public AuctionSales AuctionsArea = null!;
    public AuctionBids MyBiddingArea = null!;
    public Text ApplesTxt = null!;

    /// <summary>
    /// Differs from a balance of zero, so that an empty wallet is written too.
    /// </summary>
    int shownApples = -1;

    public static void Show() => NewTeamEditScreen.AfterSaving(() => CreateRoot<AuctionScreenType>());

    /// <param name="isAuctionTime">Of an auction, not of a kind's trading period.</param>
    /// <param name="isOff">Of a sale that nobody has bid on.</param>
    public static string GetAuctionLeftString(TimeSpan t, bool isAuctionTime, bool isOff)
    {
        // Whole days count as hours, so 1 day and 1 hour gives 25.
        int hours = (int)t.TotalHours;
        // Only the largest unit is shown: 2 h 05 min of an auction reads as 2 hours with "+", a
        // trading period of that length has no "+", and 45 min reads as minutes. Under a minute
        // one of the fixed texts below is used.
        if (hours != 0) return VLoc.T2("dialog", "auction_time_hour_label", "num", hours) + (isAuctionTime && t.Minutes > 0 ? "+" : "");
        if (t.Minutes != 0) return VLoc.T2("dialog", "auction_time_min_label", "num", t.Minutes);
        if (isOff) return LocManager.DialogString("auction_time_off_label");
        return LocManager.DialogString(isAuctionTime ? "auction_time_completing_label" : "auction_time_limiting_label");
    }

    public override void Init()
    {
        base.Init();
        SetRoot(true);
        viewToggles.OnChanged(onTabChanged);
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        // Opens the market directly, without waiting for a toggle to change.
        onTabChanged(0, isOn: true);
    }

    public override void ConfigListeners() => ChatManager.Instance.MessageEvent += Follow;

    public override void RemoveListeners()
    {
        // The manager may be gone before the screen is.
        if (ChatManager.Exists) ChatManager.Instance.MessageEvent -= Follow;
    }

    public override void OnHardwareBackButtonPressed()
    {
        // Inside a kind's auctions, back leads to the list of kinds first, and only then home.
        if (MarketArea.BackBtn.Node.IsActive) MarketArea.backToMarketList();
        else Game.ShowHome();
    }

    public void ShowAuctionIntroTips() =>
        IntroView.ShowWbIntro(LocManager.DialogString("auction_intro_title"), LocManager.DialogString("auction_intro_desc"));

    // The menu bar shows gems, but no apples.
    protected override void LateFrame()
    {
        // Runs every frame, so the text is written only when the balance has changed.
        if (!Player.Exists || shownApples == Player.Instance.Wallet.GoldApple) return;
        shownApples = Player.Instance.Wallet.GoldApple;
        ApplesTxt.text = Numbers.Amount(shownApples);
    }

    // Somebody has bid on a sale of the player's, topped their bid, or taken the monster down.
    void Follow(Whisper.Message message)
    {
        if (message.Channel != ChatManager.SideDataChannel || message.GetPayloadAs<Dictionary<string, JsonElement>>() is not { } news) return;
        if (AuctionsArea.Node.IsActive && news.ContainsKey(nameof(ClientEventType.MySale))) AuctionsArea.renderSell();
        if (!news.ContainsKey(nameof(ClientEventType.MyBid))) return;
        // The market has to follow only while one kind's auctions are open, as those show who
        // leads.
        if (MyBiddingArea.Node.IsActive) MyBiddingArea.renderMyBidding();
        else if (MarketArea.AuctionCardDetailsArea.IsActive) MarketArea.onRefreshMarket();
    }

    void onTabChanged(int index, bool isOn)
    {
        // A toggle that is switched off must not load its own area again.
        if (!isOn) return;
        // Areas are switched before loading, because Follow judges by which one is active.
        MarketArea.Node.SetActive(index == 0);
        AuctionsArea.Node.SetActive(index == 1);
        MyBiddingArea.Node.SetActive(index == 2);
        if (index == 0) MarketArea.renderMarket();
        else if (index == 1) AuctionsArea.renderSell();
        else MyBiddingArea.renderMyBidding();
    }
}
