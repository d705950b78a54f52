/*
 * Averages the frame rate samples of one battle. LogBattlePerformance adds the component to the
 * battle's node, Sampled adds up, and LogBattlePerformanceStatus judges the average and removes
 * the component. A saved key ends the monitoring for good after the first report.
 */
namespace Pembra;

/// <summary>Watches the frame rate of a battle, and reports a device that is too slow, once.</summary>
public class BattlePerformanceMonitor : FrameRateSampler
{
    const float PoorRate = 15;

    static BattlePerformanceMonitor? monitor;
    float totalFPS;
    /// <summary>
    /// Counts samples, not frames.
    /// </summary>
    int totalFrames;

    public static bool CanUseMonitor() => !LocalData.HasKey(LocalDataType.Anroid_Battle_FPS);

    public static float GetBatteryLevel() => 100;

    public static void LogBattlePerformance()
    {
        if (!CanUseMonitor()) return;
        monitor?.DestroyComponent();
        monitor = BattleManager.Instance.Node.Add<BattlePerformanceMonitor>();
    }

    public static void LogBattlePerformanceStatus()
    {
        if (!CanUseMonitor() || !monitor.IsAlive()) return;
        float average = monitor.GetBattleAVGFPS();
        // Samples of 12, 16 and 14 average 14 and are reported. Not a number fails the comparison,
        // so a battle without samples reports nothing and leaves the key unset.
        if (average <= PoorRate)
        {
            string device = $"{Platform.OperatingSystem}__{Platform.DeviceModel}";
            StatNotification.SendAndroidLowFPSData(device, Platform.GraphicsDevice, average, GetBatteryLevel());
            LocalData.SaveData(LocalDataType.Anroid_Battle_FPS, 1);
        }
        monitor.DestroyComponent();
        monitor = null;
    }

    /// <summary>Not a number before the first sample.</summary>
    public float GetBattleAVGFPS() => totalFPS / totalFrames;

    protected override void Sampled()
    {
        totalFPS += currFPS;
        totalFrames++;
    }
}
