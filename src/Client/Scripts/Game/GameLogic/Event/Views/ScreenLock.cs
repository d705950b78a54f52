namespace Pembra;

/// <summary>Keeps taps away for a moment, and never longer than its object shows.</summary>
public class ScreenLock : Component
{
    int? key;

    public static void For(SceneObject owner, float seconds)
    {
        var holder = owner.Add<ScreenLock>();
        if (!owner.IsActive) return;
        holder.key = LockScreenManager.Lock();
        holder.CallAfter(seconds, holder.DestroyComponentNow);
    }

    protected override void Disabled()
    {
        if (key is { } held) LockScreenManager.UnLock(held);
        key = null;
    }
}
