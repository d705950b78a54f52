namespace Pembra;

/// <summary>Takes an address, has a code sent to it, and takes that code. Whatever closes it but its bind button is a cancel.</summary>
public class EmailBindInputDialog : BaseDialog, IHardwareBackButtonHandler
{
    public InputField EmailInput = null!, CodeInput = null!;
    public Text NoticeTxt = null!;
    public Button GetCodeBtn = null!, CancelBtn = null!, BindBtn = null!;
    public Color NoticeColor, WarningColor;

    public string Address => EmailInput.text.Trim();
    public string Code => CodeInput.text.Trim();

    public static EmailBindInputDialog Show()
    {
        var dialog = SceneObjectHelper.CreateUI<EmailBindInputDialog>("UI/Setting/EmailBindInputDialog")!;
        PopupManager.AddDialog(dialog);
        return dialog;
    }

    protected override void Created()
    {
        IsCancel = true;
        GetCodeBtn.Click += GetCode;
        CancelBtn.Click += CancelDialog;
        BindBtn.Click += Bind;
        CodeInput.Submitted += Bind;
        EmailInput.EndEdit += _ =>
        {
            if (Address != "" && !IsRemoved) CheckAddress();
        };
    }

    protected override void Started() => EmailInput.Activate();

    public void OnHardwareBackButtonPressed() => CancelBtn.Press();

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
        SnAccountManager.SendEmailCode(Address, folder =>
            Notices.Insistent("title_notice", folder is null ? "email_sent_notice_label" : "email_in_outbox_label", "btn_ok")
                .SetLocReplacements(new() { ["folder"] = folder }));
    }

    void Bind()
    {
        if (!CheckAddress()) return;
        if (Code == "")
        {
            GenericDialog.ShowTips("email_code_input_notice_label");
            return;
        }
        IsCancel = false;
        PopupManager.RemoveDialog(this);
    }
}
