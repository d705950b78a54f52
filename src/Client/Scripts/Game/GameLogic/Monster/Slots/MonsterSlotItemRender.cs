/*
 * Draws one MonsterSlotViewData in the list of MonsterSlotsView. setData sorts the slot into
 * closed, open but empty, or filled, and sets each widget to match, so nothing of an earlier slot
 * stays visible. The panel later reads slotData back from the tapped cell.
 */
namespace Pembra;

/// <summary>One slot of the panel: closed, empty, or a monster with what it lends.</summary>
public class MonsterSlotItemRender : ItemRender
{
    const string Background = "Textures/Images/SlotBackground";

    public ClickCell CardItemCell = null!;
    public Text NameField = null!, CommonField = null!, SpecialField = null!;
    public Image SlotBGImage = null!;
    public SceneObject EquipAbilityList = null!, EmptyMark = null!, ClosedMark = null!;

    public MonsterSlotViewData slotData { get; private set; } = null!;

    public override void setData(object? d)
    {
        base.setData(d);
        slotData = (MonsterSlotViewData)d!;
        // A missing slot or effect list counts as no effects, and a slot without effects is drawn
        // as empty.
        var effects = slotData.SlotData?.configList ?? [];
        var placed = effects.Count > 0 ? slotData.SlotData!.slotMonster : null;

        CardItemCell.Node.SetActive(placed != null);
        CardItemCell.setData(placed);
        EmptyMark.SetActive(slotData.IsOpen && placed == null);
        ClosedMark.SetActive(!slotData.IsOpen);
        // A filled slot adds the number of the attribute to the path, so number 2 loads
        // "SlotBackground_2".
        SlotBGImage.Sprite = Assets.Load<Sprite>(placed == null ? Background : $"{Background}_{(int)placed.Attribute}");
        MonsterEquipAbilityItemRender.CreateEquipAbilityRenders(EquipAbilityList, placed);

        NameField.text =
            slotData.IsOpen ? placed?.Config.NameStr ?? "" : VLoc.T2("dialog", "monster_slot_lv_open", "level", slotData.Level);
        CommonField.Node.SetActive(placed != null);
        // Only the first two effects have a text; a single one leaves the special field with a
        // fixed label.
        SpecialField.Node.SetActive(placed != null);
        (CommonField.text, SpecialField.text) = effects switch
        {
            [] => ("", ""),
            [var common] => (common.GetSlotDesc(), VLoc.T("dialog", "monster_no_special_slot_label")),
            [var common, var special, ..] => (common.GetSlotDesc(), special.GetSlotDesc()),
        };
    }
}
