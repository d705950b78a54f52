namespace Stage;

/// <summary>A template with every name looked up and every value read: making a copy only runs down these lists.</summary>
sealed class Plan
{
    public List<(string Name, int Parent, Placement Placement)> Objects { get; } = [];
    public List<(Type Type, int Owner)> Components { get; } = [];

    /// <summary>Each sets one member, given the copy's objects and components.</summary>
    public List<Action<SceneObject[], Component[]>> Steps { get; } = [];

    public List<NameInTemplate> Names { get; } = [];

    public SceneObject Build(SceneObject? futureParent, bool inert)
    {
        var nodes = new SceneObject[Objects.Count];
        for (int i = 0; i < nodes.Length; i++)
        {
            var (name, parent, placement) = Objects[i];
            var node = nodes[i] = new SceneObject(name, i == 0 ? futureParent : nodes[parent], inert);
            if (i > 0) node.Enter(nodes[parent]);
            placement.Apply(node);
        }
        var components = new Component[Components.Count];
        for (int i = 0; i < components.Length; i++)
            nodes[Components[i].Owner].Attach(components[i] = (Component)Activator.CreateInstance(Components[i].Type)!);
        foreach (var step in Steps) step(nodes, components);
        return nodes[0];
    }
}
