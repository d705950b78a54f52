namespace Stage;

// Searches go depth first, the object itself first, components in their order.
public sealed partial class SceneObject
{
    public T? Get<T>() where T : class
    {
        foreach (var component in ComponentList)
            if (component is T found) return found;
        return null;
    }

    public List<T> GetAll<T>() => [.. ComponentList.OfType<T>()];

    /// <summary>On this object or the nearest one above it.</summary>
    public T? GetInParents<T>() where T : class => Get<T>() ?? Parent?.GetInParents<T>();

    public T? GetInChildren<T>(bool hiddenToo = true) where T : class
    {
        if (!hiddenToo && !IsActive) return null;
        if (Get<T>() is { } own) return own;
        foreach (var child in ChildList)
            if (child.GetInChildren<T>(hiddenToo) is { } found) return found;
        return null;
    }

    /// <summary>Appends to <paramref name="found"/> when one is given, which spares the allocation.</summary>
    public List<T> GetAllInChildren<T>(bool hiddenToo = true, List<T>? found = null)
    {
        found ??= [];
        if (!hiddenToo && !IsActive) return found;
        foreach (var component in ComponentList)
            if (component is T match) found.Add(match);
        foreach (var child in ChildList) child.GetAllInChildren(hiddenToo, found);
        return found;
    }

    /// <summary>The direct child of this name.</summary>
    public SceneObject? Child(string name)
    {
        foreach (var child in ChildList)
            if (child.Name == name) return child;
        return null;
    }

    /// <summary>The first object of this name at any depth below, hidden or not.</summary>
    public SceneObject? Find(string name)
    {
        foreach (var child in ChildList)
            if ((child.Name == name ? child : child.Find(name)) is { } found) return found;
        return null;
    }

    /// <summary>This object and all below it, in drawing order.</summary>
    public IEnumerable<SceneObject> Tree()
    {
        var open = new Stack<SceneObject>([this]);
        while (open.TryPop(out var node))
        {
            yield return node;
            for (int i = node.ChildList.Count - 1; i >= 0; i--) open.Push(node.ChildList[i]);
        }
    }

    /// <summary>Whether this is <paramref name="ancestor"/> or lies below it.</summary>
    public bool IsWithin(SceneObject ancestor) => this == ancestor || Parent?.IsWithin(ancestor) == true;
}
