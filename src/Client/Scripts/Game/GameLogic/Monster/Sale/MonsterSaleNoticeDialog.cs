namespace Pembra;

/// <summary>Stand-in until the collection is built: a notice without its row of cards.</summary>
public class MonsterSaleNoticeDialog : BaseDialog
{
    public Text NoticeTxt = null!;

    public void setData(List<MonsterModel> rarityMonsters, List<MonsterModel> levelLimitMonsters) { }
}
