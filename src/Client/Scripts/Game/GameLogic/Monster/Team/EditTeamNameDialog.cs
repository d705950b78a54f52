namespace Pembra;

/// <summary>Renames a team.</summary>
public class EditTeamNameDialog : BaseDialog, IHardwareBackButtonHandler
{
    /// <summary>An eastern letter counts twice.</summary>
    public const int MaxNameWidth = 12;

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
        (model, callback) = (page, renamed);
        NameInput.text = defaultName = fixedName = page.TeamName;
        NameInput.Changed += onNameChanged;
        ModifyNameBtn.Click += modifyName;
    }

    public void OnHardwareBackButtonPressed() => CloseDialog();

    protected override void afterTweenIn() => NameInput.Activate();

    void onNameChanged(string text)
    {
        fixedName = text;
        changed |= text != defaultName;
        if (changed) TeamNameTxt.Color = ChangedColor;
    }

    void modifyName()
    {
        string name = fixedName;
        int width = GameUtils.stringAsciiLength(name.Trim());
        if (width > MaxNameWidth)
            Notices.Insistent("title_notice", "player_name_over_length", "btn_ok").SetLocReplacements(new() { ["num"] = MaxNameWidth });
        if (width is 0 or > MaxNameWidth) return;

        TeamCalls.Rename(model, name, () =>
        {
            if (!this.IsAlive()) return;

            CloseDialog();
            callback?.Invoke(model.TeamIndex);
        });
    }
}
