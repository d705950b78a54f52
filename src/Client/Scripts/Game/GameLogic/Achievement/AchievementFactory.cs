namespace Pembra;

/// <summary>The tracker of an <see cref="AchievementClient"/> is the class with "Achievement" in front of its name.</summary>
public static class AchievementFactory
{
    static readonly Dictionary<string, Type> lookupType = typeof(AchievementBase).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(AchievementBase)) && !type.IsAbstract).ToDictionary(type => type.Name);

    public static AchievementBase? Create(string name) =>
        lookupType.TryGetValue($"Achievement{name}", out var type) ? (AchievementBase?)Activator.CreateInstance(type) : null;
}
