/*
 * Holds one material's card and the light, orb and trail it needs in the ceremony. setData both
 * fills the place and undoes what the ceremony did to it: the shrunk card, the moved body and the
 * flown orb. The screen drives the effects, and DoFlyAnimation calls back once the card has
 * shrunk.
 */
namespace Pembra;

/// <summary>The place of one material. In the ceremony its card lights up and melts into an orb of its colour.</summary>
public class MonsterMergeMaterialItemRender : ItemRender
{
    const float ShrinkSeconds = 0.1f;

    public CanPressComponent Touch = null!;
    public SceneObject Body = null!;    // leaves the place with card and effects
    public SceneObject CardHolder = null!, Plus = null!, LightEffect = null!, FlyEffect = null!;
    public Image Orb = null!;
    public TrailRenderer Trail = null!;
    public Color[] OrbColors = [];      // by attribute

    Vector3 cardScale;

    public MonsterModel? Model { get; private set; }

    public MonsterSDItemRender3 MaterialItem
    {
        get
        {
            // Created on first use. The scale it has then is kept, as DoFlyAnimation shrinks the
            // card and setData must restore it.
            if (field != null) return field;

            field = SceneObjectHelper.CreateScaleToParentUI<MonsterSDItemRender3>("UI/Monster/MonsterSDItemRender3", CardHolder)!;
            cardScale = field.Node.LocalScale;
            return field;
        }
    }

    public override void setData(object? d)
    {
        base.setData(d);
        // Has to run before Model changes, or no card would count as new. Cards pop in one after
        // another: place 3 waits 0.075 seconds, so idx must be set beforehand.
        if (d != null && d != Model) CardHolder.TweenScale(1, 0.22f).From(0.6f).Delayed(idx * 0.025f).Eased(Ease.OutBack);
        Model = d as MonsterModel;
        MaterialItem.setData(Model);
        MaterialItem.Node.SetActive(true);
        MaterialItem.Node.LocalScale = cardScale;
        Body.SetActive(true);
        Body.AnchoredPosition = FlyEffect.AnchoredPosition = default;
        LightEffect.SetActive(false);
        FlyEffect.SetActive(false);
        // Colours are counted from Divina, which takes index 0.
        if (Model != null) Orb.Color = Trail.Color = OrbColors[Model.Attribute - MonsterAttribute.Divina];

        if (idx != 0 || FTUEManager.GetGuideModule(GuideConst.M_ENHANCE_MATERIAL) is not { } module) return;
        module.AddGuide(GuideConst.T_ENHANCE_MATERIAL_SELECT, CardHolder);
        module.IsModuleReady = true;
    }

    public void DoDianliangAnimation(bool lit) => LightEffect.SetActive(lit);

    public Tween DoFlyAnimation(bool flies, Action then) =>
        MaterialItem.Node.TweenScale(new Vector3(0.1f, 0.1f, 1), ShrinkSeconds).OnComplete(() =>
        {
            MaterialItem.Node.SetActive(false);
            FlyEffect.SetActive(flies);
            then();
        });
}
