namespace Pembra;

/// <summary>The way to a phone's plug-ins and back. On a desktop, classes of our own answer in their place.</summary>
public static class NativeBridge
{
    public static object CurrentActivity { get; } = new();

    /// <summary>What gives that plug-in's instance; none when there is no such class.</summary>
    public static Func<object?>? FindClass(string name) => name == GoogleStoreFront.PluginClass ? SimulatedStore.getInstance : null;

    /// <summary>Between two frames, calls that operation on the object's components. A name that finds nothing is ignored.</summary>
    public static void SendMessage(string objectName, string operation, string text) => MainThread.Post(() =>
    {
        foreach (var component in World.Find(objectName)?.GetAllInChildren<Component>() ?? [])
            component.GetType().GetMethod(operation, [typeof(string)])?.CreateDelegate<Action<string>>(component)(text);
    });
}
