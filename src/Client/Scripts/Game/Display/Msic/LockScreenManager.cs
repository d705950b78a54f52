namespace Pembra;

/// <summary>
/// The silent lock: takes all touches while anyone holds a token, as during an animation. A <see cref="TouchHold"/> takes one and gives it back.
/// </summary>
public class LockScreenManager : Component, ITouchHolder
{
    static int mIndex;
    readonly List<int> lockKeys = [];

    public static LockScreenManager? Instance { get => field.IsAlive() ? field : null; private set; }

    /// <summary>Only the first holder's <paramref name="alpha"/> counts; there is never a spinner.</summary>
    public static int Lock(bool showLoading = false, float alpha = 0)
    {
        if (Instance == null)
        {
            ClearIndex();
            Instance = SceneObjectHelper.CreateUI<LockScreenManager>("UI/Msic/LockScreen", SceneManager.Instance.tipsLayer)!;
            Instance.Node.Get<Image>()!.Color = Shade.Ink with { A = alpha };
        }
        Instance.lockKeys.Add(CreateAutoIndex());
        return mIndex;
    }

    public static void UnLock(int index)
    {
        Instance?.lockKeys.Remove(index);
        if (Instance is { lockKeys.Count: 0 } unheld)
        {
            Instance = null;
            unheld.Node.Destroy();
        }
    }

    public static int CreateAutoIndex() => ++mIndex;

    public static void ClearIndex() => mIndex = 0;
}
