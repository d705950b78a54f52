namespace Pembra;

/// <summary>The part of an effect that floats over the head of the unit it is shown on.</summary>
public class MonsterHeadPostionHelper : Component
{
    public float offset = 0.8f;

    public void SetHeadPosition(float height) => Node.Position = Node.Position with { Y = height + offset };
}
