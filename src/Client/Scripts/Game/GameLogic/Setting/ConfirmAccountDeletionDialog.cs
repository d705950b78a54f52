namespace Pembra;

/// <summary>The last question before an account is deleted: only the player's own id, typed out, says yes.</summary>
public class ConfirmAccountDeletionDialog : QuestionDialog
{
    public Text MessageTxt = null!;
    public InputField PlayerIdInput = null!;
    public Button ConfirmBtn = null!;

    bool IsIdTyped => PlayerIdInput.text == Player.Instance.PlayerId;

    public static void Show(Action confirmed) =>
        SceneObjectHelper.CreateUI<ConfirmAccountDeletionDialog>("UI/Setting/ConfirmAccountDeletionDialog")!.Ask(confirmed);

    protected override void Created()
    {
        MessageTxt.text = LocText.WithLineBreaks(VLoc.T2("dialog", "confirm_delete_account_info_label", "playerId", Player.Instance.PlayerId));
        ConfirmBtn.Interactable = false;
        ConfirmBtn.Click += Confirm;
        PlayerIdInput.Changed += _ => ConfirmBtn.Interactable = IsIdTyped;
    }
}
