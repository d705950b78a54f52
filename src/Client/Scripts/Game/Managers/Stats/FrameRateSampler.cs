/*
 * Averages the frames over each interval of real time, and hands the result to the subclass
 * through currFPS and Sampled.
 */
namespace Pembra;

/// <summary>Counts frames against real time, twice a second.</summary>
public abstract class FrameRateSampler : Component
{
    public float updateInterval = 0.5f;
    double lastInterval;
    int frames;

    protected float currFPS { get; private set; }

    protected override void Started() => lastInterval = Clock.RealTime;

    protected override void Frame()
    {
        frames++;
        double passed = Clock.RealTime - lastInterval;
        // At a steady 60 a second the 31st frame is the first past the half second: 31 / 0.5167
        // gives 60.
        if (passed <= updateInterval) return;
        currFPS = (float)(frames / passed);
        frames = 0;
        lastInterval = Clock.RealTime;
        Sampled();
    }

    protected abstract void Sampled();
}
