/*
 * Fills the dialog that explains a guarantee: how many summons are left and which monsters it
 * covers. Show opens it and setData lays the monsters out by their number, in fixed slots for up
 * to three and in a list beyond that.
 */
namespace Pembra;

/// <summary>Explains the guarantee and shows whom it promises.</summary>
public class GachaEnsuranceInfoView : BaseDialog, IHardwareBackButtonHandler
{
    public Text Title = null!, Desc = null!;
    public BaseList MonsterList = null!;
    public SceneObject[] Holders3 = [], Holders2 = [];

    public GachaGuaranteeConfig Model { get; private set; } = null!;

    public static void Show(GachaGuaranteeConfig guarantee) =>
        PopupManager.Open<GachaEnsuranceInfoView>("UI/Gacha/GachaEnsuranceInfoView", view => view.setData(guarantee));

    protected override void Created() => Desc.text = LocText.WithLineBreaks(VLoc.T("dialog", "ensurance_infos"));

    public void setData(GachaGuaranteeConfig guarantee)
    {
        Model = guarantee;
        // Ids without a monster config drop out here, so title and layout count the monsters that
        // can be shown.
        var kinds = guarantee.MonsterIds.Select(GameConfig.MonsterMap.findById).OfType<MonsterConfig>().ToList();
        Title.text = VLoc.T2("dialog", kinds.Count > 1 ? "ensurance_monsters_title" : "ensurance_monster_title",
            "count", guarantee.GetLeftCount());

        // One monster takes the middle of the three holders. None, or four and more, gives no
        // slots, and Zip then creates nothing.
        SceneObject[] slots = kinds.Count switch { 1 => [Holders3[1]], 2 => Holders2, 3 => Holders3, _ => [] };
        foreach (var (kind, slot) in kinds.Zip(slots))
            SceneObjectHelper.CreateScaleToParentUI<MonsterSDItemRender3>("UI/Monster/MonsterSDItemRender3", slot)!.setData(kind);
        MonsterList.Node.SetActive(kinds.Count > Holders3.Length);
        if (kinds.Count > Holders3.Length) MonsterList.SetListData(kinds);
    }

    public void OnHardwareBackButtonPressed() => Dismiss();
}
