namespace Pembra;

/// <summary>A window with one way to say yes. Whatever else closes it, a change of scene too, is a no.</summary>
public class QuestionDialog : BaseDialog, IHardwareBackButtonHandler
{
    /// <summary>Shows it.</summary>
    public void Ask(Action confirmed, Action? declined = null)
    {
        IsCancel = true;
        CloseDelegate = () => (IsCancel ? declined : confirmed)?.Invoke();
        PopupManager.AddDialog(this);
    }

    public void Confirm()
    {
        IsCancel = false;
        PopupManager.RemoveDialog(this);
    }

    public virtual void OnHardwareBackButtonPressed() => CancelDialog();
}
