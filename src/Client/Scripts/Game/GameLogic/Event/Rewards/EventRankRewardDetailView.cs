/*
 * Fades one reward in on the tips layer and out again on a tap. Show creates the view and runs
 * Setup, which sizes it for the reward and starts both groups at alpha 0. Close acts once the
 * fade-in has completed, and the view removes itself after the fade-out.
 */
namespace Pembra;

/// <summary>One reward in full, over everything else until the next tap.</summary>
public class EventRankRewardDetailView : BaseView
{
    const float FadeTime = 0.5f, ShadeAlpha = 0.5f, Margin = 56;

    public CanvasGroup RewardCanvas = null!, ButtonCanvas = null!;
    public Button ClickBtn = null!;
    public RaidBossMainViewReward Reward = null!;

    bool canClick;

    public static void Show(BattleReward reward) => SceneObjectHelper
        .CreateStretchUI<EventRankRewardDetailView>("UI/Event/Raid/EventRankRewardDetailView", SceneManager.Instance.tipsLayer)!.Setup(reward);

    public void Close()
    {
        if (!canClick) return;
        // Cleared before the fade, so a second tap can't start another fade-out.
        canClick = false;
        Fade(0).OnComplete(Remove);
    }

    void Setup(BattleReward reward)
    {
        RewardCanvas.Node.Height = RaidBossMainViewReward.HeightOf(reward) + Margin;
        Reward.SetData(reward, null, showCount: false);
        RewardCanvas.Alpha = ButtonCanvas.Alpha = 0;
        Fade(1).OnComplete(() => canClick = true);
        ClickBtn.Click += Close;
    }

    Sequence Fade(float alpha) =>
        this.Sequence().Append(RewardCanvas.TweenAlpha(alpha, FadeTime)).Join(ButtonCanvas.TweenAlpha(alpha * ShadeAlpha, FadeTime));
}
