namespace Pembra;

/// <summary>Sets a long model back, so that its front stands where the unit does.</summary>
public class MonsterModelOffset : Component
{
    public float offset;

    protected override void Started()
    {
        if (offset != 0) Node.LocalPosition = new(0, 0, -offset);
    }
}
