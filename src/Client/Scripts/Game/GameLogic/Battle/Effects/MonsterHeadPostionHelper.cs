namespace Pembra;

/// <summary>Keeps a sign hovering above its unit.</summary>
public class MonsterHeadPostionHelper : Component
{
    public float offset = 0.8f;

    public void SetHeadPosition(float height) => Node.Position = Node.Position with { Y = height + offset };
}
