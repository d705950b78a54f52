namespace Pembra;

public enum MoveEffectType { VFX, Trial, Ghost }

/// <summary>On the effect of an attack that moves its caster: lets the particles stream behind.</summary>
public class MoveAttackSetting : Component
{
    public MoveEffectType vfxType;
    public AttachmentPoint attachPoint = AttachmentPoint.Attach_Center;
    public Vector3 offset;
    public bool hasDirection;

    public void SetMoveDirection(Vector3 direction)
    {
        if (hasDirection) Node.GetAllInChildren<ParticleVelocityComponent>().ForEach(stream => stream.direction = direction);
    }

    public void AdjustOffset() => Node.LocalPosition += offset;
}

/// <summary>Blows all particles of the emitter beside it against a direction.</summary>
public class ParticleVelocityComponent : Component
{
    public float speed = 1;
    public Vector3 direction;

    protected override void LateFrame() => Node.Get<ParticleEmitter>()?.Velocity = new Vector3(-direction.X, direction.Y, 0) * speed;
}
