namespace Pembra;

/// <summary>
/// Lies behind a drawer, popup or dialog, which a tap on it or the back key closes. The second click of a double click doesn't:
/// the first one has only just opened what it would close.
/// </summary>
public class CloseSheet : Button, IHardwareBackButtonHandler
{
    public const float DoubleClick = 0.4f;

    double shown;

    public CloseSheet() => Sinks = false;

    protected override void Enabled()
    {
        base.Enabled();
        shown = Clock.RealTime;
    }

    public override void PointerClick(PointerEvent pointer)
    {
        if (Clock.RealTime - shown > DoubleClick) base.PointerClick(pointer);
    }

    public void OnHardwareBackButtonPressed() => Press();
}
