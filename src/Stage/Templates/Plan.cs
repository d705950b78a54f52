namespace Stage;

/// <summary>A value that differs from copy to copy, such as a link to one of its objects.</summary>
delegate object ValueOfCopy(SceneObject[] nodes, Component[] components);

/// <summary>Sets one member of the component with that number.</summary>
readonly record struct Step(int Component, Member Member, object? Value);

/// <summary>A template with every name looked up and every value read: making a copy only runs down these lists.</summary>
sealed class Plan
{
    public List<(string Name, int Parent, Placement Placement)> Objects { get; } = [];
    public List<(Type Type, int Owner)> Components { get; } = [];
    public Step[] Steps { get; set; } = [];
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
        foreach (var (index, member, value) in Steps)
            member.Set(components[index], value switch
            {
                ValueOfCopy find => find(nodes, components),
                IList items => member.Collect(items),
                _ => value,
            });
        return nodes[0];
    }
}
