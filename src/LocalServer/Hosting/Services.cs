namespace Pembra.Server;

/// <summary>Makes each of the server's classes once, when first needed, and hands its constructor whatever that asks for.</summary>
public sealed class Services
{
    readonly Dictionary<Type, object> made;
    readonly HashSet<Type> sound = [typeof(GameTables)];

    public Services(params object[] given) => made = given.Append(this).ToDictionary(service => service.GetType());

    public object Get(Type type)
    {
        lock (made)
        {
            if (made.TryGetValue(type, out object? service)) return service;
            if (type == typeof(GameTables)) return ((Catalog)made[typeof(Catalog)]).Tables;
            var constructor = type.GetConstructors().Single();
            Check(type);
            return made[type] = constructor.Invoke([.. constructor.GetParameters().Select(parameter => Get(parameter.ParameterType))]);
        }
    }

    /// <summary>Throws when this class, or one that it needs, comes round to needing itself. Makes nothing.</summary>
    public void Check(Type type)
    {
        lock (made) Check(type, []);
    }

    void Check(Type type, List<Type> neededBy)
    {
        if (made.ContainsKey(type) || sound.Contains(type)) return;
        if (neededBy.Contains(type))
        {
            var circle = neededBy.SkipWhile(other => other != type).Append(type).Select(other => other.Name);
            throw new InvalidOperationException($"Services need each other in a circle: {string.Join(" → ", circle)}");
        }
        foreach (var parameter in type.GetConstructors().Single().GetParameters()) Check(parameter.ParameterType, [.. neededBy, type]);
        sound.Add(type);
    }
}
