/*
 * Maps a share of time to a share of the way, pinned to 0 and 1 at or beyond the ends, by having
 * one formula per curve family and deriving its other forms through recursive calls to At.
 */
namespace Stage;

public enum Ease
{
    /// <summary>
    /// Linear has no arm in At and takes the default, as would a new name added without one.
    /// </summary>
    Linear, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InSine, OutSine, InOutSine,
    InExpo, OutExpo, InBack, OutBack, InOutBack, InBounce, OutBounce, OutElastic,
}

public static class Easing
{
    /// <summary>
    /// Makes InBack dip to about -0.1 near t = 0.42, so results can leave 0 to 1.
    /// </summary>
    const float Overshoot = 1.70158f;

    /// <summary>How much of the way is done after this share of the time.</summary>
    public static float At(this Ease ease, float t) => ease switch
    {
        _ when t <= 0 => 0,
        _ when t >= 1 => 1,
        Ease.InQuad => t * t,
        Ease.InCubic => t * t * t,
        Ease.InSine => 1 - MathF.Cos(t * MathF.PI / 2),
        Ease.InExpo => MathF.Pow(2, 10 * (t - 1)),
        Ease.InBack => t * t * ((Overshoot + 1) * t - Overshoot),
        Ease.InBounce => Mirrored(Ease.OutBounce, t),
        Ease.OutQuad => Mirrored(Ease.InQuad, t),
        Ease.OutCubic => Mirrored(Ease.InCubic, t),
        Ease.OutSine => Mirrored(Ease.InSine, t),
        Ease.OutExpo => Mirrored(Ease.InExpo, t),
        Ease.OutBack => Mirrored(Ease.InBack, t),
        Ease.OutBounce => Bounce(t * 2.75f),
        Ease.OutElastic => 1 - MathF.Pow(2, -10 * t) * MathF.Cos(t * MathF.Tau / 0.3f),
        Ease.InOutQuad => BothEnds(Ease.InQuad, t),
        Ease.InOutCubic => BothEnds(Ease.InCubic, t),
        Ease.InOutSine => BothEnds(Ease.InSine, t),
        Ease.InOutBack => BothEnds(Ease.InBack, t),
        _ => t,
    };

    /// <summary>
    /// Runs a curve backwards from its end: OutQuad at 0.25 is 1 - 0.75² = 0.4375.
    /// </summary>
    static float Mirrored(Ease ease, float t) => 1 - ease.At(1 - t);

    /// <summary>
    /// The halves meet at 0.5; InOutQuad at 0.75 gives 1 - 0.5² / 2 = 0.875.
    /// </summary>
    static float BothEnds(Ease start, float t) => t < 0.5f ? start.At(t * 2) / 2 : 1 - start.At(2 - t * 2) / 2;

    // One fall and three ever smaller arcs.
    static float Bounce(float t)
    {
        var (middle, half) = t switch { < 1 => (0f, 1f), < 2 => (1.5f, 0.5f), < 2.5f => (2.25f, 0.25f), _ => (2.625f, 0.125f) };
        // Each arc touches 1 where it meets the next and sinks to 1 - half² at its middle: 0.75,
        // 0.9375, then about 0.984.
        return 1 - half * half + (t - middle) * (t - middle);
    }
}
