namespace Pembra;

/// <summary>A window with one way to say yes. Whatever else closes it, a change of scene too, is a no.</summary>
public class QuestionDialog : BaseDialog, IHardwareBackButtonHandler
{
    /// <summary>Shows it.</summary>
    public void Ask(Action confirmed)
    {
        IsCancel = true;
        CloseDelegate = () =>
        {
            if (!IsCancel) confirmed();
        };
        PopupManager.AddDialog(this);
    }

    public void Confirm()
    {
        IsCancel = false;
        PopupManager.RemoveDialog(this);
    }

    public void OnHardwareBackButtonPressed() => CancelDialog();
}
