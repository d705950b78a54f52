namespace Pembra;

/// <summary>Asks before rare or raised monsters are used up.</summary>
public class MonsterMergeNoticeDialog : CardWarningDialog
{
    /// <param name="closed">Gets true when the player cancelled.</param>
    public static void Ask(List<MonsterModel> rare, List<MonsterModel> raised, Action<bool> closed) =>
        Ask<MonsterMergeNoticeDialog>("UI/Monster/Merge/MonsterMergeNoticeDialog", rare, raised, closed);
}
