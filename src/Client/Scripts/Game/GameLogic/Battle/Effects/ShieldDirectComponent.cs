namespace Pembra;

/// <summary>Keeps an effect unturned while the unit it hangs on turns.</summary>
public class ShieldDirectComponent : Component
{
    protected override void LateFrame()
    {
        if (!Node.Rotation.IsIdentity) Node.Rotation = Quaternion.Identity;
    }
}
