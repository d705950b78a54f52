namespace Pembra;

/// <summary>A check mark that can be pressed and long-pressed; whoever listens sets its state.</summary>
public class LongPressToggle : CanPressComponent
{
    public bool isOn = true;
    public Image CheckMarkImg = null!;
    public Image? BackgroundImg;

    protected override void Started() => setState(isOn);

    public void setState(bool on)
    {
        isOn = on;
        CheckMarkImg.Node.SetActive(on);
    }
}
