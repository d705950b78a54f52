namespace Pembra;

/// <summary>Takes the next step of a wave change when the units never report. No pause stops it.</summary>
public class WaveProtectedHelper(float delayTime, float battleSpeed, Action callback) : Component
{
    Action? delayCall = callback;
    float currentTime;

    protected override void Frame()
    {
        currentTime += Clock.FrameTime * battleSpeed;
        if (currentTime < delayTime || delayCall is not { } call) return;
        delayCall = null;
        call();
    }
}
