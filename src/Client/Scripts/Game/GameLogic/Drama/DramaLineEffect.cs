namespace Pembra;

/// <summary>Shakes a drama's text box.</summary>
public class DramaLineEffect : Component
{
    public SceneObject DramaContent = null!;

    Vector3? originPos;
    Tween? tween;

    /// <summary>The first call notes where the box rests; later ones put it back there.</summary>
    public void ResumePos()
    {
        originPos ??= DramaContent.LocalPosition;
        DramaContent.LocalPosition = originPos.Value;
    }

    public void Excute(LineEffect effect)
    {
        RemoveTween();
        tween = effect switch
        {
            LineEffect.ShakeOnce => Shake(20, 1),
            LineEffect.ShakeTwice => Shake(20, 2),
            LineEffect.ShakeForever => Shake(15, Tween.Endless),
            _ => null,
        };
    }

    public void RemoveTween() => tween?.Kill();

    Tween Shake(float strength, int times) => DramaContent.ShakePosition(0.3f, new(strength, 5, 0), 20, 0).Looped(times, LoopKind.Yoyo);
}
