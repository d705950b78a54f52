using System.Reflection;

namespace Pembra.Bench;

/// <summary>Finds the parts of the client that still listen to an event after their end. Each is named "listener hears event".</summary>
static class Listeners
{
    const BindingFlags Declared = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly Assembly Client = typeof(GameClient).Assembly;

    // These two are emptied by the restart, or meant to outlive it.
    static readonly string[] Lasting = [nameof(NotificationCenter.GameDidLoad), nameof(GameClient.Restarted)];

    static readonly FieldInfo[] StaticEvents =
    [
        .. Client.GetTypes().Concat(typeof(World).Assembly.GetTypes()).Where(type => !type.ContainsGenericParameters)
            .SelectMany(type => EventFields(type, BindingFlags.Static)).Where(field => !Lasting.Contains(field.Name)),
    ];

    /// <summary>While the game runs: destroyed components that a manager would still call.</summary>
    public static List<string> OfDeadObjects() =>
    [
        .. from manager in World.Roots.SelectMany(root => root.GetAllInChildren<Component>())
           where manager.GetType().BaseType is { IsGenericType: true } kind && kind.GetGenericTypeDefinition() == typeof(SceneSingleton<>)
           from field in EventFields(manager.GetType(), BindingFlags.Instance)
           from listener in ListenersOf(field, manager)
           where listener.Target is Component component && !component.IsAlive()
           select Describe(listener, field),
    ];

    /// <summary>After the game has ended: all that static events would still call. They are taken off, to spare the next journey.</summary>
    public static List<string> TakeStatic()
    {
        List<string> found = [];
        foreach (var field in StaticEvents)
            foreach (var listener in ListenersOf(field, null).Where(listener => listener.Method.DeclaringType?.Assembly == Client))
            {
                found.Add(Describe(listener, field));
                field.SetValue(null, Delegate.Remove((Delegate?)field.GetValue(null), listener));
            }
        return found;
    }

    static IEnumerable<FieldInfo> EventFields(Type type, BindingFlags scope) =>
        type.GetEvents(Declared | scope).Select(declared => type.GetField(declared.Name, Declared | scope)).OfType<FieldInfo>();

    static Delegate[] ListenersOf(FieldInfo field, object? owner) => (field.GetValue(owner) as Delegate)?.GetInvocationList() ?? [];

    static string Describe(Delegate listener, FieldInfo field) =>
        $"{listener.Method.DeclaringType}.{listener.Method.Name} hears {field.DeclaringType!.Name}.{field.Name}";
}
