/*
 * Plays the effect of one drama line after another. Setup comes first: it notes the effect, moves
 * the layers to the right parent and resets them. Excute then stops the previous tween, starts the
 * new one and calls back after a fixed short stay, however long the effect itself runs. The fields
 * current and last carry the effect from line to line, which is how a repeated black or smoke is
 * told from a new one.
 */
namespace Pembra;

/// <summary>A line's screen effect: colour, a picture, a quake or smoke. Black and smoke last while lines repeat them.</summary>
public class DramaEffect : Component
{
    /// <summary>
    /// Sorted by what carries the effect: the shaken background, the colour layer, the picture, the
    /// smoke object or a BlackOutUI. Sad and Surprised are pictures that use the colour layer too.
    /// </summary>
    public enum EffectType { None, DramaBG, ColorBG, Image, Vfx, Fade }

    const float ShortestStay = 0.5f;
    const float PictureWidth = 760, BandHeight = 292;
    static readonly Color Nothing = Color.White with { A = 0 }, Red = new(1, 0, 0, 1);

    public SceneObject DramaBG = null!;
    public Image ColorBG = null!, EffectImage = null!;

    /// <summary>
    /// Setup sets current, and Excute copies it to last once the effect has started. Between the
    /// two calls last is still the previous line's effect.
    /// </summary>
    BgEffect current, last;
    Tween? tween;
    SceneObject? smoke;
    BlackOutUI? black;

    public static EffectType KindOf(BgEffect effect) => effect switch
    {
        BgEffect.Black or BgEffect.Red or BgEffect.Danger => EffectType.ColorBG,
        BgEffect.ShakeOnce or BgEffect.ShakeTwice or BgEffect.ShakeForever => EffectType.DramaBG,
        BgEffect.White or BgEffect.Angry or BgEffect.Sad or BgEffect.Puzzled or BgEffect.Surprised => EffectType.Image,
        BgEffect.Smoke => EffectType.Vfx,
        BgEffect.FadeWhite => EffectType.Fade,
        _ => EffectType.None,
    };

    /// <summary>White and red go into <paramref name="parent"/>, over the speaker; all else stays behind.</summary>
    public void Setup(BgEffect effect, SceneObject parent)
    {
        current = effect;
        var holder = effect is BgEffect.White or BgEffect.Red ? parent : Node;
        ColorBG.Node.SetParent(holder);
        EffectImage.Node.SetParent(holder);
        // Puts the background back to its resting place, from which a quake may have moved it.
        DramaBG.LocalPosition = new(0, -2, 0);
        ColorBG.Node.LocalPosition = default;

        ColorBG.Node.SetActive(KindOf(effect) == EffectType.ColorBG);
        EffectImage.Node.SetActive(false);
        // A second black line starts fully black, as Wash won't fade it in again. The first one
        // starts clear and darkens over half a second.
        ColorBG.Color = effect == BgEffect.Black && last == effect ? Color.Black : Nothing;
        if (KindOf(effect) != EffectType.Fade) return;
        // This fade begins here already; Excute has no tween for it and only waits.
        black = BlackOutUI.Create();
        black.SetFadeOut(stayTime: 0.5f, blackTime: 1, callback: null);
    }

    /// <summary>Calls back when the line may be left.</summary>
    public void Excute(Action callback)
    {
        RemoveTween();
        tween = KindOf(current) switch
        {
            EffectType.DramaBG => Quake(),
            EffectType.ColorBG => Wash(),
            EffectType.Image => Picture(),
            _ => null,
        };
        if (current == BgEffect.Smoke) smoke ??= SceneObjectHelper.CreateUI("UI/VFX/Prefabs/QingJi-Yan", Node, new(0, 120, 0));
        // Only now, for RemoveTween and Wash above compare the new effect with the previous one.
        last = current;
        // Drops a call still pending from an earlier line, which would otherwise report the new
        // line as ready too soon.
        CancelCalls();
        CallAfter(ShortestStay, callback);
    }

    public void RemoveTween()
    {
        tween?.Kill();
        // The same effect again keeps its smoke, and Excute then creates no second one.
        if (current == last) return;
        smoke?.Destroy();
        smoke = null;
    }

    Tween Quake()
    {
        // Two shakes take 0.6 seconds in all; the endless one repeats a shorter jolt of 0.1.
        var (seconds, times) = current switch
        {
            BgEffect.ShakeOnce => (0.3f, 1),
            BgEffect.ShakeTwice => (0.3f, 2),
            _ => (0.1f, Tween.Endless),
        };
        return DramaBG.ShakePosition(seconds, new(20, 0, 0), 20, 0).Looped(times, LoopKind.Yoyo);
    }

    Tween? Wash()
    {
        if (current == BgEffect.Black) return last == current ? null : ColorBG.TweenColor(Color.Black, 0.5f).Eased(Ease.Linear);
        ColorBG.Color = Red;
        // Danger pulses until its tween is killed. Red makes four runs of 0.1 seconds between 0.2
        // and 0.6; an even count ends at 0.2, so the rest of the colour has to be cleared at the
        // end.
        return current == BgEffect.Danger
            ? Pulse(ColorBG, 0, 0.8f, 0.2f)
            : Pulse(ColorBG, 0.2f, 0.6f, 0.1f, times: 4).OnComplete(() => ColorBG.Color = Nothing);
    }

    Tween? Picture()
    {
        EffectImage.Node.SetActive(true);
        // The file is named after the enum member in lower case, such as "angry", so renaming a
        // member changes the path that is loaded.
        EffectImage.Sprite = AssetManager.Load<Sprite>(DramaScreen.DramaEffectResourceDir + current.ToString().ToLowerInvariant());
        EffectImage.Color = Color.White;
        switch (current)
        {
            case BgEffect.White or BgEffect.Angry:
                Place(new(PictureWidth, Node.Height), 0, 0);
                return Pulse(EffectImage, 0.6f, 1, current == BgEffect.White ? 1.5f : 1.2f);
            case BgEffect.Surprised:
                return Flash();
            default:
                // Sad and Puzzled share a band: in a node 1000 high it is placed at y = (1000 -
                // 292) / 2 = 354.
                Place(new(PictureWidth, BandHeight), 0, (Node.Height - BandHeight) / 2);
                if (current == BgEffect.Sad) Cover(Color.Black with { A = 0.3f });
                return null;
        }
    }

    /// <summary>A streak shoots across while the screen blinks.</summary>
    Tween Flash()
    {
        Place(new(966, 30), -800, 120);
        Cover(Nothing);
        // Both parts last 0.3 seconds: the streak's way from -800 to 0, and three blinks of 0.1.
        // The odd count leaves the screen at half strength, hence the clearing afterwards.
        return this.Sequence().Append(EffectImage.Node.TweenLocalX(0, 0.3f)).Join(Pulse(ColorBG, 0, 0.5f, 0.1f, times: 3)).OnComplete(() =>
        {
            EffectImage.Node.SetActive(false);
            ColorBG.Node.SetActive(false);
            ColorBG.Color = Nothing;
        });
    }

    void Place(Vector2 size, float x, float y)
    {
        EffectImage.Node.Size = size;
        EffectImage.Node.LocalPosition = new(x, y, 0);
    }

    void Cover(Color color)
    {
        ColorBG.Node.SetActive(true);
        ColorBG.Color = color;
    }

    static Tween Pulse(Image image, float from, float to, float seconds, int times = Tween.Endless) =>
        image.TweenAlpha(to, seconds).From(from).Eased(Ease.Linear).Looped(times, LoopKind.Yoyo);
}
