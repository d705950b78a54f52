/*
 * Plays four effects side by side on the backdrop, bar, flash and title, each on its own timeline.
 * The caller is told to go on before the banner is gone, and the node then removes itself, so an
 * instance serves for one Play.
 */
namespace Pembra;

/// <summary>The banner that opens a battle.</summary>
public class BattleStartAnim : Component
{
    const float GoTime = 0.7f, LifeTime = 1;

    public Image BG = null!, Bar = null!, Flash = null!, StartTxt = null!;

    public void Play(Action callback)
    {
        BG.TweenAlpha(0, 0.2f).From(0.5f).Delayed(0.5f);

        Bar.Node.LocalScale = new(0.05f, 0.26f, 1);
        this.Sequence().Append(Bar.Node.TweenScale(1, 0.2f)).AppendPause(0.4f).Append(Bar.Node.TweenScaleY(0, 0.4f));

        Flash.Node.Scale = 0;
        this.Sequence().AppendPause(0.2f).Append(Flash.Node.TweenScale(new Vector3(0.04f, 1, 1), 0.01f))
            .Append(Flash.Node.TweenScale(1, 0.1f)).AppendPause(0.5f).Append(Flash.TweenAlpha(0, 0.2f));

        StartTxt.Node.Scale = 0;
        this.Sequence().AppendPause(0.15f).Append(StartTxt.Node.TweenScale(0.2f, 0.01f))
            .Append(StartTxt.Node.TweenScale(1, 0.15f).Eased(Ease.OutBack)).AppendPause(0.4f)
            .Append(StartTxt.TweenAlpha(0, 0.2f)).Join(StartTxt.Node.TweenScale(2.2f, 0.2f));

        // At 0.7 s the backdrop has just cleared (0.5 s wait and 0.2 s fade).
        CallAfter(GoTime, callback);
        Node.DestroyAfter(LifeTime);
    }
}
