namespace Pembra;

/// <summary>Base of every cell that leads into a battle.</summary>
public class BattleGroupItemRender : ItemRender
{
    protected virtual BattleKind viewType => TeamsViewType.PVE;

    protected static UIScreen? CurrentScreen => Game.Instance.CurrentScene?.CurrentScreen;

    public virtual void onClick() => viewType.Enter(GetBattleData()!);

    /// <summary>None for a drama.</summary>
    protected virtual BattleData? GetBattleData() => null;

    protected static Vector2 getCanvasPosition(SceneObject area) => SceneObjectHelper.GetUIPosition(area);
}
