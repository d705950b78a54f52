/*
 * Finds the workbench's commands by reflection: each marked method is invoked without arguments,
 * so it must take none and return a Command.
 */
using System.CommandLine;
using System.Reflection;

namespace Pembra.Bench;

/// <summary>Marks a static method that makes one command of the workbench.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ToolAttribute : Attribute
{
    public static IEnumerable<Command> Commands() =>
        Marked<ToolAttribute>().Select(method => (Command)method.Invoke(null, null)!).OrderBy(command => command.Name);

    /// <summary>
    /// Private methods are found too, and other marker attributes can use the same search, but only
    /// within this assembly.
    /// </summary>
    internal static IEnumerable<MethodInfo> Marked<T>() where T : Attribute =>
        typeof(ToolAttribute).Assembly.GetTypes()
            .SelectMany(type => type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
            .Where(method => method.IsDefined(typeof(T)));
}
