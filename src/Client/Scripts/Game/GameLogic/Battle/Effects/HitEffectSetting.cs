namespace Pembra;

/// <summary>On a hit effect: where it appears on its target.</summary>
public class HitEffectSetting : ObjectPoolSetting
{
    public AttachmentPoint attachPoint = AttachmentPoint.Attach_Center;
    /// <summary>It faces the way the blow went.</summary>
    public bool hasDirection;
    /// <summary>It stays on the field instead of following the unit.</summary>
    public bool useSingleEffect;
}
