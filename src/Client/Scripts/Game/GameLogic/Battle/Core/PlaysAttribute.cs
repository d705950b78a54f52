/*
 * Reflection over the assembly of Battle finds its subclasses that carry this attribute and maps
 * them by battle type, once. CreateMode looks a type up there and builds a new mode on each call.
 */
using System.Reflection;

namespace Pembra;

/// <summary>Makes a <see cref="Battle"/> class the mode that plays battles of this type.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class PlaysAttribute(BattleType type) : Attribute
{
    /// <summary>
    /// Two modes for the same type would make ToDictionary throw.
    /// </summary>
    static readonly Dictionary<BattleType, Type> Modes = typeof(Battle).Assembly.GetTypes()
        .Where(mode => mode.IsSubclassOf(typeof(Battle)) && mode.IsDefined(typeof(PlaysAttribute)))
        .ToDictionary(mode => mode.GetCustomAttribute<PlaysAttribute>()!.Type);

    public BattleType Type => type;

    public static Battle CreateMode(BattleType type) => Modes.TryGetValue(type, out var mode)
        ? (Battle)Activator.CreateInstance(mode)!
        : throw new NotSupportedException($"No mode plays battles of type {type}");
}
