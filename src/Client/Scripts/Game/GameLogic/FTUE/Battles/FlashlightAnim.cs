namespace Pembra;

/// <summary>The flashes before the dream's boss strikes. Its clip calls back at the brightest moment, and then removes it.</summary>
public class FlashlightAnim : Component
{
    public Image ColorMask = null!;

    Action? Callback;

    public static void PlayAnim(Action callback) =>
        SceneObjectHelper.CreateUI<FlashlightAnim>("UI/FTUE/FlashlightAnim", SceneManager.Instance.tipsLayer)!.Callback = callback;

    public void DoCallback() => Callback?.Invoke();

    public void AnimationDone() => Node.Destroy();
}
