/*
 * Sets a page of sample widgets in motion when it starts, and on Ring plays a sound, bounces the
 * coin and types the line again.
 */
namespace Pembra.Bench;

/// <summary>Keeps the page of widgets moving, and rings.</summary>
public class WidgetsDemo : Component
{
    const string Line = "Lines are typed out evenly, and no <color=#2788E6>word</color> jumps to the next row on the way.";

    public SceneObject TurnedMask = null!, Coin = null!;
    public Image Pie = null!, Gauge = null!;
    public Text Speech = null!;
    public AudioSource AudioSource = null!;

    protected override void Started()
    {
        TurnedMask.TweenTurn(-20, 4).Eased(Ease.InOutSine).Looped(kind: LoopKind.Yoyo);
        Pie.TweenFill(1, 1.5f).From(0).Eased(Ease.Linear).Looped();
        // Yoyo runs the fill back too, so one round takes 2 × 2.5 = 5 seconds.
        Gauge.TweenFill(1, 2.5f).Looped(kind: LoopKind.Yoyo);
        Speech.TweenText(Line, 1.2f);
    }

    void Ring()
    {
        AudioSource.Play();
        // The fixed start of 1.6 makes a ring during the bounce begin at full size again.
        Coin.TweenScale(1, 0.6f).From(1.6f).Eased(Ease.OutElastic);
        Speech.TweenText(Line, 1.2f);
    }
}
