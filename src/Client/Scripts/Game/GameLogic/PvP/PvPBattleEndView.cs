namespace Pembra;

/// <summary>What a duel brought, line by line. The player gets it when they leave, for home or for the next opponent.</summary>
public class PvPBattleEndView : BaseDialog
{
    const float FadeSeconds = 0.5f, PromptDelay = 1;

    public Text PvPCoinValue = null!, PvPPointValue = null!, PvPSummaryTxt = null!, PvPRateTxt = null!;
    public CanvasGroup PvPCoinGo = null!, PvPPointGo = null!, PvPSummaryGo = null!, PvPRateGo = null!, PvPSearchGo = null!;
    public CanvasGroup TouchImg = null!;
    public SceneObject LoseBG = null!;
    public Button OkButton = null!, SearchBtn = null!;

    CanvasGroup[] ShowAreas = [];
    BattleResultModel result = null!;
    Tween? reveal;
    int currentIdx;
    bool canBack;

    public Action? CloseCallBack { get; set; }
    public Action<FriendDetailModel>? SearchCallBack { get; set; }

    /// <param name="maxCoin">The server says so, but nothing shows it.</param>
    public static PvPBattleEndView ShowBattleEndView(BattleResultModel result, Rpc.PvpSummary summary, bool maxCoin)
    {
        var view = SceneObjectHelper.CreateUI<PvPBattleEndView>("UI/PvP/PvPBattleEndView")!;
        view.Fill(result, summary);
        PopupManager.AddDialog(view);
        return view;
    }

    static string Balance(int owned, int won) => $"{Player.GetMoneyNum(owned + won)}(+{Numbers.Amount(won)})";

    void Fill(BattleResultModel won, Rpc.PvpSummary summary)
    {
        result = won;
        var wallet = Player.Instance.Wallet;
        PvPCoinValue.text = Balance(wallet.Coin, Won(Currency.Coin));
        PvPPointValue.text = Balance(wallet[Currency.PvpPoint], Won(Currency.PvpPoint));
        LoseBG.SetActive(Won(Currency.Coin) <= 0);
        PVPManager.ParsePvPSummary(summary, out string summaryText, out string rateText);
        (PvPSummaryTxt.text, PvPRateTxt.text) = (summaryText, rateText);

        OkButton.Click += Hurry;
        SearchBtn.Click += () => SocialManager.Instance.DoSearch(found => Leave(() => SearchCallBack?.Invoke(found)));
        ShowAreas = [PvPCoinGo, PvPPointGo, PvPSummaryGo, PvPRateGo, PvPSearchGo];
        foreach (var group in ShowAreas) group.Alpha = 0;
        TouchImg.Node.SetActive(false);
        Step();
    }

    int Won(Currency currency) => result.PlayerRewards.FindLast(reward => reward.Currency == currency)?.RewardCount ?? 0;

    void Step()
    {
        if (currentIdx == ShowAreas.Length) CallAfter(PromptDelay, ShowPrompt);
        else reveal = ShowAreas[currentIdx].TweenAlpha(1, FadeSeconds).OnComplete(Next);
    }

    void Next()
    {
        reveal?.Kill();
        ShowAreas[currentIdx++].Alpha = 1;
        Step();
    }

    void ShowPrompt()
    {
        canBack = true;
        TouchImg.Node.SetActive(true);
        TouchImg.TweenAlpha(0, FadeSeconds).Looped(kind: LoopKind.Yoyo);
    }

    void Hurry()
    {
        if (canBack) Leave(CloseCallBack);
        else if (currentIdx < ShowAreas.Length) Next();
    }

    void Leave(Action? next)
    {
        if (IsRemoved) return;
        Player.Instance.HandlerRewards(result, "", isFree: true);
        PopupManager.RemoveDialog(this);
        next?.Invoke();
    }
}
