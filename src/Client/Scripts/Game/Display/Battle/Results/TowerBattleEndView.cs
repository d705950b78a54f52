/*
 * Plays the tower result in eight phases: the first band slides in, its texts pop, the experience
 * bar fills, the second band does the same with points and ranks, both slide out, the event points
 * appear, and the prompt comes up. nextAnimation raises animPhase and starts the phase, and each
 * phase calls it again at its end. Delayed slides wait in pendingSlide, so a tap can start one
 * early.
 */
namespace Pembra;

/// <summary>The tower's result: a band of coins and experience, one of points and ranks, and last the points in a blaze.</summary>
public class TowerBattleEndView : BaseBattleEndView
{
    public enum AnimationPhase { None, Phase1, Phase2, Phase3, Phase4, Phase5, Phase6, Phase7, Phase8, End }

    const float SlideTime = 0.2f;

    public Text PtsTxt = null!, PtsValue = null!, HalfRankValue = null!, TotalRankTxt = null!, TotalRankValue = null!;
    public LocText HalfRankTxt = null!;
    public Image PtsIcon = null!;
    public SceneObject Bar1Rect = null!, Bar2Rect = null!;

    AnimationPhase animPhase;
    EventPtsRewardView ptsRewardView = null!;
    Action? pendingSlide;

    Text[] GainTexts => [CoinTxt, CoinValue, XpTxt, XpValue];
    Text[] EventTexts => [PtsTxt, PtsValue, HalfRankTxt, HalfRankValue, TotalRankTxt, TotalRankValue];

    public static TowerBattleEndView ShowBattleEndView(BattleResultModel result, int eventPts, bool firstHalf) =>
        PopupManager.Open<TowerBattleEndView>("UI/Battle/TowerBattleEndView", view => view.Setup(result, eventPts, firstHalf));

    public void Setup(BattleResultModel result, int eventPts, bool firstHalf)
    {
        var tower = TowerEventManager.Instance.TowerModel ?? new();
        TowerEventIconDownloader.ShowOn(PtsIcon);
        PtsValue.text = "+" + Numbers.Amount(eventPts);
        HalfRankTxt.SetLocale(firstHalf ? "raid_battle_end_first_rank" : "raid_battle_end_last_rank");
        HalfRankValue.text = EventStateModel.PlaceText(firstHalf ? tower.PhaseFirstRank : tower.PhaseLastRank);
        TotalRankValue.text = EventStateModel.PlaceText(tower.PhaseFullRank);
        // Comes last because it starts the animation, by which time the points and ranks must be
        // written.
        Setup(result);
    }

    public override void Setup(BattleResultModel? model)
    {
        animPhase = AnimationPhase.None;
        // Already begins Phase1, but its slide waits 0.5 s, which leaves time to put both bands
        // off screen below.
        base.Setup(model);
        // Stays hidden until startLevelUpAnimation switches it on in Phase3.
        XpBar?.Node.SetActive(false);
        Bar1Rect.MoveContentOutOfScreen(left: false, animate: false);
        Bar2Rect.MoveContentOutOfScreen(left: true, animate: false);
    }

    protected override void initReward()
    {
        ShowGains();
        foreach (var text in EventTexts) text.Node.Scale = startScale;
        var points = Won(RewardType.EventSummonPoints);
        // Without event points the view is still made, showing 0 and no icon, because Phase7 plays
        // it regardless.
        ptsRewardView = EventPtsRewardView.Show(points, points?.RewardCount ?? 0, Node);
        // The points view has just been added to the same parent and would otherwise lie over the
        // button that takes the taps.
        OkButton.Node.MoveToFront();
    }

    protected override void nextAnimation()
    {
        switch (++animPhase)
        {
            case AnimationPhase.Phase1: SlideAfter(0.5f, () => SlideIn(Bar1Rect)); break;
            case AnimationPhase.Phase2: doScaleTweenEffect(GainTexts); break;
            // Skips the pop of doLevelUpAnimation, since the experience texts have already popped
            // in Phase2.
            case AnimationPhase.Phase3: startLevelUpAnimation(); break;
            case AnimationPhase.Phase4: SlideAfter(1, () => SlideIn(Bar2Rect)); break;
            case AnimationPhase.Phase5: doScaleTweenEffect(EventTexts); break;
            case AnimationPhase.Phase6: SlideAfter(1, SlideOut); break;
            case AnimationPhase.Phase7: ptsRewardView.DoEventPtsAnimation(nextAnimation); break;
            case AnimationPhase.Phase8: CallAfter(0.5f, showTouchScreen); break;
        }
    }

    protected override void skipAnimation()
    {
        switch (animPhase)
        {
            // Cuts the wait short but lets the 0.2 s slide play out.
            case AnimationPhase.Phase1 or AnimationPhase.Phase4 or AnimationPhase.Phase6: StartSlide(); break;
            case AnimationPhase.Phase2: skipScaleTweenEffect(GainTexts); break;
            case AnimationPhase.Phase3:
                // The next level's fill may be waiting in CallAfter and would start after the
                // skip.
                CancelCalls();
                skipLevelUpAnimation();
                break;
            case AnimationPhase.Phase5: skipScaleTweenEffect(EventTexts); break;
            case AnimationPhase.Phase7: ptsRewardView.SkipEventPtsAnimation(nextAnimation); break;
        }
    }

    void SlideAfter(float seconds, Action slide)
    {
        pendingSlide = slide;
        CallAfter(seconds, StartSlide);
    }

    /// <summary>
    /// Reached from the timer or from a tap. CancelCalls keeps the timer from firing after a tap,
    /// and clearing pendingSlide makes further taps during the slide do nothing.
    /// </summary>
    void StartSlide()
    {
        CancelCalls();
        pendingSlide?.Invoke();
        pendingSlide = null;
    }

    void SlideIn(SceneObject band) => band.TweenLocalX(0, SlideTime).OnComplete(nextAnimation);

    void SlideOut()
    {
        // Each band leaves on the side opposite to the one it came from. Just the second carries
        // nextAnimation, so the phase advances once.
        Bar1Rect.MoveContentOutOfScreen(left: true, SlideTime);
        Bar2Rect.MoveContentOutOfScreen(left: false, SlideTime, nextAnimation);
    }
}
