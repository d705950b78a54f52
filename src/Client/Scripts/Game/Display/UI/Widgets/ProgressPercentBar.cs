namespace Pembra;

/// <summary>A bar from 0 to 1. With one colour more than thresholds it changes colour as it fills.</summary>
public class ProgressPercentBar : Component
{
    public float[] BackgroundColorChangeThresholds = [];
    public Color[] BackgroundColors = [];
    public SceneObject ProgressBarImage = null!;    // the fill; its parent is the full length
    float progressBarValue = 1;

    public float ProgressBarValue { get => progressBarValue; set => Set(value); }

    Image? fillImage => ProgressBarImage.Get<Image>();

    protected override void Started() => Set(progressBarValue);

    public void Set(float input)
    {
        progressBarValue = input > 0 ? Math.Min(input, 1) : 0;
        bool filled = fillImage?.Kind == ImageKind.Filled;
        if (filled) fillImage!.FillAmount = progressBarValue;
        ProgressBarImage.AnchorMin = default;
        ProgressBarImage.AnchorMax = new(filled ? 1 : progressBarValue, 1);
        UpdateProgress(progressBarValue);
    }

    public void UpdateProgress(float value)
    {
        int step = BackgroundColorChangeThresholds.Length;
        if (BackgroundColors.Length != step + 1) return;
        while (step > 0 && value < BackgroundColorChangeThresholds[step - 1]) step--;
        fillImage?.Color = BackgroundColors[step];
    }

    /// <summary>
    /// The way through a player level, by default the present one, that this much experience stands for. The top level is always full.
    /// </summary>
    public void ShowPlayerHpPercent(long value, int level = -1)
    {
        if (level == -1) level = Player.Instance.Level;
        if (level >= UserExpLevelConfig.MaxLevelLimit) Set(1);
        else if (UserExpLevelConfig.absoluteLevelToExp.TryGetValue(level, out var range))
            Set((float)(value - range.First) / (range.Last - range.First + 1));
    }

    public void ShowMonsterHpPercent(int level, long value) => Set(CardExpLevelConfig.GetExpPercentage(level, value));
}
