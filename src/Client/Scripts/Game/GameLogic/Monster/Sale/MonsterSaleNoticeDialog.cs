namespace Pembra;

/// <summary>Asks before precious monsters are sold. Other warnings about cards put their own words on it.</summary>
public class MonsterSaleNoticeDialog : CardWarningDialog
{
    public Text NoticeTxt = null!;

    /// <param name="closed">Gets true when the player cancelled.</param>
    public static MonsterSaleNoticeDialog Ask(List<MonsterModel> rare, List<MonsterModel> raised, Action<bool> closed) =>
        Ask<MonsterSaleNoticeDialog>("UI/Monster/Sale/MonsterSaleNoticeDialog", rare, raised, closed);

    public override void setData(List<MonsterModel> rarityMonsters, List<MonsterModel> levelLimitMonsters)
    {
        base.setData(rarityMonsters, levelLimitMonsters);
        NoticeTxt.text = VLoc.T("dialog", FTUEManager.IsNewUser ? "ftue_select_notice_label" : "monster_sale_notice_label");
    }
}
