/*
 * Draws the hit points of one HpComponent as the horizontal scale of an image, with an optional
 * number. InitComponent must come first, since UpdateBar reads the component that it stores.
 */
namespace Pembra;

/// <summary>An entity's hit points, as a bar that shrinks towards its pivot.</summary>
public class HPViewComponent : Component
{
    const float ShrinkTime = 0.35f;

    public Image hpImage = null!;
    public Text? hpText;

    HpComponent hpData = null!;

    public virtual void InitComponent(HpComponent comp)
    {
        hpData = comp;
        UpdateBar(isInit: true);
    }

    public virtual void UpdateBar(bool isInit)
    {
        // The cast keeps the fraction, so 30 of 120 gives 0.25, and a total of 0 is divided as 1.
        float share = (float)hpData.CurrentHP / Math.Max(1, hpData.TotalHP);
        // Stops a shrink still under way, so a second hit starts from the width now shown and two
        // tweens don't pull at one scale.
        Tween.KillAll(hpImage.Node);
        if (isInit) hpImage.Node.LocalScale = new(share, 1, 1);
        else hpImage.Node.TweenScaleX(share, ShrinkTime);
        hpText?.text = Numbers.Amount(hpData.CurrentHP);
    }
}
