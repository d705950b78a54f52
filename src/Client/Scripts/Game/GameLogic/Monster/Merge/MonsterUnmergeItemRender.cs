/*
 * Passes its data to a MonsterSDItemRender3, created inside CardHolder on first use, and lets the
 * merge screen switch a light on the card.
 */
namespace Pembra;

/// <summary>One of the two cards of an unmerge.</summary>
public class MonsterUnmergeItemRender : ItemRender
{
    public SceneObject CardHolder = null!, LightEffect = null!;

    public MonsterSDItemRender3 ItemRender =>
        field ??= SceneObjectHelper.CreateScaleToParentUI<MonsterSDItemRender3>("UI/Monster/MonsterSDItemRender3", CardHolder)!;

    public override void setData(object? d)
    {
        base.setData(d);
        ItemRender.setData(d);
    }

    public void ShowDianliang(bool lit) => LightEffect.SetActive(lit);
}
