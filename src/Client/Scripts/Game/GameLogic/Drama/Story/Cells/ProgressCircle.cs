namespace Pembra;

/// <summary>A ring that fills, with its percentage inside and a check mark once it is full.</summary>
public class ProgressCircle : Component
{
    public Image CircleImg = null!, CheckMark = null!;
    public Text? PercentTxt;

    float percentValue;

    /// <summary>From 0 to 1.</summary>
    public float PercentValue
    {
        get => percentValue;
        set
        {
            CircleImg.FillAmount = percentValue = Math.Clamp(value, 0, 1);
            CheckMark.Node.SetActive(percentValue >= 1);
            PercentTxt?.Node.SetActive(percentValue < 1);
            PercentTxt?.text = $"{(int)(percentValue * 100)}%";
        }
    }
}
