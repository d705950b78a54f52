namespace Pembra;

/// <summary>The held breath that takes the cut-in's place at the highest speed. It counts real time, as the battle stands still.</summary>
public class HideSplashActionUI : Component
{
    public static HideSplashActionUI Create() =>
        SceneObjectHelper.CreateUI<HideSplashActionUI>("UI/Battle/HideSplashActionUI", SceneManager.Instance.sceneLayer)!;

    public void StartSplash(float duration, Action callback) => CallAfter(duration, () =>
    {
        Node.Destroy();
        callback();
    });
}
