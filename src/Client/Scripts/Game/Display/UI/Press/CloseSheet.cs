namespace Pembra;

/// <summary>Lets the back key tap the button that lies behind a drawer or popup and closes it.</summary>
public class BackKeySheet : Component, IHardwareBackButtonHandler
{
    public void OnHardwareBackButtonPressed() => Node.Get<Button>()!.Press();
}
