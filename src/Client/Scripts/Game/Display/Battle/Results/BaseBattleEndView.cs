/*
 * Runs a result dialog as a chain in which each step ends by calling nextAnimation, which derived
 * classes override to start the following one. Setup fills the texts through initReward, hides
 * content through showContents and starts the chain. A tap reaches skipAnimate, which has
 * skipAnimation finish the current step, or closes the dialog once showTouchScreen has set
 * canBack. A skip has to stop the tween or delayed call that would have advanced the chain and
 * then advance it itself, so that each step moves it on once.
 */
namespace Pembra;

/// <summary>
/// A result dialog: its steps play one after another, a tap finishes the one under way, and the last tap leads on.
/// </summary>
public class BaseBattleEndView : BaseDialog, IHardwareBackButtonHandler
{
    protected const float startScale = 0.5f, maxScale = 1.2f;
    const float PopTime = 0.1f, FillTime = 0.5f, BadgeTime = 0.4f;

    public Text CoinTxt = null!, XpTxt = null!, CoinValue = null!, XpValue = null!, RequireXPTxt = null!;
    public ProgressPercentBar? XpBar;
    public Image? LevelUpImg;
    public CanvasGroup CoinGo = null!, XpGo = null!;
    public Button OkButton = null!;
    public Image ShowScreenImg = null!;

    /// <summary>Switched on with the coin line.</summary>
    public SceneObject? CoinShower;

    protected int xpReward;
    bool canBack;
    int savedLevelForAnimation;
    Tween? scaleSeq, xpSeq, levelupTween, animateSeq;

    public BattleResultModel? Model { get; private set; }

    /// <summary>
    /// Null when no experience was won, which makes startLevelUpAnimation pass straight on without
    /// filling the bar.
    /// </summary>
    LevelUpInfo? Gain => xpReward > 0 ? Model?.UserLevelUpInfo : null;

    /// <summary>
    /// The chain starts in here, so texts that initReward does not fill must be set before the
    /// call. initReward precedes showContents because the latter also hides what the former has
    /// just built.
    /// </summary>
    public virtual void Setup(BattleResultModel? model)
    {
        Model = model;
        LevelUpImg?.Node.SetActive(false);
        if (model != null) XpBar?.ShowPlayerHpPercent(model.ExpBefore, model.LevelBefore);
        initReward();
        showContents(false);
        ShowScreenImg.Node.SetActive(false);
        nextAnimation();
        OkButton.Click += skipAnimate;
    }

    public void OnHardwareBackButtonPressed() { }

    protected virtual void initReward() { }

    protected virtual void showContents(bool visible) { }

    protected virtual void showTouchScreen()
    {
        CancelCalls();
        TapPrompt.Show(ShowScreenImg);
        canBack = true;
    }

    protected virtual void skipAnimation() { }

    protected virtual void nextAnimation() { }

    /// <summary>
    /// With several rewards of one type the last one counts; they are not summed.
    /// </summary>
    protected BattleReward? Won(RewardType type) => Model?.PlayerRewards.FindLast(reward => reward.Type == type);

    /// <summary>Writes the coins and the experience, small until they pop.</summary>
    protected void ShowGains()
    {
        xpReward = Won(RewardType.Xp)?.RewardCount ?? 0;
        XpValue.text = Numbers.Amount(xpReward);
        CoinValue.text = Numbers.Amount(Won(RewardType.Coin)?.RewardCount ?? 0);
        foreach (var text in (Text[])[CoinTxt, CoinValue, XpTxt, XpValue]) text.Node.Scale = startScale;
    }

    protected void doScaleTweenEffect(params Text[] texts)
    {
        MusicManager.PlayUISound("SE_UI_Battle_Result_Coin");
        scaleSeq = Pop(texts).OnComplete(nextAnimation);
    }

    /// <summary>
    /// A killed pop leaves its texts at whatever size they had reached, so each is set to 1 before
    /// the chain moves on.
    /// </summary>
    protected void skipScaleTweenEffect(params Text[] texts)
    {
        scaleSeq?.Kill();
        foreach (var text in texts) text.Node.Scale = 1;
        nextAnimation();
    }

    protected void doCoinAreaAnimation()
    {
        ShowCoins();
        doScaleTweenEffect(CoinTxt, CoinValue);
    }

    /// <summary>
    /// The tap may come during the wait before doCoinAreaAnimation, so the coin line is switched on
    /// here too.
    /// </summary>
    protected void skipCoinAreaAnimation()
    {
        ShowCoins();
        skipScaleTweenEffect(CoinTxt, CoinValue);
    }

    protected void doLevelUpAnimation()
    {
        XpGo.Alpha = 1;
        xpSeq = Pop([XpTxt, XpValue]).OnComplete(startLevelUpAnimation);
    }

    /// <summary>
    /// May interrupt the pop, a fill or the badge, so it kills all three and sets the final state
    /// by hand. The next fill may also be waiting in CallAfter, which is why callers run
    /// CancelCalls first.
    /// </summary>
    protected void skipLevelUpAnimation()
    {
        foreach (var tween in (Tween?[])[xpSeq, levelupTween, animateSeq]) tween?.Kill();
        XpGo.Alpha = 1;
        XpBar?.Node.SetActive(true);
        LevelUpImg?.Node.SetActive(false);
        if (Gain is { } gain) XpBar?.ShowPlayerHpPercent(gain.AbsExp, gain.NewLevel);
        renderRequireXp();
        skipScaleTweenEffect(XpTxt, XpValue);
    }

    protected void startLevelUpAnimation()
    {
        XpBar?.Node.SetActive(true);
        if (Gain is not { } gain || XpBar == null)
        {
            nextAnimation();
            return;
        }
        savedLevelForAnimation = gain.OriginLevel;
        levelUpAnimation(XpBar, gain);
    }

    void ShowCoins()
    {
        CoinGo.Alpha = 1;
        CoinShower?.SetActive(true);
    }

    Sequence Pop(Text[] texts)
    {
        var pop = this.Sequence();
        foreach (var text in texts)
            pop.Insert(0, text.Node.TweenScale(maxScale, PopTime)).Insert(PopTime, text.Node.TweenScale(1, PopTime));
        return pop;
    }

    // One fill of the bar for each level.
    void levelUpAnimation(ProgressPercentBar bar, LevelUpInfo gain)
    {
        // Going from level 5 to 7 takes three fills: 5 from where the bar stands to full, 6 from
        // empty to full, 7 from empty to the share given by GetExpPercentage, or to full at the
        // level limit. Without a new level the first fill is also the last.
        int level = savedLevelForAnimation++;
        bool isLast = level >= gain.NewLevel;
        float start = level == gain.OriginLevel ? bar.ProgressBarValue : 0;
        bool fills = !isLast || level >= UserExpLevelConfig.MaxLevelLimit;
        float end = fills ? 1 : UserExpLevelConfig.GetExpPercentage(gain.NewLevel, gain.AbsExp);
        LevelUpImg?.Node.SetActive(false);
        MusicManager.PlayUISound("SE_UI_merge_5_expup");
        levelupTween = Tween.Between(this, start, end, FillTime, bar.Set).OnComplete(() =>
        {
            if (isLast)
            {
                renderRequireXp();
                nextAnimation();
                return;
            }
            if (LevelUpImg != null) ShowBadge(LevelUpImg);
            // The wait matches ShowBadge, whose fade starts at 0.2 s and ends at 0.4 s.
            CallAfter(BadgeTime, () => levelUpAnimation(bar, gain));
        });
    }

    void ShowBadge(Image badge)
    {
        badge.Node.LocalY = 10;
        badge.Node.SetActive(true);
        animateSeq =
            this.Sequence().Append(badge.Node.TweenScale(maxScale, PopTime).From(1)).Insert(0.2f, badge.TweenAlpha(0, 0.2f).From(1));
    }

    /// <summary>
    /// With NewLevelExp 500 and RelativeToOriginLevelExp 120 it shows 380; at the level limit the
    /// text stays as it was.
    /// </summary>
    void renderRequireXp()
    {
        if (Model?.UserLevelUpInfo is { } info && info.NewLevel < UserExpLevelConfig.MaxLevelLimit)
            RequireXPTxt.text =
                VLoc.T2("dialog", "battle_result_require_exp_label", "exp", Numbers.Amount(info.NewLevelExp - info.RelativeToOriginLevelExp));
    }

    void skipAnimate()
    {
        if (canBack) onBack();
        else skipAnimation();
    }

    void onBack()
    {
        if (IsRemoved) return;
        // The delegate is taken off this dialog before removal and handed to
        // PlayerLevelUpView.ShowAfter.
        var next = CloseDelegate;
        CloseDelegate = null;
        PopupManager.RemoveDialog(this);
        PlayerLevelUpView.ShowAfter(Model ?? new(), next);
    }
}
