/*
 * Keeps for each node the list of nodes it needs and finds circles among them. AddEdge fills the
 * lists, and a node without needs gets no key; the search then walks them depth first.
 */
namespace Pembra;

/// <summary>Who needs whom at start-up.</summary>
public class InitGraph
{
    public readonly OrderedDictionary<object, List<object>> Successors = [];

    public void AddEdge(object? node, object? needed)
    {
        // Lets a caller pass a need that has no action, or no class, without checking first.
        if (node is null || needed is null) return;
        Successors.TryAdd(node, []);
        Successors[node].Add(needed);
    }

    /// <summary>Tarjan's search. A component of more than one node is a cycle.</summary>
    public List<HashSet<object>> GetStronglyConnectedComponents()
    {
        var components = new List<HashSet<object>>();
        var indexes = new Dictionary<object, int>();
        var stack = new Stack<object>();
        foreach (object node in Successors.Keys)
            if (!indexes.ContainsKey(node)) Visit(node);
        return components;

        int Visit(object node)
        {
            // Numbers nodes by first visit. If A and B need each other, A gets 0 and B gets 1; B
            // sees A on the stack and returns 0, so it stays there and is popped together with A.
            int lowLink = indexes.Count;
            indexes[node] = lowLink;
            stack.Push(node);
            foreach (object need in Successors.GetValueOrDefault(node) ?? [])
            {
                if (!indexes.TryGetValue(need, out int index)) lowLink = Math.Min(lowLink, Visit(need));
                else if (stack.Contains(need)) lowLink = Math.Min(lowLink, index);
            }
            if (lowLink != indexes[node]) return lowLink;

            var component = new HashSet<object>();
            while (!component.Contains(node)) component.Add(stack.Pop());
            components.Add(component);
            return lowLink;
        }
    }
}
