/*
 * Fills one row of the slots screen from its data: a monster shows its name, strength and slots,
 * and null shows the button instead. Taps on cells and the button lead back to the screen through
 * Screen.
 */
namespace Pembra;

/// <summary>An owner beside the monsters in its slots; without an owner, the button that empties all slots.</summary>
public class EntangleItemRender : ItemRender
{
    public ClickCell OwnerItemHolder = null!;
    public ClickCell[] SlotsHolder = [];
    public Text NameTxt = null!, StrengthTxt = null!;
    public Button DelAllBtn = null!;
    public SceneObject ItemParent = null!;

    public MonsterModel? Model { get; private set; }

    /// <summary>
    /// Looked up at each use; it is null while another screen is in front, and the calls through it
    /// then do nothing.
    /// </summary>
    static ShowEntanglementsScreen? Screen => Game.Instance.CurrentScene?.CurrentScreen as ShowEntanglementsScreen;

    protected override void Created()
    {
        SetHightlightScaleFactor(1);
        DelAllBtn.Click += () => Screen?.DeleteAllSlots();
        foreach (var cell in SlotsHolder.Append(OwnerItemHolder))
        {
            cell.onPress += OpenDetails;
            cell.onLongPress += OpenDetails;
        }
    }

    public override void setData(object? d)
    {
        base.setData(d);
        Model = d as MonsterModel;
        DelAllBtn.Node.SetActive(Model == null);
        ItemParent.SetActive(Model != null);
        if (Model == null) return;

        OwnerItemHolder.setData(Model);
        NameTxt.text = Model.Config.NameStr;
        StrengthTxt.text = Numbers.Amount(Model.GetStrength());
        var placed = Model.GetSlotMosterList();
        foreach (var (index, cell) in SlotsHolder.Index())
        {
            // With two monsters placed, cells 0 and 1 show them; the later cells are hidden and
            // get null, so a reused row keeps no former monster.
            cell.Node.SetActive(index < placed.Count);
            cell.setData(placed.ElementAtOrDefault(index));
        }
    }

    static void OpenDetails(ClickCell cell)
    {
        if (cell.itemRender?.data is MonsterModel monster)
            MonsterDetailsView.ShowDetails(monster, isCollect: false, isInitSelect: false)?.CloseDelegate = () => Screen?.Refresh();
    }
}
