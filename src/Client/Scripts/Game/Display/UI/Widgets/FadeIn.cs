namespace Pembra;

/// <summary>Fades its object in whenever it is shown, so that no page appears with a jolt.</summary>
public class FadeIn : Component
{
    public float Seconds = 0.18f;
    Tween? fade;

    protected override void Enabled()
    {
        fade?.Kill();
        fade = Node.GetOrAdd<CanvasGroup>().TweenAlpha(1, Seconds).From(0).Unpausable();
    }
}
