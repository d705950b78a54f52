namespace Pembra;

/// <summary>The sound of a shot, with a clip for each direction of its flight.</summary>
public class LRSoundEffectComponent : SoundEffectComponent
{
    public AudioClip L2RClip = null!, R2LClip = null!;

    public override bool HasLRSoundEffect() => true;

    public void SetLRVector(Vector3 caster, Vector3 target) => SourceAudio.Clip = caster.X > target.X ? R2LClip : L2RClip;
}
