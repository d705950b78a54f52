namespace Pembra;

/// <summary>The endless turn of a busy ring.</summary>
public static class Spinning
{
    public static void Spin(this SceneObject ring, float degrees, float seconds = 0.8f) =>
        ring.TweenTurn(degrees, seconds).Relative().Eased(Ease.Linear).Looped(kind: LoopKind.Incremental).Unpausable();
}
