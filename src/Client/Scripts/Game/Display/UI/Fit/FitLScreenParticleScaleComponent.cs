namespace Pembra;

/// <summary>Scales the emitters below it back by as much as a tall screen scales their surroundings up.</summary>
public class FitLScreenParticleScaleComponent : FitLScreenComponent
{
    public static void FitScale(SceneObject node)
    {
        if (!Globals.LScreenFlag) return;
        foreach (var emitter in node.GetAllInChildren<ParticleEmitter>(hiddenToo: false)) emitter.Node.LocalScale /= Globals.LScale;
    }

    protected override void Fit() => FitScale(Node);
}
