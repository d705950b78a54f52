/*
 * Starts a set of endless tweens half a second after the component starts: image fills, turning
 * circles, a sliding node, a slider and two texts. The image fills share one sequence, and a timer
 * of the same length flips their direction. The texts go through ToAndFro, which adds the rests
 * and the looping.
 */
namespace Pembra;

/// <summary>One of each kind of tween, running for ever.</summary>
public class TweenTest : Component
{
    public CanvasGroup cGroup = null!;
    public Image[] imgs = null!;
    public Text text = null!, textScramble = null!;
    public SceneObject circleOutT = null!, circleInT = null!, moveT = null!;
    public Slider slider = null!;

    protected override void Started() => CallAfter(0.5f, Begin);

    void Begin()
    {
        var fills = this.Sequence();
        // Inserting at 0 makes the images run side by side, so the sequence lasts one second
        // however many there are.
        foreach (var image in imgs)
            fills.Insert(0, image.TweenFill(1, 1).From(0).Eased(Ease.Linear)).Insert(0, image.TweenAlpha(1, 1).From(0).Eased(Ease.Linear));
        fills.Looped(kind: LoopKind.Yoyo);
        // The period equals the sequence's length, so the fill direction changes as the yoyo turns
        // round.
        CallEvery(1, 1, () => Array.ForEach(imgs, Flip));

        circleOutT.TweenTurn(360, 0.5f).Relative().Eased(Ease.Linear).Looped();
        circleInT.TweenTurn(-360, 2).Relative().Eased(Ease.Linear).Looped();
        moveT.TweenAnchoredX(50, 1).Relative().Snapped().Eased(Ease.InOutQuad).Looped(kind: LoopKind.Yoyo);
        slider.TweenValue(1, 1.5f).Eased(Ease.InOutQuad).Looped(kind: LoopKind.Yoyo);

        // Kept aside because the tween overwrites the field that it came from.
        string secret = textScramble.text;
        ToAndFro(text.TweenText(text.text, 2));
        ToAndFro(Tween.Between(textScramble, 0, secret.Length, 2, known => textScramble.text = Scrambled(secret, (int)known))
            .Eased(Ease.Linear));
    }

    /// <summary>
    /// The pauses meet when the yoyo turns, so half a second at an end becomes a full second of
    /// rest.
    /// </summary>
    void ToAndFro(Tween typing) => this.Sequence().AppendPause(0.5f).Append(typing).AppendPause(0.5f).Looped(kind: LoopKind.Yoyo);

    void FadeOut() => cGroup.TweenAlpha(0, 1);

    // The canvas has no camera of its own, so the page shakes with it.
    void Shake()
    {
        if (Camera.Exists) Camera.Main.Node.ShakePosition(1, new Vector3(2));
        cGroup.Node.ShakePosition(1, new Vector3(20, 20, 0));
    }

    /// <summary>
    /// Flipping the lowest bit swaps 0 with 1 and 2 with 3.
    /// </summary>
    static void Flip(Image image) => image.FillFrom = (FillFrom)((int)image.FillFrom ^ 1); // the directions come in opposite pairs

    /// <summary>
    /// Keeps the first letters and draws the rest anew on each step, at the same length: at 2.7 of
    /// "abcd", "ab" stands and two characters are random.
    /// </summary>
    static string Scrambled(string line, int known) =>
        line[..known] + string.Concat(line[known..].Select(_ => (char)('a' + RandomUtil.Range(0, 26))));
}
