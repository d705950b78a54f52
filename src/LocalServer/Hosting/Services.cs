namespace Pembra.Server;

/// <summary>Makes each of the server's classes once, when first needed, and hands its constructor whatever that asks for.</summary>
public sealed class Services
{
    readonly Dictionary<Type, object> made;

    internal Services(params object[] given) => made = given.Append(this).ToDictionary(service => service.GetType());

    public object Get(Type type)
    {
        lock (made)
        {
            if (made.TryGetValue(type, out object? service)) return service;
            if (type == typeof(GameTables)) return ((Catalog)made[typeof(Catalog)]).Tables;
            var constructor = type.GetConstructors().Single();
            return made[type] = constructor.Invoke([.. constructor.GetParameters().Select(parameter => Get(parameter.ParameterType))]);
        }
    }
}
