namespace Pembra;

public delegate IEnumerator InitActionCoroutine();

/// <summary>Orders the start-up actions. Its nodes are the actions and their classes; a class is finished when its action is.</summary>
public class InitActionGraph
{
    readonly InitGraph graph = new();
    readonly List<object> nodes = [];
    readonly HashSet<Type> typesProvided = [], typesRequired = [];

    /// <summary>Each need is an action or the class of one.</summary>
    public void AddInitAction(InitActionCoroutine action, params object?[] needs)
    {
        var type = TypeOf(action);
        Add(action);
        Add(type);
        graph.AddEdge(type, action);
        typesProvided.Add(type);

        foreach (object? need in needs)
        {
            var neededAction = need as InitActionCoroutine;
            var neededType = neededAction is null ? need as Type : TypeOf(neededAction);
            if (neededType is null) throw new ArgumentException("Each dependency must be either a Type or a SVStartupCoroutine.");
            typesRequired.Add(neededType);
            Add(neededType);
            Add(neededAction);
            graph.AddEdge(type, neededType);
            graph.AddEdge(type, neededAction);
            graph.AddEdge(action, neededType);
            graph.AddEdge(action, neededAction);
        }
    }

    /// <summary>Every node after all that it needs; none when there is a cycle or a need that nobody provides.</summary>
    public List<object>? TopologicalSort()
    {
        if (graph.GetStronglyConnectedComponents().Any(component => component.Count > 1)) return null;
        if (!typesRequired.IsSubsetOf(typesProvided)) return null;

        var order = nodes.Where(node => !graph.Successors.ContainsKey(node)).ToList();
        var visited = new HashSet<object>();
        for (int i = 0; i < order.Count; i++)
        {
            visited.Add(order[i]);
            order.AddRange(nodes.Except(order).Where(node => CanRun(visited, node)).ToList());
        }
        return order.Count == nodes.Count ? order : null; // an action that needs itself is a cycle too
    }

    public bool CanRun(HashSet<object> finished, object node) =>
        finished.Contains(node) || !graph.Successors.TryGetValue(node, out var needs) || needs.All(finished.Contains);

    static Type TypeOf(InitActionCoroutine action) => action.Method.DeclaringType!;

    void Add(object? node)
    {
        if (node != null && !nodes.Contains(node)) nodes.Add(node);
    }
}
