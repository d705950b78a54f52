using System.Reflection;

namespace Pembra.Bench;

/// <summary>
/// Marks a static method that puts a template into a state worth looking at: <c>show PATH --state NAME</c>. A method that takes a
/// <see cref="SceneObject"/> gets the template opened alone and fills it. One that takes a <see cref="Play"/> gets the whole
/// game on its home screen and finds its own way there. One that takes nothing builds the world itself.
/// The state called "default" is shown when none is asked for. A path that ends in a slash stands for all templates of that folder.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class StateAttribute(string path, string name = StateAttribute.Default) : Attribute
{
    public const string Default = "default";

    public string Path => path;
    public string Name => name;

    /// <summary>The states of one template, by name.</summary>
    public static Dictionary<string, MethodInfo> Of(string path) => (
        from method in ToolAttribute.Marked<StateAttribute>()
        from state in method.GetCustomAttributes<StateAttribute>()
        where state.Shows(path)
        select (state.Name, method)).ToDictionary();

    bool Shows(string template) => Path.EndsWith('/')
        ? template.StartsWith(Path, StringComparison.OrdinalIgnoreCase)
        : template.Equals(Path, StringComparison.OrdinalIgnoreCase);
}
