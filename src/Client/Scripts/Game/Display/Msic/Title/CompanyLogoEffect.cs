/*
 * Plays the logo animation once on the scene layer and then removes itself; Show hands over the
 * callback that lets the caller go on.
 */
namespace Pembra;

/// <summary>The maker's logo: it fades in, stays a second and fades out.</summary>
public class CompanyLogoEffect : Component
{
    internal const string Path = "UI/Msic/CompanyLogoEffect";

    public BytesImage logo = null!;

    public Action? EffectEndAction { get; set; }

    public static CompanyLogoEffect Show(Action? callback)
    {
        var effect = SceneObjectHelper.CreateUI<CompanyLogoEffect>(Path, SceneManager.Instance.sceneLayer)!;
        effect.EffectEndAction = callback;
        return effect;
    }

    protected override void Started()
    {
        logo.Node.TweenScale(1, 1.2f).From(0.86f).Eased(Ease.OutBack);
        // Runs 1.2 + 1 + 0.6 = 2.8 seconds; the callback comes before Destroy, so the node still
        // exists while it runs.
        this.Sequence().Append(logo.TweenAlpha(1, 1.2f).From(0.1f)).AppendPause(1).Append(logo.TweenAlpha(0, 0.6f)).OnComplete(() =>
        {
            EffectEndAction?.Invoke();
            Node.Destroy();
        });
    }
}
