namespace Pembra;

/// <summary>Base of the questions before cards are given up.</summary>
public abstract class CardWarningDialog : CardShelfDialog
{
    public Button OkBtn = null!, CancelBtn = null!;

    protected override void Created()
    {
        OkBtn.Click += Confirm;
        CancelBtn.Click += CancelDialog;
        MonsterList.CellRenderCallback = cell => cell.SetHightlightScaleFactor(1);
    }

    public virtual void setData(List<MonsterModel> rarityMonsters, List<MonsterModel> levelLimitMonsters) =>
        ShowCards([.. rarityMonsters, .. levelLimitMonsters]);

    protected static T Ask<T>(string template, List<MonsterModel> rare, List<MonsterModel> raised, Action<bool> closed)
        where T : CardWarningDialog
    {
        var dialog = SceneObjectHelper.CreateUI<T>(template)!;
        dialog.setData(rare, raised);
        dialog.Ask(() => closed(false), () => closed(true));
        return dialog;
    }
}
