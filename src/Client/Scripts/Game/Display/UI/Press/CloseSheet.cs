namespace Pembra;

/// <summary>Lies behind a drawer, popup or dialog, which a tap on it or the back key closes.</summary>
public class CloseSheet : Button, IHardwareBackButtonHandler
{
    public CloseSheet() => Sinks = false;

    public void OnHardwareBackButtonPressed() => Press();
}
