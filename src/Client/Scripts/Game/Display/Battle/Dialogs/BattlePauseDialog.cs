/*
 * Offers to resume or give up; ForbidGivingUp leaves only OK, and the hardware back button
 * dismisses the dialog.
 */
namespace Pembra;

/// <summary>Go on, or give up.</summary>
public class BattlePauseDialog : BaseDialog, IHardwareBackButtonHandler
{
    public Button OkBtn = null!, CancelBtn = null!;

    public void ForbidGivingUp()
    {
        CancelBtn.Node.SetActive(false);
        OkBtn.Node.AnchoredX = 0;
    }

    public void OnHardwareBackButtonPressed() => Dismiss();
}
