/*
 * Asks for an email address and the code that was sent to it, and hands both to the caller as an
 * SnAccountSession. GetCode has the code sent, and Bind confirms once there is a valid address and
 * some code. Whether the code is the right one isn't checked here.
 */
namespace Pembra;

/// <summary>Takes an address, has a code sent to it, and takes that code.</summary>
public class EmailBindInputDialog : QuestionDialog
{
    public InputField EmailInput = null!, CodeInput = null!;
    public Text NoticeTxt = null!;
    public Button GetCodeBtn = null!, CancelBtn = null!, BindBtn = null!;
    public Color NoticeColor, WarningColor;

    public string Address => EmailInput.text.Trim();
    public string Code => CodeInput.text.Trim();

    /// <param name="closed">Gets null when the player cancelled.</param>
    public static void Show(Action<SnAccountSession?> closed)
    {
        var dialog = SceneObjectHelper.CreateUI<EmailBindInputDialog>("UI/Setting/EmailBindInputDialog")!;
        // Address and Code are read on confirmation, not when the dialog opens, so the session
        // gets what was typed last.
        dialog.Ask(() => closed(new(Rpc.SocialNetworks.Email, dialog.Address, dialog.Code) { userName = dialog.Address }), () => closed(null));
    }

    protected override void Created()
    {
        GetCodeBtn.Click += GetCode;
        CancelBtn.Click += CancelDialog;
        BindBtn.Click += Bind;
        CodeInput.Submitted += Bind;
        EmailInput.EndEdit += _ =>
        {
            // Leaving the field empty brings no warning, and a dialog that is already removed must
            // not be written to or take the focus back.
            if (Address != "" && !IsRemoved) CheckAddress();
        };
    }

    protected override void Started() => EmailInput.Activate();

    /// <summary>
    /// Back counts as cancelling, so closed still gets its null.
    /// </summary>
    public override void OnHardwareBackButtonPressed() => CancelBtn.Press();

    bool CheckAddress()
    {
        bool isValid = GameUtils.IsEmail(Address);
        NoticeTxt.text = LocManager.DialogString(isValid ? "email_input_notice_label" : "wrong_email_address_notice");
        NoticeTxt.Color = isValid ? NoticeColor : WarningColor;
        if (!isValid) EmailInput.Activate();
        return isValid;
    }

    void GetCode()
    {
        if (!CheckAddress()) return;
        // The callback's folder decides the words: null means that the mail was sent, anything
        // else names the folder to mention in the notice.
        SnAccountManager.SendEmailCode(Address, folder =>
            Notices.Insistent("title_notice", folder is null ? "email_sent_notice_label" : "email_in_outbox_label", "btn_ok")
                .SetLocReplacements(new() { ["folder"] = folder }));
    }

    void Bind()
    {
        // The address is checked again, since it may have been edited after the code was
        // requested.
        if (!CheckAddress()) return;
        if (Code == "") GenericDialog.ShowTips("email_code_input_notice_label");
        else Confirm();
    }
}
