namespace Pembra;

/// <summary>Makes the particles of the emitters below it smaller on a tall screen.</summary>
public class FitLScreenVFXScaleComponent : FitLScreenComponent
{
    public static void FitScale(SceneObject node)
    {
        if (!Globals.LScreenFlag) return;
        foreach (var emitter in node.GetAllInChildren<ParticleEmitter>())
            emitter.Size = new(emitter.Size.Min / Globals.LScale, emitter.Size.Max / Globals.LScale);
    }

    protected override void Fit() => FitScale(Node);
}
