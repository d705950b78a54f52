namespace Pembra;

/// <summary>Marks the point of a world boss that attacks aim at.</summary>
public class WorldBossCenterComponent : Component
{
    public SceneObject? Center;
}
