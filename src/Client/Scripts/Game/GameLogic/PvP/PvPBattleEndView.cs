/*
 * Fills a popup with the coins and points won and the player's duel record, then reveals it in
 * steps. ShowBattleEndView returns the view, and its owner sets the two callbacks on it. Closing
 * and a finished search both go through the private Leave, which removes the popup before it runs
 * the callback.
 */
namespace Pembra;

/// <summary>What a duel brought, line by line. The player leaves it for home or for the next opponent.</summary>
public class PvPBattleEndView : LinesEndView
{
    public Text PvPCoinValue = null!, PvPPointValue = null!, PvPSummaryTxt = null!, PvPRateTxt = null!;
    public CanvasGroup PvPCoinGo = null!, PvPPointGo = null!, PvPSummaryGo = null!, PvPRateGo = null!, PvPSearchGo = null!;
    public SceneObject LoseBG = null!;
    public Button SearchBtn = null!;

    BattleResultModel result = null!;

    public Action? CloseCallBack { get; set; }
    public Action<FriendDetailModel>? SearchCallBack { get; set; }

    /// <param name="maxCoin">The server says so, but nothing shows it.</param>
    public static PvPBattleEndView ShowBattleEndView(BattleResultModel result, Rpc.PvpSummary summary, bool maxCoin) =>
        PopupManager.Open<PvPBattleEndView>("UI/PvP/PvPBattleEndView", view => view.Fill(result, summary));

    protected override void Leave() => Leave(CloseCallBack);

    static string Balance(int owned, int won) => $"{Player.GetMoneyNum(owned)}(+{Numbers.Amount(won)})";

    void Fill(BattleResultModel won, Rpc.PvpSummary summary)
    {
        result = won;
        var wallet = Player.Instance.Wallet;
        PvPCoinValue.text = Balance(wallet.Coin, Won(Currency.Coin));
        PvPPointValue.text = Balance(wallet[Currency.PvpPoint], Won(Currency.PvpPoint));
        // Goes by the coins won, not by the result of the battle: no coins, and the background
        // shows.
        LoseBG.SetActive(Won(Currency.Coin) <= 0);
        PVPManager.ParsePvPSummary(summary, out string summaryText, out string rateText);
        PvPSummaryTxt.text = summaryText;
        PvPRateTxt.text = rateText;

        // SearchCallBack is read only when the search has found someone, so it can be set after
        // the view is filled.
        SearchBtn.Click += () => SocialManager.Instance.DoSearch(found => Leave(() => SearchCallBack?.Invoke(found)));
        Reveal([PvPCoinGo, PvPPointGo, PvPSummaryGo, PvPRateGo, PvPSearchGo]);
    }

    /// <summary>
    /// Of several rewards in one currency the last counts, not their sum: 10 and then 5 give 5.
    /// Without any it is 0.
    /// </summary>
    int Won(Currency currency) => result.PlayerRewards.FindLast(reward => reward.Currency == currency)?.RewardCount ?? 0;

    void Leave(Action? next)
    {
        // A search may answer after the player has already left; the second callback is then
        // dropped.
        if (IsRemoved) return;
        PopupManager.RemoveDialog(this);
        next?.Invoke();
    }
}
