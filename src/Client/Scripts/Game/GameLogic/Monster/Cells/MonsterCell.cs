namespace Pembra;

/// <summary>A plain monster cell that can be tapped.</summary>
public class MonsterCell : Component, IClickHandler
{
    public SceneObject MonsterGo = null!;

    public MonsterItemRender monsterItem =>
        field ??= SceneObjectHelper.CreateStretchUI<MonsterItemRender>("UI/Monster/MonsterItemRender", MonsterGo)!;

    public event Action<MonsterCell>? onPress;

    public void setData(MonsterModel? monster) => monsterItem.setData(monster);

    /// <summary>Only the primary button reaches the canvas.</summary>
    public bool CanClick() => Node.IsActive && IsEnabled;

    public void PointerClick(PointerEvent pointer)
    {
        if (CanClick()) onPress?.Invoke(this);
    }
}
