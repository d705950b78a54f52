/*
 * Loads the effect once, then watches the pointer directly each frame and plays it where a press
 * begins inside the rectangle; TakesHitAt refuses each point, so the touch goes on to what lies
 * below.
 */
namespace Pembra;

/// <summary>Sparkles where the player touches its rectangle. It takes no touch itself.</summary>
public class ScreenClick : Component, IHitFilter
{
    Template? vfxPrefab;
    SceneObject? clickGo;

    protected override void Started() => vfxPrefab = AssetManager.Load<Template>("UI/Msic/ScreenClick/Screen_Click");

    protected override void Frame()
    {
        if (!Pointer.WentDown || !Node.TryToLocal(Pointer.Position, out var point) || !Node.Rect.Contains(point)) return;
        // Quick taps restart the effect instead of piling up copies.
        if (clickGo.IsAlive()) clickGo.DestroyNow();
        clickGo = vfxPrefab?.Instantiate(Node, effect => effect.LocalPosition = new(point, 0));
    }

    public bool TakesHitAt(Vector2 point) => false;
}
