/*
 * Wraps a MonsterSDItemRender3 as a grid cell and passes most calls on to it. The disabled state
 * is kept in a payload that the parent view hands out per monster, so setData can restore it when
 * the cell gets another monster.
 */
namespace Pembra;

/// <summary>One place of the picker's grid: a small card, with a tick while it is chosen and a padlock while it is locked.</summary>
public class MonstersSelectItemRender : ItemRender, MonsterItemRenderInterface
{
    static readonly object Yes = true, No = false;  // boxed once: scrolling makes no garbage

    public SceneObject CellParent = null!, Face = null!, Tick = null!, Padlock = null!;
    Tween? pop;

    public MonstersSelectView? SelectViewParent { get; set; }
    public MonsterModel? Model => Card.Model;

    MonsterSDItemRender3 Card =>
        field ??= SceneObjectHelper.CreateScaleToParentUI<MonsterSDItemRender3>("UI/Monster/MonsterSDItemRender3", CellParent)!;

    MonsterItemRenderInterfaceModel? Payload => Model == null ? null : SelectViewParent?.GetPayload(Model);

    public override void setData(object? d)
    {
        base.setData(d);
        Card.setData(d);
        Padlock.SetActive(Model is { IsLock: true });
        // Payload finds its monster through the card, so the card has to receive its data first.
        if (Payload is { } payload) Card.SetDisableState(payload.Disabled, payload.ShowLockImg ? Yes : No);
    }

    /// <summary>
    /// Completing the tween instead of killing it leaves the face at full size for the next
    /// monster.
    /// </summary>
    public override void CellWillRecycle() => pop?.Complete();

    public void SetDisableState(bool disabled, object? data = null)
    {
        if (Payload is { } payload)
        {
            payload.Disabled = disabled;
            // Data that is no bool keeps the lock image as it was.
            payload.ShowLockImg = data as bool? ?? payload.ShowLockImg;
        }
        Card.SetDisableState(disabled, data);
    }

    public void CheckMonster(bool enabled, object? data = null)
    {
        Card.CheckMonster(enabled, data);
        // Passing false as data suppresses the tick even on a chosen card; null doesn't.
        Tick.SetActive(enabled && data is not false);
    }

    public void SetState(MonsterViewRenderType type) => Card.SetState(type);

    public void DoAction(MonsterItemRenderAction action, object? data = null) => Card.DoAction(action, data);

    public void ShowMark(MonsterItemRenderAction mark, bool shown) => DoAction(mark, shown ? Yes : No);

    /// <summary>Springs to its size.</summary>
    public void Pop(float from, float seconds, float delay = 0)
    {
        pop?.Kill();
        pop = Face.TweenScale(1, seconds).From(from).Delayed(delay).Eased(Ease.OutBack);
    }
}
