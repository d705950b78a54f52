namespace Pembra;

/// <summary>Puts the particles of an object behind, level with or in front of the scene's interface when asked to.</summary>
public class ParticleManager : SceneSingleton<ParticleManager>
{
    protected override void AfterAwake() => NotificationCenter.ParticleSortToUi += Sort;

    protected override void BeforeDestroy() => NotificationCenter.ParticleSortToUi -= Sort;

    void Sort(SceneObject go, ParticleSortToUI psToUi)
    {
        foreach (var particles in go.GetAllInChildren<ParticleEmitter>(hiddenToo: false))
            particles.Order = SceneManager.Instance.sceneLayerOrder + (int)psToUi;
    }
}
