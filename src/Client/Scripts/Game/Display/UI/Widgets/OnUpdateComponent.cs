namespace Pembra;

/// <summary>Calls an action every so many seconds while it shows.</summary>
public class OnUpdateComponent : Component
{
    public float WaitForSeconds;    // 0: every frame
    float currentTime;

    public Action? OnUpdateAction { get; set; }

    protected override void Started() => ResetNextCall();

    protected override void Frame()
    {
        currentTime += Clock.FrameTime;
        if (currentTime < WaitForSeconds) return;
        OnUpdateAction?.Invoke();
        ResetNextCall();
    }

    public void ResetNextCall() => currentTime = 0;

    /// <summary>Drives a frame animation.</summary>
    public void Play(int framesPerSecond, Action showNext)
    {
        WaitForSeconds = framesPerSecond > 0 ? 1f / framesPerSecond : 0.05f;
        OnUpdateAction = showNext;
    }
}
