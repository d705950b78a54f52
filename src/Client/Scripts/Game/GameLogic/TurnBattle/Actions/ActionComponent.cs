namespace Pembra;

/// <summary>A step of a turn. Each has a key of its own, so an entity can play any number at once.</summary>
public class ActionComponent : EntityComponent
{
    static int m_index;

    protected ActionComponentDef m_def = null!;

    public static T Create<T>(ActionComponentDef def) where T : ActionComponent, new()
    {
        var action = new T();
        action.AutoKey = $"Action_{action}_{++m_index}";
        action.SetActionDef(def);
        return action;
    }

    public override string GetKey() => AutoKey;

    public virtual void SetActionDef(ActionComponentDef def) => m_def = def;

    public override string ToString() => "[ActionComponent]";
}
