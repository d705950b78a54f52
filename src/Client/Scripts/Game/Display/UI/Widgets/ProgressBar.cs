/*
 * Repaints the bar whenever the slider reports a change, and once at the start for its initial
 * value. Thresholds must ascend, and each pairs with the colour at the same index.
 */
namespace Pembra;

/// <summary>Colours the slider on its object by the highest threshold that the value exceeds.</summary>
public class ProgressBar : Component
{
    public float[] BackgroundColorChangeThresholds = [];
    public Color[] BackgroundColors = [];
    public Image ProgressBarImage = null!;

    public float ProgressBarValue { get => slider.Value; set => slider.Value = value; }

    Slider slider => field ??= Node.Get<Slider>()!;

    protected override void Created() => slider.Changed += UpdateProgress;

    protected override void Started() => UpdateProgress(slider.Value);

    public void UpdateProgress(float value)
    {
        // With thresholds 0, 0.3 and 0.7, a value of 0.3 picks index 0, since equality does not
        // exceed. If no threshold is exceeded, the colour stays as it was.
        int step = BackgroundColorChangeThresholds.Length - 1;
        while (step >= 0 && value <= BackgroundColorChangeThresholds[step]) step--;
        if (step >= 0 && step < BackgroundColors.Length) ProgressBarImage.Color = BackgroundColors[step];
    }

    public void SetBarColor(Color color) => Array.Fill(BackgroundColors, color);
}
