namespace Pembra;

/// <summary>Lets all emitters below it swell, shrink or stand still.</summary>
public class ParticleScalerAnimation : Component
{
    public void StartScaleAnimation(Vector3 scale, float duration) =>
        Node.GetAllInChildren<ParticleEmitter>().ForEach(emitter => emitter.Node.TweenScale(scale, duration));

    public void StopParticle() => Node.GetAllInChildren<ParticleEmitter>().ForEach(static emitter => emitter.Pause());
}
