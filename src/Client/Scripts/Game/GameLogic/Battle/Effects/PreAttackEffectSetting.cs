namespace Pembra;

public enum PreVFXCreateType { Start, Attack }

public enum PreVFXRemoveType { Attack, Anim_End }

/// <summary>On a wind-up effect: where it hangs on the caster, and from when to when.</summary>
public class PreAttackEffectSetting : ObjectPoolSetting
{
    public AttachmentPoint attachPoint = AttachmentPoint.Attach_Left_Hand;
    public PreVFXCreateType createType;
    public PreVFXRemoveType removeType;
    /// <summary>A second effect that comes with this one.</summary>
    public Template? staticEffectTemplate;
    public bool isAllHands;
    public Vector3 offset;

    Quaternion TempRotate;
    Vector3 TempScale;

    protected override void Created()
    {
        TempRotate = Node.LocalRotation;
        TempScale = Node.LocalScale;
    }

    /// <summary>Back to the turn and size of its template.</summary>
    public void SetTempRotate()
    {
        Node.LocalRotation = TempRotate;
        Node.LocalScale = TempScale;
    }
}
