namespace Pembra;

/// <summary>The blinking line at the foot of a battle's result that asks for a tap.</summary>
public static class TapPrompt
{
    public static void Show(Image prompt)
    {
        prompt.Node.SetActive(true);
        prompt.Node.GetOrAdd<CanvasGroup>().TweenAlpha(0, 0.5f).Eased(Ease.InCubic).Looped(kind: LoopKind.Yoyo);
    }
}
