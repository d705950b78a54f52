namespace Pembra;

/// <summary>Keeps its object at one size in the world, however its parent is scaled.</summary>
public class ParticleNegativeScaleComponent : Component
{
    static readonly Vector3 WorldScale = new(0.2f, 0.1f, 1.3f);

    protected override void LateFrame() => Node.LocalScale = WorldScale / (Node.Parent?.WorldScale ?? Vector3.One);
}
