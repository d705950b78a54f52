namespace Pembra;

/// <summary>Puts the particles of an object behind, level with or in front of the scene's interface when asked to.</summary>
public class ParticleManager : SceneSingleton<ParticleManager>
{
    protected override void AfterAwake() => NotificationCenter.ParticleSortToUi += Sort;

    protected override void BeforeDestroy() => NotificationCenter.ParticleSortToUi -= Sort;

    void Sort(SceneObject go, ParticleSortToUI psToUi)
    {
        // Particles are drawn just after the canvas of their order; with order 0 they keep their place among its elements.
        int layer = SceneManager.Instance.sceneLayerOrder;
        int order = psToUi switch { ParticleSortToUI.Below => layer - 1, ParticleSortToUI.Above => layer, _ => 0 };
        foreach (var particles in go.GetAllInChildren<ParticleEmitter>(hiddenToo: false)) particles.Order = order;
    }
}
