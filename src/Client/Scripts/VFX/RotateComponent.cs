namespace Pembra;

/// <summary>Spins its object while the battle runs.</summary>
public class RotateComponent : BaseComponent
{
    /// <summary>Degrees in a thirtieth of a second.</summary>
    public float speed = 1;
    /// <summary>About its y axis instead of its z axis.</summary>
    public bool YAxies;

    public override void OnUpdate() => Node.LocalRotation = Quaternion.Normalize(
        Node.LocalRotation * Quaternion.CreateFromAxisAngle(YAxies ? Vector3.UnitY : Vector3.UnitZ,
            speed * Clock.Thirtieths * Geometry.ToRadians));
}
