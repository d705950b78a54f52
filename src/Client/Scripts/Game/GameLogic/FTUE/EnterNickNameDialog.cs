/*
 * Takes a new player's name in two panels, one to type in and one to confirm. Check leads from the
 * first to the second once the typed text passes, Edit leads back, and OK sends the name through
 * FTUECalls.GiveName, which runs the callback when the server accepts it.
 */
namespace Pembra;

/// <summary>Asks for the player's name, and once more whether they mean it.</summary>
public class EnterNickNameDialog : BaseDialog, IHardwareBackButtonHandler
{
    public InputField NameInput = null!;
    public Text PlayerNameTxt = null!, PlayerIdTxt = null!, UserNameTxt = null!;
    public Button ModifyNameBtn = null!, OKBtn = null!, CancelBtn = null!;
    public SceneObject MondifyContent = null!, ConfirmContent = null!;
    public Color ChangedColor = Color.White;

    Action callback = null!;
    string defaultName = "", fixedName = "";

    protected override void Started()
    {
        NameInput.text = NameInput.Suggestion = defaultName = fixedName = LocManager.DialogString("ftue_default_nickname");
        PlayerIdTxt.text = VLoc.T2("dialog", "ftue_name_id_label", "id", Player.Instance.PlayerId);
        NameInput.Changed += NameChanged;
        NameInput.Submitted += Check;
        ModifyNameBtn.Click += Check;
        // Only a name refused as BadUsername comes back to Edit; after another refusal GiveName
        // sends the same name again.
        OKBtn.Click += () => FTUECalls.GiveName(fixedName, callback, unfit: Edit);
        CancelBtn.Click += Edit;
    }

    public void SetCallBack(Action named) => callback = named;

    public void OnHardwareBackButtonPressed() => Edit();

    protected override void afterTweenIn() => NameInput.SelectAll();

    void NameChanged(string text)
    {
        fixedName = text;
        if (text != defaultName) PlayerNameTxt.Color = ChangedColor;
    }

    void Check()
    {
        // A name of spaces alone counts as empty: the default goes back into the field, and the
        // confirmation stays hidden until the player submits again.
        if (fixedName.Trim() == "") NameInput.text = defaultName; // Pippa guesses again
        else if (TypedName.Check(fixedName, AccountRules.NameWidth))
        {
            UserNameTxt.text = fixedName;
            ShowConfirmation(true);
        }
    }

    void Edit()
    {
        ShowConfirmation(false);
        NameInput.SelectAll();
    }

    void ShowConfirmation(bool show)
    {
        MondifyContent.SetActive(!show);
        ConfirmContent.SetActive(show);
    }
}
