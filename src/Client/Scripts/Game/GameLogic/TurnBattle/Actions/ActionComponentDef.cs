namespace Pembra;

public interface IComponentDef
{
    void AddSequenceDef(ActionComponentDef def);
    void AddParallelDef(ActionComponentDef def);
    ActionGroupComponent Link();
}

/// <summary>The plan of an action: its parallel children start with it, the others follow it one after another.</summary>
public class ActionComponentDef : IComponentDef
{
    List<ActionComponentDef>? m_parallel, m_sequence;

    public float Delay { get; set; }

    public virtual void AddSequenceDef(ActionComponentDef def) => (m_sequence ??= []).Add(def);

    public virtual void AddParallelDef(ActionComponentDef def) => (m_parallel ??= []).Add(def);

    /// <summary>Makes the actions and gives their root. The children are used up by it.</summary>
    public virtual ActionGroupComponent Link()
    {
        var root = CreateComponent();
        foreach (var child in m_parallel ?? []) root.AddPreComponent(child.Link());
        var previous = root;
        foreach (var child in m_sequence ?? [])
        {
            var next = child.Link();
            previous.AddPostComponent(next);
            previous = next;
        }
        m_parallel = m_sequence = null;
        return root;
    }

    protected virtual ActionGroupComponent CreateComponent() => ActionComponent.Create<ActionGroupComponent>(this);
}
