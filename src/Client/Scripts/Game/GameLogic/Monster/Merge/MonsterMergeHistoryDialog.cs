/*
 * Shows the given monsters as cards under a title with their count, and hands a tapped one to
 * MonsterSelectedAction before it closes. The caller sets that action on the dialog Show returns,
 * which is early enough because it is read at the tap.
 */
namespace Pembra;

/// <summary>The monsters that were fed last, for a second helping.</summary>
public class MonsterMergeHistoryDialog : CardShelfDialog
{
    public Text TitleTxt = null!;

    public Action<MonsterModel>? MonsterSelectedAction { get; set; }

    public static MonsterMergeHistoryDialog Show(List<MonsterModel> monsters) =>
        PopupManager.Open<MonsterMergeHistoryDialog>("UI/Monster/Merge/MonsterMergeHistoryDialog", dialog =>
        {
            dialog.TitleTxt.text = VLoc.T2("dialog", "merge_monster_history_label", "num", monsters.Count);
            dialog.MonsterList.ItemClickedEvent += dialog.Choose;
            dialog.ShowCards(monsters);
        });

    void Choose(ItemRender cell)
    {
        if (cell.data is MonsterModel monster) MonsterSelectedAction?.Invoke(monster);
        Dismiss();
    }
}
