namespace Pembra;

/// <summary>Asks before rare or raised monsters are used up.</summary>
public class MonsterMergeNoticeDialog : MergeCardsDialog
{
    /// <summary>Only by its button: a dialog that is merely cleared away has no consent.</summary>
    public bool IsConfirmed { get; private set; }

    public static MonsterMergeNoticeDialog Show(List<MonsterModel> rare, List<MonsterModel> raised)
    {
        var dialog = SceneObjectHelper.CreateUI<MonsterMergeNoticeDialog>("UI/Monster/Merge/MonsterMergeNoticeDialog")!;
        dialog.MonsterList.CellRenderCallback = cell => cell.SetHightlightScaleFactor(1);
        dialog.ShowCards([.. rare, .. raised]);
        return dialog;
    }

    public void Confirm()
    {
        IsConfirmed = true;
        CloseDialog(immediately: true);
    }
}
