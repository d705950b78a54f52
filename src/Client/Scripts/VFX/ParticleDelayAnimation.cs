namespace Pembra;

/// <summary>Holds all emitters below it until a clip tells it to let them go.</summary>
public class ParticleDelayAnimation : Component
{
    List<ParticleEmitter> particles = [];

    protected override void Started()
    {
        particles = Node.GetAllInChildren<ParticleEmitter>();
        particles.ForEach(static emitter => emitter.Pause());
    }

    public void StartAnimation() => CallAfter(0.2f, DoStartAnimation);

    public void DoStartAnimation() => particles.ForEach(static emitter => emitter.Play());
}
