/*
 * Keeps at most one looping effect for each stat on a unit. UpdateAttrBuffView swaps the loop only
 * when the stat's state differs from the one on show, and records it in buffViews; ClearView ends
 * them all and destroys the node.
 */
namespace Pembra;

public record AttrBuffViewData(AttrBuffType type, AttrBuffState state, VisualEffectComponent effect);

/// <summary>A unit's looping signs: one for each stat whose running buffs add up to a gain or a loss.</summary>
public class AttrBuffViewComponent : BaseComponent
{
    static readonly string[] statNames = ["Attack", "Defense", "Crit", "Speed", "Defense1"];

    readonly Dictionary<AttrBuffType, AttrBuffViewData> buffViews = [];

    public static AttrBuffViewComponent Create(SceneObject parent) => new SceneObject("AttrBuffView", parent).Add<AttrBuffViewComponent>();

    /// <summary>
    /// The names count from type 1, so type 1 with isLoss gives fx_share_Buff_DeAttack; a type
    /// outside 1 to 5 throws.
    /// </summary>
    public static string PictureName(AttrBuffType type, bool isLoss) => $"fx_share_Buff_{(isLoss ? "De" : "")}{statNames[(int)type - 1]}";

    public void UpdateAttrBuffView(AttrBuffType type, AttrBuffState state)
    {
        if (buffViews.GetValueOrDefault(type)?.state == state) return;
        if (buffViews.Remove(type, out var shown)) shown.effect.Finish();
        if (state == AttrBuffState.CLEAR) return;

        string path = $"{BuffAction.PictureFolder}{PictureName(type, state == AttrBuffState.DEBUFF)}_Loop";
        // The old loop is finished by now. When the pool yields none, nothing is recorded, so the
        // next call with this state tries again.
        if (EntityPool.InstantiateInPool(path)?.Get<VisualEffectComponent>() is not { } loop) return;

        loop.Node.SetParent(Node);
        loop.Node.LocalPosition = Vector3.Zero;
        loop.Node.Scale = 1;
        loop.InitVisualEffect();
        buffViews[type] = new(type, state, loop);
    }

    public void ClearView()
    {
        foreach (var shown in buffViews.Values) shown.effect.Finish();
        buffViews.Clear();
        Node.Destroy();
    }
}

public class AttrBuffViewHelper : BaseComponent;
