namespace Pembra;

/// <summary>Mirrors the emitter beside it, which is drawn for an attack to the right, when the attack goes to the left.</summary>
public class ParticleRotateComponent : Component
{
    Stage.Interval rotation;
    ParticleEmitter? emitter;

    /// <param name="angle">In radians, added to the emitter's own turn.</param>
    public void SetParticleRotate(float angle, bool isAttackSide)
    {
        if (emitter == null)
        {
            emitter = Node.Get<ParticleEmitter>();
            if (emitter == null) return;
            rotation = emitter.Rotation;
        }

        float turn = angle * Geometry.ToDegrees, sign = isAttackSide ? 1 : -1;
        emitter.FlipX = !isAttackSide;
        emitter.Rotation = new((rotation.Min + turn) * sign, (rotation.Max + turn) * sign);
    }
}
