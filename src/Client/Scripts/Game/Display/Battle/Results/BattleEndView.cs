/*
 * Steps through coins, experience and a third phase that shows either event points or monster
 * cards, then waits for the closing tap. initReward decides between the two: with points no cards
 * or band are built, and a non-null ptsRewardView marks that choice from then on. nextAnimation
 * raises animPhase and schedules that phase's work with CallAfter, and the work calls
 * nextAnimation again when it is done. In the card phase doCardFlash and doCardFade call each
 * other, sharing cardIdx and cardFlash, until the holders run out.
 */
namespace Pembra;

/// <summary>The usual result: coins, experience, and then the cards that fell or the event points.</summary>
public class BattleEndView : BaseBattleEndView
{
    public enum AnimationPhase { None, Phase1, Phase2, Phase3, Phase4, End }

    record CardLayout(int Columns, float RowStep, float Scale);

    const int MostCards = 16, MostNamedCards = 8;
    const float RowGap = 10, PanelMargin = 100;
    const float FadeTime = 0.2f;

    // A third row of large cards would push the winners off the screen, so that many are drawn small and without their names.
    static readonly CardLayout Roomy = new(Columns: 4, RowStep: 193, Scale: 1), Crowded = new(Columns: 6, RowStep: 160, Scale: 0.67f);

    public CanvasGroup CoinXpGo = null!, RewardsGroupGo = null!;

    readonly List<CanvasGroup> rewardItemHolders = [];
    RewardBGAnim? rewardBG;
    EventPtsRewardView? ptsRewardView;
    AnimationPhase animPhase;
    Tween? itemSeq, monsterRewardSeq;
    SceneObject? cardFlash;
    int cardIdx;

    float CardsHeight => RewardsGroupGo.Node.Height * RewardsGroupGo.Node.Scale;

    public static BattleEndView ShowBattleEndView(BattleResultModel result) =>
        PopupManager.Open<BattleEndView>("UI/Battle/BattleEndView", view => view.Setup(result));

    public override void Setup(BattleResultModel? model)
    {
        // Has to come before base.Setup, which already advances to Phase1; a reset afterwards
        // would play that phase twice.
        animPhase = AnimationPhase.None;
        base.Setup(model);
    }

    protected override void initReward()
    {
        ShowGains();
        if (Won(RewardType.EventSummonPoints) is { } points) ptsRewardView = EventPtsRewardView.Show(points, points.RewardCount, Node);
        else setupRewardGroup(Model?.MonsterRewards ?? []);
    }

    protected override void showContents(bool visible)
    {
        float alpha = visible ? 1 : 0;
        // The event points are not touched here, as EventPtsRewardView keeps its own content
        // switched off until it plays.
        CoinGo.Alpha = XpGo.Alpha = RewardsGroupGo.Alpha = alpha;
        XpBar?.Node.SetActive(visible);
        rewardBG?.Node.SetActive(visible);
        foreach (var holder in rewardItemHolders) holder.Alpha = alpha;
    }

    protected override void nextAnimation()
    {
        switch (++animPhase)
        {
            case AnimationPhase.Phase1: CallAfter(0.5f, doCoinAreaAnimation); break;
            case AnimationPhase.Phase2: CallAfter(0.5f, doLevelUpAnimation); break;
            case AnimationPhase.Phase3: CallAfter(1, ptsRewardView != null ? doEventPtsAnimation : doMonsterRewardsAnimation); break;
            case AnimationPhase.Phase4: CallAfter(0.5f, showTouchScreen); break;
        }
    }

    protected override void skipAnimation()
    {
        // A set itemSeq means SkipCards is already fading the cards in and will advance by itself;
        // another tap would advance the phase a second time.
        if (animPhase is AnimationPhase.None or >= AnimationPhase.Phase4 || itemSeq != null) return;
        CancelCalls();
        if (animPhase == AnimationPhase.Phase1) skipCoinAreaAnimation();
        else if (animPhase == AnimationPhase.Phase2) skipLevelUpAnimation();
        else if (ptsRewardView == null) SkipCards();
        else
        {
            // The tap may come in the 1 s wait, before doEventPtsAnimation has hidden the coins
            // and experience.
            CoinXpGo.Alpha = 0;
            ptsRewardView.SkipEventPtsAnimation(nextAnimation);
        }
    }

    protected override void showTouchScreen()
    {
        base.showTouchScreen();
        // Moves Phase4 on to End, for which nextAnimation has no case, so the chain stops here.
        nextAnimation();
    }

    /// <summary>
    /// Turns each reward into as many single cards as its count, a negative count giving none, and
    /// cuts the list at 16. Counts of 3 and 7 make 10 cards: more than 8, so Crowded, with (10 + 5)
    /// / 6 = 2 rows, a height of 2 * 160 - 10 = 310, and about 208 on screen after scaling by 0.67.
    /// </summary>
    void setupRewardGroup(List<BattleReward> monsters)
    {
        List<BattleReward> cards = [.. monsters
            .SelectMany(reward => Enumerable.Repeat(BattleReward.Create(reward.RewardItem, 1, reward.Type), Math.Max(0, reward.RewardCount)))
            .Take(MostCards)];
        var layout = cards.Count > MostNamedCards ? Crowded : Roomy;
        foreach (var card in cards)
        {
            var holder = SceneObjectHelper.CreateUI<CanvasGroup>("UI/Battle/MonsterRewardItem", RewardsGroupGo.Node)!;
            var cell = holder.Node.GetInChildren<CustomRewardItemRender>()!;
            cell.setData(card);
            cell.NameTxt.Node.SetActive(layout == Roomy);
            holder.Node.Height = layout.RowStep - RowGap;
            rewardItemHolders.Add(holder);
        }
        int rows = (cards.Count + layout.Columns - 1) / layout.Columns;
        RewardsGroupGo.Node.Get<Grid>()!.Columns = layout.Columns;
        // RowStep includes the gap under a row, and the last row needs none.
        RewardsGroupGo.Node.Height = rows * layout.RowStep - RowGap;
        RewardsGroupGo.Node.Scale = layout.Scale;
        rewardBG = SceneObjectHelper.CreateUI<RewardBGAnim>("UI/Battle/RewardBGAnim", Node)!;
        rewardBG.Node.AnchoredY = RewardsGroupGo.Node.AnchoredY - PanelMargin / 2;
        // Created after the cards' group, the band would otherwise be drawn over it.
        rewardBG.Node.MoveToBack();
        rewardBG.SetRectHeight(CardsHeight + PanelMargin);
    }

    void doEventPtsAnimation()
    {
        CoinXpGo.Alpha = 0;
        ptsRewardView?.DoEventPtsAnimation(nextAnimation);
    }

    void doMonsterRewardsAnimation()
    {
        // Also true without a model; the phase then passes without hiding the coins and
        // experience.
        if (Model?.MonsterRewards.Count is not > 0)
        {
            nextAnimation();
            return;
        }
        NotificationCenter.RaiseShowBattleMonsterReward();
        LiftWinners();
        monsterRewardSeq = CoinXpGo.TweenAlpha(0, FadeTime).OnComplete(() =>
        {
            RewardsGroupGo.Alpha = 1;
            rewardBG?.Play(doCardFlash);
        });
    }

    // One row fits below the winners. For more they move up into the sky, which the banner has just left.
    void LiftWinners()
    {
        // One roomy row is 183 high, so 183 + 10 - 193 = 0 and nothing moves. Two rows are 376
        // high and give 193, exactly one row step.
        float further = CardsHeight + RowGap - Roomy.RowStep;
        if (further > 0 && BattleManager.isLoad) BattleManager.Instance.BattleCamera.LiftWinners(further);
    }

    void doCardFlash()
    {
        // Each round flashes for 0.2 s at the card's place, then doCardFade shows the card and
        // raises cardIdx. The next flash starts while that card is still shrinking to its size.
        if (cardIdx >= rewardItemHolders.Count)
        {
            nextAnimation();
            return;
        }
        // Beside the holder and not in it, whose opacity would hide the flash.
        var place = Node.ToLocal(rewardItemHolders[cardIdx].Node.GetInChildren<RewardIcon>()!.Node.Position);
        cardFlash = SceneObjectHelper.CreateUI("UI/Battle/CardFlash", Node, place);
        MusicManager.PlayUISound("SE_BATTLE_UI_ITEM");
        CallAfter(FadeTime, doCardFade);
    }

    void doCardFade()
    {
        cardFlash?.Destroy();
        var holder = rewardItemHolders[cardIdx++];
        holder.Alpha = 1;
        holder.Node.TweenScale(1, 0.35f).From(1.7f).Eased(Ease.OutBack);
        doCardFlash();
    }

    /// <summary>
    /// Relies on skipAnimation having cancelled the delayed flash. It may run before the card
    /// animation has begun or midway through it, so it sets up the whole scene again: coins hidden,
    /// band open, winners lifted. All cards then fade in together, and those already visible stay
    /// so.
    /// </summary>
    void SkipCards()
    {
        monsterRewardSeq?.Kill();
        cardFlash?.Destroy();
        if (rewardItemHolders.Count == 0)
        {
            nextAnimation();
            return;
        }
        CoinXpGo.Alpha = 0;
        RewardsGroupGo.Alpha = 1;
        rewardBG?.Skip();
        NotificationCenter.RaiseSkipBattleMonsterReward();
        LiftWinners();
        MusicManager.PlayUISound("SE_BATTLE_UI_ITEM");
        var fade = this.Sequence();
        foreach (var holder in rewardItemHolders) fade.Insert(0, holder.TweenAlpha(1, FadeTime));
        itemSeq = fade.OnComplete(nextAnimation);
    }
}
