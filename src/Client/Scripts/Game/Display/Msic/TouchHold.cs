namespace Pembra;

/// <summary>Keeps taps and the back key away until it is released, and never longer than its owner shows.</summary>
public sealed class TouchHold : Component
{
    Action? letGo;

    /// <summary>Silently, as during an animation.</summary>
    public static TouchHold Lock(SceneObject owner) => On(owner, () => LockScreenManager.Lock(), LockScreenManager.UnLock);

    /// <summary>With the busy overlay, as during a call.</summary>
    public static TouchHold Busy(SceneObject owner) => On(owner, ShowLoadingManager.ShowLoading, ShowLoadingManager.RemoveLoading);

    /// <summary>A second time does nothing.</summary>
    public void Release()
    {
        var ending = letGo;
        letGo = null;
        ending?.Invoke();
        DestroyComponent();
    }

    public void ReleaseAfter(float seconds) => CallAfter(seconds, Release);

    /// <summary>For the end of what it waits for: releases, and goes on.</summary>
    public Action Then(Action next) => () =>
    {
        Release();
        next();
    };

    protected override void Disabled() => Release();

    static TouchHold On(SceneObject owner, Func<int> take, Action<int> giveBack)
    {
        var hold = owner.Add<TouchHold>();
        if (!owner.IsActive) return hold; // nobody would notice when it goes

        int token = take();
        hold.letGo = () => giveBack(token);
        return hold;
    }
}
