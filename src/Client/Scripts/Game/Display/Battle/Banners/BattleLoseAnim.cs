/*
 * Fades in the defeat or time-up picture with its bar over a backdrop at half opacity, then calls
 * back. Later a notification clears the result for the monster reward: one folds the bar and fades
 * the pictures first, the other hides them at once. Both ways end in Hide, and the backdrop stays.
 */
namespace Pembra;

/// <summary>The banner of a defeat, or of a clock that ran out.</summary>
public class BattleLoseAnim : BaseView
{
    const float FadeInTime = 0.7f, FadeOutTime = 0.2f;

    public Image Lose = null!, TimeUp = null!, LoseBar = null!, BG = null!;

    Tween? monsterSeq;

    public override void Init() => Lose.Node.SetActive(!(BattleManager.Exists && BattleManager.Instance.IsEndlessType));

    public override void ConfigListeners()
    {
        NotificationCenter.ShowBattleMonsterReward += FadeAway;
        NotificationCenter.SkipBattleMonsterReward += Hide;
    }

    public override void RemoveListeners()
    {
        NotificationCenter.ShowBattleMonsterReward -= FadeAway;
        NotificationCenter.SkipBattleMonsterReward -= Hide;
    }

    public void Play(Action? callback, bool isTimeOut)
    {
        Lose.Alpha = TimeUp.Alpha = LoseBar.Alpha = BG.Alpha = 0;
        this.Sequence()
            .Append((isTimeOut ? TimeUp : Lose).TweenAlpha(1, FadeInTime))
            .Join(LoseBar.TweenAlpha(1, FadeInTime))
            .Join(BG.TweenAlpha(0.5f, FadeInTime))
            .OnComplete(() => callback?.Invoke());
    }

    void FadeAway() => monsterSeq = this.Sequence()
        .Append(LoseBar.Node.TweenScaleY(0, FadeOutTime)).Join(Lose.TweenAlpha(0, FadeOutTime)).Join(TimeUp.TweenAlpha(0, FadeOutTime))
        .OnComplete(Hide);

    void Hide()
    {
        // A skip can arrive while FadeAway still runs, so its sequence is stopped before the parts
        // go.
        monsterSeq?.Kill();
        foreach (var part in (Image[])[LoseBar, Lose, TimeUp]) part.Node.SetActive(false);
    }
}
