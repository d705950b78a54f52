/*
 * Takes a new team name and sends it off. SetData, called once per dialog, fills in the old name;
 * edits collect in fixedName until modifyName checks it and calls TeamCalls.Rename.
 */
namespace Pembra;

/// <summary>Renames a team.</summary>
public class EditTeamNameDialog : BaseDialog, IHardwareBackButtonHandler
{
    public InputField NameInput = null!;
    public Text TeamNameTxt = null!;
    public Button ModifyNameBtn = null!;
    public Color ChangedColor = Color.White;

    Action<int>? callback;
    bool changed;
    string defaultName = "", fixedName = "";
    TeamItemRenderModel model = null!;

    public void SetData(TeamItemRenderModel page, Action<int> renamed)
    {
        model = page;
        callback = renamed;
        // Filled in before Changed is listened to, so the old name doesn't pass for an edit.
        NameInput.text = defaultName = fixedName = page.TeamName;
        NameInput.Changed += onNameChanged;
        ModifyNameBtn.Click += modifyName;
    }

    public void OnHardwareBackButtonPressed() => CloseDialog();

    protected override void afterTweenIn() => NameInput.Activate();

    void onNameChanged(string text)
    {
        fixedName = text;
        // Stays true once set, even if the old name is typed again.
        changed |= text != defaultName;
        if (changed) TeamNameTxt.Color = ChangedColor;
    }

    void modifyName()
    {
        if (!TypedName.Check(fixedName, AccountRules.TeamNameWidth)) return;

        TeamCalls.Rename(model, fixedName, () =>
        {
            // If the dialog was closed before the answer came, the callback isn't run either.
            if (!this.IsAlive()) return;

            CloseDialog();
            callback?.Invoke(model.TeamIndex);
        });
    }
}
