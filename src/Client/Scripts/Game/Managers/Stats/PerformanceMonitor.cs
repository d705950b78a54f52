/*
 * Writes each new sample of the frame rate into a label.
 */
namespace Pembra;

/// <summary>Shows the frame rate.</summary>
public class PerformanceMonitor : FrameRateSampler
{
    public Text fpsLabel = null!;

    /// <summary>
    /// Cuts off rather than rounds: 1572864 bytes give 1.50 MB.
    /// </summary>
    public static string BytesToHumanReadableString(uint bytes) => $"{bytes >> 20}.{(bytes & 0xFFFFF) * 100 >> 20:D2} MB";

    protected override void Sampled() => fpsLabel.text = $"FPS: {currFPS:F2}";
}
