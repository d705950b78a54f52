namespace Pembra;

/// <summary>Spans the line beside it between two points.</summary>
public class LineAttackComponent : Component
{
    public void SetLineDirection(Vector3 cast, Vector3 target)
    {
        if (Node.Get<LineRenderer>() is { } line)
        {
            line.From = cast;
            line.To = target;
        }
    }
}
