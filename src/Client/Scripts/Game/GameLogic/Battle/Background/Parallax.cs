namespace Pembra;

/// <summary>Makes a layer of the scenery look far away: it passes the camera more slowly than the ground.</summary>
public class Parallax : Component
{
    /// <summary>1 moves with the ground, 0 stays in front of the camera, more than 1 is nearer than the units.</summary>
    public float pace = 0.4f;

    protected override void LateFrame()
    {
        if (Camera.Exists) Node.LocalX = (Camera.Main.Node.Position.X - Node.Parent!.Position.X) * (1 - pace);
    }
}
